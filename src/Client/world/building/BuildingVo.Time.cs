using static Shared.BuildingDefine;

namespace Client;

public sealed partial class BuildingVo
{
    /// <summary>
    /// The type of work for which the building's timer is running, a <see cref="BuildingCountTimeType"/>. Does not change when the time is over, but
    /// only when the server sends a new value.
    /// </summary>
    public byte p_countdown_type { get; private set; }
    /// <summary>The total duration of the current upgrade or construction, in seconds.</summary>
    public int p_upgrade_duration { get; private set; }

    /// <param name="send_timestamp">The server's time when it sent left_sec.</param>
    public void UpdateBuildingCountDown(byte countdown_type, int left_sec, int send_timestamp, int upgrade_duration)
    {
        p_countdown_type = countdown_type;
        left = new Countdown(left_sec + send_timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp());
        p_upgrade_duration = upgrade_duration;
    }

    public int GetLeftTime() => left.Value;
    public int GetCurCountTimeType() => p_countdown_type;
    public bool GetIsCountTime() => !IsCountingDown(BuildingCountTimeType.NULL);
    public bool GetIsUpGrading() => IsCountingDown(BuildingCountTimeType.UPGRADING);
    public bool GetIsRemoving() => IsCountingDown(BuildingCountTimeType.REMOVING);
    public bool GetIsRepairing() => IsCountingDown(BuildingCountTimeType.REPAIRING);

    /// <summary>Whether the construction is finished and waits for the player to accept it.</summary>
    public bool GetIsCanSentAcceptance() => GetIsUpGrading() && GetLeftTime() == 0;

    public int GetRemoveTotalTime() => GetIsObstacleBuilding() ? obstacle_proto.Instance.FindById(p_id)?.cost_time ?? 0 : 0;

    /// <summary>Returns the total duration of the current or next upgrade, in seconds.</summary>
    public int GetUpGradeTotalTime()
    {
        if (GetIsUpGrading()) return p_upgrade_duration;
        return p_level == 0 ? BuildingManager.Instance.GetBuildingConstructCostTime(p_type) : BuildingManager.Instance.GetBuildingLevelUpCostTime(p_type, p_level);
    }

    /// <summary>Returns the total duration of the building's current work, in seconds.</summary>
    public int GetCurCountTotalTime() => (BuildingCountTimeType)p_countdown_type switch
    {
        BuildingCountTimeType.UPGRADING => GetUpGradeTotalTime(),
        BuildingCountTimeType.REMOVING => GetRemoveTotalTime(),
        BuildingCountTimeType.REPAIRING => GetRepairDurable(),
        _ => 0,
    };

    public bool GetIsArriveMaxLevel() => LevelRow(p_level + 1) is null;
    public int GetUpGradeNeedMainBaseLevel() => LevelRow(p_level + 1)?.need_level ?? int.MaxValue;
    public bool GetCanLevelUpWithMainBaseLevel() => !GetIsArriveMaxLevel() && BuildingManager.Instance.GetMainBaseLevel() >= GetUpGradeNeedMainBaseLevel();
    public bool GetCanConstructWithResCondition() => BuildingManager.Instance.GetCanConstructWithResCondition(p_type);
    public bool GetCanLevelUpWithResCondition() => BuildingManager.CanPay(BuildingManager.Instance.GetBuildingLevelUpCostRes(p_type, p_level));

    public bool GetCanLevelUpWithAllCondition() =>
        GetCanLevelUpWithMainBaseLevel() && (p_level == 0 ? GetCanConstructWithResCondition() : GetCanLevelUpWithResCondition());

    public bool CanLevelUpNow => GetIsNeedShowCanLevelUp() && !GetIsCountTime() && !GetIsFault() && GetCanLevelUpWithAllCondition();

    /// <summary>
    /// Whether the building is a ruin that the player can restore. Ruins are buildings that are in the town from the start, with level 0.
    /// </summary>
    public bool GetIsNeedRestore() => p_level == 0 && p_protodata.initlevel is [0, ..];

    public int GetProtoDurable() => GetOnlyLevelProtoEffect((int)BuildingEffectType.DURABLE);
    /// <summary>Returns how much durability the building has lost.</summary>
    public int GetRepairDurable() => GetProtoDurable() - p_endurance;
    public bool GetIsNeedRepair() => GetIsResBuilding() && GetRepairDurable() > 0;
    public int GetRepairCostElectric() => Cost(GetRepairDurable(), BUILDING_REPAIR_A_KEY);
    public int GetRepairCost1Num() => Cost(ExcessDamage(BUILDING_REPAIR_X_KEY), BUILDING_REPAIR_B_KEY);
    public int GetRepairCost2Num() => Cost(ExcessDamage(BUILDING_REPAIR_Y_KEY), BUILDING_REPAIR_C_KEY);
    public int GetRepairCost3Num() => Cost(ExcessDamage(BUILDING_REPAIR_Z_KEY), BUILDING_REPAIR_D_KEY);

    /// <summary>The cost of a repair: Power, and for greater damage also other materials. Empty if the building needs no repair.</summary>
    public List<(int Id, int Count)> RepairCosts => !GetIsNeedRepair() ? [] :
    [
        (ResourceTypeDefine.ELECTOR, GetRepairCostElectric()),
        .. new (int Id, int Count)[]
        {
            (CommonValue(BUILDING_REPAIR_COST_1_KEY), GetRepairCost1Num()),
            (CommonValue(BUILDING_REPAIR_COST_2_KEY), GetRepairCost2Num()),
            (CommonValue(BUILDING_REPAIR_COST_3_KEY), GetRepairCost3Num()),
        }.Where(static material => material.Count > 0),
    ];

    bool IsCountingDown(BuildingCountTimeType type) => p_countdown_type == (int)type;

    /// <summary>Returns the part of the damage that exceeds a limit. Only this part costs an additional material.</summary>
    /// <param name="freeKey">The ID of the table row that contains the limit.</param>
    int ExcessDamage(string freeKey) => Math.Max(0, GetRepairDurable() - CommonValue(freeKey));

    static int Cost(int durable, string perUnitKey) => (int)MathF.Ceiling(durable / (float)Math.Max(1, CommonValue(perUnitKey)));
}
