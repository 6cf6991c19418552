namespace Client;

/// <summary>An item in the travelling shop, at its usual price or at a discount.</summary>
[Template("Explore/ExploreStarMallCell")]
public sealed partial class ExploreStarMallCell : NewQorBaseCell<ExploreStarMallGoodsVo>
{
    [Node("bg/ItemNode")] Node m_itemnode;
    [Node("bg/NameBg/NameLb")] UILabel m_nameLb;
    [Node("bg/ownedLb")] UILabel ownedLb;
    [Node("bg/desLb")] UILabel desLb;
    [Node("bg/BuyNode/BuyBtn")] Node m_buyBtn;
    [Node("bg/BuyNode/BuyBtn/costsp")] Node m_costSp;
    [Node("bg/BuyNode/BuyBtn/Normalprice")] Node m_normalprice;
    [Node("bg/BuyNode/BuyBtn/Normalprice/costLb")] PriceLabel m_costLb;
    [Node("bg/BuyNode/BuyBtn/Discountprice")] Node m_discountprice;
    [Node("bg/BuyNode/BuyBtn/Discountprice/origionLb")] UILabel m_origionLb;
    [Node("bg/BuyNode/BuyBtn/Discountprice/saleLb")] PriceLabel m_saleLb;
    [Node("bg/HadbuyNode")] Node m_hadbuynode;
    [Node("bg/HadbuyNode/hadbuyLb")] UILabel m_hadbuyLb;

    rand_mall_protoItem? m_protodata;
    BaseItemCell m_itemcell = null!;

    public override object? GetDataId() => m_data.p_id;

    public void SetItemCell(Template template)
    {
        m_itemcell = template.Create(m_itemnode).Add<BaseItemCell>();
        m_buyBtn.OnClick(OnClickCell);
        m_hadbuyLb.Text = Text("COMMON_HAD_BUY_STR");
    }

    protected override void initCell()
    {
        m_protodata = rand_mall_proto.Instance.FindById(m_data.p_id);
        if (m_protodata is not null) Show(m_protodata);
        UpdateOnBought();
    }

    void Show(rand_mall_protoItem row)
    {
        var item = ItemRow.Item(row.protoId, row.count);
        m_itemcell.SetData(item);
        ItemUtil.setItemNameLb(m_nameLb, item);
        desLb.Text = item.getValueString(ItemAttrKey.ITEM_ATTR_DES) ?? "";
        RefreshOnChange(ShowOwned);
        m_costSp.GetOrAdd<BaseResTips>().setProtoId(row.cost_type, 0, true);
        var isUsual = m_data.p_price == row.cost_value;
        (m_normalprice.Active, m_discountprice.Active) = (isUsual, !isUsual);
        // Marks the price if the player cannot afford it, but leaves the button enabled.
        (isUsual ? m_costLb : m_saleLb).Show(row.cost_type, m_data.p_price);
        m_origionLb.Text = $"{row.cost_value}";
    }

    void ShowOwned() => ownedLb.Text = $"{Text("ITEM_OWNER_TIPS_STR")} {NumberTexts.Of(ItemUtil.getItemNum(m_protodata!.protoId))}";

    public void UpdateOnBought() => m_hadbuynode.Active = m_data.GetHadBought();

    void OnClickCell()
    {
        if (m_data.GetHadBought() || m_protodata is not { } row) return;
        PopWindowManager.Instance.open(WndNameDefine.MALLINFO_WND, [new MallInfoData(row.protoId, row.count, row.cost_type, 1, _ => Buy(), "", "", m_data.p_price, MallInfoType.Mall, "")]);
    }

    void Buy() => ExploreManager.Instance.send_explore_star_mall_buy_c2s(m_data.p_id);
}
