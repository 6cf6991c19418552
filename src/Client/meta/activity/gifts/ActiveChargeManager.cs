namespace Client;

/// <summary>
/// Gift offers that are triggered by game events and expire after a short time. The newest one opens automatically once, when no other window is
/// open.
/// </summary>
public sealed partial class ActiveChargeManager : BaseManager<ActiveChargeManager>, IHomeNews
{
    static PerPlayerPreference newest = new("newestgift");

    readonly ActiveChargeData m_data = new();
    /// <summary>Whether gifts that came with the login, or were added later, have yet to be shown.</summary>
    bool m_newTips, m_addTips;
    /// <summary>The charge ID of the gift to show as soon as no other window is open. 0 if none.</summary>
    int unshownGiftId;

    public ActiveChargeManager() => regist<ActiveChargeWnd>(WndNameDefine.ACTIVECHARGE_WND);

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

    /// <summary>Shows the newest gift that came with the login.</summary>
    public void TestOpenChargeTips() => ShowNewest(ref m_newTips);

    /// <summary>Shows the newest gift that was added after the login.</summary>
    public void AddOpenChargeTips() => ShowNewest(ref m_addTips);

    /// <summary>Shows the newest gift if it is new to the player. During a tutorial, the gift is kept for the next call.</summary>
    void ShowNewest(ref bool isNew)
    {
        if (!isNew || GuideManager.Instance.getIsGuiding()) return;
        isNew = false;
        if (getAllCharge() is not [.., var newest] || IsKnown(newest)) return;
        unshownGiftId = newest.p_chargeid;
        if (PopWindowManager.Instance.IsSceneFree) Tell();
    }

    /// <summary>The gift that is waiting to be shown. Null if there is none, or if it has been bought or has expired.</summary>
    ActiveChargeVo? UnshownGift => getAllCharge().Find(gift => gift.p_chargeid == unshownGiftId);

    public bool IsNews => UnshownGift is not null;

    public void Tell()
    {
        PopWindowManager.Instance.open(WndNameDefine.ACTIVECHARGE_WND, [UnshownGift]);
        unshownGiftId = 0;
    }

    /// <summary>Whether the gift has been shown before. Remembers it, so that it does not open at each login.</summary>
    static bool IsKnown(ActiveChargeVo gift)
    {
        if (newest.Number >= gift.starttime) return true;
        newest.Number = gift.starttime;
        return false;
    }
}

/// <summary>A gift offer with a time limit.</summary>
public sealed class ActiveChargeVo(trigger_gift gift)
{
    public int p_chargeid { get; } = gift.chargeid;
    internal int starttime { get; } = gift.appear_timestamp;

    /// <summary>The gift's row. Null if this edition does not have the gift.</summary>
    public trigger_gift_protoItem? Row => MallManager.Instance.getTriggerProto(p_chargeid);

    /// <summary>Returns the remaining seconds.</summary>
    public int getlefttime() => Math.Max(0, starttime + (Row?.lefttime ?? 0) - ServerDataTimeManager.Instance.getCurrentTimeStamp());
}

/// <summary>The current gift offers, newest last.</summary>
public sealed class ActiveChargeData
{
    public List<ActiveChargeVo> m_list { get; } = [];

    public void initData(trigger_gift[] list)
    {
        m_list.Clear();
        addData(list);
    }

    public void addData(trigger_gift[] list) => m_list.AddRange(list.Select(static gift => new ActiveChargeVo(gift)).Where(static gift => gift.Row is not null));

    public void removeData(int[] chargeids) => m_list.RemoveAll(gift => chargeids.Contains(gift.p_chargeid));
}
