namespace Client;

// Tells a player who is away that something at home is full or finished.
public sealed partial class BuildingManager
{
    Reminders IReminder.Place => Reminders.Buildings;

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

        // The delivery under way, and those that are still missing then.
        int Seconds(BuildingVo building)
        {
            var deliveries = (int)MathF.Ceiling((building.GetResLimitValue() - building.GetStockValue(building.GetGainResId())) / (float)building.GetResOutputValue());
            var first = building.GetIsFullCollect() ? building.GetCollectTotalTime() : building.GetLeftCollectFullTime();
            return first + (deliveries - 1) * BuildingVo.CommonValue(BuildingDefine.BUILDING_RES_TOTALTIME_KEY);
        }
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
