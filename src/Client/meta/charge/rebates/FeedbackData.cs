namespace Client;

/// <summary>The player's progress in the event with rebates for the total of all purchases.</summary>
public sealed class FeedbackData
{
    public int score, start_timestamp, end_timestamp;
    public acc_charge_reward[]? rewards;
    public List<int> recved_list = [];

    public bool IsOpen() => RebateTime.IsNow(start_timestamp, end_timestamp);

    public bool HaveChargeBack() => rewards?.Any(tier => score >= tier.score && !recved_list.Contains(tier.score)) == true;
}

/// <summary>The player's progress in the event with rebates for single products.</summary>
public sealed class SingleFeedData
{
    public int start_timestamp, end_timestamp;
    public List<int> charged_ids = [];
    public single_charge_reward[]? rewards;
    public List<int> recved_list = [];

    public bool IsOpen() => RebateTime.IsNow(start_timestamp, end_timestamp);

    public bool HaveChargeBack() => charged_ids.Exists(id => !recved_list.Contains(id));
}

[NotForScripts]
static class RebateTime
{
    public static bool IsNow(int start, int end) => ServerDataTimeManager.Instance.getCurrentTimeStamp() is var now && start < now && now < end;

    /// <summary>Returns the event's start and end as text. Empty if no event is known.</summary>
    public static string Words(int start, int end) =>
        end == 0 ? "" : Text("FEEDBACK_DURATION_STR", Moment(start), Moment(end));

    static string Moment(int time) => ServerDataTimeManager.Instance.formatTime("yyyy/MM/dd HH:mm", time);
}
