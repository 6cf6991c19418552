using System.Globalization;

namespace Client;

/// <summary>A good on its shelf, with its price.</summary>
[Template("Mall/MallCell")]
public sealed partial class MallCell : NewQorBaseCell
{
    [Node] Node bg;
    [Node("bg/NameNode/NameLb")] UILabel m_nameLb;
    [Node("bg/ItemNode")] Node m_itemNode;
    [Node("bg/Title")] Node m_title;
    [Node("bg/Title/LimitNode/Label")] UILabel m_limitLb;
    [Node("bg/BuyNode/BuyBtn/Normalprice/icon")] UISprite m_priceSp;
    [Node("bg/BuyNode/BuyBtn/Normalprice/Label")] UILabel m_priceLb;
    [Node("bg/CanotBuyNode")] Node m_cannot;
    [Node("bg/CanotBuyNode/Label")] UILabel m_cannotLb;

    MallVo? m_data;
    Template? m_itemCellGo;
    BaseItemCell m_itemcell = null!;

    /// <summary>To be called before the first good.</summary>
    public void SetItemData(Template itemCell) => m_itemCellGo = itemCell;

    public override void SetData(object data)
    {
        m_data = data as MallVo;
        base.SetData(data);
    }

    public override object? GetData() => m_data;
    public override object? GetDataId() => m_data?.p_id;

    public void UpdateBoughtTimes() => initCell();

    public override void init()
    {
        bg.GetOrAdd<QorDragScrollView>();
        m_itemcell = m_itemCellGo!.Create(m_itemNode).Add<BaseItemCell>();
        m_itemcell.is_needAction = false;
        base.init();
    }

    protected override void registEvent()
    {
        bg.OnClick(onClickBuy);
        base.registEvent();
    }

    protected override void initCell()
    {
        base.initCell();
        if (m_data is null) return;
        var item = new ItemVo();
        item.initDataByProtoId(m_data.p_prototid, m_data.p_count, 0);
        m_itemcell.SetData(item);
        m_nameLb.Text = m_data.p_namestr;
        UIUtils.setStarlabelColor(m_nameLb, item.getValueInt32(ItemAttrKey.ITEM_ATTR_QUALITY));
        m_priceSp.Node.GetOrAdd<BaseResTips>().setProtoId(m_data.p_pricetype, 0, true);
        m_priceLb.Text = m_data.p_price.ToString(CultureInfo.InvariantCulture);
        ShowLimit(m_data);
    }

    void ShowLimit(MallVo goods)
    {
        m_title.Active = goods.p_limitcount > 0;
        m_limitLb.Text = Text("MALL_ACTIVE_LIMIT_STR", goods.p_boughtcount(), goods.p_limitcount);
        m_cannot.Active = goods.p_isLock || goods.IsSoldOut;
        m_cannotLb.Text = goods.p_isLock ? goods.p_LockStr : Text("MALL_BUYALL_STR");
    }

    void onClickBuy()
    {
        if (m_data is not { } goods) return;
        if (goods.IsSoldOut)
        {
            FlyWordManager.Instance.showSystemTipsWithLanguageKey("MALL_BUYALL_STR");
            return;
        }
        var (left, why) = goods.p_isLock ? (-1, goods.p_LockStr) : (goods.p_limitcount - goods.p_boughtcount(), "");
        var asked = new MallInfoData(goods.p_prototid, goods.p_count, goods.p_pricetype, goods.p_price, left, goods.p_clickAction, "", "", MallInfoType.Mall, why);
        if (!PopWindowManager.Instance.OpenIfKnown("MallInfoWnd", asked)) AskForOne(goods);
    }

    /// <summary>Nobody asks how many yet, so it is one.</summary>
    static void AskForOne(MallVo goods)
    {
        if (goods.p_isLock) FlyWordManager.Instance.showSystemTips(goods.p_LockStr);
        else DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = Text("MALL_ASKONE_STR", goods.p_namestr, goods.p_count, goods.p_price, ItemUtil.getItemName(goods.p_pricetype)),
            btnLeftFunc = _ => goods.p_clickAction(1),
        });
    }
}
