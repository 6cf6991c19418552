namespace Client;

// Schedules notifications for players who are away: full stocks and finished buildings.
public sealed partial class BuildingManager
{
    Reminders IReminder.Place => Reminders.Buildings;

    public void updateNotifycation()
    {
        if (IsWanted(SettingDefine.NotifKey.PHYSICAL)) updatePhyNotifycation();
        if (IsWanted(SettingDefine.NotifKey.RESOURCE)) updateResNotifycation();
        if (IsWanted(SettingDefine.NotifKey.BUILD)) updateBuildingCreateNotifycation();
    }

    /// <summary>Schedules the notification that the player's stamina is full.</summary>
    public void updatePhyNotifycation()
    {
        const int secondsInHour = 3600;
        if (GetCanUseAndHadFuncBuilding((int)BuildingDefine.BuildingType.MAIN_BASE) is null) return;
        var missing = ItemUtil.GetResMaxLimit(ResourceTypeDefine.PHYSICAL) - ItemUtil.getItemNum(ResourceTypeDefine.PHYSICAL);
        var rate = GetBuildingTotalEffectValue((int)BuildingDefine.BuildingEffectType.FUEL_OUTPUT);
        if (rate > 0 && missing > 0) Remind(NotifyType.E_PhyFinish, (int)(missing * secondsInHour / rate), "NOTIFY_BUILDING_PHY_STR");
    }

    /// <summary>Schedules the notification for the building whose stock will be full first.</summary>
    public void updateResNotifycation()
    {
        var first = GetAllBuildings().Where(building => building.GetIsResBuilding() && !building.GetIsFault() && building.GetResOutputValue() > 0)
            .Where(building => building.GetStockValue(building.GetGainResId()) < building.GetResLimitValue())
            .MinBy(Seconds);
        if (first is not null) Remind(NotifyType.E_BuildingResFinish, Seconds(first), "NOTIFY_BUILDING_RES_FININSH_STR", ItemUtil.getItemName(first.GetGainResId()));

        // Returns the time until the stock is full: the rest of the current delivery, and the deliveries that are needed after it.
        int Seconds(BuildingVo building)
        {
            var deliveries = (int)MathF.Ceiling((building.GetResLimitValue() - building.GetStockValue(building.GetGainResId())) / (float)building.GetResOutputValue());
            var first = building.GetIsFullCollect() ? building.GetCollectTotalTime() : building.GetLeftCollectFullTime();
            return first + (deliveries - 1) * BuildingVo.CommonValue(BuildingDefine.BUILDING_RES_TOTALTIME_KEY);
        }
    }

    /// <summary>Schedules the notification for the construction that will be finished first.</summary>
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
