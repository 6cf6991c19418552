using static Client.ChargeDefine;

namespace Client;

// The present for the first purchase.
public sealed partial class ChargeManager
{
    /// <summary>The seconds that were left of the time for a first purchase, and when that was told.</summary>
    int lefttime, sendmestime;

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public int getFirstChargeState() => m_data.getfirstChargeState();
    public bool getFirstChargeIsGet() => getFirstChargeState() == (int)FirstChargeState.HADGETFIRSTCHARGE;

    /// <summary>What the first purchase brings; nothing in editions that sell nothing.</summary>
    internal static first_charge_protoItem? FirstPresent => first_charge_proto.Instance.FindById((int)Edition);

    /// <summary>The present waits.</summary>
    public bool getTipVisible() => getFirstChargeState() == (int)FirstChargeState.HAVEFIRSTCHARGE;

    public int getFirstChageFirstTime() => lefttime + sendmestime - Now;

    /// <summary>Tells the player of it, once on this device.</summary>
    public void TestFirstCharge()
    {
        var key = $"{SettingManager.Instance.getUserId()}{SettingDefine.FIRSTCARD_SHOW_STR}";
        if (FirstPresent is null || getFirstChargeState() != (int)FirstChargeState.NOFIRSTCHARGE || Preferences.GetInt(key) != 0) return;
        if (!PopWindowManager.Instance.isOpen(WndNameDefine.FIRST_CHARGE_WND_NAME)) PopWindowManager.Instance.open(WndNameDefine.FIRST_CHARGE_WND_NAME);
        Preferences.SetInt(key, 1);
        Preferences.Save();
    }

    /// <summary>Leads to what can be bought: gold, or packs where no money is taken.</summary>
    internal static void OpenShop() => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.MALL_WND, Instance.OpenDocharge() ? OPENMALLTYPE.CHARGE : OPENMALLTYPE.GIFT);

    public void recv_charge_free_first_rewards_init_s2c(charge_free_first_rewards_init_s2c msg) => (lefttime, sendmestime) = (msg.left_sec, Now);
    public void recv_charge_free_first_rewards_reinit_s2c(charge_free_first_rewards_reinit_s2c msg) => (lefttime, sendmestime) = (msg.left_sec, Now);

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
