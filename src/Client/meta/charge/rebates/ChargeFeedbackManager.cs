/*
 * Keeps the state of two rebate events and passes server messages on to it. Messages with
 * "acc_charge" change m_data, the event for the total, and those with "single_charge" change
 * m_singledata. Each handler stores the new values first and then publishes an event or refreshes
 * the activity tips, whose callbacks read those values back. The nested logic for times, claims
 * and closing the window sits in RebateData, and its two subclasses decide whether a rebate is
 * waiting.
 */
using static Shared.ActivityDefine;

namespace Client;

/// <summary>
/// Manages two events with rebates for purchases: one for the total of all purchases, and one for buying certain products. The server decides which
/// rebates are due.
/// </summary>
public sealed partial class ChargeFeedbackManager : BaseManager<ChargeFeedbackManager>
{
    const float PopupDelay = 0.5f;

    readonly FeedbackData m_data = new();
    readonly SingleFeedData m_singledata = new();

    public ChargeFeedbackManager()
    {
        regist<GameShareWnd>(WndNameDefine.GAMESHARE_WND);
        regist<ChargeFeedbackWnd>(WndNameDefine.CHARGEFEEDBACK_WND);
        regist<ChargeOnceBackWnd>(WndNameDefine.CHARGEONCEBACK_WND);
        // ActivityManager gets methods rather than values, so each call works out the answer from
        // the current data.
        ActivityManager.Instance.AddActivity(ActivityId.CHARGEFREEBACK, WndNameDefine.CHARGEFEEDBACK_WND, FeedbackIsOpen, HaveChargeBackReward);
        ActivityManager.Instance.AddActivity(ActivityId.CHARGEONCEBACK, WndNameDefine.CHARGEONCEBACK_WND, SingleFeedIsOpen, HaveSingleChargeReward);
    }

    /// <summary>
    /// Returns the live object, not a copy. An init message replaces its recved_list, so callers
    /// should read the list anew instead of keeping it.
    /// </summary>
    public FeedbackData getFeedData() => m_data;
    public SingleFeedData getsingleFeedData() => m_singledata;
    public int getFeedScore() => m_data.score;

    /// <summary>
    /// A tier is identified by its score, a single product by its charge ID.
    /// </summary>
    public bool HadReward(int score) => m_data.recved_list.Contains(score);
    public bool HadSingleHistory(int chargeid) => m_singledata.recved_list.Contains(chargeid);
    public bool HadSingleChargeData(int chargeid) => m_singledata.charged_ids.Contains(chargeid);

    public bool FeedbackIsOpen() => m_data.IsOpen();
    public bool SingleFeedIsOpen() => m_singledata.IsOpen();
    public bool HaveChargeBackReward() => m_data.HaveChargeBack();
    public bool HaveSingleChargeReward() => m_singledata.HaveChargeBack();

    /// <summary>Always false. Scripts can replace this method.</summary>
    public bool HaveShare() => false;

    public void recv_acc_charge_init_s2c(acc_charge_init_s2c msg)
    {
        // Replaces the total, the period, the tiers and the claims without refreshing the tips.
        // The end handler relies on this method too and refreshes them afterwards.
        m_data.score = msg.acc_score;
        m_data.Set(msg.start_timestamp, msg.end_timestamp, msg.rewards, msg.recved_list);
    }

    public void recv_acc_charge_update_acc_score_s2c(acc_charge_update_acc_score_s2c msg)
    {
        // Stored before publishing, so that listeners calling getFeedScore get the new total.
        m_data.score = msg.acc_score;
        Event.CHARGEFEED_UPDATESCORE.Publish();
        m_data.UpdateTips();
    }

    public void recv_acc_charge_add_recved_s2c(acc_charge_add_recved_s2c msg)
    {
        m_data.recved_list.Add(msg.score);
        Event.CHARGEFEED_UPDATERECVED.Publish(msg.score);
        m_data.UpdateTips();
    }

    /// <summary>
    /// Only shows the items. The claim itself is recorded by recv_acc_charge_add_recved_s2c.
    /// </summary>
    public void recv_acc_charge_recv_success_s2c(acc_charge_recv_success_s2c msg) => ShowLater(msg.rewards);

    public void recv_acc_charge_act_start_s2c(acc_charge_act_start_s2c msg) => m_data.Start(msg.start_timestamp, msg.end_timestamp, msg.rewards);

    public void recv_acc_charge_act_end_s2c(acc_charge_act_end_s2c msg)
    {
        // The final state has to be stored before End, which refreshes the tips from it.
        recv_acc_charge_init_s2c(msg);
        m_data.End();
    }

    public void recv_single_charge_init_s2c(single_charge_init_s2c msg)
    {
        m_singledata.charged_ids = [.. msg.charged_ids];
        m_singledata.Set(msg.start_timestamp, msg.end_timestamp, msg.rewards, msg.recved_list);
    }

    public void recv_single_charge_add_charged_s2c(single_charge_add_charged_s2c msg)
    {
        // A charged product that is not in recved_list counts as a waiting rebate, so the tips are
        // refreshed below.
        m_singledata.charged_ids.Add(msg.chargeid);
        Event.CHARGESINGLE_RECVED.Publish(msg.chargeid);
        m_singledata.UpdateTips();
    }

    public void recv_single_charge_add_recved_s2c(single_charge_add_recved_s2c msg)
    {
        // The ID stays in charged_ids. Being in recved_list as well is what marks the rebate as
        // claimed.
        m_singledata.recved_list.Add(msg.chargeid);
        Event.CHARGESINGLE_REWARD.Publish(msg.chargeid);
        m_singledata.UpdateTips();
    }

    public void recv_single_charge_recv_success_s2c(single_charge_recv_success_s2c msg) => ShowLater(msg.rewards);

    public void recv_single_charge_act_start_s2c(single_charge_act_start_s2c msg) => m_singledata.Start(msg.start_timestamp, msg.end_timestamp, msg.rewards);

    public void recv_single_charge_act_end_s2c(single_charge_act_end_s2c msg)
    {
        recv_single_charge_init_s2c(msg);
        m_singledata.End();
    }

    static void ShowLater(rw[] rewards) => ItemManager.Instance.ShowAfter(PopupDelay, rewards);
}

/// <summary>Base class for the player's progress in an event with rebates for purchases.</summary>
public abstract class RebateData<TReward>(ActivityDefine.ActivityId activity, string window)
{
    public int start_timestamp, end_timestamp;
    public TReward[]? rewards;
    public List<int> recved_list = [];

    /// <summary>
    /// Both ends are excluded: with a start of 100 and an end of 200, the event is open from 101 to
    /// 199. With the initial zeros it is closed.
    /// </summary>
    public bool IsOpen() => ServerDataTimeManager.Instance.getCurrentTimeStamp() is var now && start_timestamp < now && now < end_timestamp;

    public abstract bool HaveChargeBack();

    internal void Set(int start, int end, TReward[] all, int[] claimed)
    {
        start_timestamp = start;
        end_timestamp = end;
        rewards = all;
        // Copied into a new list, because later messages add claims to it one by one.
        recved_list = [.. claimed];
    }

    /// <summary>
    /// Sets the period and the rewards only. The claims and the subclass's progress keep their
    /// values.
    /// </summary>
    internal void Start(int start, int end, TReward[] all)
    {
        start_timestamp = start;
        end_timestamp = end;
        rewards = all;
        UpdateTips();
    }

    internal void End()
    {
        // Comes before the early return, since the tips must change even if the window is closed.
        // The notice is only for players who have the window open.
        UpdateTips();
        if (!PopWindowManager.Instance.isOpen(window)) return;
        NotifyError("ACCCOST_END_TIP_STR");
        PopWindowManager.Instance.hide(window, false);
    }

    internal void UpdateTips() => ActivityManager.Instance.UpdateActivityTips((int)activity);
}

/// <summary>The player's progress in an event with rebates for the total of all purchases.</summary>
public sealed class FeedbackData() : RebateData<acc_charge_reward>(ActivityDefine.ActivityId.CHARGEFREEBACK, WndNameDefine.CHARGEFEEDBACK_WND)
{
    public int score;

    /// <summary>
    /// With a score of 500, tiers at 100, 300 and 1000 and a claim for 100, the tier at 300 makes
    /// this true. False as long as no rewards have arrived.
    /// </summary>
    public override bool HaveChargeBack() => rewards?.Any(tier => score >= tier.score && !recved_list.Contains(tier.score)) == true;
}

/// <summary>The player's progress in an event with rebates for single products.</summary>
public sealed class SingleFeedData() : RebateData<single_charge_reward>(ActivityDefine.ActivityId.CHARGEONCEBACK, WndNameDefine.CHARGEONCEBACK_WND)
{
    public List<int> charged_ids = [];

    /// <summary>
    /// Compares the two lists only: with 7 and 9 charged and 7 claimed, 9 is still waiting.
    /// </summary>
    public override bool HaveChargeBack() => charged_ids.Exists(id => !recved_list.Contains(id));
}

[NotForScripts]
static class RebatePeriod
{
    /// <summary>Returns the event's start and end as text. Empty if no event is known.</summary>
    public static string Format(int start, int end) =>
        end == 0 ? "" : Text("FEEDBACK_DURATION_STR", FormatTime(start), FormatTime(end));

    static string FormatTime(int time) => ServerDataTimeManager.Instance.formatTime("yyyy/MM/dd HH:mm", time);
}
