namespace Client;

/// <summary>
/// A button that buys a product. Shows the price in gold if this edition of the game accepts gold for the product, or else in money.
/// </summary>
[Template("Linkage/PriceBtn")]
public sealed partial class LinkagePriceBtn : WoxComponent
{
    const int LabelXWithCoin = 24;

    [Node("coinSp")] Node m_coinSp;
    [Node("Label")] PriceLabel m_label;

    static ChargeManager Charges => ChargeManager.Instance;

    public void Show(int chargeid)
    {
        var gold = Charges.GoldPriceOf(chargeid);
        m_coinSp.Active = gold > 0;
        m_label.ShowProduct(gold, m_coinSp.Active ? null : Charges.getChargeCost(chargeid));
        m_label.Node.LocalPosition = m_label.Node.LocalPosition with { X = m_coinSp.Active ? LabelXWithCoin : 0 };
    }

    public static void Buy(int chargeid, string thing, int amount) => Charges.ConfirmAndCharge(chargeid, thing, amount, Charges.send_group_purchase_buy_c2s);
}
