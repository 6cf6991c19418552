using static Client.AttrKeyDefine;

namespace Client;

// What a cure takes, as the servers will reckon it.
public sealed partial class TreatManager
{
    const float SecondsInHour = 3600;

    /// <summary>The row of the gold for a thousand seconds.</summary>
    public const string GoldOfCure = "2";

    /// <summary>The seconds in which an infirmary gives health back. One that does not work takes nobody.</summary>
    /// <param name="anHour">How much it gives in an hour.</param>
    public static int SecondsFor(long health, int anHour) => anHour <= 0 ? 0 : (int)MathF.Ceiling(health / (anHour / SecondsInHour));

    /// <param name="aThousand">The price of a thousand seconds.</param>
    public static int GoldFor(int seconds, int aThousand) => (int)MathF.Ceiling(aThousand / (float)Units.PerMille * seconds);

    /// <summary>The seconds until a hero is well; of one who lies in a room, those that are left.</summary>
    public int getNeedCureTime(BaseData baseData, int buildingid)
    {
        if (getTreatVobyHeroID(baseData.getValueInt64(ATTR_ID)) is { } room) return room.getSurplusTime();
        var wounds = WoundsOf(baseData).Sum(static wound => (long)(RowOf(wound.first, wound.second)?.hpval ?? 0));
        var speed = BuildingManager.Instance.GetBuildingVo(buildingid)?.getEffectValue((int)BuildingDefine.BuildingEffectType.TREATMENT_SPEED) ?? 0;
        return SecondsFor(baseData.getValueInt64(ATTR_HPMAX) - baseData.getCurHp() + wounds, speed);
    }

    public int getAllNeedCureTime(int buildingid, List<BaseData> herolist) => herolist.Sum(hero => getNeedCureTime(hero, buildingid));

    public int GetCureCost(int time) => GoldFor(time, building_common_proto.Instance.Find(GoldOfCure)?.value ?? 0);

    /// <summary>What is left to pay for a cure once free time has done its part.</summary>
    public int PriceOf(int seconds) => GetCureCost(Math.Max(0, seconds - getFreeTime()));

    /// <summary>The gold that cures everybody at once, if nothing were free.</summary>
    public int allneedRes(int buildingid) => GetCureCost(getAllNeedCureTime(buildingid, getAllNeedTreatHero()));

    /// <summary>An ailment as the skill that it works like.</summary>
    public BaseSkillData? getUnusualSkill(int treatkey, int value) => RowOf(treatkey, value) is { } row ? BaseSkillData.createSkillProtoData(row.skillId, value) : null;

    /// <summary>A remedy helps against one of the hero's wounds.</summary>
    public bool testUnusualIsSame(BaseData m_herodata, ItemVo m_data) => WoundsOf(m_herodata).Exists(wound => CuredBy(m_data).Contains(wound.first));

    /// <summary>The wounds that a remedy is for.</summary>
    public static List<int> CuredBy(ItemVo remedy) => abnormal_card_proto.Instance.Find(remedy.getValueString(ItemAttrKey.ITEM_ATTR_PROTO))?.effectid ?? [];

    /// <summary>Each with its level.</summary>
    public static List<Pair<byte>> WoundsOf(BaseData hero) => [.. hero.get(ATTR_SELF_ABNORMALS) as Pair<byte>[] ?? []];

    static unusual_level_protoItem? RowOf(int wound, int level) => unusual_level_proto.Instance.Find($"{wound}_{level}");
}
