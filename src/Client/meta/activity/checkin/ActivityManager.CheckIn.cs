using static Shared.ActivityDefine;

namespace Client;

// The three-day check-in and the monthly check-in calendar, which have no manager of their own.
public sealed partial class ActivityManager : IReminder
{
    readonly ThreeCheckData m_threedata = new();
    List<byte> m_monthsignlist = [];
    /// <summary>Whether today's check-in request is pending. The server refuses a second request.</summary>
    bool m_isCheckInPending;

    Reminders IReminder.Kind => Reminders.ThreeDays;

    /// <summary>The reward for today's check-in. It is held back until the animation has ended.</summary>
    internal DeferredRewards CheckInReward { get; } = new();

    void AddCheckIns()
    {
        regist<ThreeCheckInWnd>(WndNameDefine.THREE_CHECKIN_WND);
        regist<MonthCheckInWnd>(WndNameDefine.MONTH_CHECKIN_WND);
        AddActivity(ActivityId.THREE_CHECKIN, WndNameDefine.THREE_CHECKIN_WND, GetIsShowThreeChick, GetHadCanGetReward, closesHub: true);
        AddActivity(ActivityId.MONTH_SIGN, WndNameDefine.MONTH_CHECKIN_WND, hasNews: TodayIsNotSign);
        // Updates the badge on a new day, when the player can check in again.
        Subscriptions.Add(Event.TIMECHANGEEVENT, () => UpdateActivityTips((int)ActivityId.MONTH_SIGN));
    }

    public ThreeCheckData getThreeData() => m_threedata;
    public bool GetIsShowThreeChick() => m_threedata.GetIsShowThreeChick();
    public int getThreeDistance(int index) => m_threedata.getThreeDistance(index);
    public CHECKSTATE getThreeState(int index) => m_threedata.getThreeState(index);
    public string getThreeContinueTime() => m_threedata.getThreeContinueTime();

    public bool GetHadCanGetReward() => m_threedata.can_reward;

    /// <summary>
    /// Schedules a notification for the next reward of the three-day check-in, unless the event ends before the reward can be claimed.
    /// </summary>
    public void updateNotifycation()
    {
        const int noon = 12;
        var (notifications, wait) = (NotificationManager.Instance, ServerDataTimeManager.Instance.getLeftTimeToFixTime(noon));
        if (!m_threedata.ActiveIsOpen || m_threedata.rewardday >= ThreeCheckData.Days || !m_threedata.IsRunningAfter(TimeSpan.FromSeconds(wait))) return;
        notifications.AddNotification(NotifyType.E_ThreeChickIn, NotifyRepeatType.E_Once, notifications.getLanStr("NOTIFY_THREECHICK_FININSH_STR"), wait);
    }

    public void recv_three_checkin_init_s2c(three_checkin_init_s2c msg) =>
        m_threedata.initdata(msg.start_date, msg.end_date, msg.act_tag, msg.recved_day, msg.reward_1, msg.reward_2, msg.reward_3, msg.recv_tag);

    public void recv_three_checkin_act_start_s2c(three_checkin_act_start_s2c msg) =>
        m_threedata.initdata(msg.start_date, msg.end_date, 1, msg.recved_day, msg.reward_1, msg.reward_2, msg.reward_3, msg.recv_tag);

    /// <summary>Only marks the event as ended. All other data follows in a <see cref="three_checkin_reinit_s2c"/>.</summary>
    public void recv_three_checkin_act_end_s2c(three_checkin_act_end_s2c msg) => m_threedata.UpdateTag(0);

    public void recv_three_checkin_recv_success_s2c(three_checkin_recv_success_s2c msg) =>
        ItemManager.Instance.ShowRewards(msg.rewards);

    public void recv_three_checkin_update_recved_day_s2c(three_checkin_update_recved_day_s2c msg)
    {
        m_threedata.UpdateDay(msg.recved_day);
        PublishThreeDayUpdate();
    }

    public void recv_three_checkin_update_recv_tag_s2c(three_checkin_update_recv_tag_s2c msg)
    {
        m_threedata.UpdateRewardTag(msg.recv_tag);
        PublishThreeDayUpdate();
    }

    void PublishThreeDayUpdate()
    {
        Event.THREECHICK_UPDATETIME.Publish();
        UpdateActivityTips((int)ActivityId.THREE_CHECKIN);
    }

    public bool getMonthIsSign(int day) => m_monthsignlist.Exists(signed => signed == day);

    public bool TodayIsNotSign() => !getMonthIsSign(ServerDataTimeManager.Instance.getCurrentDateTime().Day);

    /// <summary>Checks the player in for today, unless a request is pending.</summary>
    internal void CheckInToday()
    {
        if (m_isCheckInPending) return;
        m_isCheckInPending = true;
        send_month_sign_do_c2s();
    }

    public void recv_month_sign_error_s2c(month_sign_error_s2c msg)
    {
        m_isCheckInPending = false;
        FlyWordManager.Instance.showSystemError(msg.errno, true);
    }

    public void recv_month_sign_init_s2c(month_sign_init_s2c msg) => (m_monthsignlist, m_isCheckInPending) = ([.. msg.recved_days], false);
    public void recv_month_sign_add_recved_s2c(month_sign_add_recved_s2c msg) => m_monthsignlist.Add(msg.recved_day);

    public void recv_month_sign_clear_s2c(month_sign_clear_s2c msg)
    {
        m_monthsignlist.Clear();
        UpdateActivityTips((int)ActivityId.MONTH_SIGN);
        Event.MONTHSIGNCLEAR.Publish();
    }

    public void recv_month_sign_do_success_s2c(month_sign_do_success_s2c msg)
    {
        m_isCheckInPending = false;
        UpdateActivityTips((int)ActivityId.MONTH_SIGN);
        CheckInReward.Offer(msg.rewards, () => Event.MONTHSIGNUPDATEDAY.Publish(msg.rewards));
    }
}
