using System.Globalization;

namespace Client;

/// <summary>The tavern's counter: what tokens buy while it is open.</summary>
public sealed partial class ActiveMallWnd : BaseWnd
{
    [Asset("Mall/MallCell")] Template shopCell;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node] Node closeBtn;
    [Node("TopNode/TitleLb")] UILabel m_titleLb;
    [Node("TopNode/desLb")] UILabel m_desLb;
    [Node("TopNode/TiemLb")] UILabel m_timeLb;
    [Node("TopNode/Resource/desLb")] UILabel m_resourcedesLb;
    [Node("TopNode/Resource/iconSp")] UISprite m_resourceSp;
    [Node("TopNode/Resource/numLb")] UILabel m_resourceLb;
    [Node("Content/Node")] Node m_gridNode;

    QorGridList m_grid = null!;

    protected override void init()
    {
        m_closeBtn = closeBtn;
        base.init();
    }

    protected override void initFixLb() =>
        (m_titleLb.Text, m_desLb.Text, m_resourcedesLb.Text) = (Text("ACTIVEMALL_TITLE_STR"), Text("ACTIVEMALL_DES_STR"), Text("ACTIVEMALL_RESOURCEDES_STR"));

    protected override void onInitLoadCompleted()
    {
        initGrid();
        base.onInitLoadCompleted();
    }

    protected override void registEvent()
    {
        base.registEvent();
        // Whoever buys looks at the same shelf afterwards.
        Listen(EventCenterType.BAR_UPDATEMALL, () => UpdateUI(fromStart: false));
        AtEnd(MainCharManager.Instance.Follow(AttrKeyDefine.ATTR_SELF_BAR_SCORE, ShowTokens));
    }

    protected override void initWnd()
    {
        m_resourceSp.SpriteName = ItemUtil.getIconPath(ResourceTypeDefine.DROP_TYPE_BAR_SCORE);
        ShowTokens();
        m_timeLb.Text = Text("ACTIVEMALL_TIEMDES_STR", BarManager.Instance.GetScoreActTimeStr());
        UpdateUI(fromStart: true);
        base.initWnd();
    }

    void initGrid()
    {
        m_grid = m_gridNode.Add<QorGridList>();
        (m_grid.cellW, m_grid.cellH, m_grid.colNum, m_grid.rowNum) = (244, 300, 4, 1);
        (m_grid.direction, m_grid.changePageDis) = (QorGridList.ScrollDirection.VERTICAL, 100);
        (m_grid.m_startX, m_grid.m_startY, m_grid.totaladd, m_grid.cellTemplateObj) = (117, -150, false, shopCell.Create(Node));
        m_grid.cellTemplateObj.Active = false;
        m_grid.OnCreateCell += node => node.GetOrAdd<MallCell>().SetItemData(itemCell);
        m_grid.init();
    }

    void UpdateUI(bool fromStart) => m_grid.SetData([.. BarManager.Instance.getAllActiveMall()], 0, fromStart, fromStart);

    void ShowTokens() => m_resourceLb.Text = MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_BAR_SCORE).ToString("N0", CultureInfo.InvariantCulture);
}
