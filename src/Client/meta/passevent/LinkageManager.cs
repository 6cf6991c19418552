/*
 * Keeps the state of the pass event in m_data, and connects the server, the event's windows and
 * the activity hub. The constructor gives the hub its callbacks and registers the windows.
 * Messages from the server then change m_data, and many of them also publish an event or refresh
 * the hub's tips. The change has to come first, since callbacks and subscribers read m_data
 * through the getters here. Claims turns the same state into requests for rewards.
 */
using static Client.Event;

namespace Client;

/// <summary>
/// The pass event. Tasks earn stamps, and stamps raise the player's level. Each level has a reward, and another one for owners of the pass.
/// </summary>
public sealed partial class LinkageManager : BaseManager<LinkageManager>
{
    /// <summary>
    /// Used both to find the required character level in activity_proto and to tell the hub which
    /// activity's tips to refresh.
    /// </summary>
    const int PassActivityId = 5;
    readonly LinkageData m_data = new();

    /// <summary>
    /// Passes methods instead of values, so the hub gets the current state whenever it calls them.
    /// The window names registered here are the ones that OpenLinkageWnd and LinkageTaskCell open
    /// later.
    /// </summary>
    public LinkageManager()
    {
        ActivityManager.Instance.AddActivity(ActivityDefine.ActivityId.LINKAGE, OpenLinkageWnd, GetActivityIsOpen, getNewTips);
        regist<LinkageWnd>(WndNameDefine.LINKAGE_INFO_WND);
        regist<LinkIntegralWnd>(WndNameDefine.LINKAGE_INTEGRAL_WND);
        regist<LinkageAdvanceWnd>(WndNameDefine.LINKAGE_ADVANCE_WND);
        regist<LinkStageWnd>(WndNameDefine.LINKAGE_STAGE_WND);
    }

    /// <summary>
    /// Returns the live object and not a copy. LinkageTaskCell relies on this when it checks a task
    /// again after the player has answered a dialog.
    /// </summary>
    public LinkageData getData() => m_data;
    public ActivityOpenTag getActiveType() => m_data.getActiveType();
    /// <summary>
    /// Also true before the event starts, when LinkageWnd shows only the levels. Code that needs a
    /// running event must compare with ActivityOpenTag.OPEN, as Claims does.
    /// </summary>
    public bool GetActivityIsOpen() => getActiveType() != ActivityOpenTag.CLOSE;
    public int getNowLevel() => m_data.p_level;
    public int GetScore() => m_data.p_score;
    public bool GetIsAdvance() => m_data.p_advanced_tag;
    public bool getAdvanceTag() => m_data.p_advanced_tag;
    public bool HistoryNormalReward(int level) => m_data.HistoryNormalReward(level);
    public bool HistoryVipReward(int level) => m_data.HistoryVipReward(level);
    public string getLeftTimeStr() => m_data.getLeftTimeStr();
    public List<linkage_q> GetStagetasks(int stage) => m_data.GetStagetasks(stage);
    public linkage_q? getStageTaskByIndex(int stage, int index) => m_data.getStageTaskByIndex(stage, index);
    public LINKAGE_COMICS_TYPE getStageType(int stage) => m_data.GetStageType(stage);
    public int getCompleteCount() => m_data.getCompleteCount();
    public bool haveReward() => m_data.haveReward();
    /// <summary>
    /// The claim requests for all available rewards. Rewards for tasks come first, because claiming them can raise the pass's level, which unlocks
    /// more rewards.
    /// </summary>
    internal IEnumerable<Action> Claims
    {
        get
        {
            // Runs only when the caller starts to enumerate, and each later step reads the data as
            // it is at that time. The requests are sent when the caller invokes the returned
            // actions.
            if (getActiveType() != ActivityOpenTag.OPEN) yield break;
            foreach (var task in m_data.p_dayTask.Where(IsReady)) yield return () => send_linkage_recv_day_quest_rewards_c2s(task.index);
            foreach (var chapter in m_data.p_StageTask)
                foreach (var task in chapter.p_StageTask.Where(IsReady))
                    yield return () => send_linkage_recv_step_quest_rewards_c2s((byte)chapter.p_stage, task.index);
            // At level 3, with only the normal reward of level 1 claimed, this gives the normal
            // rewards of levels 2 and 3. An owner of the pass also gets the advanced rewards of
            // levels 1 to 3. The current level is read again on each pass, so a level gained
            // during the enumeration is included.
            for (var level = 1; level <= getNowLevel(); level++)
            {
                // A for loop has one variable for all its passes, and the actions may run after
                // the loop has moved on. Without this copy they would send a later level. The
                // foreach loops above need no copy, as their variable is new on each pass.
                var lamp = level;
                if (!HistoryNormalReward(lamp)) yield return () => send_linkage_recv_normal_level_c2s(lamp);
                if (GetIsAdvance() && !HistoryVipReward(lamp)) yield return () => send_linkage_recv_advanced_level_c2s(lamp);
            }

            // UNRECEIVED marks a finished task whose reward is still unclaimed. LinkageTaskCell
            // sends a claim for the same status.
            static bool IsReady(linkage_q task) => task.status == (int)TASK_STATE.UNRECEIVED;
        }
    }

    public bool haveDayTask() => m_data.haveDayTask();
    public bool haveStageTask() => m_data.haveStageTask();

    public bool getNewTips() => GetActivityIsOpen() && (haveReward() || haveDayTask() || haveStageTask());

    /// <summary>Returns the level that the player would reach with this additional score.</summary>
    public int CircuitScoreToLevel(int score)
    {
        // p_score counts from the start of the current level, so the loop subtracts the cost of
        // each level it passes. At level 3 with a score of 80, 150 more make 230. If levels 3 and
        // 4 cost 100 and 120, 130 and then 10 remain, and the result is level 5. The sum is a long
        // so that a large score can't overflow.
        var (level, total) = (m_data.p_level, (long)m_data.p_score + score);
        while (linkage_level_proto.Instance.FindById(level) is { } row && total >= row.exp)
        {
            level++;
            total -= row.exp;
            // With nothing left, a following row with an exp of 0 would still pass the loop's
            // condition and add a level that wasn't earned.
            if (total == 0) break;
        }
        return level;
    }

    /// <summary>Returns the bonus on the score of daily tasks, as a fraction. Each completed chapter of the story increases it.</summary>
    public float getNowDayRewardRate() => LinkageRules.DayRate(linkage_step_proto.Instance, getCompleteCount());

    /// <summary>
    /// Relies on the table's last row having the highest level and a numeric ID. An empty table
    /// gives 0, which makes LinkageLevelInfo treat any level from 0 up as the last one.
    /// </summary>
    public static int MaxLevel => int.Parse(linkage_level_proto.Instance.Last()?.id ?? "0", CultureInfo.InvariantCulture);

    /// <summary>Opens the event's window from the activity hub.</summary>
    public void OpenLinkageWnd()
    {
        // Despite its name, limittime is compared with the character's level, not with a time or
        // the level of the pass. Without a row the requirement is 0.
        var needed = activity_proto.Instance.FindById(PassActivityId)?.limittime ?? 0;
        if (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) < needed)
        {
            Notify("ACTIVELEVEL_STR", needed);
            return;
        }
        PopWindowManager.Instance.open(WndNameDefine.LINKAGE_INFO_WND);
        PopWindowManager.Instance.SuspendWindows(WndNameDefine.ACTIVITY_ENTRY_WND);
    }

    /// <summary>
    /// The end of the event hides these windows, and LinkageTaskCell suspends them when a task
    /// leads elsewhere. A window that is registered in the constructor but missing here would stay
    /// open after the event.
    /// </summary>
    internal static readonly string[] windows = [WndNameDefine.LINKAGE_STAGE_WND, WndNameDefine.LINKAGE_ADVANCE_WND, WndNameDefine.LINKAGE_INTEGRAL_WND, WndNameDefine.LINKAGE_INFO_WND];

    static void UpdateTips() => ActivityManager.Instance.UpdateActivityTips(PassActivityId);

    static void ShowRewards(rw[] rewards) => ItemManager.Instance.ShowRewards(rewards);

    static void OpenRewards(rw[] rewards) => ItemManager.Instance.OpenRewards(rewards);

    public void recv_linkage_init_s2c(linkage_init_s2c msg) => m_data.InitData(msg);
    public void recv_linkage_reinit_s2c(linkage_reinit_s2c msg) { }

    public void recv_linkage_act_start_s2c(linkage_act_start_s2c msg)
    {
        m_data.StartActive(msg);
        UpdateTips();
    }

    /// <summary>Closes the event's windows when the event has ended.</summary>
    public void recv_linkage_act_end_s2c(linkage_act_end_s2c msg)
    {
        m_data.EndActive(msg);
        UpdateTips();
        var isThere = PopWindowManager.Instance.isOpen(WndNameDefine.LINKAGE_INFO_WND);
        foreach (var window in windows) PopWindowManager.Instance.hide(window, false);
        if (isThere) Notify("LINKAGE_END_STR");
    }

    public void recv_linkage_pre_s2c(linkage_pre_s2c msg) => UpdateActive(msg.act_tag, msg.left_sec);
    public void recv_linkage_trigger_start_s2c(linkage_trigger_start_s2c msg) => UpdateActive(msg.act_tag, msg.left_sec);

    /// <summary>
    /// Shared by the two messages that change only the event's state and remaining time. The hub's
    /// callbacks depend on this state, so it is stored before the tips are refreshed.
    /// </summary>
    void UpdateActive(byte tag, int seconds)
    {
        m_data.updateActive(tag, seconds);
        UpdateTips();
    }

    /// <summary>
    /// Doesn't refresh the tips, since Claims depends on the level and not on the score. A gained
    /// level arrives in recv_linkage_levelup_s2c.
    /// </summary>
    public void recv_linkage_update_score_s2c(linkage_update_score_s2c msg)
    {
        m_data.UpdateScore(msg.score);
        LINKAGE_UPDATESCORE.Publish(msg.score);
    }

    public void recv_linkage_levelup_s2c(linkage_levelup_s2c msg)
    {
        m_data.UpdateLeave(msg.newlevel);
        LINKAGE_UPLEVEL.Publish(msg.newlevel);
        UpdateTips();
    }

    public void recv_linkage_update_advanced_tag_s2c(linkage_update_advanced_tag_s2c msg)
    {
        m_data.UpdateAdvance(msg.advanced_tag);
        LINKAGE_UPDATEADVANCE.Publish(msg.advanced_tag);
    }

    public void recv_linkage_add_recved_advanced_levels_s2c(linkage_add_recved_advanced_levels_s2c msg)
    {
        m_data.AddAdvance(msg.levels);
        LINKAGE_ADDADVANCE.Publish();
        UpdateTips();
    }

    public void recv_linkage_purchase_advanced_success_s2c(linkage_purchase_advanced_success_s2c msg)
    {
        ShowRewards(msg.rewards);
        LINKAGE_ADDADVANCE.Publish();
        UpdateTips();
    }

    public void recv_linkage_add_recved_normal_level_s2c(linkage_add_recved_normal_level_s2c msg)
    {
        m_data.AddNormal(msg.level);
        LINKAGE_ADDNORMAL.Publish();
        UpdateTips();
    }

    /// <summary>
    /// Only shows what was received. The level is marked as claimed by
    /// recv_linkage_add_recved_normal_level_s2c, and both publish LINKAGE_ADDNORMAL, so LinkageWnd
    /// checks its markers after either message.
    /// </summary>
    public void recv_linkage_recv_normal_level_success_s2c(linkage_recv_normal_level_success_s2c msg)
    {
        ShowRewards(msg.rewards);
        LINKAGE_ADDNORMAL.Publish();
        UpdateTips();
    }

    /// <summary>Does nothing, since the new score and level come in separate messages.</summary>
    public void recv_linkage_purchase_score_success_s2c(linkage_purchase_score_success_s2c msg) { }
    public void recv_linkage_recv_advanced_level_success_s2c(linkage_recv_advanced_level_success_s2c msg) => OpenRewards(msg.rewards);

    public void recv_linkage_update_day_quest_s2c(linkage_update_day_quest_s2c msg)
    {
        m_data.UpdateOneDayTask(msg.quest);
        LINKAGE_UPDATEDAYTASK.Publish(msg.quest.index);
        UpdateTips();
    }

    public void recv_linkage_refresh_day_quest_success_s2c(linkage_refresh_day_quest_success_s2c msg) { }

    public void recv_linkage_add_day_quest_s2c(linkage_add_day_quest_s2c msg)
    {
        m_data.addDayTask(msg.quest);
        LINKAGE_ADDDAYTASK.Publish();
    }

    public void recv_linkage_refresh_all_quests_s2c(linkage_refresh_all_quests_s2c msg)
    {
        m_data.UpdateDayTask(msg.quests);
        LINKAGE_UPDATEALLTASK.Publish();
        UpdateTips();
    }

    public void recv_linkage_recv_day_quest_rewards_s2c(linkage_recv_day_quest_rewards_s2c msg) => OpenRewards(msg.rewards);

    /// <summary>
    /// Publishes no event, so an open window doesn't learn of this change from here.
    /// </summary>
    public void recv_linkage_update_step_comic_checked_s2c(linkage_update_step_comic_checked_s2c msg) => m_data.UpdateComic(msg.step, msg.comic_checked);

    public void recv_linkage_update_step_quest_s2c(linkage_update_step_quest_s2c msg)
    {
        m_data.UpdateStageTask(msg.quest);
        LINKAGE_UPDATEONCESTAGE.Publish(msg.quest);
        UpdateTips();
    }

    public void recv_linkage_update_step_s2c(linkage_update_step_s2c msg)
    {
        m_data.UpdateStage(msg.step, msg.quests);
        LINKAGE_UPDATESTAGE.Publish();
    }

    public void recv_linkage_add_step_quest_s2c(linkage_add_step_quest_s2c msg)
    {
        m_data.AddStage(msg.step_quest);
        LINKAGE_UPDATESTAGE.Publish();
    }

    public void recv_linkage_recv_step_quest_rewards_s2c(linkage_recv_step_quest_rewards_s2c msg) => OpenRewards(msg.rewards);
}
