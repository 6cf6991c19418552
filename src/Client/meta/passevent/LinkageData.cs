/*
 * Keeps the pass state received from the server and answers questions about it for the windows.
 * InitData replaces everything, StartActive only the phase, time and tasks, and the smaller
 * methods change single values or tasks. Only the UpdateStage that replaces all chapters publishes
 * an event; after the other changes, the caller has to tell the interface. Chapters are held as
 * Linkage_stepData, and their states are computed from the tasks on each request.
 */
namespace Client;

/// <summary>The player's progress in the season pass, with the available tasks.</summary>
public sealed class LinkageData
{
    /// <summary>The player's level in the season pass, and the score earned since reaching this level.</summary>
    public int p_level, p_score;
    public bool p_advanced_tag;
    public List<linkage_q> p_dayTask = [];
    public List<Linkage_stepData> p_StageTask = [];

    readonly List<int> m_normalsreward = [], m_advancereward = [];
    byte m_act_tag;
    int m_left_sec;
    Countdown left;

    /// <summary>The event's remaining seconds, as of the server's latest message.</summary>
    public int p_Left_sec
    {
        get => m_left_sec;
        // Both values are set together: the getter keeps returning the number that was received,
        // while the countdown started here supplies the current time for getLeftTimeStr.
        set => (m_left_sec, left) = (value, new Countdown(value));
    }

    public void InitData(linkage_init_s2c msg)
    {
        updateActive(msg.act_tag, msg.left_sec);
        (p_level, p_score) = (msg.level, msg.score);
        UpdateAdvance(msg.advanced_tag);
        m_normalsreward.Refill(msg.recved_normal_levels);
        m_advancereward.Refill(msg.recved_advanced_levels);
        UpdateDayTask(msg.day_quests);
        UpdateStage(msg.step_quests);
    }

    /// <summary>
    /// The message goes through InitData, so level, score and claimed rewards are replaced too, not
    /// just the phase.
    /// </summary>
    public void EndActive(linkage_act_end_s2c msg) => InitData(msg);

    /// <summary>
    /// Leaves the level, score, pass ownership and claimed levels as they are.
    /// </summary>
    public void StartActive(linkage_act_start_s2c msg)
    {
        updateActive(msg.act_tag, msg.left_sec);
        UpdateDayTask(msg.day_quests);
        UpdateStage(msg.step_quests);
    }

    public void updateActive(byte act_tag, int left_sec) => (m_act_tag, p_Left_sec) = (act_tag, left_sec);
    public void UpdateScore(int score) => p_score = score;
    public void UpdateLeave(int newlevel) => p_level = newlevel;
    public void UpdateAdvance(byte advanced_tag) => p_advanced_tag = advanced_tag == 1;
    public void AddAdvance(int[] levels) => m_advancereward.AddRange(levels);
    public void AddNormal(int level) => m_normalsreward.Add(level);
    public void addDayTask(linkage_q quest) => p_dayTask.Add(quest);
    public void UpdateDayTask(linkage_q[] quests) => p_dayTask = [.. quests];

    public void UpdateOneDayTask(linkage_q quest)
    {
        // Daily tasks are matched by index, while chapter tasks are matched by protoid. A quest
        // with an unknown index is dropped, not added.
        var index = p_dayTask.FindIndex(task => task.index == quest.index);
        if (index >= 0) p_dayTask[index] = quest;
    }

    public void UpdateStage(linkage_step_q[] step_quests)
    {
        p_StageTask = [.. step_quests.Select(static step => new Linkage_stepData(step))];
        // Must come after the assignment, since LinkStagePanel and other subscribers react by
        // reading the chapters again.
        Event.LINKAGE_ADDSTAGETASK.Publish();
    }

    public void UpdateStage(int step, linkage_q[] quests) => Step(step)?.UpdateTask([.. quests]);
    public void AddStage(linkage_step_q step_quest) => p_StageTask.Add(new Linkage_stepData(step_quest));
    /// <summary>
    /// The message names no chapter, so the first one that contains the protoid is updated. If
    /// there is none, nothing happens.
    /// </summary>
    public void UpdateStageTask(linkage_q quest) => p_StageTask.Find(step => step.p_StageTask.Exists(task => task.protoid == quest.protoid))?.UpdateOnceTask(quest);

    /// <summary>Does nothing, since the interface does not show whether a picture has been viewed.</summary>
    public void UpdateComic(int step, byte comic_checked) { }

    public ActivityOpenTag getActiveType() => (ActivityOpenTag)m_act_tag;
    public string getLeftTimeStr() => ServerDataTimeManager.Instance.getHaveDayInfoTime(left.Value);
    public bool HistoryNormalReward(int level) => m_normalsreward.Contains(level);
    public bool HistoryVipReward(int level) => m_advancereward.Contains(level);
    public int getCompleteCount() => p_StageTask.Count(static step => step.TaskIsComplete());
    public bool haveDayTask() => p_dayTask.Exists(static task => task.status == (int)TASK_STATE.UNRECEIVED);
    public bool haveStageTask() => p_StageTask.Exists(static step => step.HaveRewardStageTask());

    /// <summary>
    /// Whether to show the badge for unclaimed level rewards. The rewards of the player's current level only count once the last level is reached,
    /// although they can be claimed earlier.
    /// </summary>
    public bool haveReward() => linkage_level_proto.Instance._table.Select(static row => row.Number).TakeWhile(level => level < p_level || p_level >= LinkageManager.MaxLevel)
        .Any(level => !HistoryNormalReward(level) || p_advanced_tag && !HistoryVipReward(level));

    /// <summary>
    /// Sorts the stored list itself and returns it, not a copy, so changes made by a caller would
    /// change the player's state. An unknown stage gives a new empty list.
    /// </summary>
    public List<linkage_q> GetStagetasks(int stage)
    {
        var tasks = Step(stage)?.p_StageTask ?? [];
        Sort(tasks);
        return tasks;
    }

    public linkage_q? getStageTaskByIndex(int stage, int index) => Step(stage)?.p_StageTask.Find(task => task.index == index);

    public LINKAGE_COMICS_TYPE GetStageType(int stage)
    {
        // A chapter is closed in three cases: it has no table row, the player's level is below
        // openlevel, or the server has not sent it yet.
        if (linkage_step_proto.Instance.FindById(stage) is not { } row || p_level < row.openlevel || Step(stage) is not { } step)
            return LINKAGE_COMICS_TYPE.CLOSE;
        if (step.TaskIsComplete()) return LINKAGE_COMICS_TYPE.COMPLETE;
        return step.HaveRewardStageTask() ? LINKAGE_COMICS_TYPE.HaveReward : LINKAGE_COMICS_TYPE.OPEN;
    }

    internal static void Sort(List<linkage_q> tasks) => tasks.Sort(static (one, other) => Rank(one).CompareTo(Rank(other)));

    /// <summary>
    /// False sorts before true, so tasks with a claimable reward come first, and each group is
    /// ordered by index. If 1 is HISTORY and 2 and 3 are UNRECEIVED, the order is 2, 3, 1.
    /// </summary>
    static (bool, byte) Rank(linkage_q task) => (task.status != (int)TASK_STATE.UNRECEIVED, task.index);

    Linkage_stepData? Step(int stage) => p_StageTask.Find(step => step.p_stage == stage);
}

/// <summary>An unlocked chapter of the story with its tasks.</summary>
public sealed class Linkage_stepData(linkage_step_q step)
{
    public int p_stage = step.step;
    public bool p_comic_checked = step.comic_checked == 1;
    public List<linkage_q> p_StageTask = [.. step.quests];

    /// <summary>
    /// TrueForAll is true for an empty list, so a chapter without tasks counts as complete.
    /// </summary>
    public bool TaskIsComplete() => p_StageTask.TrueForAll(static task => task.status == (int)TASK_STATE.HISTORY);

    public bool HaveRewardStageTask() => p_StageTask.Exists(static task => task.status == (int)TASK_STATE.UNRECEIVED);

    public void UpdateTask(List<linkage_q> list) => p_StageTask = list;

    public void UpdateOnceTask(linkage_q quest)
    {
        var index = p_StageTask.FindIndex(task => task.protoid == quest.protoid);
        if (index < 0) return;
        // The new version goes to the end of the list, so the stored order changes. GetStagetasks
        // sorts before it returns the tasks.
        p_StageTask.RemoveAt(index);
        p_StageTask.Add(quest);
    }
}
