namespace Client;

/// <summary>The state of a day in the three-day check-in: claimed, claimable or still to come.</summary>
public enum CHECKSTATE { History = 0, Reward = 1, Expecation = 2 }

/// <summary>The three-day check-in. The server decides when the next reward can be claimed.</summary>
public sealed class ThreeCheckData
{
    public const int Days = 3;

    public DateTime startTime;
    public DateTime endTime;
    public bool ActiveIsOpen;
    /// <summary>The number of days whose reward has been claimed. Also the index of the next day, because indexes start at 0.</summary>
    public int rewardday;
    public List<ItemVo> rewards = [];
    public bool can_reward;

    public void initdata(msg_date start_date, msg_date end_date, byte act_tag, byte recved_day, rw reward_1, rw reward_2, rw reward_3, byte recv_tag)
    {
        (startTime, endTime) = (DateOf(start_date), DateOf(end_date));
        UpdateTag(act_tag);
        if (ActiveIsOpen)
        {
            UpdateDay(recved_day);
            rewards.Refill(ItemRow.Items([reward_1, reward_2, reward_3]));
        }
        can_reward = ActiveIsOpen && recv_tag == 1;
        Event.THREECHICK_UPDATEDATA.Publish();
        ActivityManager.Instance.UpdateActivityTips((int)ActivityDefine.ActivityId.THREE_CHECKIN);
    }

    public void UpdateDay(byte recved_day) => rewardday = recved_day;
    public void UpdateTag(int tag) => ActiveIsOpen = tag == 1;
    public void UpdateRewardTag(byte recv_tag) => can_reward = recv_tag == 1;

    public bool GetIsShowThreeChick() => ActiveIsOpen;

    public CHECKSTATE getThreeState(int index)
    {
        if (index < rewardday) return CHECKSTATE.History;
        return index == rewardday && can_reward ? CHECKSTATE.Reward : CHECKSTATE.Expecation;
    }

    /// <summary>Returns the number of days until the reward with this index can be claimed.</summary>
    public int getThreeDistance(int index) => index - rewardday + (can_reward ? 0 : 1);

    public bool CanClaimBeforeEnd(int index) => IsRunningAfter(TimeSpan.FromDays(getThreeDistance(index)));

    public bool IsRunningAfter(TimeSpan time) => (ServerDataTimeManager.Instance.getCurrentDateTime() + time).Date <= endTime;

    public string getThreeContinueTime() => Text("GAINPHYSICAL_DURATIONTIME_STR", FormatDate(startTime), FormatDate(endTime));

    static string FormatDate(DateTime date) => Locale.Date(date, "yyyy.MM.dd");

    /// <summary>
    /// Converts a date from the server. If no event is running, the server may send an empty date, which becomes the default DateTime.
    /// </summary>
    static DateTime DateOf(msg_date date) =>
        date is { year: >= 1 and <= 9999, month: >= 1 and <= 12, day: >= 1 } && date.day <= DateTime.DaysInMonth(date.year, date.month) ? new DateTime(date.year, date.month, date.day) : default;
}
