namespace Client;

// Handles prices that the player cannot afford.
public sealed partial class ChargeManager
{
    public void recv_gold_less_s2c(gold_less_s2c msg) => OpenNormalBuyResource(msg.need_count);
    public void recv_charge_gold_less_s2c(charge_gold_less_s2c msg) => OpenPayBuyResource(msg.need_count);

    /// <summary>Shows how much gold the player lacks for a price.</summary>
    public void OpenNormalBuyResource(long needprice) => OpenShort(WndNameDefine.NORMALCHARGE_WND, ATTR_SELF_GOLD, needprice);

    /// <summary>Shows how much purchased gold the player lacks for a price.</summary>
    public void OpenPayBuyResource(long needprice) => OpenShort(WndNameDefine.PAYCHARGE_WND, ATTR_SELF_PAY_GOLD, needprice);

    static void OpenShort(string wndName, int purse, long needprice)
    {
        GuideManager.Instance.OnUnaffordable();
        var owned = MainCharManager.Instance.getAttrValueInt64(purse);
        PopWindowManager.Instance.open(wndName, [owned, needprice - owned]);
    }
}
