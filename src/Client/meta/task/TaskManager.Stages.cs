using static Client.Event;

namespace Client;

public sealed partial class TaskManager
{
    /// <summary>The number of the current stage of the town's story (counted from 1). 0 if all stages are completed.</summary>
    public int getStage() => m_stagedata.m_stage;

    /// <summary>
    /// The number of completed stages of the town's story. This is the number of the current stage minus 1, so it is 0 again once all stages are
    /// completed and there is no current stage.
    /// </summary>
    public int getHistoryStage() => Math.Max(0, m_stagedata.m_stage - 1);

    public List<TaskVo> getAllStageTask() => m_stagedata.Tasks;

    public List<TaskVo> getBranchTask() => m_stagedata.Branches;

    public TaskVo? GetStageTaskDataByProtoId(int protoId) => m_stagedata.Tasks.Find(task => task.p_protoid == protoId);

    public TaskVo? GetBranchTaskDataByProtoId(int protoId) => m_stagedata.Branches.Find(task => task.p_protoid == protoId);

    public bool StageTaskHaveData() => m_stagedata.m_stage != 0;

    [ForScripts] public bool StageBranceTask() => m_stagedata.Branches.Count > 0;

    public bool StageTaskReceive() => m_stagedata.CanClaim;

    public bool testBranchData() => m_stagedata.HasNewBranch || HasClaimableBranch;

    internal bool HasClaimableBranch => haveTaskComplete(m_stagedata.Branches);

    /// <summary>Returns the numbers of completed tasks and of all tasks in the current stage, such as "2/5".</summary>
    public string GetStakeRate() => m_stagedata.Rate;

    public void LookBranchData()
    {
        if (m_stagedata.HasNewBranch) send_step_quest_check_branch_c2s();
    }

    /// <summary>Opens the task window. If a tab has a claimable reward, the window opens at this tab.</summary>
    public void OpenClaimableTask()
    {
        TaskTab[] tabs = [TaskTab.Stage, .. HasClaimableRegularTask ? TaskTab.RegularTabs : [], TaskTab.Branch, TaskTab.Activity];
        // Ignores the tab with heroes' requests. The badge on this tab may only mean that a request is unanswered, not that there is a reward to
        // claim.
        var waiting = Array.Find(tabs, static tab => tab.HasBadge && tab.Type != TASK_TYPE.HEROTASK);
        if (waiting is null or { Type: TASK_TYPE.STAGE })
        {
            openStageTask();
            return;
        }
        // Stops the tutorial if it only points out the next task. Its finger would point at the window's first tab, but a different tab opens.
        // Lessons that teach something are not stopped.
        if (!GuideManager.Instance.IsTeaching) GuideManager.Instance.stopGuide();
        PopWindowManager.Instance.open(WndNameDefine.STAGETASK_WND, [waiting.Type]);
    }

    public void openStageTask() => PopWindowManager.Instance.open(WndNameDefine.STAGETASK_WND);

    public void recv_step_quest_init_s2c(step_quest_init_s2c msg) => m_stagedata.Init(msg.step, msg.list, msg.branch_list);

    public void recv_step_quest_reinit_s2c(step_quest_reinit_s2c msg)
    {
        recv_step_quest_init_s2c(msg);
        RefreshWindow();
    }

    public void recv_step_quest_update_s2c(step_quest_update_s2c msg)
    {
        m_stagedata.Update(msg.list);
        STAGE_TASK_UPDATE.Publish(msg.list);
    }

    public void recv_step_quest_add_step_s2c(step_quest_add_step_s2c msg)
    {
        m_stagedata.SetStage(msg.step, msg.list);
        if (msg.step == 0) STATETASK_SUCCESS.Publish();
        STAGE_TASK_ADD.Publish();
        STAGE_TASK_UPDATA.Publish();
    }

    /// <summary>
    /// Shows the reward of a claimed task. The reward for a task of the town's story appears in the task's row. If several tasks were claimed
    /// together, one popup shows all rewards, because some of the rows may be out of view.
    /// </summary>
    public void recv_step_quest_recv_s2c(step_quest_recv_s2c msg)
    {
        if (ItemManager.Instance.TryGather(msg.rewards)) return;
        STAGE_TASK_REWARDCELL.Publish(msg.id, msg.rewards);
        // Shows the reward of a side task in a popup, because the task's row may be out of view. Claimed side tasks move to the end of the list.
        if (GetStageTaskDataByProtoId(msg.id) is null) ShowRewards(msg.rewards);
    }

    public void recv_step_quest_recv_step_s2c(step_quest_recv_step_s2c msg)
    {
        BrindleSDK.tapjoy_track_event($"survival{msg.step}");
        BrindleSDK.show_placement($"survival{msg.step}");
        STAGE_TASK_REWARDSTEP.Publish(msg.step, msg.rewards);
    }

    public void recv_step_quest_add_branch_s2c(step_quest_add_branch_s2c msg)
    {
        m_stagedata.AddBranches(msg.quests);
        BRANCHTASK_ADD.Publish();
    }

    public void recv_step_quest_delete_branch_s2c(step_quest_delete_branch_s2c msg)
    {
        m_stagedata.DeleteBranch(msg.id);
        BRANCHTASK_DELETE.Publish();
    }

    public void recv_step_quest_clear_branch_is_new_s2c(step_quest_clear_branch_is_new_s2c _)
    {
        m_stagedata.ClearNewMarks();
        UPDATEBRANCH.Publish();
    }
}
