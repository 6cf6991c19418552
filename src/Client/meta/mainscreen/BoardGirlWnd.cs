/*
 * Shows a list of heroes in one of two modes, selected by m_opentype. For choosing the mascot, it
 * has a sort menu and marks the current one, and a click sends the choice to the server and closes
 * the window. For viewing, it shows percentages and, if there is an address, a preview button, and
 * a click opens the hero's details or tells why the hero is locked. onInitLoadCompleted builds the
 * menu and the grid, which must exist before initWnd starts the first sort. Later changes of
 * property or order also end in SortAndShow, which fills the grid again.
 */
namespace Client;

/// <summary>The purpose of the hero list.</summary>
public enum OpenHeroOnlyList
{
    /// <summary>The player chooses the mascot.</summary>
    BoardGirl = 0,
    /// <summary>The list only shows which heroes can be recruited at the inn.</summary>
    Active = 1,
}

/// <summary>A list of heroes, for choosing the mascot or only for viewing.</summary>
public sealed partial class BoardGirlWnd : BaseWnd
{
    /// <summary>
    /// The keys of the common values shown in m_startLbs. The index links each key to its label, so
    /// a new key also needs a label.
    /// </summary>
    static readonly string[] rateKeys = ["9", "10", "11"];

    [Argument] List<BaseData> m_AllBaseData;
    [Argument] OpenHeroOnlyList m_opentype;
    [Argument] BaseData? m_data;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template sortMenu;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("WndBg/BoardBg")] Node m_boardGirlBg;
    [Node("WndBg/ActiveBg")] Node m_activeBg;
    [Node("LeftTopNode/LiftChoseNode")] Node leftNode;
    [Node("RightTopNode/RightNode")] Node rightNode;
    [Node("CentreNode/listbg")] Node m_listbgGo;
    [Node("CentreNode/CellNode/Content/Node")] QorGridList m_grid;
    [Node("CentreNode/CellNode/Content/Node/TopNode")] Node m_topcontent;
    [Node("CentreNode/CellNode/Content/Node/TopNode/bg/{0..2}/valueLb")] UILabel[] m_startLbs;
    [Node("CentreNode/CellNode/Content/Node/TopNode/PreviewBtn")] Node m_PreviewBtn;
    [Node] Node hintLb;
    [Node("ModalNode")] Node m_modePanel;
    [Node("ModalNode/SortNode")] Node m_SortPanel;
    [Node("ModalNode/defaultarea")] Node m_sortBgArea;

    SortType m_sortType = SortType.ATTR_START;
    /// <summary>
    /// Changed only by onOrderClick, so the direction survives a new sort property and another run
    /// of initWnd, which resets only m_sortType.
    /// </summary>
    bool m_asce = true;
    WoxDropMenu? m_dropmenu;

    bool IsChoosingMascot => m_opentype == OpenHeroOnlyList.BoardGirl;

    protected override void init()
    {
        var title = AddTitleBar(titlePlace);
        title.setTitle(Text(IsChoosingMascot ? "MainUI_changegirl_STR" : "RECRUIT_LISTALL_STR"));
        title.setResType();
        m_boardGirlBg.Active = IsChoosingMascot;
        hintLb.Active = IsChoosingMascot;
        m_activeBg.Active = !IsChoosingMascot;
        m_listbgGo.Active = true;
    }

    protected override void initTweenTrans()
    {
        setLeftNode(leftNode);
        setRightNode(rightNode);
    }

    protected override void initFixLb()
    {
        // The values are divided by 100 and shown with two decimals, so 250 appears as 2.50.
        for (var i = 0; i < rateKeys.Length; i++)
            m_startLbs[i].Text = Text("COMMON_PERCENT_STR", (BarManager.Instance.GetCommonValue(rateKeys[i]) / 100f).ToString("F2", Locale.Numbers));
    }

    protected override void onInitLoadCompleted()
    {
        m_modePanel.Active = IsChoosingMascot;
        if (IsChoosingMascot) m_dropmenu = HeroSortMenu.Create(sortMenu, m_modePanel, m_SortPanel.Position, OnChoseMenuIndex, onOrderClick);
        MakeList();
    }

    protected override void registEvent() => m_PreviewBtn.OnClick(onClickPreview);

    protected override void initWnd()
    {
        m_sortType = SortType.ATTR_START;
        // Without a sort menu, sorts and shows the list here. With a menu, this happens when the menu reports its initial selection.
        if (m_dropmenu is null) SortAndShow();
        else m_dropmenu.SetData(DropMenuType.BoardGirl, (int)m_sortType);
    }

    void MakeList()
    {
        m_topcontent.Active = !IsChoosingMascot;
        m_PreviewBtn.Active = PreviewUrl().Length > 0;
        // The list for viewing starts 220 units lower, because m_topcontent is visible only in
        // that mode.
        m_grid.m_startY = IsChoosingMascot ? -190 : -410;
        if (!IsChoosingMascot) m_grid.m_startdis = 250;
        m_grid.InitWith<HeroListCell>(cell =>
        {
            cell.getbasecell(heroCard);
            cell.setOpenType(IsChoosingMascot ? HeroChoseType.None : HeroChoseType.Active);
            (cell.p_clickHandler, cell.p_choseHandler) = (ClickCell_Once, StateOf);
        });
    }

    HerochoseState StateOf(BaseData hero) => IsChoosingMascot && IsMascot(hero) ? HerochoseState.Chose : HerochoseState.Normal;

    /// <summary>
    /// Without a mascot the left side is null, which equals no ID, so no hero is marked and a click
    /// on any hero counts as a new choice.
    /// </summary>
    bool IsMascot(BaseData hero) => m_data?.getValueInt64(ATTR_ID) == hero.getValueInt64(ATTR_ID);

    /// <summary>Sorts by another property, but keeps the order (ascending or descending) that the player has set.</summary>
    void OnChoseMenuIndex(SortType type, bool asce)
    {
        m_sortType = type;
        m_sortBgArea.Active = false;
        SortAndShow();
    }

    void onOrderClick(bool asce)
    {
        m_asce = asce;
        SortAndShow();
    }

    void SortAndShow()
    {
        // Reorders m_AllBaseData itself. The grid receives a new collection, so the next sort does
        // not change the one it was given.
        HeroListManager.Instance.SortList(m_AllBaseData, m_sortType, m_asce);
        m_grid.SetData([.. m_AllBaseData]);
    }

    void ClickCell_Once(HeroListCell cell)
    {
        if (!IsChoosingMascot)
        {
            ShowHero(cell);
            return;
        }
        cell.MarkSeen();
        // Clicking the current mascot sends nothing and only closes the window. BoardGirlManager
        // takes over a new choice when the server's update arrives, not here.
        if (!IsMascot(cell.Hero)) BoardGirlManager.Instance.send_board_girl_set_c2s(cell.Hero.getValueInt64(ATTR_ID));
        CloseWnd(false);
    }

    static void ShowHero(HeroListCell cell)
    {
        // The reason comes from the hero's row. If the row is missing or its text is empty, the
        // general message for locked heroes appears.
        if (!cell.ActiveIsLock()) HeroInfoManager.ShowGeneralInfo(cell.Hero);
        else Notify(HeroUtil.Row(cell.Hero)?.unlocktips is { Length: > 0 } why ? why : "RECRUT_HEROLOCK_STR");
    }

    static void onClickPreview()
    {
        if (PreviewUrl() is { Length: > 0 } address) Browser.Open(address);
    }

    /// <summary>The edition's web page about the heroes. Empty if there is none.</summary>
    static string PreviewUrl() => PlatformManager.Instance.CurPlatform is { } edition
        ? urlinfomation_proto.Instance.Find(((int)edition.ChannelType).ToString(CultureInfo.InvariantCulture))?.previewurl ?? ""
        : "";
}
