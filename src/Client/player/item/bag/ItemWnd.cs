using static Shared.ItemDefine.ItemType;

namespace Client;

/// <summary>
/// The player's bag, with tabs for items, resources, chips, robots and amulets. During an exploration, it only shows what can be used there.
/// </summary>
public sealed partial class ItemWnd : BaseWnd
{
    sealed record Tab(ItemTabType Type, string Title, string Icon);

    static readonly Tab[] tabs =
    [
        new(ItemTabType.Item, "ITEM_TAB_0", "yeqian_icon_beibao_daoju"),
        new(ItemTabType.Resource, "ITEM_TAB_1", "yeqian_icon_shoucang"),
        new(ItemTabType.Circuit, "ITEM_TAB_2", "yeqian_icon_beibao_hexin"),
        new(ItemTabType.Robot, "MainUI_BUILDING_BREAKDOWN_STR", "yeqian_icon_jiqiren"),
        new(ItemTabType.HuShenfu, "AMULET_TAB_STR", "yeqian_icon_hushenfu"),
    ];

    static readonly Tab[] explorationTabs = [tabs[0], tabs[1], tabs[4]];

    [Argument] ItemTabType current;
    [Argument] bool m_isfromexplore;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Asset(PathManager.BASE_CIRCUIT_CELL_PATH)] Template circuitCell;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template sortMenu;
    [Asset(PathManager.BASE_ROBOT_CELL_PATH)] Template robotCell;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template leftTabs;
    [Asset(PathManager.BASE_AMULETCELL_PATH)] Template amuletCell;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("LeftTopNode/LiftChoseNode")] Node leftNode;
    [Node("RightTopNode/RightNode")] Node rightNode;
    [Node("RightTopNode/RightNode/bagnode")] Node m_bagnode;
    [Node("RightTopNode/RightNode/bagnode/numLb")] UILabel m_numLb;
    [Node("CentreNode")] Node centreNode;
    [Node("CentreNode/CellNode/NoneGo")] Node m_noneGo;
    [Node("CentreNode/CellNode/Content/Node")] QorGridList m_itemgrid;
    [Node("CentreNode/CellNode/ICContent/Node")] QorGridList m_icgrid;
    [Node("CentreNode/CellNode/RobotContent/Node")] QorGridList m_robotgrid;
    [Node("CentreNode/CellNode/AmuletNode/Node")] QorGridList m_amuletgrid;
    [Node("ModalNode/SortNode")] Node m_sortNode;

    WoxDropMenu m_dropmenu = null!;
    OrderType m_sortType;
    int m_currentTab = -1;
    BaseIconTab? m_iconTab;
    Tab[] m_tabs = [];
    List<ItemVo> m_list = [];
    bool m_needUpdate;

    ItemTabType CurrentTabType => GetTabType(m_currentTab);

    Tab[] AvailableTabs => m_isfromexplore ? explorationTabs : tabs;

    protected override void init() => AddTitleBar(titlePlace, "MainUI_BAG_STR");

    protected override void initTweenTrans()
    {
        setLeftNode(leftNode);
        setCenterNode(centreNode);
        setRightNode(rightNode);
    }

    protected override void initFixLb() => m_rewardSp.SpriteName = ItemUtil.getSmallIconPath(ResourceTypeDefine.ENERGY);

    protected override void onInitLoadCompleted()
    {
        MakeLists();
        m_dropmenu = ItemSortMenu.Create(sortMenu, m_sortNode, ItemSortMenu.Robots, OnSort);
    }

    protected override void registEvent()
    {
        m_circuitBtn.OnClick(BuildManager.Instance.OpenBuildBagWnd);
        m_robotBtn1.OnClick(onClickRobot1);
        m_robotBtn2.OnClick(onClickRobot2);
        Subscribe(() => m_needUpdate = true, Event.ITEM_ADD, Event.ITEM_DELETE, Event.ITEM_UPDATE);
        Subscribe(Event.DECROBOT_SUC, UpdateDec);
    }

    protected override void initWnd()
    {
        if (m_tabs != AvailableTabs) MakeTabs();
        m_baseWndTitle!.p_showmain = !m_isfromexplore;
        m_baseWndTitle.setResType();
        m_dropmenu.RestoreOrder(DropMenuType.ITEMWND_LIST);
        m_iconTab!.UpdateTab(GetTabIndexType(current));
        // If special robots are on offer, reminds the player to choose one. During an exploration, the reminder would interrupt the game, so it is
        // not shown.
        if (!m_isfromexplore) BuildManager.Instance.OpenSpecialWnd();
    }

    /// <summary>Returns the type of the tab at a position (counted from 0).</summary>
    public ItemTabType GetTabType(int position) => AvailableTabs.ElementAtOrDefault(position)?.Type ?? ItemTabType.HuShenfu;

    public int GetTabIndexType(ItemTabType type) =>
        Array.FindIndex(AvailableTabs, tab => tab.Type == type) is >= 0 and var index ? index : AvailableTabs.Length - 1;

    public void setChooseTab(int position)
    {
        if (position == m_currentTab && !m_isfromexplore) return;
        m_currentTab = position;
        UpdateUI();
    }

    /// <summary>Returns the tab with this number (counted from 1), so that the tutorial can point at it.</summary>
    public UIWidget? GetTagArea(int number) => m_iconTab?.GetTagArea(number - 1);

    public UIWidget? GetGuideAreaByProtoId(int protoId) => (ScrollTo(m_itemgrid, protoId) as BaseItemCell)?.getGuideArea();

    public UIWidget? GetGuideAreaByRobotProtoId(int protoId) => (ScrollTo(m_robotgrid, protoId) as BaseRobotCell)?.GetGuideArea();

    /// <summary>Updates the list only once per frame, even after several changes.</summary>
    protected override void OnUpdate()
    {
        if (!m_needUpdate || m_currentTab < 0) return;
        m_needUpdate = false;
        ShowList(isNew: false);
        if (m_chooserobots.RemoveAll(robot => !m_list.Contains(robot)) > 0) UpdateRobotReward();
    }

    static QorBaseCell? ScrollTo(QorGridList grid, int protoId)
    {
        var index = Math.Max(0, Array.FindIndex(grid.getDatas(), item => ((ItemVo)item).getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO) == protoId));
        grid.DirectToIndex(index);
        return grid.GetCellByIndex(index);
    }

    void MakeTabs()
    {
        m_iconTab?.Node.Destroy();
        m_tabs = AvailableTabs;
        m_currentTab = -1;
        m_iconTab = BaseIconTab.Create(leftTabs, Node, setChooseTab, [.. m_tabs.Select(tab => (tab.Title, tab.Icon))]);
    }

    void UpdateUI()
    {
        m_baseWndTitle!.p_explainType = CurrentTabType switch
        {
            ItemTabType.Circuit => ExplainDefine.ExplainType.CIRCUIT,
            ItemTabType.Robot => ExplainDefine.ExplainType.ROBOT,
            _ => ExplainDefine.ExplainType.NoNe,
        };
        m_baseWndTitle.SetHelpState();
        ShowList(isNew: true);
        if (CurrentTabType == ItemTabType.Circuit) ClickItem(null);
        if (CurrentTabType == ItemTabType.Robot) UpdateRobotInfo();
    }

    static (List<ItemVo> Items, int Room) ContentOf(ItemTabType tab) => tab switch
    {
        ItemTabType.Item => (ItemManager.Instance.getItemListNormal(), MainCharManager.Instance.maxItemBagNum()),
        ItemTabType.Resource => (ItemManager.Instance.getResListNormal(), 0),
        ItemTabType.Circuit => (ItemManager.Instance.getItemListByType((int)ITEM_CLASS_IC), MainCharManager.Instance.maxIcportNum()),
        ItemTabType.Robot => (ItemManager.Instance.getItemListByType((int)EQUIP), MainCharManager.Instance.maxRobotNum()),
        _ => (ItemManager.Instance.getItemListByType((int)AMULET), MainCharManager.Instance.maxAmuletNum()),
    };

    /// <param name="isNew">Whether to start at the top instead of keeping the scroll position.</param>
    void ShowList(bool isNew)
    {
        (m_list, var room) = ContentOf(CurrentTabType);
        if (CurrentTabType is ItemTabType.Robot or ItemTabType.HuShenfu) ItemManager.Instance.sortItem(m_list, m_sortType, true);
        var grid = GridOf(CurrentTabType);
        foreach (var each in Grids) each.Node.Parent!.Active = each == grid && m_list.Count > 0;
        m_noneGo.Active = m_list.Count == 0;
        ShowBottomBar(m_list.Count > 0);
        grid.SetData([.. m_list], 0, isNew, isNew);
        m_bagnode.Active = CurrentTabType != ItemTabType.Resource;
        m_numLb.Text = $"{m_list.Count}/{room}";
    }

    QorGridList[] Grids => [m_itemgrid, m_icgrid, m_robotgrid, m_amuletgrid];

    QorGridList GridOf(ItemTabType tab) => tab switch
    {
        ItemTabType.Item or ItemTabType.Resource => m_itemgrid,
        ItemTabType.Circuit => m_icgrid,
        ItemTabType.Robot => m_robotgrid,
        _ => m_amuletgrid,
    };

    void MakeLists()
    {
        m_itemgrid.OnCreateCell += node => node.GetOrAdd<BaseItemCell>();
        m_icgrid.OnCreateCell += node =>
        {
            var cell = node.GetOrAdd<BaseCircuitCell>();
            cell.setaction(ClickItem);
            cell.ShowTips(CirCuitBtnType.ITEM);
        };
        m_robotgrid.OnCreateCell += node =>
        {
            var cell = node.GetOrAdd<BaseRobotCell>();
            cell.registFunc(ClickRobotFunc);
            cell.m_ChooseFunc = UpdateRobotFunc;
        };
        m_amuletgrid.OnCreateCell += node => node.GetOrAdd<BaseAmuletCell>().RegistFunc(ClickAmuletFunc);
        // Gives the lists the cell templates that the window has already loaded. If the lists loaded them again, the items would appear a few frames
        // later.
        foreach (var (grid, cell) in Grids.Zip([itemCell, circuitCell, robotCell, amuletCell]))
        {
            grid.cellTemplateObj = CreateHiddenCell(cell);
            grid.init();
        }
    }

    void OnSort(OrderType order)
    {
        m_sortType = order;
        if (m_currentTab >= 0 && CurrentTabType == ItemTabType.Robot) ShowList(isNew: true);
    }

    /// <param name="item">The chip to mark, or null to remove the mark.</param>
    void ClickItem(ItemVo? item)
    {
        foreach (var cell in m_icgrid.GetAllCells().OfType<BaseCircuitCell>()) cell.ChooseItem(item);
    }

    void ClickAmuletFunc(BaseAmuletCell cell) =>
        PopWindowManager.Instance.open(WndNameDefine.AMULET_INFO_WND, [m_list, m_list.IndexOf((ItemVo)cell.GetData()!)]);
}
