using static Client.BuildingDefine.BuildingCountTimeType;

namespace Client;

// Ending a building's clock before its time, and reminders of clocks while the player is away.
public sealed partial class BuildingManager
{
    Reminders IReminder.Place => Reminders.Buildings;

    /// <summary>Offers all that makes the clock run faster, or accepts what is finished.</summary>
    public void OpenSpeedUpWnd(BuildingVo building)
    {
        if (building.GetIsRepairing()) OpenLevelUpWnd(building);
        else if (building.GetIsRemoving()) AskForRemoval(building);
        else if (building.GetIsUpGrading() && !AcceptOrRefuse(building)) OpenLevelUpWnd(building);
    }

    /// <summary>Asks whether the player pays gold for the rest of the time.</summary>
    public void DoSpeedUpBuilding(BuildingVo building)
    {
        if (building.GetIsRepairing()) Ask(building, GetSpeedUpRepairCostTip, () => send_building_speedup_repair_c2s(building.p_id));
        else if (building.GetIsRemoving()) AskForRemoval(building);
        else if (building.GetIsUpGrading() && !AcceptOrRefuse(building))
        {
            OpenSpeedUpWnd(building);
            Ask(building, GetSpeedUpCostTip, () =>
            {
                if (building.Current.GetIsCanSentAcceptance()) send_building_acceptance_c2s(building.p_id);
                else send_building_speedup_c2s(building.p_id);
            });
        }
    }

    // The question with its price, which falls while it stands. Without a price it stays as it was.
    public string? GetSpeedUpCostTip(object? parames) => CostTip("BUIDLING_SPEEDUP_TIP_STR", GetCostGoldByLeftTime(LeftTimeOf(parames)));
    public string? GetSpeedUpRepairCostTip(object? parames) => CostTip("BUIDLING_SPEEDUP_REPAIR_TIP_STR", GetCostGoldByLeftTime(LeftTimeOf(parames)));
    public string? GetRemoveSpeedUpCostTip(object? parames) => CostTip("BUIDLING_REMOVE_SPEEDUP_TIP_STR", GetRemoveCostGoldByLeftTime(LeftTimeOf(parames)));

    /// <summary>Ends the window that shortens a time, if it is open, and then goes on.</summary>
    public void CloseBuildUpLevel(Action action) => (PopWindowManager.Instance.getWndByname(WndNameDefine.BUILDLEVELUP_WND) as BuildLevelUpWnd)?.CloseFunc(action);

    static int LeftTimeOf(object? building) => ((BuildingVo)building!).Current.GetLeftTime();
    static string? CostTip(string key, int gold) => gold == 0 ? null : Text(key, gold);

    static void OpenLevelUpWnd(BuildingVo building) => PopWindowManager.Instance.open(WndNameDefine.BUILDLEVELUP_WND, [BuildUpType.Build, building]);

    /// <summary>True when there is nothing left to ask.</summary>
    bool AcceptOrRefuse(BuildingVo building)
    {
        if (building.GetIsCanSentAcceptance()) send_building_acceptance_c2s(building.p_id);
        else if (!building.GetIsCanSpeedUp()) FlyWordManager.Instance.showSystemTipsWithLanguageKey("BUIDLING_SPEEDUP_CANNOT_TIP_STR");
        else return false;
        return true;
    }

    void AskForRemoval(BuildingVo building) => Ask(building, GetRemoveSpeedUpCostTip, () =>
    {
        send_building_speedup_remove_c2s(building.p_id);
        BuildingCityManager.Instance.SetOnNoChooseBuilding();
    }, BuildingCityManager.Instance.SetOnNoChooseBuilding);

    /// <summary>What costs nothing any more needs no question.</summary>
    static void Ask(BuildingVo building, Func<object?, string?> question, Action yes, Action? no = null)
    {
        if (question(building) is not { } text)
        {
            yes();
            return;
        }
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = text,
            btnLeftFunc = _ => yes(),
            btnRightFunc = _ => no?.Invoke(),
            closeFunc = _ => no?.Invoke(),
            showInfoType = DialogInfoType.UPDATEINFO,
            getInfoFunc = question,
            getInfoFuncParam = building,
        });
    }

    // Reminders

    public void updateNotifycation()
    {
        if (IsWanted(SettingDefine.NotifKey.PHYSICAL)) updatePhyNotifycation();
        if (IsWanted(SettingDefine.NotifKey.RESOURCE)) updateResNotifycation();
        if (IsWanted(SettingDefine.NotifKey.BUILD)) updateBuildingCreateNotifycation();
    }

    /// <summary>The player's stamina will be full.</summary>
    public void updatePhyNotifycation()
    {
        const int secondsInHour = 3600;
        if (GetCanUseAndHadFuncBuilding((int)BuildingDefine.BuildingType.MAIN_BASE) is null) return;
        var missing = ItemUtil.GetResMaxLimit(ResourceTypeDefine.PHYSICAL) - ItemUtil.getItemNum(ResourceTypeDefine.PHYSICAL);
        var rate = GetBuildingTotalEffectValue((int)BuildingDefine.BuildingEffectType.FUEL_OUTPUT);
        if (rate > 0 && missing > 0) Remind(NotifyType.E_PhyFinish, (int)(missing * secondsInHour / rate), "NOTIFY_BUILDING_PHY_STR");
    }

    /// <summary>The first of the stocks will be full.</summary>
    public void updateResNotifycation()
    {
        var first = GetAllBuildings().Where(building => building.GetIsResBuilding() && !building.GetIsFault() && building.GetResOutputValue() > 0)
            .Where(building => building.GetStockValue(building.GetGainResId()) < building.GetResLimitValue())
            .MinBy(Seconds);
        if (first is not null) Remind(NotifyType.E_BuildingResFinish, Seconds(first), "NOTIFY_BUILDING_RES_FININSH_STR", ItemUtil.getItemName(first.GetGainResId()));

        int Seconds(BuildingVo building) => (int)MathF.Ceiling(building.GetResLimitValue() / (float)building.GetResOutputValue()) * BuildingVo.CommonValue(BuildingDefine.BUILDING_RES_TOTALTIME_KEY);
    }

    /// <summary>The first of the constructions will be finished.</summary>
    public void updateBuildingCreateNotifycation()
    {
        var times = GetAllBuildings().Where(building => building.GetIsUpGrading()).Select(building => building.GetLeftTime()).Where(time => time > 0);
        Remind(NotifyType.E_BuildingCreateFinish, times.DefaultIfEmpty(0).Min(), "NOTIFY_BUILDING_CREATE_STR");
    }

    static bool IsWanted(SettingDefine.NotifKey key) => SettingManager.Instance.getNotifType(key) == 1;

    static void Remind(NotifyType type, int seconds, string key, params object?[] args)
    {
        if (seconds > 0) NotificationManager.Instance.AddNotification(type, NotifyRepeatType.E_Once, LanguageManager.Instance.getLanStrNoProcArabic(key, args), seconds);
    }
}
