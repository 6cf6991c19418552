using static Client.ActivityDefine;

namespace Client;

// The list of activities. Each feature answers for its own.
public sealed partial class ActivityManager
{
    sealed record Entry(Func<bool> IsOpen, Func<bool> HasBadge, Action Open, bool ClosesHub);

    readonly Dictionary<int, Entry> entries = [];
    readonly List<int> m_normalAcititys = [];

    /// <summary>Puts an activity into the hub. Its feature does so in the constructor of its manager.</summary>
    /// <param name="isOpen">It goes on now; always, if not told.</param>
    /// <param name="hasNews">Something can be claimed now.</param>
    /// <param name="closesHub">The hub makes room for the window.</param>
    public void Hang(ActivityId activity, string window, Func<bool>? isOpen = null, Func<bool>? hasNews = null, bool closesHub = false) =>
        Hang(activity, () => PopWindowManager.Instance.OpenOrNotify(window), isOpen, hasNews, closesHub);

    /// <summary>The same for one that opens in its own way.</summary>
    public void Hang(ActivityId activity, Action open, Func<bool>? isOpen = null, Func<bool>? hasNews = null, bool closesHub = false) =>
        entries[(int)activity] = new Entry(isOpen ?? (static () => true), hasNews ?? (static () => false), open, closesHub);

    public bool GetActivityIsOpen(int activityId) => entries.GetValueOrDefault(activityId)?.IsOpen() ?? true;

    /// <summary>Whether something can be claimed in an activity. What the player cannot open yet has no news.</summary>
    public bool GetOneActivityTipsShow(int activityId) =>
        entries.GetValueOrDefault(activityId)?.HasBadge() == true && activity_proto.Instance.FindById(activityId) is { } row && !IsLocked(row);

    /// <summary>Whether the player's level is too low for an activity.</summary>
    public static bool IsLocked(activity_protoItem row) => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) < row.limittime;

    /// <summary>Something waits in one of those that the hub lists.</summary>
    public bool GetActivityTipsShow()
    {
        m_normalAcititys.Clear();
        m_normalAcititys.AddRange(activity_proto.Instance._table.Where(static row => row.show_type == (int)ActivityType.NORMAL).Select(static row => row.Number));
        return m_normalAcititys.Exists(GetOneActivityTipsShow);
    }

    /// <summary>Leads from the hub to an activity, or says why not.</summary>
    public void OpenActivity(activity_protoItem row)
    {
        var id = row.Number;
        if (IsLocked(row))
        {
            FlyWordManager.Instance.showSystemTips(Text("ACTIVELEVEL_STR", row.limittime));
            return;
        }
        if (!entries.TryGetValue(id, out var entry)) return;
        // It may have ended a moment ago.
        if (!entry.IsOpen())
        {
            FlyWordManager.Instance.showSystemTipsWithLanguageKey("ACCCOST_END_TIP_STR");
            return;
        }
        entry.Open();
        if (entry.ClosesHub) PopWindowManager.Instance.MakeRoom(WndNameDefine.ACTIVITY_ENTRY_WND);
    }

    /// <summary>Features that do not know the hub.</summary>
    void HangOlderOnes()
    {
        Hang(ActivityId.NOTICE, static () => NoticeManager.Instance.openNoticeWnd(false));
        Hang(ActivityId.PRE_DRAW, WndNameDefine.RECRUIT_WND, static () => RecruitManager.Instance.getActiveIsOpen(), static () => RecruitManager.Instance.HavenotClick(), closesHub: true);
        Hang(ActivityId.BAR_SCORE, WndNameDefine.ACTIVEMALL_WND, static () => BarManager.Instance.GetIsShowScoreAct(), closesHub: true);
        Hang(ActivityId.GAMESHARE, WndNameDefine.GAMESHARE_WND, hasNews: static () => ChargeFeedbackManager.Instance.HaveShare());
    }
}
