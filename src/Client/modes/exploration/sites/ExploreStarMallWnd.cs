namespace Client;

/// <summary>A travelling shop that sells each item once.</summary>
public sealed partial class ExploreStarMallWnd : BaseWnd
{
    [Argument] explore_star_mall_s2c m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node] Node top;
    [Node("goodsnode/contentview/content")] QorGridList m_grid;
    [Node("ExploreStarMallCell")] Node m_cellGo;

    List<ExploreStarMallGoodsVo> m_goods = [];

    protected override void init() => AddTitleBar(top, "EXPLORE_MALL_TITLE_STR").p_showmain = false;

    protected override void onInitLoadCompleted()
    {
        m_grid.cellW = 254;
        m_grid.cellH = 560;
        m_grid.colNum = 4;
        m_grid.direction = QorGridList.ScrollDirection.VERTICAL;
        m_grid.totaladd = false;
        m_grid.m_startX = 135;
        m_grid.m_startY = -280;
        m_grid.changePageDis = 100;
        m_grid.cellTemplateObj = m_cellGo;
        m_grid.InitWith<ExploreStarMallCell>(cell => cell.SetItemCell(itemCell));
    }

    protected override void initWnd()
    {
        m_goods = [.. m_data.goods_list.Select(static goods => new ExploreStarMallGoodsVo(goods)).OrderBy(static goods => rand_mall_proto.Instance.FindById(goods.p_id)?.order)];
        m_grid.SetData([.. m_goods]);
        // The title bar only shows the currencies that the player needs for the shop's items.
        int[] money = [.. m_goods.Select(static goods => rand_mall_proto.Instance.FindById(goods.p_id)?.cost_type ?? 0).Distinct().Order()];
        m_baseWndTitle!.setResType(money.ElementAtOrDefault(0), money.ElementAtOrDefault(1), money.ElementAtOrDefault(2), money.ElementAtOrDefault(3));
    }

    protected override void registEvent() => Subscribe(Event.EXPLORE_STARMELL_BOUGHT_SUC, OnListenerBoughtSuc);

    void OnListenerBoughtSuc(int id)
    {
        m_goods.Find(goods => goods.p_id == id)?.SetHadBought();
        (m_grid.GetCellById(id) as ExploreStarMallCell)?.UpdateOnBought();
    }

    /// <summary>Asks before closing the shop if there is anything left to buy, because the player cannot come back.</summary>
    public override void CloseWnd(bool formclickcloseBtn)
    {
        if (IsClosing) return;
        if (m_goods.TrueForAll(static goods => goods.GetHadBought())) QuitMall(formclickcloseBtn);
        else DialogManager.Instance.AskBeforeLoss(Text("EXPLORE_MALL_LEAVE_STR"), () => QuitMall(formclickcloseBtn));
    }

    void QuitMall(bool formclickcloseBtn)
    {
        if (IsDestroyed || IsClosing) return;
        ExploreManager.Instance.send_explore_star_mall_quit_c2s();
        SoundManager.Instance.playUIEffectSound("back.mp3");
        base.CloseWnd(formclickcloseBtn);
    }
}
