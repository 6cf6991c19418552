/*
 * Each test completes tasks on the server or uses rewards that are already waiting, clicks the
 * button once, and checks that everything is claimed. Progress written into the role is unknown to
 * the client until an update message is sent, so the tests send one and wait for the client's
 * state to change. After the reward window is closed, the world runs on in most tests, to show
 * that no second one follows. Tasks and ClaimableTasks collect the client's tasks from several
 * lists.
 */
using Client;
using static Client.WndNameDefine;

namespace StandIn.Tests;

/// <summary>Tests the buttons that claim several rewards with one click and show them in one list.</summary>
public sealed class ClaimAllTests : HeroWindowFixture
{
    const string Button = "WndBg/BaseWndTitle/BaseWndTitleNode/RightNode/content/claimAllBtn";

    [Fact]
    public void Completed_daily_tasks_and_story_steps_are_claimed_together()
    {
        Change(static role =>
        {
            role.Bag.Items.Clear();
            new SampleTasks().Prepare(role);
            // A task is done when its value reaches maxval.
            foreach (var task in role.Today<Duties>().Tasks) task.Value = role.Task(task.Id).maxval;
            // The values were changed directly, so the client has to be told about them.
            role.Send(new quest_update_s2c([.. role.Today<Duties>().Tasks.Select(role.ToWire)]));
        });
        SpinUntil(static () => ClaimableTasks.Count() > 2, "the tasks are not done");
        // The button also claims steps of the story and side tasks, which have no rows in the tab for daily tasks.
        var wnd = Open(STAGETASK_WND, TASK_TYPE.DAY_TASK);
        // ToArray fixes the selection before the click. Without it, the filter would run only
        // after claiming and miss the tasks that the button has claimed. The same objects are
        // examined again below: a task counts as claimed if its state is now HISTORY, or if it has
        // left the lists.
        var open = Tasks.Where(static task => task.p_state != TASK_STATE.HISTORY).ToArray();
        Tap(wnd, Button);
        SpinUntil(static () => Windows.IsFullyOpen(BOX_REWARD_SUCCESS_WND), "the reward window did not open");
        // Claiming a reward can complete further tasks. The button claims these as well, so their rewards are included.
        var due = open.Where(static task => task.p_state == TASK_STATE.HISTORY || !Tasks.Contains(task)).SelectMany(static task => task.p_rewards)
            .GroupBy(static pay => pay.list[0], static pay => pay.list[1]).ToDictionary(static same => same.Key, static same => same.Sum());
        var shown = (BoxSuccessWndData)Windows.getWndByname(BOX_REWARD_SUCCESS_WND)!.Arguments[0]!;
        // Amounts are compared per kind of reward. Two tasks that pay 10 and 5 of the same thing
        // must appear as one entry of 15; a kind listed twice makes ToDictionary throw.
        Assert.Equivalent(due, shown.p_rewarddatas.ToDictionary(static reward => reward.p_itemdata!.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO),
            static reward => reward.p_itemdata!.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT)), strict: true);
        CloseRewardWindow();
        Assert.Empty(ClaimableTasks);
        World.Run(60);
        // A window that opens now would mean that some rewards were left out of the common list.
        Assert.False(Windows.isOpen(BOX_REWARD_SUCCESS_WND));
        Assert.False(Windows.getWndByname(STAGETASK_WND)!.Node.Child(Button).Active);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Completed_stage_is_claimed_with_its_tasks()
    {
        // Remembered before claiming, because the change to another stage is the sign that the
        // stage's own reward was claimed.
        var stage = TaskManager.Instance.getStage();
        Change(static role =>
        {
            var steps = role.State<Story>().Tasks;
            foreach (var task in steps) task.Value = role.Task(task.Id).maxval;
            role.Send(new step_quest_update_s2c([.. steps.Select(role.ToWire)]));
        });
        // Only unfinished tasks hold this up; those already claimed are fine.
        SpinUntil(static () => TaskManager.Instance.getAllStageTask().TrueForAll(static task => task.p_state != TASK_STATE.UNFINISH), "the tasks are not done");
        var wnd = Open(STAGETASK_WND);
        Tap(wnd, Button);
        CloseRewardWindow();
        SpinUntil(() => TaskManager.Instance.getStage() != stage, "the reward for the completed stage was not claimed");
        Assert.Equal([], Errors);
    }

    /// <summary>Only one step of a series is open at a time, even if the player has already done enough for the next ones.</summary>
    [Fact]
    public void Achievement_steps_unlocked_by_claiming_are_claimed_too()
    {
        // Large enough to complete all five steps that are counted below.
        const int max = 10_000;
        Change(static role => role.Report(PlayerAction.FinishedExploration, max));
        SpinUntil(static () => ExplorationTasks.Any(static task => task.p_state == TASK_STATE.UNRECEIVED), "the tasks are not done");
        Assert.Single(ExplorationTasks);
        Tap(Open(ACHIEVE_WND).FindDescendant("claimAllBtn")!);
        CloseRewardWindow();
        // Each claim opens the next step, so one click has to carry on through all five.
        Assert.Equal(5, ExplorationTasks.Count(static task => task.p_state == TASK_STATE.HISTORY));
        Assert.False(TaskManager.Instance.haveAchievementComplete());
        World.Run(60);
        Assert.False(Windows.isOpen(BOX_REWARD_SUCCESS_WND));
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// Asks TaskManager again on each use, so the same expression shows the state before and after
    /// claiming.
    /// </summary>
    static IEnumerable<TaskVo> ExplorationTasks =>
        TaskManager.Instance.getDataByType(TASK_TYPE.ACHIEVEMENT).Where(static task => task.p_desType == (int)PlayerAction.FinishedExploration);

    [Fact]
    public void Glory_chests_are_opened_together()
    {
        // Nothing is prepared here, so the role must already have enough glory for a chest.
        Tap(Open(ACHIEVEREWARD_WND), "BaseWndBagMiddleNode/shownode/claimAllBtn");
        CloseRewardWindow();
        SpinUntil(static () => !TaskManager.Instance.AchieveRewardListState(), "some chests are still closed");
        World.Run(60);
        Assert.False(Windows.isOpen(BOX_REWARD_SUCCESS_WND));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Carnival_tasks_are_claimed_together()
    {
        Change(static role =>
        {
            var tasks = role.State<CarnivalProgress>().Tasks;
            foreach (var task in tasks) task.Value = role.Task(task.Id).maxval;
            // Sends the new values to the client, which otherwise would not offer the tasks for
            // claiming.
            role.Send(new novice_update_s2c([.. tasks.Select(role.ToWire)]));
        });
        SpinUntil(static () => CarnivalManager.Instance.GetHaveDetailTaskReceive(1), "the tasks of the fair were not completed");
        CarnivalManager.Instance.OpenTaskInfo(1);
        SpinUntil(static () => Windows.IsFullyOpen(CARNIVAL_TASK_WND), "the list of tasks did not open");
        Tap(CARNIVAL_TASK_WND, "BaseWndBagMiddleNode/shownode/claimAllBtn");
        CloseRewardWindow();
        SpinUntil(static () => !CarnivalManager.Instance.GetHaveDetailTaskReceive(1), "some rewards were not claimed");
        // Leaves time for a second reward window, which must not appear.
        World.Run(120);
        Assert.False(Windows.isOpen(BOX_REWARD_SUCCESS_WND));
        Assert.Equal([], Errors);
    }

    static IEnumerable<TaskVo> ClaimableTasks => Tasks.Where(static task => task.p_state == TASK_STATE.UNRECEIVED);

    static IEnumerable<TaskVo> Tasks
    {
        get
        {
            // Joins daily, weekly, stage, side and activity tasks. Achievements are not included,
            // and have their own test.
            var all = TaskManager.Instance;
            return all.getDataByType(TASK_TYPE.DAY_TASK).Concat(all.getDataByType(TASK_TYPE.WEEK_TASK)).Concat(all.getAllStageTask()).Concat(all.getBranchTask()).Concat(all.getActivityTask());
        }
    }
}
