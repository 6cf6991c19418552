using static Shared.BuildingDefine;

namespace Client;

// Calculates how many buildings the player can have. The tables have one row for each building that is allowed, numbered from 1 without gaps.
public sealed partial class BuildingManager
{
    public int GetBuildingNumByType(int buildingType) => GetAllBuildings().Count(building => building.p_type == buildingType);

    /// <summary>Returns the maximum number of buildings of a type, regardless of the levels of other buildings.</summary>
    public int GetBuildingMaxNumByType(int buildingType) => CountRows(n => building_num_proto.Instance.Find($"{buildingType}_{n}") is not null);

    public bool GetBuildingIsArriveMax(int buildingType) => GetBuildingNumByType(buildingType) >= GetBuildingMaxNumByType(buildingType);

    /// <summary>Returns how many buildings of a type the player can have now. The number depends on the levels of other buildings.</summary>
    public int GetBuildingMaxNumConsiderOtherBuilding(int buildingType)
    {
        if (IsResBuilding(buildingType)) return GetResBuildingMaxNumConsiderOtherBuilding(buildingType);
        var level = GetMainBaseLevel();
        return CountRows(n => building_num_proto.Instance.Find($"{buildingType}_{n}") is { } row && row.need_level <= level);
    }

    public int GetResBuildingMaxNumConsiderOtherBuilding(int buildingType) => GetBuildingTotalEffectValue(GetEffectBuildingMaxFormBuildingType(buildingType));

    public bool GetCanGoOnConstructBuilding(int buildingType) => GetBuildingNumByType(buildingType) < GetBuildingMaxNumConsiderOtherBuilding(buildingType);

    /// <summary>
    /// Returns the level that the main base must have before the player can build one more building of the given type. For resource buildings, this
    /// is not the level of the main base, but of the building that limits their number.
    /// </summary>
    public int GetBuildingConstructNeedOtherLevelByType(int buildingType)
    {
        if (!IsResBuilding(buildingType)) return GetBuildingConstructNeedMainBaseLevelByType(buildingType);
        var wanted = GetBuildingNumByType(buildingType) + 1;
        var giver = GetEffectBuildingDependBuildingType(buildingType);
        var effect = GetEffectBuildingMaxFormBuildingType(buildingType);
        var level = 0;
        while (LevelRow(giver, level) is { } row && BuildingVo.ValueIn(row, effect) < wanted) level++;
        return level;
    }

    public int GetBuildingConstructNeedMainBaseLevelByType(int buildingType) =>
        building_num_proto.Instance.Find($"{buildingType}_{GetBuildingNumByType(buildingType) + 1}")?.need_level ?? int.MaxValue;

    /// <summary>
    /// Whether this building is the best one to upgrade now. The best one is the main base, if it can be upgraded, since it unlocks other buildings.
    /// Otherwise, it is the building with the lowest level.
    /// </summary>
    public bool IsBestToLevelUp(BuildingVo data) =>
        GetAllBuildings().Where(static building => building.CanLevelUpNow)
            .MinBy(static building => (building.p_type != (int)BuildingType.MAIN_BASE, building.p_level, building.p_id))?.p_id == data.p_id;

    public int GetBuildingShowTypeMaxNum(int showtype)
    {
        var level = GetMainBaseLevel();
        return CountRows(n => user_building_num_proto.Instance.Find($"{showtype}_{n}") is { } row && row.need_level <= level);
    }

    public int GetBuildingShowTypeCurNum(int showtype) => GetAllBuildings().Count(building => building.GetBuildingShowType() == showtype);
    public bool GetBuildingArriveMaxByShowType(int showtype) => GetBuildingShowTypeCurNum(showtype) >= GetBuildingShowTypeMaxNum(showtype);

    /// <summary>Whether the player can build anything now. The main screen then shows a badge.</summary>
    public bool GetHadCanCreateBuildingTip() => building_proto.Instance._table.Any(CanBeBuiltNow);

    public void UpdateCanCreateBuildingTip() => UICenterManager.Instance.UpdataTips("BuildTips");

    bool CanBeBuiltNow(building_protoItem row)
    {
        if (row.isshow != 1 || building_main_type_proto.Instance.FindById(row.own_type) is not { show_type: (int)BuildingShowType.FUNC, can_build: 1 })
            return false;
        var type = row.Number;
        return GetCanGoOnConstructBuilding(type) && new BuildingVo(type, 0, (byte)BuildingDirection.RIGHT).GetCanLevelUpWithAllCondition();
    }

    static bool IsResBuilding(int buildingType) => building_proto.Instance.FindById(buildingType)?.own_type == (int)BuildingMainOwnType.RES;

    static int CountRows(Func<int, bool> exists)
    {
        var count = 0;
        while (exists(count + 1)) count++;
        return count;
    }
}
