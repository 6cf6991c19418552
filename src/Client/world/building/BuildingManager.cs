namespace Client;

/// <summary>
/// Manages the buildings in the player's own town. Their data only changes when the server sends a message. An event then informs the rest of the
/// client.
/// </summary>
public sealed partial class BuildingManager : BaseManager<BuildingManager>, IReminder
{
    readonly BuildingData m_data = new();

    public BuildingManager()
    {
        regist<BuildingConstructInfoWnd>(WndNameDefine.BUILDING_CONSTRUCT_INFO_WND);
        regist<BuildingLevelUpInfoWnd>(WndNameDefine.BUILDING_LEVELUP_INFO_WND);
        regist<BuildingInfoWnd>(WndNameDefine.BUILDING_INFO_WND);
        regist<BuildingSpecialInfoWnd>(WndNameDefine.BUILDING_SPECIAL_INFO_WND);
        regist<BuildingGarrisonWnd>(WndNameDefine.BUILDING_GARRISON_WND);
        regist<BuildingRemoveWnd>(WndNameDefine.BUILDING_REMOVE_WND);
        regist<BuildingResRepairWnd>(WndNameDefine.BUILDING_RES_REPAIR_WND);
        regist<BuildLevelUpWnd>(WndNameDefine.BUILDLEVELUP_WND);
        regist<BuildingRestoreWnd>(WndNameDefine.BUILDING_RESTORE_WND);
        regist<BuildingResWnd>(WndNameDefine.BUILDING_RES_WND);
    }

    public List<BuildingVo> GetAllBuildings() => m_data.GetAllBuildings();
    public BuildingVo? GetBuildingVo(int buildingId) => m_data.GetBuildingVo(buildingId);
    public List<int> GetAllGridBoxes() => m_data.GetAllGridBoxes();
    public void UpdateFloors(Dictionary<int, byte> changefloors) => m_data.UpdateFloors(changefloors);
    public int GetFloorType(int coordinate) => m_data.GetFloorType(coordinate);
    public Dictionary<int, byte> GetFloorDatas() => m_data.GetFloorDatas();
    public bool GetIsInRemoveQueue(int id) => m_data.GetIsInRemoveQueue(id);
    public int GetInRemoveQueueCount() => m_data.GetInRemoveQueueCount();
    public int GetRemoveIndexInQueue(int id) => m_data.GetRemoveIndexInQueue(id);

    /// <summary>Returns the player's first building of a type, even if it is still under construction.</summary>
    public BuildingVo? GetCanUseBuilding(int buildingType) => GetAllBuildings().Find(building => building.p_type == buildingType);

    /// <summary>Returns the player's first building of a type that is not under construction.</summary>
    public BuildingVo? GetCanUseAndHadFuncBuilding(int type) => GetAllBuildings().Find(building => building.p_type == type && building.GetIsHaveFunc());

    public int GetMainBaseLevel() => m_data.GetMainBase()?.p_level ?? 0;

    public bool GetHeroIsGarrison(long heroId)
    {
        // Uses a loop instead of a lambda for speed, since lists call this method for every hero that becomes visible.
        foreach (var building in GetAllBuildings())
        {
            if (GetHeroIsGarrisonBuilding(building, heroId)) return true;
        }
        return false;
    }

    public bool GetHeroIsGarrisonBuilding(BuildingVo building, long heroId) => building.p_garrison.Contains(heroId);

    public int GetBuildingTotalEffectValue(int effect) => GetAllBuildings().Sum(building => building.getEffectValue(effect));

    /// <summary>
    /// Returns the part of an effect that comes from bonuses, added up over all buildings. Buildings get bonuses from the tiles around them and from
    /// guards.
    /// </summary>
    public int GetBuildingTotalEfficiencyEffectValue(int effect) =>
        GetAllBuildings().Sum(building => building.getEffectValue(effect) - building.getEffectWithOutEfficiencyValue(effect));

    /// <summary>Returns the value of an effect for a building type at level 0.</summary>
    public static int GetBuildingOrigionEffectValue(int buildingType, int effect) => BuildingVo.ValueIn(LevelRow(buildingType, 0), effect);

    public int GetIsRemovingNum() => GetAllBuildings().Count(building => building.GetIsRemoving());

    static building_level_protoItem? LevelRow(int buildingType, int level) => building_level_proto.Instance.Find($"{buildingType}_{level}");

    // Reminders that the phone shows while the game is in the background: about full Stamina, full stocks and finished buildings

    Reminders IReminder.Kind => Reminders.Buildings;

    public void updateNotifycation()
    {
        if (IsNotificationEnabled(SettingDefine.NotifKey.PHYSICAL)) updatePhyNotifycation();
        if (IsNotificationEnabled(SettingDefine.NotifKey.RESOURCE)) updateResNotifycation();
        if (IsNotificationEnabled(SettingDefine.NotifKey.BUILD)) updateBuildingCreateNotifycation();
    }

    /// <summary>Schedules a notification for the time when the player's Stamina will be full.</summary>
    public void updatePhyNotifycation()
    {
        const int secondsInHour = 3600;
        if (GetCanUseAndHadFuncBuilding((int)BuildingDefine.BuildingType.MAIN_BASE) is null) return;
        var missing = ItemUtil.GetResMaxLimit(ResourceTypeDefine.PHYSICAL) - ItemUtil.getItemNum(ResourceTypeDefine.PHYSICAL);
        var rate = GetBuildingTotalEffectValue((int)BuildingDefine.BuildingEffectType.FUEL_OUTPUT);
        if (rate > 0 && missing > 0) AddReminder(NotifyType.E_PhyFinish, (int)(missing * secondsInHour / rate), "NOTIFY_BUILDING_PHY_STR");
    }

    /// <summary>Schedules a notification for the time when the next resource building's stock will be full.</summary>
    public void updateResNotifycation()
    {
        var first = GetAllBuildings().Where(building => building.GetIsResBuilding() && !building.GetIsFault() && building.GetResOutputValue() > 0)
            .Where(building => building.GetStockValue(building.GetGainResId()) < building.GetResLimitValue())
            .MinBy(Seconds);
        if (first is not null)
            AddReminder(NotifyType.E_BuildingResFinish, Seconds(first), "NOTIFY_BUILDING_RES_FININSH_STR", ItemUtil.getItemName(first.GetGainResId()));

        // Returns the seconds until the building's stock is full: the rest of the current interval, plus all further intervals. The stock grows at
        // the end of each interval.
        int Seconds(BuildingVo building)
        {
            var deliveries = (int)MathF.Ceiling((building.GetResLimitValue() - building.GetStockValue(building.GetGainResId())) / (float)building.GetResOutputValue());
            var first = building.GetIsFullCollect() ? building.GetCollectTotalTime() : building.GetLeftCollectFullTime();
            return first + (deliveries - 1) * BuildingVo.CommonValue(BuildingDefine.BUILDING_RES_TOTALTIME_KEY);
        }
    }

    /// <summary>Schedules a notification for the time when the next construction will be finished.</summary>
    public void updateBuildingCreateNotifycation()
    {
        var times = GetAllBuildings().Where(building => building.GetIsUpGrading()).Select(building => building.GetLeftTime()).Where(time => time > 0);
        AddReminder(NotifyType.E_BuildingCreateFinish, times.DefaultIfEmpty(0).Min(), "NOTIFY_BUILDING_CREATE_STR");
    }

    static bool IsNotificationEnabled(SettingDefine.NotifKey key) => SettingManager.Instance.getNotifType(key) == 1;

    static void AddReminder(NotifyType type, int seconds, string key, params object?[] args)
    {
        if (seconds > 0)
            NotificationManager.Instance.AddNotification(type, NotifyRepeatType.E_Once, LanguageManager.Instance.getLanStrNoProcArabic(key, args), seconds);
    }
}
