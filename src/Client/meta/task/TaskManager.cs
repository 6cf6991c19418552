/*
 * Keeps the player's tasks in step with the server and answers the task windows' questions about
 * them. Daily, weekly and achievement tasks live in m_data, the story and its side tasks in
 * m_stagedata, and event tasks in m_activeData. Messages arrive in the recv_ methods. Where such a
 * method both changes a store and publishes an event or refreshes a window, the store comes first,
 * because the listeners read the lists again as soon as they are told.
 */
namespace Client;

/// <summary>Manages all tasks of the player. The server counts their progress.</summary>
public sealed partial class TaskManager : BaseManager<TaskManager>
{
    const float RewardDelay = 0.3f;
    internal const string RewardSound = "reward_items.mp3";

    readonly TaskData m_data = new();
    readonly StateTaskData m_stagedata = new();

    public TaskManager()
    {
        regist<TaskWnd>(WndNameDefine.TASK_WND);
        regist<StageTaskWnd>(WndNameDefine.STAGETASK_WND);
        regist<AchievementWnd>(WndNameDefine.ACHIEVE_WND);
        regist<AchieveRewardWnd>(WndNameDefine.ACHIEVEREWARD_WND);
    }

    public TaskVo? GetTaskDataByProtoId(int protoId) => m_data.GetTaskDataByProtoId(protoId);

    public List<TaskVo> getDataByType(TASK_TYPE type) => m_data.getDataByType(type);

    public bool GetTaskIsFinish(int taskId) => m_data.GetTaskIsFinish(taskId);

    /// <summary>
    /// Sorts the given list in place by the numeric value of the state, and by id among tasks with
    /// equal states. List.Sort is not stable, so without the id, rows with the same state could
    /// swap places between refreshes.
    /// </summary>
    public void SortTask(List<TaskVo> list) => list.Sort(static (a, b) => (a.p_state, a.p_protoid).CompareTo((b.p_state, b.p_protoid)));

    /// <summary>
    /// Only UNRECEIVED counts, meaning finished but not yet claimed. Claimed tasks (HISTORY) do
    /// not, and an empty list gives false.
    /// </summary>
    public bool haveTaskComplete(List<TaskVo> list) => list.Exists(static task => task.p_state == TASK_STATE.UNRECEIVED);

    /// <summary>Whether the task button has a badge: a daily or weekly task can be claimed, or a hero's request is unanswered.</summary>
    public bool GetTaskTipShow() =>
        HasClaimableRegularTask || FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_TASK) && haveHeroTaskComplete();

    /// <summary>
    /// The feature check comes first, so nothing counts as claimable while the task feature is
    /// closed, whatever the lists contain.
    /// </summary>
    internal bool HasClaimableRegularTask =>
        FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_TASK) && (haveTaskComplete(getDataByType(TASK_TYPE.DAY_TASK)) || haveTaskComplete(getDataByType(TASK_TYPE.WEEK_TASK)));

    public void recv_quest_init_s2c(quest_init_s2c msg) => m_data.InitData(msg);

    public void recv_quest_reinit_s2c(quest_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        RefreshWindow();
    }

    /// <summary>
    /// TaskWnd reloads its list inside the event handler, so publishing before UpdateDatas would
    /// redraw the old progress.
    /// </summary>
    public void recv_quest_update_s2c(quest_update_s2c msg)
    {
        m_data.UpdateDatas(msg);
        Event.TASK_UPDATE.Publish(msg.quests);
    }

    /// <summary>
    /// The event carries only ids, since the tasks have already left m_data. A row that slides out
    /// therefore uses the TaskVo it still holds.
    /// </summary>
    public void recv_quest_delete_data_s2c(quest_delete_data_s2c msg)
    {
        m_data.DeleteDatas(msg);
        Event.TASK_DELETE.Publish(msg.protoids);
    }

    /// <summary>
    /// Publishes what AddDatas returns instead of the raw message, so the store has to be filled to
    /// get the event's argument.
    /// </summary>
    public void recv_quest_add_data_s2c(quest_add_data_s2c msg) => Event.TASK_ADD.Publish(m_data.AddDatas(msg));

    /// <summary>Shows the rewards after a short delay, once the claimed task's row has started to slide out.</summary>
    public void recv_quest_rewards_s2c(quest_rewards_s2c msg)
    {
        ItemManager.Instance.ShowAfter(RewardDelay, msg.rewards, ShowRewards);
        Event.TASK_REWARDCELL.Publish(msg.protoid, msg.rewards);
    }

    public void recv_quest_complete_s2c(quest_complete_s2c msg)
    {
        // Only achievements get a banner. An id without a table row yields null here, which
        // matches no type. The platform call below is outside the condition and runs for every
        // completed task.
        if (quest_proto.Instance.FindById(msg.protoid)?.type == (int)TASK_TYPE.ACHIEVEMENT) TipsManager.Instance.DirectOpenAchieveTip(msg.protoid, true);
        PlatformManager.Instance.CurPlatform.doAcheive(msg.protoid);
    }

    public void recv_quest_add_finish_id_s2c(quest_add_finish_id_s2c msg) => m_data.AddFinishId(msg.protoid);

    internal static void ShowRewards(rw[] rewards)
    {
        SoundManager.Instance.playUIEffectSound(RewardSound);
        ItemManager.Instance.OpenRewards(rewards);
    }

    /// <summary>
    /// Makes one action per claimable task, and nothing is claimed until an action is invoked. For
    /// the states UNFINISH, UNRECEIVED, UNRECEIVED, it yields two actions. The filter runs when the
    /// sequence is enumerated, not when this method is called.
    /// </summary>
    internal static IEnumerable<Action> ClaimsOf(IEnumerable<TaskVo> tasks, Action<int> claim) =>
        tasks.Where(static task => task.p_state == TASK_STATE.UNRECEIVED).Select(task => (Action)(() => claim(task.p_protoid)));

    /// <summary>
    /// Refreshes the open task window after the task objects have been replaced. Otherwise, the window would keep showing the old ones.
    /// </summary>
    static void RefreshWindow() => PopWindowManager.Instance.getWndByname(WndNameDefine.STAGETASK_WND)?.Refresh();

    // The tasks of a limited-time event.

    readonly ActiveTaskData m_activeData = new();

    public bool haveActivityTask() => m_activeData.haveActivityTask();

    public List<TaskVo> getActivityTask() => m_activeData.getActivityTask();

    public bool showActivityTips() => m_activeData.showActivityTips();

    public string getActiveTaskTime() => m_activeData.getActiveTaskTime();

    public void recv_special_action_init_s2c(special_action_init_s2c msg) => m_activeData.UpdateData(msg.act_tag, msg.left_sec, msg.quests);

    public void recv_special_action_act_start_s2c(special_action_act_start_s2c msg) => m_activeData.UpdateData(msg.act_tag, msg.left_sec, msg.quests);

    public void recv_special_action_update_s2c(special_action_update_s2c msg) => m_activeData.UpdateTask(msg.quests);

    public void recv_special_action_recv_suc_s2c(special_action_recv_suc_s2c msg) => ItemManager.Instance.ShowRewards(msg.rewards);

    /// <summary>
    /// The event data is ended first, so that listeners to ACTIVETASK_END already see the final
    /// state.
    /// </summary>
    public void recv_special_action_act_end_s2c(special_action_act_end_s2c _)
    {
        m_activeData.endTask();
        Event.ACTIVETASK_END.Publish();
    }
}
