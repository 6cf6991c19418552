using static Shared.ActivityDefine;

namespace Client;

/// <summary>Manages the rewards for the player's first seven login days, which can be claimed in any order.</summary>
public sealed partial class SevenCheckinManager : BaseManager<SevenCheckinManager>, IReminder
{
    readonly SevenCheckinData m_data = new();

    public SevenCheckinManager()
    {
        regist<SevenCheckInWnd>(WndNameDefine.SEVEN_CHECKIN_WND);
        ActivityManager.Instance.AddActivity(ActivityId.SEVEN_CHECKIN, WndNameDefine.SEVEN_CHECKIN_WND, GetIsInActivity, GetHadCanGetReward, closesHub: true);
    }

    Reminders IReminder.Kind => Reminders.SevenDays;

    /// <summary>The rewards of the last claimed day. They are held back until the animation has ended.</summary>
    internal DeferredRewards Reward { get; } = new();

    public bool GetIsInActivity() => m_data.GetIsInActivity();

    public bool GetHadCanGetReward() => GetIsInActivity() && m_data.GetHadCanGetReward();

    /// <returns>The state of the day's reward, as a <see cref="RewardState"/>.</returns>
    public int GetRewardStateByDay(byte day) => (int)m_data.GetRewardStateByDay(day);

    public void updateNotifycation()
    {
        const int noon = 12;
        if (!GetHadCanGetReward()) return;
        var notifications = NotificationManager.Instance;
        notifications.AddNotification(NotifyType.E_SevenCheckIn, NotifyRepeatType.E_Once, notifications.getLanStr("NOTIFY_SEVEN_CHECKIN_STR"),
            ServerDataTimeManager.Instance.getLeftTimeToFixTime(noon));
    }

    public void recv_seven_checkin_init_s2c(seven_checkin_init_s2c msg) => m_data.InitData(msg.recved_list);

    public void recv_seven_checkin_add_recved_s2c(seven_checkin_add_recved_s2c msg)
    {
        m_data.AddRecved(msg.recved_day);
        Reward.Offer(msg.rewards, () => Event.SEVEN_CHECKIN_ADD_RECVE.Publish(msg));
        ActivityManager.Instance.UpdateActivityTips((int)ActivityId.SEVEN_CHECKIN);
    }

    /// <summary>Does nothing, since the reward itself comes with <see cref="recv_seven_checkin_add_recved_s2c"/>.</summary>
    public void recv_seven_checkin_recv_success_s2c(seven_checkin_recv_success_s2c msg) { }
}

public sealed class SevenCheckinData
{
    readonly List<byte> m_recved_list = [];

    static int LoginDays => MainCharManager.Instance.getLogingDays();

    public void InitData(byte[] days) => m_recved_list.Refill(days);

    public void AddRecved(byte day) => m_recved_list.Add(day);

    public bool GetIsInActivity() => m_recved_list.Count < SEVEN_CHECKIN_DAYS;

    public bool GetHadCanGetReward() => Enumerable.Range(1, Math.Min(LoginDays, SEVEN_CHECKIN_DAYS)).Any(day => !m_recved_list.Contains((byte)day));

    public RewardState GetRewardStateByDay(byte day)
    {
        if (m_recved_list.Contains(day)) return RewardState.HadGet;
        return LoginDays < day ? RewardState.CannotGet : RewardState.CanAndNotGet;
    }
}
