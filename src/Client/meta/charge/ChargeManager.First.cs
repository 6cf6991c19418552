using static Client.ChargeDefine;

namespace Client;

// The reward for the first purchase.
public sealed partial class ChargeManager
{
    /// <summary>The remaining seconds for the first purchase, and the time when the server sent them.</summary>
    int lefttime, sendmestime;

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public int getFirstChargeState() => m_data.getfirstChargeState();
    public bool getFirstChargeIsGet() => getFirstChargeState() == (int)FirstChargeState.HADGETFIRSTCHARGE;

    /// <summary>The reward for the first purchase. Null in editions without products.</summary>
    internal static first_charge_protoItem? FirstPresent => first_charge_proto.Instance.FindById((int)Edition);

    /// <summary>Whether the reward can be claimed.</summary>
    public bool getTipVisible() => getFirstChargeState() == (int)FirstChargeState.HAVEFIRSTCHARGE;

    public int getFirstChageFirstTime() => lefttime + sendmestime - Now;

    /// <summary>Opens the window of the first purchase, once per account on this device.</summary>
    public void TestFirstCharge()
    {
        var key = $"{SettingManager.Instance.getUserId()}{SettingDefine.FIRSTCARD_SHOW_STR}";
        if (FirstPresent is null || getFirstChargeState() != (int)FirstChargeState.NOFIRSTCHARGE || Preferences.GetInt(key) != 0) return;
        if (!PopWindowManager.Instance.isOpen(WndNameDefine.FIRST_CHARGE_WND_NAME)) PopWindowManager.Instance.open(WndNameDefine.FIRST_CHARGE_WND_NAME);
        Preferences.Store(key, 1);
    }

    /// <summary>Opens the shop at the gold packs, or at the gift packs in editions that take no money.</summary>
    internal static void OpenShop() => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.MALL_WND, Instance.OpenDocharge() ? OPENMALLTYPE.CHARGE : OPENMALLTYPE.GIFT);

    public void recv_charge_free_first_rewards_init_s2c(charge_free_first_rewards_init_s2c msg) => (lefttime, sendmestime) = (msg.left_sec, Now);

    public void recv_charge_first_state_s2c(charge_first_state_s2c msg)
    {
        m_data.initfirstChargeState(msg.state);
        PublishFirstCharge();
    }

    public void recv_charge_first_state_update_s2c(charge_first_state_update_s2c msg)
    {
        m_data.updatefirstChargeState(msg.state);
        PublishFirstCharge();
        UICenterManager.Instance.UpdataTips(MainUIDefine.FIRSTCHARGE);
    }

    static void PublishFirstCharge()
    {
        Event.FIRST_CHARGEEVENT.Publish();
        UICenterManager.Instance.UpdateBtnVisible(MainUIDefine.FIRSTCHARGE);
    }

    public void recv_charge_first_rewards_s2c(charge_first_rewards_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);
}
