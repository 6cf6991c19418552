namespace Client;

/// <summary>A button that buys a product: for gold where gold pays, else for money.</summary>
[Template("Linkage/PriceBtn")]
public sealed partial class LinkagePriceBtn : WoxComponent
{
    const int BesideCoin = 24;

    [Node("coinSp")] Node m_coinSp;
    [Node("Label")] UILabel m_label;

    static ChargeManager Charges => ChargeManager.Instance;

    public void Show(int chargeid)
    {
        var gold = GoldFor(chargeid);
        m_coinSp.Active = gold > 0;
        m_label.Text = m_coinSp.Active ? NumberTexts.Of(gold) : Charges.getChargeCost(chargeid);
        m_label.Node.LocalPosition = m_label.Node.LocalPosition with { X = m_coinSp.Active ? BesideCoin : 0 };
    }

    /// <summary>Gold is paid once the player has been asked; for money the edition asks.</summary>
    public static void Buy(int chargeid, string thing, int amount)
    {
        if (GoldFor(chargeid) is > 0 and var price) BuyResonManager.Instance.Confirm(price, BuyResonManager.QuestionFor(thing, price, amount), Charge);
        else Charge();

        void Charge() => Charges.doCharge(chargeid, null, Charges.send_group_purchase_buy_c2s);
    }

    static int GoldFor(int chargeid) => Charges.GetIsHadFreeGold() ? Charges.getChargeProto(chargeid)?.marlusegoldnum ?? 0 : 0;
}
