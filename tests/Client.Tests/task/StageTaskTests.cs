using Client.Tests.Windows;
using Engine;
using static Shared.GuideDefine;
using static Shared.TASK_STATE;

namespace Client.Tests.Tasks;

public sealed class StageTaskTests : WindowFixture
{
    const int Yard = 600101, Train = 600103, Clear = 600104, DailyTask = 200001, LongWall = 601304;

    static TaskManager Tasks => TaskManager.Instance;

    static q Task(int id, TASK_STATE state, bool isNew = false) => new(id, 0, (int)state, (byte)(isNew ? 1 : 0));

    static void InitStage(params q[] branches) =>
        Tasks.recv_step_quest_init_s2c(new step_quest_init_s2c(1, [Task(Yard, UNRECEIVED), Task(Train, UNFINISH), Task(Clear, HISTORY)], branches));

    StageTaskWnd Open(params object?[] list)
    {
        Assert.True(Windows.open(WndNameDefine.STAGETASK_WND, list));
        Settle();
        Assert.Equal([], Errors);
        return Assert.IsType<StageTaskWnd>(Windows.getWndByname(WndNameDefine.STAGETASK_WND));
    }

    static T[] Rows<T>(BaseWnd window) where T : TaskRowCell =>
        [.. window.Node.GetAll<T>().Where(static cell => cell.Node.ActiveInHierarchy).OrderBy(static cell => cell.index)];

    [Fact]
    public void Next_stage_waits_until_the_last_reward_was_shown()
    {
        InitStage();
        var window = Open();
        Assert.Equal([Yard, Train, Clear], Rows<StageTaskCell>(window).Select(static row => (int)row.GetDataId()!));
        Assert.Equal("2/3", Tasks.GetStakeRate());
        Assert.Equal(["1/1", "0/2"], Rows<StageTaskCell>(window).Take(2).Select(static row => row.Node.Child("bg/CompleteLb").Get<UILabel>()!.Text));

        Tasks.recv_step_quest_update_s2c(new step_quest_update_s2c([Task(Yard, HISTORY), Task(Train, HISTORY)]));
        Assert.True(window.Node.Child("RightNode/TaskNode/FinishBtn").Active);
        Tasks.recv_step_quest_recv_step_s2c(new step_quest_recv_step_s2c(1, [new rw(2, 50, 0)]));
        Tasks.recv_step_quest_add_step_s2c(new step_quest_add_step_s2c(2, [Task(600202, UNFINISH)]));
        Settle();
        Assert.Equal(3, Rows<StageTaskCell>(window).Length);
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        using (var outbox = new Exploration.Outbox())
        {
            // Clicks the button of the finished stage, which is still visible while the next stage loads. The clicks must not send any request.
            for (var frame = 0; frame < 6; frame++)
            {
                World.Run(1);
                Hand.Click(window.Node.Child("RightNode/TaskNode/FinishBtn"));
            }
            Assert.Equal("", outbox.Read());
        }
        Settle();
        Assert.Equal(600202, Assert.Single(Rows<StageTaskCell>(window)).GetDataId());
    }

    [Fact]
    public void Reward_is_shown_even_if_the_window_closes_before_the_stamp()
    {
        InitStage();
        Open();
        Tasks.recv_step_quest_recv_s2c(new step_quest_recv_s2c(Yard, [new rw(2, 10, 0)]));
        World.Run(2);
        Assert.False(Windows.isOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND));
        Windows.hide(WndNameDefine.STAGETASK_WND, false);
        Settle();
        Assert.True(Windows.isOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND));
    }

    [Fact]
    public void Finished_story_disappears_from_the_window()
    {
        InitStage();
        Tasks.recv_quest_init_s2c(new quest_init_s2c([Task(DailyTask, UNRECEIVED)], []));
        var window = Open();
        Tasks.recv_step_quest_add_step_s2c(new step_quest_add_step_s2c(0, []));
        Settle();
        Assert.Equal(DailyTask, Assert.Single(Rows<TaskCell>(window)).GetDataId());
        Tasks.recv_quest_delete_data_s2c(new quest_delete_data_s2c([DailyTask]));
        Settle();
        Assert.True(window.Node.Child("NoTaskNode").Active);
        Assert.Equal([], Errors);
    }

    [Theory]
    [InlineData(29, "Opens at level 32")]
    [InlineData(32, null)]
    public void Task_on_a_locked_road_shows_when_the_story_continues(int level, string? wait)
    {
        Exploration.Standing.At(level, [25]);
        Tasks.recv_step_quest_init_s2c(new step_quest_init_s2c(13, [Task(LongWall, UNFINISH)], []));
        var row = Assert.Single(Rows<StageTaskCell>(Open())).Node;
        var label = row.Child("bg/WaitLb");
        Assert.Equal((wait is not null, wait is null), (label.Active, row.Child("bg/CompleteLb").Active));
        if (wait is not null) Assert.Equal(wait, label.Get<UILabel>()!.Text);
    }

    /// <summary>The button always opens the map. If the task's exploration level is still locked, a message must also explain why.</summary>
    [Theory]
    [InlineData(29, "Opens at level 32\nDaily tasks give the most experience")]
    [InlineData(32, "")]
    public void Button_of_a_task_on_a_locked_road_shows_how_to_unlock_it(int level, string hint)
    {
        Exploration.Standing.At(level, [25]);
        Tasks.recv_step_quest_init_s2c(new step_quest_init_s2c(13, [Task(LongWall, UNFINISH)], []));
        Hand.Click(Assert.Single(Rows<StageTaskCell>(Open())).Node.Child("bg/BtnNode"));
        Settle();
        Assert.Equal((hint, true), (FlyWordManager.Instance.SystemTips.LastOrDefault() ?? "", Windows.isOpen(WndNameDefine.EXPLORE_CAHPTER_WND)));
    }

    [Fact]
    public void Lesson_about_a_daily_task_ends_with_its_reward()
    {
        StartLesson(new guide_show_configItem { id = "1", type = 3 });
        Tasks.recv_quest_rewards_s2c(new quest_rewards_s2c(DailyTask, [new rw(2, 10, 0)]));
        Settle();
        Assert.Equal((false, true), (GuideManager.Instance.getIsGuiding(), Windows.isOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND)));
    }

    /// <summary>
    /// The tutorial points at the task board on the main screen, whose text promises a reward. A click on the board must open the tab with this
    /// reward.
    /// </summary>
    [Fact]
    public void Reward_on_another_tab_has_priority_over_the_tutorials_hint()
    {
        FinishDailyTask();
        SetCompletedLessons(static lesson => lesson != 13);
        GuideManager.Instance.TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY);
        Assert.True(GuideManager.Instance.IsShowingHint);
        AssertRewardOpens();
        Assert.False(GuideManager.Instance.getIsGuiding());
    }

    [Fact]
    public void Reward_on_another_tab_is_shown_during_a_lesson_which_continues_afterwards()
    {
        FinishDailyTask();
        StartLesson(new guide_show_configItem { id = "1", type = 1, trigger_event = 1, pos_type = 2, areapos = [0, 0], areawh = [90, 90], mask_type = 1 });
        Assert.True(GuideManager.Instance.IsTeaching);
        AssertRewardOpens();
        Assert.True(GuideManager.Instance.getIsGuiding());
    }

    static void FinishDailyTask()
    {
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of(AttrKeyDefine.ATTR_LEVEL, 6)]));
        Tasks.recv_step_quest_init_s2c(new step_quest_init_s2c(1, [Task(Yard, UNFINISH)], []));
        Tasks.recv_quest_init_s2c(new quest_init_s2c([Task(DailyTask, UNRECEIVED)], []));
    }

    void AssertRewardOpens()
    {
        Tasks.OpenClaimableTask();
        Settle();
        Assert.Equal(DailyTask, Assert.Single(Rows<TaskCell>(Windows.getWndByname(WndNameDefine.STAGETASK_WND)!)).GetDataId());
    }

    [Fact]
    public void Story_step_about_daily_tasks_leads_to_their_tab()
    {
        const int washHands = 601405;
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of(AttrKeyDefine.ATTR_LEVEL, 30)]));
        Tasks.recv_step_quest_init_s2c(new step_quest_init_s2c(14, [Task(washHands, UNFINISH)], []));
        Tasks.recv_quest_init_s2c(new quest_init_s2c([Task(DailyTask, UNFINISH)], []));
        var window = Open();
        Hand.Click(Assert.Single(Rows<StageTaskCell>(window)).Node.Child("bg/BtnNode"));
        Settle();
        Assert.Equal(DailyTask, Assert.Single(Rows<TaskCell>(Windows.getWndByname(WndNameDefine.STAGETASK_WND)!)).GetDataId());
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Side_tasks_are_sorted_by_their_state()
    {
        InitStage(Task(200005, UNFINISH, isNew: true), Task(200006, UNFINISH), Task(200003, UNRECEIVED));
        Assert.Equal([200003, 200005, 200006], Tasks.getBranchTask().Select(static task => task.p_protoid));
        Assert.Equal(3, Rows<TaskCell>(Open((int)TASK_TYPE.BRANCH)).Length);
    }

    [Theory]
    [InlineData(UNFINISH, false, false, false)]
    [InlineData(UNFINISH, true, false, true)]
    [InlineData(UNRECEIVED, false, true, false)]
    [InlineData(UNRECEIVED, true, true, false)]
    public void Side_task_tab_has_a_badge_for_rewards_and_a_sign_for_new_tasks(TASK_STATE state, bool isNew, bool hasDot, bool hasSign)
    {
        InitStage(Task(700701, state, isNew: isNew));
        var tab = Open().Node.GetAll<BaseIconTab>().Single().getAllCells()[^1];
        Assert.Equal((hasDot, hasSign), (tab.Child("tips").Active, tab.Child("newSp").Active));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(14, true)]
    [InlineData(12, false)]
    [InlineData(16, false)]
    [InlineData(18, false)]
    [InlineData(113, false)]
    public void Opening_a_task_destination_reports_whether_to_close_the_window(int jump, bool makesRoom) => Assert.Equal(makesRoom, Tasks.openOtherWnd(jump, []));

    [Theory]
    [InlineData(1, "The tavern")]
    [InlineData(2, "Explore", 7)]
    [InlineData(101, "Generator", 801)]
    [InlineData(103, "Win stage 1-2", 1002)]
    [InlineData(105, "Explore", 7)]
    [InlineData(106, "Lamp Road(Hard)", 1, 2)]
    [InlineData(114, "Explore: Hard", 2)]
    public void Task_destinations_have_names(int kind, string name, params int[] what) => Assert.Equal(name, Tasks.getJumpDes(kind, [.. what]));

    [Fact]
    public void Side_task_shows_its_reward_even_if_its_row_is_out_of_view()
    {
        int[] others = [200002, 200003, 200004, 200005, 200006, 200007, 700701];
        InitStage([Task(DailyTask, UNRECEIVED), .. others.Select(static id => Task(id, UNFINISH))]);
        Open((int)TASK_TYPE.BRANCH);
        Tasks.recv_step_quest_update_s2c(new step_quest_update_s2c([Task(DailyTask, HISTORY)]));
        Settle();
        Tasks.recv_step_quest_recv_s2c(new step_quest_recv_s2c(DailyTask, [new rw(2, 10, 0)]));
        Settle();
        Assert.True(Windows.isOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND));
    }
}
