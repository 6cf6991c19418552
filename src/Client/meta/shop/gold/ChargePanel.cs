namespace Client;

/// <summary>The counting house in the shop: gold for money, by weight.</summary>
[Template("Mall/ChargePanel")]
public sealed partial class ChargePanel : BaseWnd
{
    const int FirstPack = 141;

    [Asset("Mall/ChargeCell")] Template m_rechargeGo;
    [Node("sayNode/sayLb")] UILabel sayLb;
    [Node("clipNode/Node")] Node m_list;

    QorGridList m_grid = null!;

    protected override void registEvent()
    {
        base.registEvent();
        m_grid = GoldPacks.Stock(m_list, HiddenCell(m_rechargeGo), FirstPack);
        Listen(EventCenterType.CHARGE_UPDATE, UpdateChargePanel);
    }

    /// <summary>The answer fills the shelves.</summary>
    protected override void initWnd()
    {
        sayLb.Text = Text(GoldPacks.AreSold ? "CHARGE_GREETING_STR" : "CHARGE_NOSALE_STR");
        ChargeManager.Instance.TestFirstCharge();
        ChargeManager.Instance.send_charge_recharge_wnd_c2s();
    }

    void UpdateChargePanel()
    {
        if (Node.ActiveInHierarchy) GoldPacks.Show(m_grid);
    }
}
