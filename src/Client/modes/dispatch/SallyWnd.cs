using static Shared.SallyDefine;

namespace Client;

/// <summary>The board with a card for each errand. The last card shows the next errand slot that the player can unlock.</summary>
public sealed partial class SallyWnd : BaseWnd, IGuideWindow
{
    public enum SallyWndMenuType { All, Predestine, Going, Finish }

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Asset("BaseItem/BaseSallyInfoCell")] Template infoCell;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template dropMenu;
    [Node("top")] Node top;
    [Node("host/talkLb")] UILabel talkLb;
    [Node("infonode")] Node infonode;
    [Node("infonode/toppanel")] Node toppanel;
    [Node("infonode/toppanel/choosecondition")] Node choosecondition;
    [Node("infonode/teamnode/teamLb")] UILabel m_teamLb;
    [Node("infonode/chooseedview/content")] QorGridList m_grid;
    [Node("infonode/leftrowsp")] Node leftrowsp;
    [Node("infonode/rightrowsp")] Node rightrowsp;

    WoxDropMenu m_dropmenu = null!;
    SallyWndMenuType m_menutype;

    protected override void init()
    {
        AddTitleBar(top, "SALLY_TITLE_STR", ExplainDefine.ExplainType.SALLY).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        var arrows = infonode.Add<QorGridRow>();
        arrows.InitRow(leftrowsp, rightrowsp);
        m_grid.InitWith<SallyCell>(OnCreateCell, arrows);
    }

    protected override void onInitLoadCompleted()
    {
        m_dropmenu = dropMenu.Create(toppanel).Add<WoxDropMenu>();
        m_dropmenu.InitUI([Text("SALLY_DROP_MENU_ALL"), Text("SALLY_DROP_MENU_1"), Text("SALLY_DROP_MENU_2"), Text("SALLY_DROP_MENU_3")], choosecondition.Position);
        m_dropmenu.p_chooseIndexFunc = OnChooseMenuIndex;
    }

    protected override void initWnd()
    {
        var index = DropMenuManager.Instance.getDropIndex(DropMenuType.SALLYWND);
        m_menutype = (SallyWndMenuType)index;
        m_dropmenu.SetData(DropMenuType.SALLYWND, index);
        Fill();
    }

    protected override void registEvent()
    {
        Subscribe(Event.SALLY_UPDATE_LIST, OnUpdateList);
        Subscribe(Event.SALLY_UPDATE_STATU, id =>
        {
            CellOf(id)?.UpdateStatu();
            _initTeamShow();
        });
        Subscribe(Event.SALLY_HELP_TAP_UPDATE, id => CellOf(id)?.UpdateHelpTag());
        Subscribe(Event.SALLY_HELP_TIMES_UPDATE, id => CellOf(id)?.UpdateHelpTimes());
        Subscribe(Event.SALLY_RECEIVE_RESULT, msg =>
        {
            // Shows the rewards of all errands in one popup if the player claimed several together.
            var isGathered = ItemManager.Instance.TryGather(msg.rewards);
            CellOf(msg.id)?.ShowResultAction(msg, isGathered);
        });
    }

    public void OnChooseMenuIndex(int index, bool asce)
    {
        if (index == (int)m_menutype) return;
        m_menutype = (SallyWndMenuType)index;
        _initCurShow();
    }

    /// <summary>Updates the cards after the server has sent all data again.</summary>
    internal void ReloadList()
    {
        if (GetIsBaseWndTriggerComplete()) Fill();
    }

    void Fill()
    {
        _initTeamShow();
        _initCurShow();
    }

    /// <summary>Returns the button of a card, so that a tutorial can point at it.</summary>
    /// <param name="index">The position of the card (counted from 1).</param>
    public UIWidget? GetGuideArea(int index) =>
        m_grid.getDatas().ElementAtOrDefault(index - 1) is SallyCellData card ? CellOf(card.GetSallyId())?.GetGuideArea() : null;

    /// <summary>
    /// Returns the cards of the errands that match the filter. If no filter is set, returns all cards, including the one for the next position that
    /// the player can unlock.
    /// </summary>
    public List<SallyCellData> GetAllCellDatas()
    {
        var errands = m_menutype switch
        {
            SallyWndMenuType.Going => SallyManager.Instance.GetSallyLevelDatasByStatus((byte)SallyStatus.Going),
            SallyWndMenuType.Predestine => SallyManager.Instance.GetSallyLevelDatasByStatus((byte)SallyStatus.Predestine),
            SallyWndMenuType.Finish => SallyManager.Instance.GetSallyLevelDatasByStatus((byte)SallyStatus.Finish),
            _ => SallyManager.Instance.GetAllSallyLevelDatas(),
        };
        errands.Sort(SortSallyData);
        var cards = errands.ConvertAll(static errand => new SallyCellData(errand));
        if (m_menutype == SallyWndMenuType.All && NextErrandId(errands) is not 0 and var errandId) cards.Add(new SallyCellData(errandId));
        return cards;
    }

    public static int SortSallyData(SallyLevelData a, SallyLevelData b) => OrderOf(a).CompareTo(OrderOf(b));

    static int OrderOf(SallyLevelData errand) => sally_proto.Instance.FindById(errand.p_id)?.order ?? int.MaxValue;

    static int NextErrandId(List<SallyLevelData> errands)
    {
        var order = errands.Count == 0 ? 1 : errands[^1].p_id + 1;
        return sally_proto.Instance._table.FindLast(row => row.order == order) is { } next ? next.Number : 0;
    }

    void _initCurShow()
    {
        var cards = GetAllCellDatas();
        m_grid.SetData([.. cards]);
        talkLb.Text = Text(cards.Count > 0 ? "SALLY_HOST_STR" : $"SALLY_HOST_NONE_{(int)m_menutype}");
    }

    void _initTeamShow()
    {
        ShowTeamCount(m_teamLb);
        ShowClaimAllButton(static () => SallyManager.Instance.Claims);
    }

    internal static void ShowTeamCount(UILabel label)
    {
        var (running, limit) = (SallyManager.Instance.GetSallyLevelNumsByStatus((byte)SallyStatus.Going),
            BuildingManager.Instance.GetBuildingTotalEffectValue((int)BuildingDefine.BuildingEffectType.SALLY_LIMIT));
        label.Text = Text("COMMON_FENHAO_STR", running, limit);
        label.Color = running == limit ? ColorDefine.UnFinishConditionColor : ColorDefine.NORMALWHITE;
    }

    void OnUpdateList(byte reason, List<int> ids)
    {
        // After the player has seen an errand's result, the server replaces the errand. In this case, the errand's card is not updated here, but at
        // the end of the animation that shows the result.
        if (reason != (byte)SallyUpdateType.Check_Result)
        {
            foreach (var id in ids) CellOf(id)?.UpdateInfo();
        }
        _initTeamShow();
    }

    void OnCreateCell(SallyCell cell) => cell.SetItemTemplateGo(itemCell, infoCell);

    SallyCell? CellOf(int id) => m_grid.GetCellById(id) as SallyCell;
}

/// <summary>A card on the board: an errand, or the next position to unlock.</summary>
public sealed class SallyCellData
{
    public SallyCellData(SallyLevelData errand) => p_sallydata = errand;

    public SallyCellData(int errandId) => (p_isempty, p_sallyId) = (true, errandId);

    public bool p_isempty { get; }
    public int p_sallyId { get; }
    public SallyLevelData? p_sallydata { get; }

    public int GetSallyId() => p_sallydata?.p_id ?? p_sallyId;
}
