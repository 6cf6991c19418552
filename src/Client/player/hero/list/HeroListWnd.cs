namespace Client;

/// <summary>The window with the player's heroes. Other tabs show the shards for new heroes, and the heroes that can be recycled.</summary>
public sealed partial class HeroListWnd : BaseWnd
{
    const int Roster = 0, Shards = 1, Recycling = 2;

    /// <summary>The resource that the title bar shows, for each tab.</summary>
    static readonly int[] tabResources = [ResourceTypeDefine.HERO_PACKET_CAPACITY_RES_ID, ResourceTypeDefine.GOLD, ResourceTypeDefine.ESSENCE];

    [Argument] HeroChoseType? requestedType;
    [Argument] Action<List<BaseData>>? m_CallbackHandle;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template sortMenu;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template leftTabs;
    [Asset(PathManager.BASE_HEROLIST_CELL_PATH)] Template heroRow;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("LeftTopNode/LiftChoseNode")] Node leftNode;
    [Node("RightTopNode/RightNode")] Node rightNode;
    [Node("CentreNode/listbg")] Node m_listbg;
    [Node("CentreNode/CellNode/Content")] Node m_content;
    [Node("CentreNode/CellNode/Content/Node")] QorGridList m_grid;
    [Node("CentreNode/CellNode/DecContent")] Node m_decContent;
    [Node("CentreNode/CellNode/DecContent/Node")] QorGridList m_decgrid;
    [Node("ModalNode")] Node m_modalNode;
    [Node("ModalNode/SortNode")] Node m_sortNode;
    [Node("ModalNode/DecNode")] Node m_decNode;

    readonly List<BaseData> m_ReturnList = [];
    List<BaseData> m_Showlist = [];
    HeroChoseType m_opentype;
    SortType m_sortType;
    bool m_asce = true;
    int m_currentTab;
    WoxDropMenu m_dropmenu = null!;
    BaseIconTab m_iconTab = null!;

    protected override void OnArguments() => m_opentype = requestedType ?? HeroChoseType.None;

    protected override void init()
    {
        AddTitleBar(titlePlace, "MainUI_renzaoren_STR");
        BrindleSDK.show_placement("hero");
    }

    protected override void initTweenTrans()
    {
        setLeftNode(leftNode);
        setRightNode(rightNode);
    }

    protected override void initFixLb() => rewardIcon.SpriteName = ItemUtil.getSmallIconPath(ResourceTypeDefine.ESSENCE);

    protected override void onInitLoadCompleted()
    {
        m_dropmenu = HeroSortMenu.Create(sortMenu, m_modalNode, m_sortNode.Position, OnChoseMenuIndex, onOrderClick);
        m_iconTab = BaseIconTab.Create(leftTabs, Node, setChooseTab,
            ("HERO_TAB_0", "yeqian_icon_renzaoren"), ("HERO_TAB_1", "icon_suipian"), ("HERO_TAB_2", "yeqian_icon_fenjie"));
        MakeList(m_grid, HeroChoseType.None);
        MakeList(m_decgrid, HeroChoseType.List);
        m_chipgrid.InitWith<HeroChipCell>();
    }

    protected override void registEvent()
    {
        decomposeBtn.OnClick(onClickDecompose);
        batchBtn.OnClick(OnClickBitchDecompose);
        Subscribe(Event.HERO_NUMCHANGE, Updatalist);
        SubscribeToShards();
    }

    protected override void initWnd()
    {
        m_sortType = HeroSortMenu.TypeAt(DropMenuManager.Instance.getDropIndex(DropMenuType.HOERLIST_LIST));
        m_iconTab.UpdateTab(m_currentTab);
        RefreshOnChange(RefreshShards);
    }

    void MakeList(QorGridList list, HeroChoseType type)
    {
        // Gives the lists the cell templates that the window has already loaded. If the lists loaded them again, the heroes would appear some frames
        // after the window.
        list.cellTemplateObj = CreateHiddenCell(heroRow);
        list.InitWith<HeroListCell>(cell =>
        {
            cell.getbasecell(heroCard);
            cell.setOpenType(type);
            cell.p_clickHandler = OnTap;
            cell.p_choseHandler = StateOf;
            cell.p_getSort = () => m_sortType;
        });
    }

    public void setChooseTab(int index)
    {
        m_currentTab = index;
        if (requestedType is null)
        {
            m_opentype = index switch
            {
                Recycling => HeroChoseType.List,
                Shards => HeroChoseType.Chip,
                _ => HeroChoseType.None,
            };
        }
        if (m_opentype == HeroChoseType.Chip)
        {
            UpdateUI();
            return;
        }
        GetDatabyFilter();
        m_ReturnList.Clear();
        dechandler();
        // Sets the menu last: SetData calls the menu's callback, which sorts and shows the list.
        m_dropmenu.p_asce = m_asce;
        m_dropmenu.SetData(DropMenuType.HOERLIST_LIST, (int)m_sortType);
    }

    public void Updatalist() => setChooseTab(m_currentTab);

    /// <summary>Returns the card at a position in the hero list (counted from 1), so that the tutorial can point at it.</summary>
    public UIWidget? GetGuideArea(int index) => (m_grid.GetCellByIndex(index - 1) as HeroListCell)?.GetGuideArea();

    /// <summary>Scrolls to the first hero of a kind, or to the start if there is none, and returns its card.</summary>
    public UIWidget? GetGuideAreaByProtoId(int protoid)
    {
        var index = Math.Max(0, m_Showlist.FindIndex(hero => hero.getValueInt32(ATTR_PROTOID) == protoid));
        m_grid.DirectToIndex(index);
        return GetGuideArea(index + 1);
    }

    /// <summary>Loads the heroes for the current tab. Heroes from the story cannot be recycled.</summary>
    void GetDatabyFilter()
    {
        m_asce = m_currentTab == Roster;
        m_Showlist = HeroListManager.Instance.getAllHeroData();
        if (m_currentTab == Recycling) m_Showlist.RemoveAll(hero => HeroUtil.Row(hero)?.resourcetype != 0);
    }

    void SortData() => HeroListManager.Instance.SortList(m_Showlist, m_sortType, m_asce);

    void OnChoseMenuIndex(SortType type, bool asce)
    {
        m_sortType = type;
        onOrderClick(asce);
    }

    void onOrderClick(bool asce)
    {
        m_asce = asce;
        SortData();
        UpdateUI();
    }

    void UpdateUI()
    {
        m_baseWndTitle!.setResType(tabResources[m_currentTab]);
        m_content.Active = m_currentTab == Roster;
        m_decContent.Active = m_currentTab == Recycling;
        m_chipContent.Active = m_currentTab == Shards;
        m_listbg.Active = m_currentTab == Roster;
        m_decNode.Active = m_currentTab == Recycling;
        m_dropmenu.Node.Active = m_currentTab != Shards;
        if (m_currentTab == Shards) UpdateChips();
        else (m_currentTab == Roster ? m_grid : m_decgrid).SetData([.. m_Showlist]);
    }
}
