namespace Client;

public static partial class ItemUtil
{
    const int MaxStamina = 1000;

    /// <summary>Returns how many of an item or resource the player has. For exploration items, returns how many the team carries.</summary>
    public static long getItemNum(int protoid) => protoid switch
    {
        ResourceTypeDefine.LINKAGE_SCORE => LinkageManager.Instance.GetScore(),
        ResourceTypeDefine.FLEXIBLE_POINT => FlexibleManager.Instance.GetPoint(),
        ResourceTypeDefine.FLEXIBLE_SCORE => FlexibleManager.Instance.GetScore(),
        ResourceTypeDefine.LIMIT_SCORE_SCORE => LimitAdventureManager.Instance.GetScore(),
        < ResourceTypeDefine.MAXVALUE => MainCharManager.Instance.getAttrValueInt64(ResourceTypeDefine.getTabType(protoid)),
        _ when Item(protoid)?.type == (int)ItemDefine.ItemType.EXPLORE_STUFF => ExploreManager.Instance.GetEquipedStuffCount(protoid),
        _ => ItemManager.Instance.getItemNumByProto(protoid),
    };

    /// <summary>Returns how much of a resource the town can store, or 0 if there is no limit.</summary>
    public static long GetResMaxLimit(int restype) => restype switch
    {
        ResourceTypeDefine.PHYSICAL => Limit(BuildingDefine.BuildingEffectType.FUEL_LIMIT) is > 0 and var limit ? limit : MaxStamina,
        ResourceTypeDefine.ELECTOR => Limit(BuildingDefine.BuildingEffectType.ELECTRICITY_LIMIT, BuildingDefine.BuildingType.MAIN_BASE),
        ResourceTypeDefine.ESSENCE => Limit(BuildingDefine.BuildingEffectType.TRAIN_LIMIT, BuildingDefine.BuildingType.TRAINING),
        _ => 0,
    };

    /// <summary>Whether the player has as much stamina as the town can store. Always false for other resources.</summary>
    public static bool GetResIsFull(int restype) => restype == ResourceTypeDefine.PHYSICAL && getItemNum(restype) >= GetResMaxLimit(restype);

    static int Limit(BuildingDefine.BuildingEffectType effect) => BuildingManager.Instance.GetBuildingTotalEffectValue((int)effect);

    static int Limit(BuildingDefine.BuildingEffectType effect, BuildingDefine.BuildingType first) =>
        Limit(effect) is > 0 and var limit ? limit : BuildingManager.GetBuildingOrigionEffectValue((int)first, (int)effect);

    /// <summary>Whether the robot's level is high enough for the chip slot with this index.</summary>
    public static bool getIcopenstate(ItemVo equip, int index) =>
        robot_common_proto.Instance.Find("4")?.defaultvalue is { } levels && index < levels.Count && equip.getValueInt32(ItemAttrKey.ITEM_ATTR_LEVEL) >= levels[index];

    /// <param name="start">The robot's number of stars.</param>
    /// <param name="level">The level of this attribute, not of the robot.</param>
    public static int AttrLevelStar2Value(int key, int start, int level) => level * (robot_attr_proto.Instance.FindById(key)?.ValuePerLevel(start) ?? 0);

    public static string getvalwithLevel(int key, int start, int level) => HeroUtil.getFinalEffectAttrStr(AttrLevelStar2Value(key, start, level), key);

    public static int getAmuletSkillLevel(int index, int level) => AmuletRules.getAmuletSkillLevel(index, level);
}
