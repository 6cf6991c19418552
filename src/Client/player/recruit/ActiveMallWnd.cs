namespace Client;

/// <summary>The tavern's counter: what tokens buy while it is open.</summary>
public sealed partial class ActiveMallWnd : BaseWnd
{
    const int FirstGood = 117;

    [Node] Node closeBtn;
    [Node("TopNode/TitleLb")] UILabel m_titleLb;
    [Node("TopNode/desLb")] UILabel m_desLb;
    [Node("TopNode/TiemLb")] UILabel m_timeLb;
    [Node("TopNode/Resource/desLb")] UILabel m_resourcedesLb;
    [Node("TopNode/Resource/iconSp")] UISprite m_resourceSp;
    [Node("TopNode/Resource/numLb")] UILabel m_resourceLb;
    [Node("Content/Node")] Node m_gridNode;

    QorGridList m_grid = null!;

    public override void setData(object?[]? list)
    {
        if (m_nsyncnameList.Count == 0) m_nsyncnameList.AddRange(((string[])["Mall/MallCell", PathManager.BASE_ITEM_CELL_PATH]).Select(PathManager.Instance.getUITemplatePath));
        base.setData(list);
    }

    protected override void init()
    {
        m_closeBtn = closeBtn;
        base.init();
    }

    protected override void initFixLb() =>
        (m_titleLb.Text, m_desLb.Text, m_resourcedesLb.Text) = (Text("ACTIVEMALL_TITLE_STR"), Text("ACTIVEMALL_DES_STR"), Text("ACTIVEMALL_RESOURCEDES_STR"));

    protected override void onInitLoadCompleted()
    {
        m_grid = MallCell.Stock(m_gridNode, HiddenCell((Template)m_nsyncObjList[0]!), (Template)m_nsyncObjList[1]!, FirstGood);
        base.onInitLoadCompleted();
    }

    protected override void registEvent()
    {
        base.registEvent();
        // Whoever buys looks at the same shelf afterwards.
        Listen(EventCenterType.BAR_UPDATEMALL, _ => UpdateUI(fromStart: false));
        MainCharManager.Instance.registerPropertyFunc(AttrKeyDefine.ATTR_SELF_BAR_SCORE, UpdateResource);
    }

    protected override void initWnd()
    {
        m_resourceSp.SpriteName = ItemUtil.getIconPath(ResourceTypeDefine.DROP_TYPE_BAR_SCORE);
        ShowTokens();
        m_timeLb.Text = Text("ACTIVEMALL_TIEMDES_STR", BarManager.Instance.GetScoreActTimeStr());
        UpdateUI(fromStart: true);
        base.initWnd();
    }

    protected override void onDestroyed()
    {
        if (Global.isSessionOpen) MainCharManager.Instance.unregisterPropertyFunc(AttrKeyDefine.ATTR_SELF_BAR_SCORE, UpdateResource);
        base.onDestroyed();
    }

    void UpdateUI(bool fromStart) => m_grid.SetData([.. BarManager.Instance.getAllActiveMall()], 0, fromStart, fromStart);

    void UpdateResource(int key, object? old, object? now, object?[] list) => ShowTokens();

    void ShowTokens() => m_resourceLb.Text = NumberTexts.Of(MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_BAR_SCORE));

    static string Text(string key, params object?[] args) => LanguageManager.Instance.getLanStr(key, args);
}
