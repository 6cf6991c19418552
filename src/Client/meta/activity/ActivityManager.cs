using static Shared.ActivityDefine;

namespace Client;

/// <summary>Manages limited-time activities: check-in calendars, festivals and gifts.</summary>
public sealed partial class ActivityManager : BaseManager<ActivityManager>
{
    readonly ActivityPacket m_packte;

    public ActivityManager()
    {
        m_packte = new ActivityPacket(this);
        regist<ActivityEntryWnd>(WndNameDefine.ACTIVITY_ENTRY_WND);
        AddOlderActivities();
        AddCheckIns();
    }

    /// <summary>Updates the seven-day check-in, since a new login day may bring a new reward.</summary>
    public void OnLogInDaysChange()
    {
        if (GetActivityIsOpen((int)ActivityId.SEVEN_CHECKIN)) UpdateActivityTips((int)ActivityId.SEVEN_CHECKIN);
    }

    public void UpdateActivityTips(int activityId)
    {
        UICenterManager.Instance.UpdataTips(MainUIDefine.ACTIVITYTIP);
        if (PopWindowManager.Instance.getWndByname(WndNameDefine.ACTIVITY_ENTRY_WND) is ActivityEntryWnd hub && hub.getIsInit())
            hub.UpdateActivityTips(activityId);
    }

    // The list of activities in the hub. Each feature registers its own

    sealed record Entry(Func<bool> IsOpen, Func<bool> HasBadge, Action Open, bool ClosesHub);

    readonly Dictionary<int, Entry> entries = [];
    readonly List<int> m_normalAcititys = [];

    /// <summary>Adds an activity to the hub. The constructor of the feature's manager calls this.</summary>
    /// <param name="isOpen">Whether the activity is running. Null for an activity that is always running.</param>
    /// <param name="hasNews">Whether the player can claim something now.</param>
    /// <param name="closesHub">Whether the hub closes when the activity opens.</param>
    public void AddActivity(ActivityId activity, string window, Func<bool>? isOpen = null, Func<bool>? hasNews = null, bool closesHub = false) =>
        AddActivity(activity, () => PopWindowManager.Instance.OpenOrNotify(window), isOpen, hasNews, closesHub);

    /// <summary>Adds an activity to the hub. This overload is for activities that do more than open a window.</summary>
    public void AddActivity(ActivityId activity, Action open, Func<bool>? isOpen = null, Func<bool>? hasNews = null, bool closesHub = false) =>
        entries[(int)activity] = new Entry(isOpen ?? (static () => true), hasNews ?? (static () => false), open, closesHub);

    public bool GetActivityIsOpen(int activityId) => entries.GetValueOrDefault(activityId)?.IsOpen() ?? true;

    /// <summary>Whether the player can claim something in an activity. False while the player's level is too low for it.</summary>
    public bool GetOneActivityTipsShow(int activityId) =>
        entries.GetValueOrDefault(activityId)?.HasBadge() == true && activity_proto.Instance.FindById(activityId) is { } row && !IsLocked(row);

    public static bool IsLocked(activity_protoItem row) => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) < row.limittime;

    public bool GetActivityTipsShow()
    {
        m_normalAcititys.Refill(activity_proto.Instance._table.Where(static row => row.show_type == (int)ActivityType.NORMAL).Select(static row => row.Number));
        return m_normalAcititys.Exists(GetOneActivityTipsShow);
    }

    /// <summary>Opens an activity from the hub, or shows why it is not available.</summary>
    public void OpenActivity(activity_protoItem row)
    {
        var id = row.Number;
        if (IsLocked(row))
        {
            Notify("ACTIVELEVEL_STR", row.limittime);
            return;
        }
        if (!entries.TryGetValue(id, out var entry)) return;
        // Tells the player that the activity has ended, which can happen while the hub is open.
        if (!entry.IsOpen())
        {
            Notify("ACCCOST_END_TIP_STR");
            return;
        }
        entry.Open();
        if (entry.ClosesHub) PopWindowManager.Instance.SuspendWindows(WndNameDefine.ACTIVITY_ENTRY_WND);
    }

    /// <summary>Adds the activities of features that do not call AddActivity themselves.</summary>
    void AddOlderActivities()
    {
        AddActivity(ActivityId.NOTICE, static () => NoticeManager.Instance.openNoticeWnd(false));
        AddActivity(ActivityId.PRE_DRAW, WndNameDefine.RECRUIT_WND, static () => RecruitManager.Instance.getActiveIsOpen(), static () => RecruitManager.Instance.HavenotClick(), closesHub: true);
        AddActivity(ActivityId.BAR_SCORE, WndNameDefine.ACTIVEMALL_WND, static () => BarManager.Instance.GetIsShowScoreAct(), closesHub: true);
        AddActivity(ActivityId.GAMESHARE, WndNameDefine.GAMESHARE_WND, hasNews: static () => ChargeFeedbackManager.Instance.HaveShare());
    }
}
