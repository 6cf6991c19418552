namespace Client;

/// <summary>Gifts that somebody offers after something has happened, for a short time. The newest shows itself once, over nothing else.</summary>
public sealed partial class ActiveChargeManager : BaseManager<ActiveChargeManager>, IHomeNews
{
    static PerPlayerPreference newest = new("newestgift");

    readonly ActiveChargePacket m_packet;
    readonly ActiveChargeData m_data = new();
    /// <summary>There were gifts at the login; some came later.</summary>
    bool m_newTips, m_addTips;
    /// <summary>The gift that waits until the player has nothing else before him.</summary>
    int untold;

    public ActiveChargeManager()
    {
        m_packet = new ActiveChargePacket(this);
        regist<ActiveChargeWnd>(WndNameDefine.ACTIVECHARGE_WND);
    }

    public List<ActiveChargeVo> getAllCharge() => m_data.m_list;

    public void recv_trigger_gift_init_s2c(trigger_gift_init_s2c msg)
    {
        m_data.initData(msg.list);
        m_newTips |= getAllCharge().Count > 0;
    }

    public void recv_trigger_gift_reinit_s2c(trigger_gift_reinit_s2c msg) => Change(() => m_data.initData(msg.list));

    public void recv_trigger_gift_add_s2c(trigger_gift_add_s2c msg)
    {
        Change(() => m_data.addData(msg.list));
        m_addTips = true;
    }

    public void recv_trigger_gift_delete_s2c(trigger_gift_delete_s2c msg) => Change(() => m_data.removeData(msg.chargeids));

    public void recv_trigger_gift_purchase_success_s2c(trigger_gift_purchase_success_s2c msg)
    {
        ItemManager.Instance.ShowRewards(msg.rewards);
        PopWindowManager.Instance.hide(WndNameDefine.ACTIVECHARGE_WND, false);
    }

    static void Change(Action change)
    {
        change();
        Event.ACHIEVECHARGE_UPDATE.Publish();
    }

    /// <summary>The player is in the city for the first time in this session.</summary>
    public void TestOpenChargeTips() => ShowNewest(ref m_newTips);

    /// <summary>The player sees the gifts on the main screen again.</summary>
    public void AddOpenChargeTips() => ShowNewest(ref m_addTips);

    /// <summary>A lesson is not disturbed: the news waits for the next time.</summary>
    void ShowNewest(ref bool isNew)
    {
        if (!isNew || GuideManager.Instance.getIsGuiding()) return;
        isNew = false;
        if (getAllCharge() is not [.., var newest] || IsKnown(newest)) return;
        untold = newest.p_chargeid;
        if (PopWindowManager.Instance.IsSceneFree) Tell();
    }

    /// <summary>It may have been bought or have gone meanwhile.</summary>
    ActiveChargeVo? Untold => getAllCharge().Find(gift => gift.p_chargeid == untold);

    public bool IsNews => Untold is not null;

    public void Tell()
    {
        PopWindowManager.Instance.open(WndNameDefine.ACTIVECHARGE_WND, [Untold]);
        untold = 0;
    }

    /// <summary>Nobody hears of the same gift at each login.</summary>
    static bool IsKnown(ActiveChargeVo gift)
    {
        if (newest.Number >= gift.starttime) return true;
        newest.Number = gift.starttime;
        return false;
    }
}
