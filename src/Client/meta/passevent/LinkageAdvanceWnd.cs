namespace Client;

/// <summary>Sells the pass, and shows its advantages.</summary>
public sealed partial class LinkageAdvanceWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemCell;
    [Node("Content/Node")] QorGridList m_grid;
    [Node("HistoryNode")] Node m_historyNode;
    [Node("BuyBtn")] Node m_buyBtn;

    Template m_frame = null!;
    linkage_advance_protoItem? m_data;

    int m_chargeid => m_data?.chargeid ?? 0;

    public override void SetFrame(Template frame) => m_frame = frame;

    protected override void OnArguments() =>
        m_data = linkage_advance_proto.Instance.Find(ChargeManager.KeyOfProduct(linkage_advance_proto.Instance.First()?.chargeid ?? 0));

    protected override void init() => AddFrame(m_frame, "LINKAGE_STR");

    protected override void onInitLoadCompleted()
    {
        m_grid.cellTemplateObj = CreateHiddenCell(m_itemCell);
        m_grid.InitWith<BaseItemCell>(static cell => cell.is_needShowCount = false);
    }

    protected override void registEvent()
    {
        m_buyBtn.OnClick(onClickBuy);
        Subscribe(Event.LINKAGE_UPDATEADVANCE, UpdateState);
    }

    protected override void initWnd()
    {
        m_buyBtn.GetOrAdd<LinkagePriceBtn>().Show(m_chargeid);
        m_grid.SetData([.. (m_data?.preview ?? []).Select(static thing => ItemRow.Item(thing, 0))]);
        UpdateState();
    }

    /// <summary>
    /// Shows whether the player owns the pass. If not, shows the button that buys it, unless this edition of the game does not sell the pass.
    /// </summary>
    public void UpdateState()
    {
        m_historyNode.Active = LinkageManager.Instance.GetIsAdvance();
        m_buyBtn.Active = !m_historyNode.Active && m_data is not null;
    }

    public void onClickBuy() => LinkagePriceBtn.Buy(m_chargeid, Text("LINKAGE_STR"), 1);
}
