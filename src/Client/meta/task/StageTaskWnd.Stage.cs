using static Client.Event;

namespace Client;

// The current stage of the story: a picture, the stage's tasks, and the reward for completing all of them.
public sealed partial class StageTaskWnd
{
    const float RewardSize = 0.8f, ExitSeconds = 0.2f;
    internal const float NotifyDelay = 0.1f;

    [Node("RightNode/TaskNode/TaskNameLb")] UILabel m_tasknameLb;
    [Node("RightNode/TaskNode/TaskDesSp")] Node m_taskDesSp;
    [Node("RightNode/TaskNode/FinishBtn")] UISprite m_finishBtn;
    [Node("RightNode/TaskNode/UnFinishNode")] Node m_unFinishNode;
    [Node("RightNode/TaskNode/RewardNode/{0,1,2}")] Node[] m_rewardSlots;
    [Node("RightNode/Complete/CompleteRateLb")] UILabel m_rateLb;
    [Node("RightNode/Content/Node")] QorGridList m_stagegrid;

    readonly BaseItemCell?[] m_rewardCells = new BaseItemCell?[3];
    int m_stage;
    /// <summary>Whether a popup is showing the stage's reward. The next stage only appears after this popup has closed.</summary>
    bool m_rewardlock;
    bool m_secendTask;
    /// <summary>Whether several rewards were claimed together and have yet to be shown.</summary>
    bool isClaimingAll;

    void SubscribeToStage()
    {
        m_finishBtn.Node.OnClick(OnClickReward);
        Subscribe(STAGE_TASK_UPDATE, UpdateReward);
        Subscribe(STAGE_TASK_UPDATE, () => isClaimingAll |= ItemManager.Instance.IsRewardPopupPending);
        Subscribe(STAGE_TASK_ADD, UpdateStageTask);
        Subscribe(STAGE_TASK_REWARDSTEP, GetReward);
    }

    void ShowStage()
    {
        RightNode.Active = true;
        UpdateStageData();
        UpdateReward();
        m_stagegrid.SetData([.. Tasks.getAllStageTask()]);
        m_stagegrid.Reveal(Tasks.getAllStageTask().FindIndex(static task => task.p_state == TASK_STATE.UNRECEIVED));
    }

    void UpdateStageData()
    {
        if (step_quest_proto.Instance.FindById(m_stage) is not { } row) return;
        m_tasknameLb.Text = Text(row.name);
        m_taskDesSp.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getCodeLoadTexturePath("stagetask", row.icon), null);
        for (var i = 0; i < m_rewardSlots.Length; i++) ShowPrize(i, row.rewards.ElementAtOrDefault(i)?.list);
    }

    void ShowPrize(int index, List<int>? prize)
    {
        m_rewardSlots[index].Active = prize is not null;
        if (prize is null) return;
        var cell = m_rewardCells[index] ??= itemCell.Create(m_rewardSlots[index]).Add<BaseItemCell>();
        cell.p_showeffect = true;
        cell.setSizeAction(RewardSize);
        cell.SetData(ItemRow.Item(prize[0], prize[1]));
    }

    void UpdateReward()
    {
        m_rateLb.Text = Tasks.GetStakeRate();
        var isDone = IsStageDone;
        (m_finishBtn.Node.Active, m_unFinishNode.Active) = (isDone, !isDone);
        UpdateTips();
    }

    void OnClickReward()
    {
        if (!Tasks.StageTaskHaveData()) Notify("TASK_HISTORYTIPS_STR");
        else if (IsStageOpen) ClaimStage();
    }

    static bool IsStageDone => Tasks.getAllStageTask().TrueForAll(static task => task.p_state == TASK_STATE.HISTORY);

    /// <summary>
    /// Whether the stage's reward is still unclaimed. After the claim, the button stays visible until the next stage is shown, but must not claim the
    /// reward again.
    /// </summary>
    bool IsStageOpen => !m_rewardlock && m_stage == Tasks.getStage();

    bool CanClaimStage => Tasks.StageTaskHaveData() && IsStageDone && IsStageOpen;

    void ClaimStage() => Tasks.send_step_quest_recv_step_c2s(m_stage);

    void GetReward(int done, rw[] rewards)
    {
        m_rewardlock = m_secendTask = true;
        TaskManager.ShowRewards(rewards);
        PopWindowManager.Instance.RunWhenClosed(WndNameDefine.BOX_REWARD_SUCCESS_WND, () =>
        {
            m_rewardlock = false;
            if (IsDestory) return;
            UpdateStageTask();
            GuideManager.Instance.TriggerEvent(GuideTriggerType.GetStageReward, done);
        });
    }

    /// <summary>Shows the current stage. The tasks of a completed stage slide out first.</summary>
    void UpdateStageTask()
    {
        if (m_rewardlock) return;
        if (m_secendTask)
        {
            m_secendTask = false;
            foreach (var row in Rows) row.CloseAnimation();
            DelayCall(ExitSeconds, UpdateStageTask);
            return;
        }
        m_stage = Tasks.getStage();
        UpdateStageData();
        UpdateReward();
        foreach (var row in Rows) row.OpenPlayStage();
        m_stagegrid.SetData([.. Tasks.getAllStageTask()]);
    }

    /// <summary>Continues the tutorial once all rewards that were claimed together have been shown.</summary>
    protected override void OnUpdate()
    {
        if (!isClaimingAll || ItemManager.Instance.IsRewardPopupPending || PopWindowManager.Instance.isOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND)) return;
        isClaimingAll = false;
        if (ShownType == TASK_TYPE.STAGE) DelayCall(NotifyDelay, NotifyTutorial);
    }

    /// <summary>Notifies the tutorial that a task was claimed, since the tutorial's next lesson may start in this window.</summary>
    internal static void NotifyTutorial()
    {
        if (PopWindowManager.Instance.IsFullyOpen(WndNameDefine.STAGETASK_WND))
            GuideManager.Instance.TriggerEvent(GuideTriggerType.OpenWnd, WndNameDefine.STAGETASK_WND);
    }

    IEnumerable<StageTaskCell> Rows => m_stagegrid.GetAllCells().OfType<StageTaskCell>();
}
