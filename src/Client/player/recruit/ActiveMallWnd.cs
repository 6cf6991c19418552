namespace Client;

/// <summary>The tavern's shop, where players can buy goods for tokens while the token event is running.</summary>
public sealed partial class ActiveMallWnd : BaseWnd
{
    const int FirstGoodX = 117;

    [Asset("Mall/MallCell")] Template shopCell;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node] Node closeBtn;
    [Node("TopNode/TiemLb")] UILabel m_timeLb;
    [Node("TopNode/Resource/iconSp")] UISprite m_resourceSp;
    [Node("TopNode/Resource/numLb")] UILabel m_resourceLb;
    [Node("Content/Node")] Node m_gridNode;

    QorGridList m_grid = null!;

    protected override void init() => m_closeBtn = closeBtn;

    protected override void onInitLoadCompleted() => m_grid = MallCell.Stock(m_gridNode, CreateHiddenCell(shopCell), itemCell, FirstGoodX);

    protected override void registEvent()
    {
        // Updates the list after a purchase without scrolling back to the start.
        Subscribe(Event.BAR_UPDATEMALL, () => UpdateUI(fromStart: false));
    }

    protected override void initWnd()
    {
        m_resourceSp.SpriteName = ItemUtil.getIconPath(ResourceTypeDefine.DROP_TYPE_BAR_SCORE);
        RefreshOnChange(ShowTokens);
        m_timeLb.Text = Text("ACTIVEMALL_TIEMDES_STR", BarManager.Instance.GetScoreActTimeStr());
        UpdateUI(fromStart: true);
    }

    void UpdateUI(bool fromStart) => m_grid.SetData([.. BarManager.Instance.getAllActiveMall()], 0, fromStart, fromStart);

    void ShowTokens() => m_resourceLb.Text = NumberTexts.Of(MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_BAR_SCORE));
}
