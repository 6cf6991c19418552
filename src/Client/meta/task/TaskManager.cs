namespace Client;

/// <summary>All that the player is asked to do. The servers count; here it is shown, claimed and led to.</summary>
public sealed partial class TaskManager : BaseManager<TaskManager>
{
    const float RewardWait = 0.3f;
    internal const string RewardSound = "reward_items.mp3";

    readonly TaskPacket m_packet;
    readonly TaskData m_data = new();
    readonly StateTaskData m_stagedata = new();

    public TaskManager()
    {
        m_packet = new TaskPacket(this);
        regist<TaskWnd>(WndNameDefine.TASK_WND);
        regist<StageTaskWnd>(WndNameDefine.STAGETASK_WND);
        regist<AchievementWnd>(WndNameDefine.ACHIEVE_WND);
        regist<AchieveRewardWnd>(WndNameDefine.ACHIEVEREWARD_WND);
    }

    public TaskVo? GetTaskDataByProtoId(int protoId) => m_data.GetTaskDataByProtoId(protoId);

    public List<TaskVo> getDataByType(TASK_TYPE type) => m_data.getDataByType(type);

    public bool GetTaskIsFinish(int taskId) => m_data.GetTaskIsFinish(taskId);

    /// <summary>What can be claimed comes first, what has been claimed last.</summary>
    public void SortTask(List<TaskVo> list) => list.Sort(static (a, b) => (a.p_state, a.p_protoid).CompareTo((b.p_state, b.p_protoid)));

    public bool haveTaskComplete(List<TaskVo> list) => list.Exists(static task => task.p_state == TASK_STATE.UNRECEIVED);

    /// <summary>Whether a duty can be claimed or a hero waits for an answer.</summary>
    public bool GetTaskTipShow() => HasPaidDuty || FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_TASK) && haveHeroTaskComplete();

    /// <summary>A duty of the day or the week is done, and its reward waits.</summary>
    internal bool HasPaidDuty =>
        FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_TASK) && (haveTaskComplete(getDataByType(TASK_TYPE.DAY_TASK)) || haveTaskComplete(getDataByType(TASK_TYPE.WEEK_TASK)));

    public void recv_quest_init_s2c(quest_init_s2c msg) => m_data.InitData(msg);

    public void recv_quest_reinit_s2c(quest_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        RefreshWindow();
    }

    public void recv_quest_update_s2c(quest_update_s2c msg)
    {
        m_data.UpdateDatas(msg);
        Event.TASK_UPDATE.Publish(msg.quests);
    }

    public void recv_quest_delete_data_s2c(quest_delete_data_s2c msg)
    {
        m_data.DeleteDatas(msg);
        Event.TASK_DELETE.Publish(msg.protoids);
    }

    public void recv_quest_add_data_s2c(quest_add_data_s2c msg) => Event.TASK_ADD.Publish(m_data.AddDatas(msg));

    /// <summary>The popup waits until the claimed task has begun to leave its list.</summary>
    public void recv_quest_rewards_s2c(quest_rewards_s2c msg)
    {
        ItemManager.Instance.ShowAfter(RewardWait, msg.rewards, ShowRewards);
        Event.TASK_REWARDCELL.Publish(msg.protoid, msg.rewards);
    }

    public void recv_quest_complete_s2c(quest_complete_s2c msg)
    {
        if (quest_proto.Instance.FindById(msg.protoid)?.type == (int)TASK_TYPE.ACHIEVEMENT) TipsManager.Instance.DirectOpenAchieveTip(msg.protoid, true);
        PlatformManager.Instance.CurPlatform.doAcheive(msg.protoid);
    }

    public void recv_quest_add_finish_id_s2c(quest_add_finish_id_s2c msg) => m_data.AddFinishId(msg.protoid);

    /// <summary>With the sound of things that fall into a bag.</summary>
    internal static void ShowRewards(rw[] rewards)
    {
        SoundManager.Instance.playUIEffectSound(RewardSound);
        ItemManager.Instance.OpenRewards(rewards);
    }

    /// <summary>One claim for each task of these that has something to pay.</summary>
    internal static IEnumerable<Action> ClaimsOf(IEnumerable<TaskVo> tasks, Action<int> claim) =>
        tasks.Where(static task => task.p_state == TASK_STATE.UNRECEIVED).Select(task => (Action)(() => claim(task.p_protoid)));

    /// <summary>All records are new: a window that is open still shows the old ones.</summary>
    static void RefreshWindow() => PopWindowManager.Instance.getWndByname(WndNameDefine.STAGETASK_WND)?.Refresh();
}
