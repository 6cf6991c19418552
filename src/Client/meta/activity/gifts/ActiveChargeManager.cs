namespace Client;

/// <summary>
/// Manages gift offers, which are triggered by game events and expire after a short time. The newest offer opens automatically once, as soon as no
/// other window is open.
/// </summary>
public sealed partial class ActiveChargeManager : BaseManager<ActiveChargeManager>, IHomeNews
{
    static PerPlayerPreference lastShownGiftTime = new("newestgift");

    readonly ActiveChargeData m_data = new();
    /// <summary>Whether the gift offers received at the login may include one that the player has not seen.</summary>
    bool m_newTips;
    /// <summary>Whether there may be a gift offer that was added after the login and that the player has not seen.</summary>
    bool m_addTips;
    /// <summary>The charge ID of the gift offer that opens as soon as no other window is open. 0 if there is none.</summary>
    int unshownGiftId;

    public ActiveChargeManager() => regist<ActiveChargeWnd>(WndNameDefine.ACTIVECHARGE_WND);

    public List<ActiveChargeVo> getAllCharge() => m_data.m_list;

    public void recv_trigger_gift_init_s2c(trigger_gift_init_s2c msg)
    {
        m_data.initData(msg.list);
        m_newTips |= getAllCharge().Count > 0;
    }

    public void recv_trigger_gift_reinit_s2c(trigger_gift_reinit_s2c msg) => UpdateGifts(() => m_data.initData(msg.list));

    public void recv_trigger_gift_add_s2c(trigger_gift_add_s2c msg)
    {
        UpdateGifts(() => m_data.addData(msg.list));
        m_addTips = true;
    }

    public void recv_trigger_gift_delete_s2c(trigger_gift_delete_s2c msg) => UpdateGifts(() => m_data.removeData(msg.chargeids));

    public void recv_trigger_gift_purchase_success_s2c(trigger_gift_purchase_success_s2c msg)
    {
        ItemManager.Instance.ShowRewards(msg.rewards);
        PopWindowManager.Instance.hide(WndNameDefine.ACTIVECHARGE_WND, false);
    }

    static void UpdateGifts(Action change)
    {
        change();
        Event.ACHIEVECHARGE_UPDATE.Publish();
    }

    public void TestOpenChargeTips() => ShowNewest(ref m_newTips);

    public void AddOpenChargeTips() => ShowNewest(ref m_addTips);

    /// <summary>
    /// Shows the newest gift offer if the player has not seen it yet. During a tutorial, the offer is postponed until the next call.
    /// </summary>
    void ShowNewest(ref bool isNew)
    {
        if (!isNew || GuideManager.Instance.getIsGuiding()) return;
        isNew = false;
        if (getAllCharge() is not [.., var newest] || CheckAndMarkShown(newest)) return;
        unshownGiftId = newest.p_chargeid;
        if (PopWindowManager.Instance.IsSceneFree) Show();
    }

    /// <summary>The gift that is waiting to be shown. Null if there is none, or if it has been bought or has expired.</summary>
    ActiveChargeVo? UnshownGift => getAllCharge().Find(gift => gift.p_chargeid == unshownGiftId);

    public bool CanShow => UnshownGift is not null;

    public void Show()
    {
        PopWindowManager.Instance.open(WndNameDefine.ACTIVECHARGE_WND, [UnshownGift]);
        unshownGiftId = 0;
    }

    /// <summary>
    /// Whether the gift offer has been shown before. If it has not, marks it as shown, so that it does not open again at the next login.
    /// </summary>
    static bool CheckAndMarkShown(ActiveChargeVo gift)
    {
        if (lastShownGiftTime.Number >= gift.starttime) return true;
        lastShownGiftTime.Number = gift.starttime;
        return false;
    }
}

public sealed class ActiveChargeVo(trigger_gift gift)
{
    public int p_chargeid { get; } = gift.chargeid;
    internal int starttime { get; } = gift.appear_timestamp;

    /// <summary>The table row of the gift offer. Null if this edition does not have the offer.</summary>
    public trigger_gift_protoItem? Row => MallManager.Instance.getTriggerProto(p_chargeid);

    public int getlefttime() => Math.Max(0, starttime + (Row?.lefttime ?? 0) - ServerDataTimeManager.Instance.getCurrentTimeStamp());
}

public sealed class ActiveChargeData
{
    public List<ActiveChargeVo> m_list { get; } = [];

    public void initData(trigger_gift[] list)
    {
        m_list.Clear();
        addData(list);
    }

    public void addData(trigger_gift[] list) =>
        m_list.AddRange(list.Select(static gift => new ActiveChargeVo(gift)).Where(static gift => gift.Row is not null));

    public void removeData(int[] chargeids) => m_list.RemoveAll(gift => chargeids.Contains(gift.p_chargeid));
}
