using static Shared.BuildingDefine;

namespace Client;

// Calculates what buildings cost. A cost is a list of pairs, each with the ID of a resource or item and an amount.
public sealed partial class BuildingManager
{
    public List<IntegerList> GetBuildingConstructCostRes(int buildingType)
    {
        var cost = GetBuildingLevelUpCostRes(buildingType, 0);
        if (!IsResBuilding(buildingType)) return cost;
        var merged = new List<IntegerList>();
        foreach (var pair in cost.Concat(GetBuildingConstructAddCostRes(buildingType)))
        {
            if (merged.Find(known => known.list[0] == pair.list[0]) is { } known) known.list[1] += pair.list[1];
            else merged.Add(IntegerList.WrapIntegerList([.. pair.list]));
        }
        return merged;
    }

    /// <summary>
    /// Returns the surcharge for one more resource building of a type. The surcharge increases with the number of buildings of this type that the
    /// player has ever built.
    /// </summary>
    public List<IntegerList> GetBuildingConstructAddCostRes(int buildingType) => Surcharge(buildingType)?.res_cost ?? [];

    public List<IntegerList> GetBuildingLevelUpCostRes(int buildingType, int curLevel) => LevelRow(buildingType, curLevel + 1)?.cost_res ?? [];

    public bool GetCanConstructWithResCondition(int buildingType) => CanPay(GetBuildingConstructCostRes(buildingType));

    public int GetBuildingConstructCostTime(int buildingType) =>
        GetBuildingLevelUpCostTime(buildingType, 0) + (IsResBuilding(buildingType) ? GetBuildingConstructAddCostTime(buildingType) : 0);

    public int GetBuildingConstructAddCostTime(int buildingType) => Surcharge(buildingType)?.time_cost ?? 0;

    public int GetBuildingLevelUpCostTime(int buildingType, int curLevel) => LevelRow(buildingType, curLevel + 1)?.cost_time ?? 0;

    /// <summary>
    /// Returns how much a building's next level adds to each of its effects. The table rows of all levels must list the effects in the same order.
    /// </summary>
    public static Dictionary<int, int> GetBuildingLevelUpChangeEffects(int buildingType, int curLevel)
    {
        var gains = new Dictionary<int, int>();
        if (LevelRow(buildingType, curLevel + 1) is not { } next) return gains;
        var now = LevelRow(buildingType, curLevel)?.effects ?? [];
        for (var i = 0; i < next.effects.Count; i++)
        {
            var (effect, value) = (next.effects[i].list[0], next.effects[i].list[1]);
            var gain = value - (i < now.Count ? now[i].list[1] : 0);
            if (gain != 0) gains[effect] = gain;
        }
        return gains;
    }

    /// <summary>Returns the price in Gold for finishing a construction or a repair immediately.</summary>
    public static int GetCostGoldByLeftTime(int lefttime) => BuildingRules.SkipPrice(lefttime, BuildingVo.CommonValue(BUILDING_COST_GOLD_BY_LEFTIME_KEY));

    public static int GetRemoveCostGoldByLeftTime(int lefttime) =>
        BuildingRules.SkipPrice(lefttime, BuildingVo.CommonValue(BUILDING_REMOVE_COS_GOLD_BY_LEFTIME_KEY));

    internal static bool CanPay(List<IntegerList> cost) => cost.TrueForAll(pair => ItemUtil.getItemNum(pair.list[0]) >= pair.list[1]);

    resource_building_construct_consume_protoItem? Surcharge(int buildingType) =>
        BuildingRules.SurchargeIn(resource_building_construct_consume_proto.Instance, buildingType, m_data.GetBuildingHadConstructedTimes(buildingType));
}
