namespace Client;

/// <summary>A button that buys a product: for gold where gold pays, else for money.</summary>
[Template("Linkage/PriceBtn")]
public sealed partial class LinkagePriceBtn : WoxComponent
{
    const int BesideCoin = 24;

    [Node("coinSp")] Node m_coinSp;
    [Node("Label")] UILabel m_label;

    public void Show(int chargeid)
    {
        var charges = ChargeManager.Instance;
        var gold = charges.GetIsHadFreeGold() ? charges.getChargeProto(chargeid)?.marlusegoldnum ?? 0 : 0;
        m_coinSp.Active = gold > 0;
        m_label.Text = m_coinSp.Active ? NumberTexts.Of(gold) : charges.getChargeCost(chargeid);
        m_label.Node.LocalPosition = m_label.Node.LocalPosition with { X = m_coinSp.Active ? BesideCoin : 0 };
    }

    public static void Buy(int chargeid) => ChargeManager.Instance.doCharge(chargeid, null, ChargeManager.Instance.send_group_purchase_buy_c2s);
}
