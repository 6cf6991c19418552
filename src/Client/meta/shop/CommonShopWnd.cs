namespace Client;

/// <summary>The shop of a game mode. Players pay with the tokens that they earn in this mode.</summary>
[Template("Mirror/MirrorShopWnd")]
public sealed partial class CommonShopWnd : BaseWnd
{
    const int FirstItemX = 117;

    [Argument] MallType malltype;
    [Asset("Mall/MallCell")] Template m_shopCellGo;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemcellGo;
    [Node("node/curresnode/ressp")] Node m_curres;
    [Node("node/curresnode/resLb")] UILabel m_curresLb;
    [Node("node/contentview/content")] Node m_gridWd;
    [Node("node/emptyLb")] UILabel emptyLb;

    QorGridList m_grid = null!;

    int m_ResourceType => MallManager.Instance.getMallType(malltype);

    public override void SetFrame(Template frame) => AddFrame(frame, "MIRROR_SHOP_STR");

    protected override void registEvent()
    {
        m_grid = MallCell.Stock(m_gridWd, CreateHiddenCell(m_shopCellGo), m_itemcellGo, FirstItemX);
        Subscribe(Event.MALL_UPDATE, () => ShowGoods(fromStart: false));
    }

    protected override void initWnd()
    {
        m_curres.GetOrAdd<BaseResTips>().setProtoId(m_ResourceType, 0, true);
        RefreshOnChange(InitCurRes);
        ShowGoods(fromStart: true);
    }

    void InitCurRes() => m_curresLb.Text = NumberTexts.Of(ItemUtil.getItemNum(m_ResourceType));

    void ShowGoods(bool fromStart)
    {
        var goods = MallManager.Instance.getAllMallData(malltype);
        emptyLb.Node.Active = goods.Count == 0;
        m_grid.SetData([.. goods], 0, fromStart, fromStart);
    }
}
