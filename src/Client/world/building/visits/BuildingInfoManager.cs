namespace Client;

/// <summary>Manages the name, the likes and the visitors of the player's town, and the data of a town that the player visits.</summary>
public sealed partial class BuildingInfoManager : BaseManager<BuildingInfoManager>
{
    readonly BuildingInfoData m_data = new();

    public BuildingInfoManager()
    {
        regist<BuildingInfoChangeNameWnd>(WndNameDefine.BUILDINGINFO_CHANGE_NAME_WND_NAME);
        regist<BuildingVisitRecordWnd>(WndNameDefine.BUILDING_VISITRECORD_NAME);
    }

    /// <summary>The window with the town's visitors. Null if it is closed or still loading.</summary>
    static BuildingVisitRecordWnd? RecordWindow =>
        PopWindowManager.Instance.getWndByname(WndNameDefine.BUILDING_VISITRECORD_NAME) is BuildingVisitRecordWnd window && window.getIsInit() ? window : null;

    /// <summary>Returns the name of the player's own town, with colour tags.</summary>
    public string GetNameStr() => m_data.GetNameStr();
    public int GetBeLikedRoleNums() => m_data.GetBeLikedRoleNums();
    public bool GetHadLikedRoleId(long roleId) => m_data.GetHadLikedRoleId(roleId);

    public void recv_building_info_error_s2c(building_info_error_s2c msg)
    {
        // Stops waiting for a list of visitors, because the error may be the server's response to the request for this list.
        (isNextPageRequested, isFirstPageRequested) = (false, false);
        FlyWordManager.Instance.showSystemError(msg.errno, true);
    }

    public void recv_building_info_init_s2c(building_info_init_s2c msg) => m_data.InitData(msg);
    public void recv_building_info_reinit_s2c(building_info_reinit_s2c msg) => m_data.ReInitData(msg);

    /// <summary>Closes the window for renaming the town. The new name arrives with <see cref="recv_building_info_update_name_s2c"/>.</summary>
    public void recv_building_info_modify_name_success_s2c(building_info_modify_name_success_s2c msg) =>
        PopWindowManager.Instance.hide(WndNameDefine.BUILDINGINFO_CHANGE_NAME_WND_NAME, false);

    public void recv_building_info_update_name_s2c(building_info_update_name_s2c msg)
    {
        m_data.UpdateName(msg.name);
        Event.BUILDING_INFO_NAME_CHANGE.Publish();
    }

    /// <summary>Ignores the message, since <see cref="recv_building_info_add_liked_s2c"/> adds the like.</summary>
    public void recv_building_info_like_success_s2c(building_info_like_success_s2c msg) { }

    public void recv_building_info_add_liked_s2c(building_info_add_liked_s2c msg)
    {
        m_data.AddLikedRole(msg.roleid);
        Event.BUILDING_INFO_ADD_LIKED_ROLE.Publish();
    }

    public void recv_building_info_clear_liked_s2c(building_info_clear_liked_s2c msg)
    {
        m_data.ClearLikedRole();
        Event.BUILDING_INFO_CLEAR_LIKED_ROLE.Publish();
    }

    public void recv_building_add_be_liked_times_s2c(building_add_be_liked_times_s2c msg)
    {
        m_data.AddBeLikedTime();
        Event.BUILDING_INFO_ADD_BE_LIKED.Publish();
        // If the list of visitors is open, requests its first page again, because there is a new visitor.
        if (RecordWindow is null || isNextPageRequested) return;
        isFirstPageRequested = true;
        send_building_query_visit_record_c2s();
    }

    /// <summary>Whether visitors have left coins that the player has not collected yet.</summary>
    public bool HasCoins { get; private set; }

    bool isNextPageRequested;
    /// <summary>Whether the first page has been requested again, to update the open window.</summary>
    bool isFirstPageRequested;

    public void RequestMoreRecords()
    {
        if (isNextPageRequested) return;
        isNextPageRequested = true;
        send_building_more_visit_record_c2s();
    }

    /// <summary>
    /// Opens the window with the first page of visits, or adds a later page to the open window. If the player closes the window before a later page
    /// arrives, the window stays closed.
    /// </summary>
    public void recv_building_visit_record_s2c(building_visit_record_s2c msg)
    {
        var page = new BuildingRecordData(msg);
        var (isFurther, isLatest) = (isNextPageRequested, isFirstPageRequested);
        (isNextPageRequested, isFirstPageRequested) = (false, false);
        if (!isLatest && RecordWindow is { } window) window.OnReceiveNewRecord(page);
        else if (isLatest ? RecordWindow is not null : !isFurther) PopWindowManager.Instance.open(WndNameDefine.BUILDING_VISITRECORD_NAME, [page]);
    }

    public void recv_building_update_to_be_collected_coin_s2c(building_update_to_be_collected_coin_s2c msg)
    {
        HasCoins = msg.to_be_collected_coin > 0;
        UICenterManager.Instance.UpdataTips(MainUIDefine.VISITTIP);
        RecordWindow?.OnUpdateToBeCollectedCoin(msg.to_be_collected_coin);
    }

    public void recv_building_collect_coin_success_s2c(building_collect_coin_success_s2c msg) =>
        ItemManager.Instance.ShowRewards(msg.rewards);

    readonly BuildingVisitData m_visitdata = new();

    public BuildingVisitData GetVisitData() => m_visitdata;
    /// <summary>Returns the ID of the player whose town was visited last, or 0.</summary>
    public long GetVisitRoleId() => m_visitdata.GetVisitRoleId();
    public List<BuildingVo> GetAllBuildings() => m_visitdata.GetAllBuildings();
    public Dictionary<int, byte> GetFloorDatas() => m_visitdata.GetFloorDatas();
    public List<FarmLandGridVo> GetFarmLandGrids(int buildingId) => m_visitdata.GetFarmLandGrids(buildingId);
    public bool GetFruitTreeIsRipe(int buildingId) => m_visitdata.GetFruitTreeIsRipe(buildingId);
    public FruitTreeVo? GetFruitTree(int buildingId) => m_visitdata.GetFruitTree(buildingId);
    public List<snake_bought> GetSnakeBoughts() => m_visitdata.GetSnakeBoughts();

    public void recv_inspect_role_buildings_s2c(inspect_role_buildings_s2c msg)
    {
        m_visitdata.InitData(msg);
        BuildingCityManager.Instance.DoVisitOtherBuildings();
    }

    public void recv_inspect_update_farmland_s2c(inspect_update_farmland_s2c msg)
    {
        m_visitdata.UpdatefarmLand(msg);
        Event.FARMLAND_OTHER_UPDATE_GRIDS.Publish(msg);
    }

    public void recv_inspect_update_fruit_tree_s2c(inspect_update_fruit_tree_s2c msg)
    {
        m_visitdata.UpdateFruitTree(msg);
        Event.FRUITTREE_OTHER_UPDATE.Publish(msg);
    }

    public void recv_inspect_update_snake_bought_list_s2c(inspect_update_snake_bought_list_s2c msg)
    {
        m_visitdata.UpdateSnakeBought(msg);
        Event.SNACK_OTHER_UPDATE.Publish(msg);
    }
}
