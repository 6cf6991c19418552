namespace Client;

// The duration and price of treatments. The servers use the same rules.
public sealed partial class TreatManager
{
    /// <summary>Returns the seconds until the hero is well. For a hero in a room, returns the remaining time of the treatment.</summary>
    public int getNeedCureTime(BaseData baseData, int buildingid)
    {
        if (getTreatVobyHeroID(baseData.getValueInt64(ATTR_ID)) is { } room) return room.getSurplusTime();
        var wounds = WoundsOf(baseData).Sum(static wound => (long)(RowOf(wound.first, wound.second)?.hpval ?? 0));
        var speed = BuildingManager.Instance.GetBuildingVo(buildingid)?.getEffectValue((int)BuildingDefine.BuildingEffectType.TREATMENT_SPEED) ?? 0;
        return TreatRules.SecondsFor(baseData.getValueInt64(ATTR_HPMAX) - baseData.getCurHp() + wounds, speed);
    }

    public int getAllNeedCureTime(int buildingid, List<BaseData> herolist) => herolist.Sum(hero => getNeedCureTime(hero, buildingid));

    public int GetCureCost(int time) => TreatRules.GoldFor(time, building_common_proto.Instance.Find(TreatRules.CurePriceKey)?.value ?? 0);

    /// <summary>Returns the price of skipping the given seconds of treatment. The player's free treatment time is subtracted first.</summary>
    public int PriceOf(int seconds) => GetCureCost(Math.Max(0, seconds - getFreeTime()));

    /// <summary>Returns the price for healing all heroes immediately. Free treatment time is not subtracted.</summary>
    public int allneedRes(int buildingid) => GetCureCost(getAllNeedCureTime(buildingid, getAllNeedTreatHero()));

    /// <summary>Returns the icon and the description of a wound, which are stored as a skill.</summary>
    public BaseSkillData? getUnusualSkill(int treatkey, int value) =>
        RowOf(treatkey, value) is { } row ? BaseSkillData.createSkillProtoData(row.skillId, value) : null;

    /// <summary>Whether a remedy cures any of the hero's wounds.</summary>
    public bool testUnusualIsSame(BaseData m_herodata, ItemVo m_data) => WoundsOf(m_herodata).Exists(wound => WoundsCuredBy(m_data).Contains(wound.first));

    /// <summary>Returns the wounds that a remedy cures.</summary>
    public static List<int> WoundsCuredBy(ItemVo remedy) =>
        abnormal_card_proto.Instance.Find(remedy.getValueString(ItemAttrKey.ITEM_ATTR_PROTO))?.effectid ?? [];

    public static List<Pair<byte>> WoundsOf(BaseData hero) => [.. hero.get(ATTR_SELF_ABNORMALS) as Pair<byte>[] ?? []];

    static unusual_level_protoItem? RowOf(int wound, int level) => unusual_level_proto.Instance.Find($"{wound}_{level}");
}
