using Client;
using Engine;

namespace StandIn.Tests;

public sealed class TaskTouchTests : ClientFixture
{
    const string TaskWindow = WndNameDefine.STAGETASK_WND, RewardWindow = WndNameDefine.BOX_REWARD_SUCCESS_WND;
    const int DailyTask = 200001;

    public TaskTouchTests() : base(Client.Tests.Windows.Interface.Build) =>
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    static int Gold => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD);

    static T[] Rows<T>() where T : TaskListCell =>
        [.. PopWindowManager.Instance.getWndByname(TaskWindow)!.Node.GetAll<T>().Where(static row => row.Node.ActiveInHierarchy).OrderBy(static row => row.index)];

    void Open(TASK_TYPE tab)
    {
        PopWindowManager.Instance.open(TaskWindow, [(int)tab]);
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(TaskWindow) && !LoadingManager.Instance.ActiveTypes.Any(), "the window does not open");
        World.Run(30);
    }

    void Tap(Node node, int times = 1)
    {
        var hand = new Hand(World);
        for (var i = 0; i < times; i++) hand.Click(node);
    }

    [Fact]
    public void Repeated_clicks_claim_a_task_once()
    {
        Open(TASK_TYPE.DAY_TASK);
        var (gold, row) = (Gold, Rows<TaskCell>().First());
        Assert.Equal(DailyTask, row.GetDataId());
        Tap(row.Node.Child("bg/BtnNode"), 3);
        // Clicks again while the row slides out.
        SpinUntil(static () => TaskManager.Instance.GetTaskDataByProtoId(DailyTask) is null, "the task stays");
        Tap(row.Node.Child("bg/BtnNode"));
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(RewardWindow), "nothing is shown");
        PopWindowManager.Instance.hide(RewardWindow, true);
        SpinUntil(() => Rows<TaskCell>().All(static row => (int)row.GetDataId()! != DailyTask), "the task stays");
        Assert.Equal(gold + 5, Gold);
        Assert.DoesNotContain(Servers.Lines.ToArray(), static line => line.Contains("refused"));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Claimable_task_at_the_end_of_the_list_is_scrolled_into_view()
    {
        const int first = 600201, last = 600206;
        TaskManager.Instance.recv_step_quest_init_s2c(new step_quest_init_s2c(2,
            [.. Enumerable.Range(first, last - first + 1).Select(static task => new q(task, 1, (int)(task == last ? TASK_STATE.UNRECEIVED : TASK_STATE.HISTORY), 0))], []));
        Open(TASK_TYPE.STAGE);
        var button = Rows<StageTaskCell>().Single(row => Equals(row.GetDataId(), last)).Node.Child("bg/BtnNode");
        Assert.Same(button, World.Ui.Touch.Pick(Hand.Middle(button)));
    }

    /// <summary>The next task of the lesson is already done, so the lesson must point at its reward.</summary>
    [Fact]
    public void Lesson_leads_from_one_reward_to_the_next()
    {
        const int walk = 600102;
        Change(static role =>
        {
            role.Town.Buildings.Find(static building => building.Type == 103)!.Level = 1;
            role.Journey.PassCounts[1001] = 1;
            role.Report(PlayerAction.FinishedExploration);
        });
        SpinUntil(static () => TaskManager.Instance.GetStageTaskDataByProtoId(walk)?.p_state == TASK_STATE.UNRECEIVED, "the exploration did not count");
        GuideManager.Instance.recv_role_guide_init_s2c(new role_guide_init_s2c([]));
        Open(TASK_TYPE.STAGE);
        Tap(Rows<StageTaskCell>().First().Node.Child("bg/BtnNode"));
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(RewardWindow), "nothing is shown");
        World.Run(60);
        PopWindowManager.Instance.getWndByname(RewardWindow)!.CloseWnd(true);
        SpinUntil(static () => guide_show_config.Instance.FindById(GuideManager.Instance.CurrentStep)?.widgit_path == $"{walk}", "the lesson did not continue");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Clearing_task_leads_to_an_obstacle()
    {
        const int bush = 600306;
        Assert.True(TaskManager.Instance.openOtherWnd(quest_proto.Instance.FindById(bush)!.jump_id, []));
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BUILDING_REMOVE_WND), "the window for clearing an obstacle did not open");
        Assert.Equal([], Errors);
    }

    [Theory]
    [InlineData(true, "BUILDING_MAINBASE_UNENOUGH_TIP")]
    [InlineData(false, "TASK_SUC_STR")]
    public void Clearing_task_explains_why_nothing_is_left(bool isMoreBeyond, string why)
    {
        const int bush = 600306;
        const int lamphouse = 101, level = 1;
        var town = BuildingManager.Instance.GetAllBuildings();
        BuildingManager.Instance.GetCanUseBuilding(lamphouse)!.p_level = level;
        town.RemoveAll(building => building.GetIsObstacleBuilding() && !(isMoreBeyond && obstacle_proto.Instance.FindById(building.p_id)?.mainbase_level > level));
        Assert.Equal(isMoreBeyond, town.Exists(static building => building.GetIsObstacleBuilding()));
        Assert.False(TaskManager.Instance.openOtherWnd(quest_proto.Instance.FindById(bush)!.jump_id, []));
        Assert.Contains(LanguageManager.Instance.getLanStr(why), FlyWordManager.Instance.SystemTips);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Claim_during_an_outage_is_paid_afterwards()
    {
        Open(TASK_TYPE.DAY_TASK);
        var gold = Gold;
        using var back = new ManualResetEventSlim();
        var outage = Servers.WhileDown(back.Wait);
        Tap(Rows<TaskCell>().First().Node.Child("bg/BtnNode"), 2);
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.TOP_DIALOG), "the message about the lost connection did not appear");
        back.Set();
        Finish(outage);
        Tap(PopWindowManager.Instance.getWndByname(WndNameDefine.TOP_DIALOG)!.Node.FindDescendant("BtnCancel")!);
        SpinUntil(() => Gold == gold + 5 && PopWindowManager.Instance.IsFullyOpen(RewardWindow), "the reward was not paid after the outage");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Side_task_pays_once_and_leaves_the_list()
    {
        Change(SampleTasks.Ask);
        Change(static role => role.Send(new step_quest_add_branch_s2c([.. role.State<Story>().SideTasks.Select(role.ToWire)])));
        SpinUntil(static () => TaskManager.Instance.getBranchTask().Count == 4, "the side tasks did not arrive");
        Open(TASK_TYPE.BRANCH);
        var gold = Gold;
        Tap(Rows<TaskCell>().First().Node.Child("bg/BtnNode"), 3);
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(RewardWindow), "nothing is shown");
        PopWindowManager.Instance.hide(RewardWindow, true);
        SpinUntil(() => Rows<TaskCell>().Length == 3, "the task stays");
        Assert.Equal(gold + 5, Gold);
        Assert.DoesNotContain(Servers.Lines.ToArray(), static line => line.Contains("refused"));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Heros_request_can_be_accepted_or_refused()
    {
        Change(static role => role.State<Wishes>().OpenWishes.Clear());
        Change(SampleTasks.Ask);
        Change(static role =>
        {
            foreach (var wish in role.State<Wishes>().OpenWishes)
                role.Send(new hero_time_quest_add_s2c(new hero_time_q(wish.Hero, wish.Task, (byte)(wish.IsAccepted ? 1 : 0), wish.Value, wish.Start, wish.Finish)));
        });
        SpinUntil(static () => TaskManager.Instance.getHeroTaskData().Count == 5, "the heroes' requests did not arrive");
        Open(TASK_TYPE.HEROTASK);
        // The first two rows are an overdue request and a completed one. Closes both of them.
        for (var left = 4; left >= 3; left--)
        {
            var finish = Rows<HeroTaskCell>().First().Node.Child("bg/CompleteNode/CompleteBtn");
            Tap(finish, 2);
            SpinUntil(() => TaskManager.Instance.getHeroTaskData().Count == left, "the request was not closed");
            Tap(finish);
            SpinUntil(() => Rows<HeroTaskCell>().Select(static row => row.GetDataId()).Distinct().Count() == left && TaskManager.Instance.getHeroTaskData().Count == left, "the row stays");
            // Quick clicks must not reach the next hero, whose row has moved up.
            Assert.Equal(left, TaskManager.Instance.getHeroTaskData().Count);
            World.Run(20);
        }
        var offered = TaskManager.Instance.getHeroTaskData().FindAll(static task => !task.p_accepttag);
        Assert.Equal(2, offered.Count);
        Tap(Row(offered[0]).Child("bg/BtnNode/AcceptBtn"), 2);
        SpinUntil(() => offered[0].p_accepttag, "the request was not accepted");
        Refuse(offered[1], "BtnCancel");
        Assert.Contains(offered[1], TaskManager.Instance.getHeroTaskData());
        Refuse(offered[1], "BtnOK");
        SpinUntil(() => TaskManager.Instance.getHeroTaskData().Count == 2, "the request was not refused");
        Assert.False(TaskManager.Instance.haveHeroTaskComplete());
        Assert.DoesNotContain(Servers.Lines.ToArray(), static line => line.Contains("refused"));
        Assert.Equal([], Errors);
    }

    /// <summary>Refusing costs trust, so the game asks first. Several clicks must open only one dialog.</summary>
    void Refuse(HeroTaskVo task, string answer)
    {
        Tap(Row(task).Child("bg/BtnNode/RefuseBtn"), 2);
        SpinUntil(static () => DialogManager.Instance.CommonDialog is not null, "the confirmation did not appear");
        World.Run(20);
        Tap(DialogManager.Instance.CommonDialog!.Node.Child($"actionnode/shownode/Bottom/{answer}"));
        World.Run(30);
        Assert.Null(DialogManager.Instance.CommonDialog);
    }

    static Node Row(HeroTaskVo task) => Rows<HeroTaskCell>().First(row => row.GetData() == task).Node;
}
