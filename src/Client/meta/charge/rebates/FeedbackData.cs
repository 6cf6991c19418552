/*
 * Holds the period, rewards and claims of a rebate event, and tells whether it is open and whether
 * a rebate is waiting. Set and Start fill the shared fields, End closes the event's window, and
 * the subclasses add the progress that HaveChargeBack compares with recved_list.
 */
namespace Client;

/// <summary>The player's progress in an event with rebates for purchases.</summary>
public abstract class RebateData<TReward>(ActivityDefine.ActivityId activity, string window)
{
    public int start_timestamp, end_timestamp;
    public TReward[]? rewards;
    public List<int> recved_list = [];

    /// <summary>
    /// The clock is read once and compared strictly, so the event is closed in the very seconds of
    /// its start and end.
    /// </summary>
    public bool IsOpen() => ServerDataTimeManager.Instance.getCurrentTimeStamp() is var now && start_timestamp < now && now < end_timestamp;

    public abstract bool HaveChargeBack();

    internal void Set(int start, int end, TReward[] all, int[] claimed) => (start_timestamp, end_timestamp, rewards, recved_list) = (start, end, all, [.. claimed]);

    internal void Start(int start, int end, TReward[] all)
    {
        (start_timestamp, end_timestamp, rewards) = (start, end, all);
        UpdateTips();
    }

    internal void End()
    {
        // Refreshes the tips in any case, while the notice and the hiding below need an open
        // window.
        UpdateTips();
        if (!PopWindowManager.Instance.isOpen(window)) return;
        FlyWordManager.Instance.showSystemErrorTips(Text("ACCCOST_END_TIP_STR"));
        PopWindowManager.Instance.hide(window, false);
    }

    internal void UpdateTips() => ActivityManager.Instance.UpdateActivityTips((int)activity);
}

/// <summary>Rebates for the total of all purchases.</summary>
public sealed class FeedbackData() : RebateData<acc_charge_reward>(ActivityDefine.ActivityId.CHARGEFREEBACK, WndNameDefine.CHARGEFEEDBACK_WND)
{
    public int score;

    /// <summary>
    /// Reaching a tier exactly is enough: a score of 300 earns the tier at 300, unless it is
    /// claimed.
    /// </summary>
    public override bool HaveChargeBack() => rewards?.Any(tier => score >= tier.score && !recved_list.Contains(tier.score)) == true;
}

/// <summary>Rebates for single products.</summary>
public sealed class SingleFeedData() : RebateData<single_charge_reward>(ActivityDefine.ActivityId.CHARGEONCEBACK, WndNameDefine.CHARGEONCEBACK_WND)
{
    public List<int> charged_ids = [];

    public override bool HaveChargeBack() => charged_ids.Exists(id => !recved_list.Contains(id));
}

[NotForScripts]
static class RebateTime
{
    /// <summary>Returns the event's start and end as text. Empty if no event is known.</summary>
    public static string Words(int start, int end) =>
        end == 0 ? "" : Text("FEEDBACK_DURATION_STR", Moment(start), Moment(end));

    static string Moment(int time) => ServerDataTimeManager.Instance.formatTime("yyyy/MM/dd HH:mm", time);
}
