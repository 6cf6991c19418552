namespace Client;

[Template("Mall/MallCell")]
public sealed partial class MallCell : NewQorBaseCell<MallVo>
{
    [Node] Node bg;
    [Node("bg/NameNode/NameLb")] UILabel m_nameLb;
    [Node("bg/ItemNode")] Node m_itemNode;
    [Node("bg/Title")] Node m_title;
    [Node("bg/Title/LimitNode/Label")] UILabel m_limitLb;
    [Node("bg/Title/ActiveNode/Label")] UILabel m_activeLb;
    [Node("bg/BuyNode/BuyBtn/Normalprice")] Node m_usual;
    [Node("bg/BuyNode/BuyBtn/Normalprice/Label")] PriceLabel m_priceLb;
    [Node("bg/BuyNode/BuyBtn/Discountprice")] Node m_discount;
    [Node("bg/BuyNode/BuyBtn/Discountprice/Label1")] UILabel m_oldpriceLb;
    [Node("bg/BuyNode/BuyBtn/Discountprice/Label2")] PriceLabel m_newpriceLb;
    [Node("bg/BuyNode/BuyBtn/{Normalprice,Discountprice}/icon")] Node[] currencies;
    [Node("bg/CanotBuyNode")] Node m_cannot;
    [Node("bg/CanotBuyNode/Label")] UILabel m_cannotLb;

    Template? m_itemCellGo;
    BaseItemCell m_itemcell = null!;
    int shownTime;

    /// <summary>Sets up a list of shop items with four columns.</summary>
    /// <param name="cell">The hidden cell to copy.</param>
    /// <param name="startX">The centre of the first cell, from the left edge of the view.</param>
    public static QorGridList Stock(Node list, Node cell, Template itemCell, int startX) =>
        CreateGrid(list, cell, startX, node => node.GetOrAdd<MallCell>().SetItemData(itemCell));

    /// <summary>Sets up a list with four columns for cells of any class.</summary>
    public static QorGridList CreateGrid(Node list, Node cell, int startX, Action<Node> create)
    {
        var grid = list.GetOrAdd<QorGridList>();
        grid.cellW = 244;
        grid.cellH = 300;
        grid.colNum = 4;
        grid.rowNum = 1;
        (grid.direction, grid.changePageDis) = (QorGridList.ScrollDirection.VERTICAL, 100);
        grid.m_startX = startX;
        grid.m_startY = -150;
        grid.totaladd = false;
        grid.cellTemplateObj = cell;
        grid.OnCreateCell += create;
        grid.init();
        return grid;
    }

    /// <summary>Sets the template for items. Must be called before the first item is shown.</summary>
    public void SetItemData(Template itemCell) => m_itemCellGo = itemCell;

    public override object? GetDataId() => m_data?.p_id;

    [ForScripts] public void UpdateBoughtTimes() => initCell();

    public override void init()
    {
        bg.GetOrAdd<QorDragScrollView>();
        m_itemcell = m_itemCellGo!.Create(m_itemNode).Add<BaseItemCell>();
        m_itemcell.is_needAction = false;
    }

    protected override void registEvent() => bg.OnClick(onClickBuy);

    protected override void initCell()
    {
        if (m_data is not { } goods) return;
        var item = ItemRow.Item(goods.p_prototid, goods.p_count);
        m_itemcell.SetData(item);
        ItemUtil.setItemNameLb(m_nameLb, item);
        m_nameLb.Text = goods.p_namestr;
        foreach (var currency in currencies) currency.GetOrAdd<BaseResTips>().setProtoId(goods.p_pricetype, 0, true);
        (m_usual.Active, m_discount.Active) = (!goods.p_isactive, goods.p_isactive);
        m_oldpriceLb.Text = NumberTexts.Of(goods.p_price);
        m_priceLb.Show(goods.p_pricetype, goods.p_price);
        m_newpriceLb.Show(goods.p_pricetype, (long)Math.Ceiling(goods.Price), TextOf(goods.Price));
        ShowLimit(goods);
    }

    /// <summary>Returns a price as text. Whole numbers have no decimals.</summary>
    public static string TextOf(double price) =>
        price == Math.Floor(price) ? NumberTexts.Of((long)price) : price.ToString("#,0.##", Locale.Numbers);

    /// <summary>Shows when the discount ends or, without a discount, how often the item can be bought.</summary>
    void ShowLimit(MallVo goods)
    {
        m_title.Active = goods.p_isactive || goods.p_limitcount > 0;
        (m_activeLb.Node.Parent!.Active, m_limitLb.Node.Parent!.Active) = (goods.p_isactive, !goods.p_isactive);
        var bought = goods.p_boughtcount();
        m_limitLb.Text = goods.p_limittype == MallLimitType.LEVEL ? Text("MALL_LEFT_LIMIT_STR", goods.Left) : Text(KeyOf(goods.p_limittype), bought, goods.p_limitcount);
        ShowTime(goods);
        m_cannot.Active = goods.p_isLock || goods.IsSoldOut;
        m_cannotLb.Text = goods.p_isLock ? goods.p_LockStr : Text("MALL_BUYALL_STR");
    }

    static string KeyOf(MallLimitType limit) => limit switch
    {
        MallLimitType.DAY => "MALL_DAY_LIMIT_DES_STR",
        MallLimitType.WEAK => "MALL_WEAK_LIMIT_DES_STR",
        MallLimitType.MONTH => "MALL_MONTH_LIMIT_DES_STR",
        _ => "MALL_ACTIVE_LIMIT_STR",
    };

    void ShowTime(MallVo goods) => m_activeLb.Text = TimeUtils.formatTime(shownTime = goods.SaleLeft.Value);

    protected override void OnUpdate()
    {
        if (m_data is not { p_isactive: true } goods || goods.SaleLeft.Value == shownTime) return;
        ShowTime(goods);
        // Contacts the server when the discount ends. The server then removes the offer or starts a new one.
        if (shownTime == 0) Global.httpClietnMgr.ForceHeartBeat();
    }

    void onClickBuy()
    {
        if (m_data is not { } goods) return;
        if (goods.IsSoldOut)
        {
            Notify("MALL_BUYALL_STR");
            return;
        }
        PopWindowManager.Instance.open(WndNameDefine.MALLINFO_WND, [new MallInfoData(goods.p_prototid, goods.p_count, goods.p_pricetype,
            goods.p_isLock ? MallInfoData.NoneAvailable : goods.Left, goods.p_clickAction, "", "", goods.Price, MallInfoType.Mall, goods.p_LockStr)]);
    }
}
