namespace Client;

/// <summary>Sells the carnival ticket, which unlocks the second reward of each day.</summary>
public sealed partial class CarnivalBuyWnd : BaseWnd
{
    const int oncedistance = 134, First = 66, Height = 200;

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemTemplateGo;
    [Node] Node bg;
    [Node("BuyBtn")] Node m_buyBtn;
    [Node("BuyBtn/GoldBut")] Node m_goldBtn;
    [Node("BuyBtn/GoldBut/valueLb")] PriceLabel m_goldLb;
    [Node("BuyBtn/MoneyBtn")] Node m_moneyBtn;
    [Node("BuyBtn/MoneyBtn/Label")] UILabel m_moneyLb;
    [Node("ItemPos/Node")] QorGridList m_grid;
    [Node("ItemPos/Node/row")] Node m_rewards;

    novicecharge_protoItem m_offer = null!;

    int chargeid => m_offer.Number;

    protected override void OnArguments() => m_offer = novicecharge_proto.Instance.First()!;

    protected override void init() => m_grid.init();

    protected override void registEvent()
    {
        bg.OnClick(() => CloseWnd(true));
        m_buyBtn.OnClick(Buy);
        Subscribe(Event.NOVICE_BUYSUC, UpdateBtn);
    }

    protected override void initWnd()
    {
        foreach (var old in m_rewards.Children.ToArray()) old.Destroy();
        ItemRow.Show(m_offer.rewards.ConvertAll(static id => ItemRow.Item(id, 0)), m_itemTemplateGo, m_rewards, (First, oncedistance), hasCounts: false);
        m_grid.setContainerSize(oncedistance * m_offer.rewards.Count, Height);
        UpdateBtn();
    }

    void UpdateBtn()
    {
        var product = ChargeManager.Instance.getChargeProto(chargeid);
        var isGold = !CarnivalManager.Instance.getAdvanceIsBuy() && product?.marlusegoldnum >= 1;
        (m_goldBtn.Active, m_moneyBtn.Active) = (isGold, !isGold);
        m_goldLb.ShowProduct(product?.marlusegoldnum ?? 0);
        UIUtils.SetEnabledColor(m_buyBtn.Get<UISprite>()!, !CarnivalManager.Instance.getAdvanceIsBuy());
        m_moneyLb.Text = CarnivalManager.Instance.getAdvanceIsBuy() ? Text("COMMON_HAD_BUY_STR") : ChargeManager.Instance.getDefaultPrice(product);
    }

    void Buy()
    {
        if (CarnivalManager.Instance.getAdvanceIsBuy()) Notify("CARNIVALBUY_BOUGHTTIPS_STR");
        else ChargeManager.Instance.ConfirmAndCharge(chargeid, Text("CARNIVALBUY_TICKET_STR"), 1, static _ => CarnivalManager.Instance.send_novice_buy_card_c2s());
    }
}
