namespace Client;

// Levels of robots and amulets.
public static partial class ItemUtil
{
    /// <summary>Whether the robot's level is high enough for the chip slot with this index.</summary>
    public static bool getIcopenstate(ItemVo equip, int index) =>
        robot_common_proto.Instance.Find("4")?.defaultvalue is { } levels && index < levels.Count && equip.getValueInt32(ItemAttrKey.ITEM_ATTR_LEVEL) >= levels[index];

    /// <summary>Returns the value of an attribute at a level, for a robot with this many stars.</summary>
    public static int AttrLevelStar2Value(int key, int start, int level) => level * (robot_attr_proto.Instance.FindById(key)?.OfStars(start) ?? 0);

    public static string getvalwithLevel(int key, int start, int level) => HeroUtil.getFinalEffectAttrStr(AttrLevelStar2Value(key, start, level), key);

    /// <summary>Returns the level of one of an amulet's additional skills at a grade of the amulet.</summary>
    public static int getAmuletSkillLevel(int index, int level) =>
        level >= GradeOfAmuletSkill(index, 2) ? 2 : level >= GradeOfAmuletSkill(index, 1) ? 1 : 0;

    /// <summary>Returns the amulet's grade at which an additional skill reaches level 1 or 2. Each further skill needs one grade more.</summary>
    internal static int GradeOfAmuletSkill(int index, int skillLevel) => Math.Clamp(index + 1, 1, 3) + (skillLevel > 1 ? 3 : 0);
}
