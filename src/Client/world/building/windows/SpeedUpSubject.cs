using static Shared.BuildingDefine;

namespace Client;

/// <summary>Work on a building or a robot that the player can speed up.</summary>
public abstract class SpeedUpSubject
{
    /// <summary>The ID of a row in building_common_proto. The row contains the ID of the smallest item that shortens this work.</summary>
    public abstract string ItemKey { get; }
    public abstract int Total { get; }
    public abstract int Left { get; }
    public abstract int Price { get; }
    public abstract bool HasRequestedHelp { get; }
    /// <summary>The number of times that the guild has already helped.</summary>
    public abstract int Helps { get; }
    /// <summary>Returns how often a guild of the given level can help.</summary>
    public abstract int MaxHelps(guild_level_protoItem level);

    public abstract void Pay();
    public abstract void RequestHelp();
    public abstract void Use(int slot, int count);
    public virtual bool Is(int buildingId) => false;

    public static SpeedUpSubject Of(BuildUpType type, object subject) => (type, subject) switch
    {
        (BuildUpType.Build, BuildingVo building) => new SpeedUpBuilding(building),
        (BuildUpType.Robot, RobotMaker maker) => new SpeedUpRobot(maker),
        _ => throw new ArgumentException($"{type} cannot be sped up"),
    };
}

sealed class SpeedUpBuilding(BuildingVo opened) : SpeedUpSubject
{
    BuildingVo building => opened.Current;
    static BuildingManager Manager => BuildingManager.Instance;

    public override string ItemKey => building.GetIsUpGrading() ? BUILDING_BUILDITEM_ID : BUILDING_REPAIRITEM_ID;
    public override int Total => building.GetCurCountTotalTime();
    public override int Left => building.GetLeftTime();
    public override int Price => BuildingManager.GetCostGoldByLeftTime(Left);
    public override bool HasRequestedHelp => building.p_helptag != 0;
    public override int Helps => building.p_helptimes;
    public override int MaxHelps(guild_level_protoItem level) => building.GetIsUpGrading() ? level.buildhelptimes : level.repeathelptimes;

    public override void Pay() => Manager.DoSpeedUpBuilding(building);
    public override bool Is(int buildingId) => building.p_id == buildingId;

    public override void RequestHelp()
    {
        if (building.GetIsUpGrading()) Manager.send_building_construct_ask_help_c2s(building.p_id);
        else Manager.send_building_repair_ask_help_c2s(building.p_id);
    }

    public override void Use(int slot, int count)
    {
        if (building.GetIsUpGrading()) Manager.send_building_speedup_by_item_c2s(building.p_id, slot, count);
        else Manager.send_building_speedup_repair_by_item_c2s(building.p_id, slot, count);
    }
}
