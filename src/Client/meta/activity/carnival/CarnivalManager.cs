using static Shared.ActivityDefine;

namespace Client;

/// <summary>The carnival of a player's first days. Each day has tasks, a reward for everyone and a second reward for ticket holders.</summary>
public sealed partial class CarnivalManager : BaseManager<CarnivalManager>
{
    const string LastDayKey = "1";

    static readonly string[] windows = [WndNameDefine.CARNIVAL_BUY_WND, WndNameDefine.CARNIVAL_INFO_WND, WndNameDefine.CARNIVAL_TASK_WND];

    readonly CarnivalData m_data = new();

    public CarnivalManager()
    {
        regist<CarnivalinfoWnd>(WndNameDefine.CARNIVAL_INFO_WND);
        regist<CarnivalBuyWnd>(WndNameDefine.CARNIVAL_BUY_WND);
        regist<CarnivalTaskWnd>(WndNameDefine.CARNIVAL_TASK_WND);
        ActivityManager.Instance.AddActivity(ActivityId.CARNIVAL, WndNameDefine.CARNIVAL_INFO_WND, GetIsInActivity, GetShowTip);
        Subscriptions.Add(Event.UPDATE_DAYAFTER_CREATE, TestAvticeIsOpen);
    }

    /// <param name="day">The number of the day, where 1 is the day on which the character was created.</param>
    public static bool IsUnlocked(int day) => SettingManager.Instance.getDayAfterCreate() >= day;

    public bool getAdvanceIsBuy() => m_data.getAdvanceIsBuy();
    public TaskVo? getCarnivalTaskById(int protoid) => m_data.getCarnivalTaskById(protoid);
    public int getDayComplete(List<int> list) => m_data.getDayComplete(list);
    public bool GetShowTip() => m_data.GetShowTip();
    public string getActiveLeftTime() => Text("COMMON_ACTIVITY_LEFT_TIME_STR", m_data.getleftTimeStr());
    public bool GetIsInActivity() => novicecommon_proto.Instance.Find(LastDayKey)?.value >= SettingManager.Instance.getDayAfterCreate();

    /// <summary>Whether a reward of the day can be claimed. Does not check whether the day is unlocked.</summary>
    public bool GetHaveTaskReceive(novice_protoItem row) => m_data.ClaimableOf(row).Any();

    internal static IEnumerable<novice_protoItem> UnlockedDays => novice_proto.Instance._table.Where(static (_, i) => IsUnlocked(i + 1));

    /// <summary>The requests that claim all rewards that are available now.</summary>
    internal IEnumerable<Action> Claims => UnlockedDays.SelectMany(m_data.ClaimableOf).Select(task => (Action)(() => send_novice_recv_c2s(task)));

    /// <summary>
    /// The day that is selected when the window opens: the first day with a reward to claim, or else the latest day with unfinished tasks.
    /// </summary>
    internal int DayToShow =>
        (UnlockedDays.FirstOrDefault(GetHaveTaskReceive) ?? UnlockedDays.LastOrDefault(row => getDayComplete(row.detailtask) < row.detailtask.Count) ?? UnlockedDays.LastOrDefault())?.Number ?? 1;

    /// <summary>Whether the reward of one of the day's tasks can be claimed. Ignores the two daily rewards.</summary>
    public bool GetHaveDetailTaskReceive(int day) =>
        IsUnlocked(day) && novice_proto.Instance._table.ElementAtOrDefault(day - 1)?.detailtask.Exists(m_data.IsClaimable) == true;

    public void OpenTaskInfo(int day)
    {
        if (!IsUnlocked(day))
        {
            Notify("CARNIVAL_LOCKTASK_TIPS_STR");
            return;
        }
        if (novice_proto.Instance.FindById(day) is not { } row) return;
        List<TaskVo> tasks = [.. row.detailtask.Select(getCarnivalTaskById).OfType<TaskVo>()];
        TaskManager.Instance.SortTask(tasks);
        PopWindowManager.Instance.open(WndNameDefine.CARNIVAL_TASK_WND, [tasks, Text("CARNIVAL_TASK_TITLE_STR", Text(row.taskdes)), day]);
    }

    /// <summary>Closes the carnival's windows if it has ended. The player can no longer return to windows that were closed before, either.</summary>
    public void TestAvticeIsOpen()
    {
        if (m_data.getleftTimeSec() >= 0) return;
        if (Array.Exists(windows, PopWindowManager.Instance.isOpen)) Notify("ACCCOST_END_TIP_STR");
        foreach (var window in windows) PopWindowManager.Instance.hide(window, false);
    }

    /// <summary>The rewards of the last claimed task. They are held back until the animation has ended.</summary>
    internal DeferredRewards Reward { get; } = new();

    public void recv_novice_init_s2c(novice_init_s2c msg) => m_data.iniData(msg.quests, msg.left_sec, msg.has_card);

    /// <summary>Replaces all data of the carnival. Also updates open windows and badges, which would otherwise keep showing the old data.</summary>
    public void recv_novice_reinit_s2c(novice_reinit_s2c msg)
    {
        m_data.iniData(msg.quests, msg.left_sec, msg.has_card);
        Event.CARNIVAL_TASK_UPDATE.Publish();
        UpdateTips();
    }

    public void recv_novice_update_s2c(novice_update_s2c msg)
    {
        m_data.UpdateTask(msg.quests);
        Event.CARNIVAL_TASK_UPDATE.Publish();
        UpdateTips();
    }

    public void recv_novice_add_s2c(novice_add_s2c msg)
    {
        m_data.UpdateTask(msg.quests);
        Event.CARNIVAL_TASK_UPDATE.Publish();
    }

    public void recv_novice_update_has_card_s2c(novice_update_has_card_s2c msg)
    {
        m_data.UpdateCard(msg.has_card);
        UpdateTips();
    }

    public void recv_novice_buy_card_suc_s2c(novice_buy_card_suc_s2c msg)
    {
        Notify("NOVICE_BUY_SUC_STR");
        Event.NOVICE_BUYSUC.Publish();
    }

    /// <summary>Shows the rewards of a claimed task. If the task is listed in the open task window, its stamp animation is played first.</summary>
    public void recv_novice_recv_suc_s2c(novice_recv_suc_s2c msg) => Reward.Offer(msg.rewards, () =>
    {
        if (novice_proto.Instance._table.Exists(row => row.detailtask.Contains(msg.protoid))) Event.NOVICE_TASKSUC.Publish(msg.protoid, msg.rewards);
    });

    static void UpdateTips() => ActivityManager.Instance.UpdateActivityTips((int)ActivityId.CARNIVAL);
}

public sealed class CarnivalData
{
    readonly List<TaskVo> m_alltask = [];
    bool m_havecard;
    /// <summary>The remaining seconds of the carnival at the time <see cref="m_nowtime"/>.</summary>
    int m_left_sec;
    /// <summary>The time when the server sent <see cref="m_left_sec"/>.</summary>
    int m_nowtime;

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public void iniData(q[] quests, int left_sec, byte has_card)
    {
        (m_left_sec, m_nowtime) = (left_sec, Now);
        UpdateCard(has_card);
        m_alltask.Refill(quests.Select(static record => new TaskVo(record)));
        foreach (var id in novice_proto.Instance._table.SelectMany(TasksOf).Where(id => getCarnivalTaskById(id) is null).ToArray())
            m_alltask.Add(new TaskVo(id));
    }

    public void UpdateTask(q[] quests) => TaskVo.Update(m_alltask, quests);

    public void UpdateCard(byte has_card) => m_havecard = has_card == 1;

    public bool getAdvanceIsBuy() => m_havecard;

    /// <summary>Returns the remaining seconds of the carnival. Negative once it is over.</summary>
    public int getleftTimeSec() => m_left_sec + m_nowtime - Now;

    public string getleftTimeStr() => ServerDataTimeManager.Instance.getDateTimeStr(Math.Max(0, getleftTimeSec()));

    public TaskVo? getCarnivalTaskById(int protoid) => m_alltask.Find(task => task.p_protoid == protoid);

    public int getDayComplete(List<int> list) => list.Count(id => getCarnivalTaskById(id)?.p_state == TASK_STATE.HISTORY);

    public bool IsClaimable(int protoid) => getCarnivalTaskById(protoid)?.p_state == TASK_STATE.UNRECEIVED;

    /// <summary>Whether the player can claim a reward on at least one of the unlocked days.</summary>
    public bool GetShowTip() => getleftTimeSec() > 0 && CarnivalManager.UnlockedDays.SelectMany(ClaimableOf).Any();

    /// <summary>Returns the tasks of a day whose rewards can be claimed. Does not check whether the day is unlocked.</summary>
    public IEnumerable<int> ClaimableOf(novice_protoItem row) => TasksOf(row).Where(task => (m_havecard || task != row.advancetask) && IsClaimable(task));

    static IEnumerable<int> TasksOf(novice_protoItem row) => [.. row.detailtask, row.normaltask, row.advancetask];
}
