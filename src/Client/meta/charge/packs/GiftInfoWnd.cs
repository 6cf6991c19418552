/*
 * Shows one pack in a window, with its contents, purchase limit and price, and starts the
 * purchase. ShowPack and Buy each build a fresh GiftPack from m_data, so both work with the
 * current table and shop data and do nothing if the pack has none. Both buttons lead through
 * OnclickSubmit to Buy, which checks expiry and the limit and then picks the request by pack type.
 * GiftInfoCell draws one row of the contents and opens the item's tip on a click.
 */
namespace Client;

[Template("Mall/GiftInfoWnd")]
public sealed partial class GiftInfoWnd : BaseWnd
{
    [Argument] GiftVo m_data;
    [Node("bg/TopsNode/NameLb")] UILabel m_nameLb;
    [Node("bg/TopsNode/item/itemsp")] UISprite m_iconSp;
    [Node("bg/TopsNode/PriceNode/priceLb")] PriceLabel m_oncepriceLb;
    [Node("bg/TopsNode/PriceNode/costSp")] Node m_buyonceicon;
    [Node("bg/TopsNode/numLb")] UILabel m_limitcountLb;
    [Node("bg/GoldBut")] Node m_payBtn;
    [Node("bg/GoldBut/valueLb")] PriceLabel m_payvalueLb;
    [Node("bg/BuyBtn")] Node m_SubmitBtn;
    [Node("bg/BuyBtn/Goldbtn")] Node m_GoldBtn;
    [Node("bg/BuyBtn/Goldbtn/Label")] PriceLabel m_goldLb;
    [Node("bg/BuyBtn/MoneyBtn")] Node m_MoneyBtn;
    [Node("bg/BuyBtn/MoneyBtn/Label")] PriceLabel m_moneyLb;
    [Node("bg/desNode/Content/Node")] QorGridList m_grid;

    static ChargeManager Charges => ChargeManager.Instance;

    protected override void init() => m_grid.InitWith<GiftInfoCell>();

    protected override void registEvent()
    {
        m_SubmitBtn.OnClick(OnclickSubmit);
        m_payBtn.OnClick(OnclickSubmit);
    }

    protected override void initWnd() => RefreshOnChange(ShowPack);

    void ShowPack()
    {
        if (GiftPack.Of(m_data) is not { } parcel) return;
        (m_nameLb.Text, m_iconSp.SpriteName) = (parcel.Name, parcel.Picture);
        // A maximum of 0 means no limit, so the label is hidden. Otherwise it shows what is left:
        // 2 for a maximum of 5 with 3 bought, and never less than 0.
        m_limitcountLb.Node.Active = parcel.Max > 0;
        m_limitcountLb.Text = Text("MALL_LIMITNUM_STR", Math.Max(0, parcel.Max - BoughtCount));
        // Exactly one of the three price nodes is active. A price below 1 gold means money, a
        // charge product with a gold price uses m_payBtn, and a level pack or shop item with a
        // gold price uses m_GoldBtn.
        m_MoneyBtn.Active = parcel.IsForMoney;
        m_payBtn.Active = parcel.CostsPurchasedGold;
        m_GoldBtn.Active = !parcel.IsForMoney && !parcel.CostsPurchasedGold;
        foreach (var label in (PriceLabel[])[m_moneyLb, m_goldLb, m_payvalueLb, m_oncepriceLb]) parcel.ShowPrice(label);
        m_buyonceicon.Active = !parcel.IsForMoney;
        // A money price has no icon beside it, so the label moves to the icon's place.
        if (parcel.IsForMoney) m_oncepriceLb.Node.LocalPosition = m_buyonceicon.LocalPosition;
        m_grid.SetData([.. parcel.Items]);
    }

    /// <summary>
    /// Shop items are counted by MallManager, with 0 if the item is missing there. Other packs
    /// carry their own count in p_goldTimes.
    /// </summary>
    int BoughtCount => m_data.p_malltype == GiftType.LIMITGIFT ? MallManager.Instance.getMallData(m_data.p_chargeid)?.p_boughtcount() ?? 0 : m_data.p_goldTimes;

    void OnclickSubmit()
    {
        Buy();
        // The window closes whatever Buy did, even if it only showed a notice.
        CloseWnd(true);
    }

    /// <summary>Buys the pack, unless it has expired or sold out while the window was open.</summary>
    void Buy()
    {
        if (GiftPack.Of(m_data) is not { } parcel) return;
        var id = m_data.p_chargeid;
        // The order matters: expiry and the limit apply to all types, so they come before the
        // choice by type. The last two branches are reached only by level packs whose p_canreward
        // is not 0. With a price of 300 and 250 gold, the player is sent to buy gold instead of
        // the request going out.
        if (m_data.IsOver) Notify("MALL_ISTIMEOUT_STR");
        else if (parcel.Max > 0 && BoughtCount >= parcel.Max) Notify("MALL_ISBUYALL_STR");
        else if (m_data.p_malltype == GiftType.NORMALGIFT) Charges.doCharge(id, null, _ => Charges.send_group_purchase_buy_c2s(id));
        else if (m_data.p_malltype == GiftType.TIME) Charges.doCharge(id, null, _ => Charges.send_time_restrict_charge_gold_buy_c2s(id));
        else if (m_data is { p_malltype: GiftType.LEVELGIFT, p_canreward: 0 }) NotifyError("LEVELGIFT_NOTBUY_STR", id);
        else if (m_data.p_malltype == GiftType.LIMITGIFT) MallManager.Instance.Buy(id, 1);
        else if (MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_GOLD) < parcel.Gold) Charges.OpenNormalBuyResource(parcel.Gold);
        else Charges.send_level_pack_receive_c2s(id);
    }
}

[Template("Mall/GiftInfoCell")]
public sealed partial class GiftInfoCell : NewQorBaseCell<ItemVo>
{
    const int Size = 60;

    [Node("bg/iconBg")] UISprite m_iconbgsp;
    [Node("bg/iconBg/Icon")] UISprite m_iconsp;
    [Node("bg/desLb")] UILabel m_desLb;

    protected override void registEvent() =>
        m_iconbgsp.Node.OnClick(() => TipsManager.Instance.DirectOpenItemTip(m_data, m_iconbgsp.Node.Position, Size, Size, false, null, 0));

    protected override void initCell()
    {
        var proto = m_data.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO);
        m_iconsp.SpriteName = ItemUtil.getIconPath(proto);
        ItemUtil.setItemBgSp(m_iconbgsp, proto);
        m_desLb.Text = string.Create(CultureInfo.InvariantCulture, $"{m_data.getValueString(ItemAttrKey.ITEM_ATTR_NAME)} ×{NumberTexts.Of(m_data.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT))}");
    }
}
