namespace Client;

/// <summary>Lists the visitors of the player's town, what they did there, and the coins that they left.</summary>
public sealed partial class BuildingVisitRecordWnd : BaseWnd
{
    const double ScrollSeconds = 1;
    /// <summary>The size of the list below the row with the coins, and without this row. Then, four visits fit exactly.</summary>
    const int ListWidth = 1024, ListHeight = 440, TallListHeight = 496;
    const float TallListOffset = 71;

    [Argument] BuildingRecordData m_data;
    [Asset(PathManager.BASE_ROLE_CELL_PATH)] Template roleCell;
    [Node("shownode/listpos")] Node m_listpos;
    [Node("shownode/listpos/contentview/content")] QorGridList m_grid;
    [Node("shownode/empty")] Node m_empty;
    [Node("shownode/toppanel/extra")] Node m_extra;
    [Node("shownode/toppanel/extra/reward/rewardsp")] Node m_rewardSp;
    [Node("shownode/toppanel/extra/reward/rewardLb")] UILabel m_rewardLb;
    [Node("shownode/toppanel/extra/reward/getrewardBtn")] Node m_getrewardBtn;

    /// <summary>Whether all pages of visits have been loaded.</summary>
    bool m_isallfinish;

    /// <summary>Whether the list is being filled. This also scrolls the list, and such scrolling must not load the next page.</summary>
    bool isFilling;
    /// <summary>The time at which the list's automatic scrolling to the newest visits ends. Until then, no further page is loaded.</summary>
    double scrollEnd;

    public override void SetFrame(Template template) => AddFrame(template, "BUILDING_VISIT_TITLE_STR");

    public void OnReceiveNewRecord(BuildingRecordData page)
    {
        m_isallfinish |= page.p_recordDatas.Count == 0;
        if (page.p_recordDatas.Count == 0) return;
        m_data.AddNewRecordData(page);
        Show(0, false);
    }

    public void OnUpdateToBeCollectedCoin(int coin)
    {
        m_data.UpdateToBeCollectedCoin(coin);
        InitCoinReward();
    }

    protected override void onInitLoadCompleted() => initGrid();

    protected override void registEvent() => m_getrewardBtn.OnClick(() => BuildingInfoManager.Instance.send_building_collect_coin_c2s());

    protected override void initWnd()
    {
        var records = m_data.p_recordDatas;
        // Allows later pages to be loaded again, because the list now only contains the first page of visits.
        m_isallfinish = false;
        InitCoinReward();
        Show(records.Count, true);
        m_grid.MarkShifted();
        m_empty.Active = records.Count == 0;
    }

    void Show(int index, bool moves)
    {
        isFilling = true;
        if (moves) scrollEnd = World.Clock.RealTime + ScrollSeconds;
        m_grid.SetData([.. m_data.p_recordDatas], index, moves, moves);
        isFilling = false;
    }

    void initGrid()
    {
        m_grid.OnCreateCell += node =>
        {
            if (node.Get<BuildingVisitRecordCell>() is null) node.Add<BuildingVisitRecordCell>().SetBaseRoleCell(roleCell);
        };
        m_grid.OnPosChangeEndCall += DragItemHandle;
        m_grid.init();
    }

    /// <summary>Loads the next page of visits when the player has scrolled to the end of the list.</summary>
    void DragItemHandle()
    {
        if (!isFilling && World.Clock.RealTime > scrollEnd && m_grid.GetIsMoveToEnd && !m_isallfinish) BuildingInfoManager.Instance.RequestMoreRecords();
    }

    void InitCoinReward()
    {
        m_extra.Active = m_data.p_to_be_collected_coin > 0;
        m_listpos.LocalPosition = new(0, m_extra.Active ? 0 : TallListOffset, 0);
        scrollEnd = World.Clock.RealTime + ScrollSeconds;
        m_grid.UpdateComponentSize(ListWidth, m_extra.Active ? ListHeight : TallListHeight);
        m_rewardSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.DROP_TYPE_COIN, 0, true);
        m_rewardLb.Text = NumberTexts.Of(m_data.p_to_be_collected_coin);
    }
}
