using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Pass;

public sealed class PassTests : WindowFixture
{
    const byte Finished = (byte)TASK_STATE.UNRECEIVED, Going = (byte)TASK_STATE.UNFINISH, Claimed = (byte)TASK_STATE.HISTORY;
    const int TaskId = 810001;

    static LinkageManager Pass => LinkageManager.Instance;

    [Opens(WndNameDefine.LINKAGE_STAGE_WND)]
    static object?[] StageArguments() => [1];

    static void SetPass(ActivityOpenTag tag = ActivityOpenTag.OPEN, int level = 1, int score = 0, bool pass = false, int[]? taken = null, int[]? takenMore = null,
        linkage_q[]? tasks = null, params linkage_step_q[] story) =>
        Pass.recv_linkage_init_s2c(new((byte)tag, 90_000, level, score, (byte)(pass ? 1 : 0), taken ?? [], takenMore ?? [], tasks ?? [], story));

    static linkage_q Task(int index, byte state, int proto = TaskId) => new((byte)index, 0, proto, 0, state);

    static linkage_step_q Step(int number, params byte[] states) =>
        new((byte)number, 0, [.. states.Select((state, i) => Task(i + 1, state, 811_000 + number * 100 + i + 1))]);

    static int[] LevelsUpTo(int level) => [.. Enumerable.Range(1, level)];

    [Theory]
    [InlineData("100,200,300", 1, 50, 250, 3)]
    [InlineData("100,200,300", 1, 50, 249, 2)]
    [InlineData("100,200,300", 3, 0, 500, 4)]
    [InlineData("100,0", 1, 0, 100, 2)]
    public void Stamps_determine_the_reached_pass_level(string levels, int level, int score, int more, int reached)
    {
        LoadTable(linkage_level_proto.Instance, $"{{ {string.Join(',', levels.Split(',').Select(static (exp, i) => $"\"{i + 1}\": {{ \"exp\": {exp}, \"rewards\": [[], []] }}"))} }}");
        SetPass(level: level, score: score);
        Assert.Equal((reached, level, score), (Pass.CircuitScoreToLevel(more), Pass.getNowLevel(), Pass.GetScore()));
    }

    [Theory]
    [InlineData(4, false, 0, false)]
    [InlineData(3, false, 0, true)]
    [InlineData(4, true, 3, true)]
    [InlineData(4, true, 4, false)]
    public void Badge_of_the_pass_shows_unclaimed_rewards(int taken, bool pass, int takenMore, bool waits)
    {
        SetPass(level: 5, pass: pass, taken: LevelsUpTo(taken), takenMore: LevelsUpTo(takenMore));
        Assert.Equal(waits, Pass.getNewTips());
        SetPass(ActivityOpenTag.CLOSE, 5, tasks: [Task(1, Finished)]);
        Assert.False(Pass.getNewTips());
    }

    [Fact]
    public void Chapters_unlock_with_the_pass_level_and_give_rewards_after_reading()
    {
        SetPass(level: 3, story: [Step(1, Claimed, Claimed), Step(2, Finished)]);
        Assert.Equal([LINKAGE_COMICS_TYPE.COMPLETE, LINKAGE_COMICS_TYPE.CLOSE, LINKAGE_COMICS_TYPE.CLOSE], LevelsUpTo(3).Select(Pass.getStageType));
        Pass.recv_linkage_levelup_s2c(new(8));
        Assert.Equal([LINKAGE_COMICS_TYPE.HaveReward, LINKAGE_COMICS_TYPE.CLOSE], new[] { 2, 3 }.Select(Pass.getStageType));
        Pass.recv_linkage_add_step_quest_s2c(new(Step(3, Going, Finished)));
        Assert.Equal([2, 1], Pass.GetStagetasks(3).Select(static task => (int)task.index));
        Pass.recv_linkage_update_step_quest_s2c(new(Task(1, Claimed, 811_201)));
        Assert.Equal((2, 0.2f), (Pass.getCompleteCount(), Pass.getNowDayRewardRate()));
        Assert.Equal([8, 2], new[] { 15, 5 }.Select(static score => LinkageRules.Extra(0.5f, score)));
    }

    [Fact]
    public void Daily_tasks_end_with_slots_that_need_the_paid_pass()
    {
        SetPass(tasks: [Task(1, Claimed), Task(2, Going), Task(3, Finished)]);
        Assert.Equal([3, 1, 2, 4, 5], LinkDayPanel.getAllTaskData().Select(static task => (int)task.index));
        LinkDayPanel.getAllTaskData();
        Pass.recv_linkage_update_day_quest_s2c(new(Task(3, Claimed)));
        Assert.Equal(3, Pass.getData().p_dayTask.Count);
        Pass.recv_linkage_update_advanced_tag_s2c(new(1));
        Assert.Equal([1, 2, 3], LinkDayPanel.getAllTaskData().Select(static task => (int)task.index));
    }

    Node Open(string window = WndNameDefine.LINKAGE_INFO_WND, params object?[] list)
    {
        Windows.open(window, list);
        World.Run(60);
        return Windows.getWndByname(window)!.Node;
    }

    static LinkageInfoCell LevelCellOf(Node road, int level) =>
        road.GetAll<LinkageInfoCell>().Single(cell => cell.Node.Active && ((linkage_level_protoItem)cell.GetData()!).id == $"{level}");

    static string StateOf(Node track) => string.Join(',', new[] { "LockNode", "HistoryNode", "RewardNode" }.Where(name => track.Child(name).Active));

    [Fact]
    public void Before_its_start_the_pass_shows_only_the_road_and_sells_nothing()
    {
        SetPass(ActivityOpenTag.PRE);
        var road = Open();
        Assert.Equal([true, false, false], LevelsUpTo(3).Select(tab => road.Child($"LeftNode/{tab - 1}").Active));
        Assert.StartsWith("Begins in", road.Child("RightNode/NormalPanel/Residue/Label").Get<UILabel>()!.Text);
        Assert.Equal(("LockNode", "LockNode"), (StateOf(LevelCellOf(road, 1).Node.Child("NomarNode")), StateOf(LevelCellOf(road, 1).Node.Child("VipNode"))));
        Hand.Click(road.Child("RightNode/NormalPanel/StoreBtn"));
        Settle();
        Assert.False(Windows.isOpen(WndNameDefine.LINKAGE_INTEGRAL_WND));
        // The pass starts while its window is open.
        Pass.recv_linkage_act_start_s2c(new((byte)ActivityOpenTag.OPEN, 100, [Task(1, Finished)], [Step(1, Going)]));
        World.Run(30);
        Assert.Equal((true, "RewardNode"), (road.Child("LeftNode/2/complete").ActiveInHierarchy, StateOf(LevelCellOf(road, 1).Node.Child("NomarNode"))));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Paid_pass_unlocks_reached_rewards_and_the_end_closes_the_window()
    {
        SetPass(level: 3, taken: [2]);
        var road = Open();
        Assert.Equal(["HistoryNode|LockNode", "RewardNode|LockNode", "LockNode|LockNode"], States());
        Pass.recv_linkage_update_advanced_tag_s2c(new(1));
        Assert.Equal(["HistoryNode|RewardNode", "RewardNode|RewardNode", "LockNode|LockNode"], States());
        Pass.recv_linkage_add_recved_normal_level_s2c(new(3));
        Pass.recv_linkage_add_recved_advanced_levels_s2c(new([2]));
        Assert.Equal(["HistoryNode|HistoryNode", "HistoryNode|RewardNode", "LockNode|LockNode"], States());
        var offer = Open(WndNameDefine.LINKAGE_ADVANCE_WND, true);
        Assert.Equal((true, false), (offer.Child("HistoryNode").Active, offer.Child("BuyBtn").Active));
        Pass.recv_linkage_act_end_s2c(new(0, 0, 1, 0, 0, [], [], [], []));
        World.Run(30);
        Assert.Empty(Windows.OpenWindowNames);
        Assert.Empty(Errors);

        string[] States() =>
            [.. new[] { 2, 3, 4 }.Select(level => $"{StateOf(LevelCellOf(road, level).Node.Child("NomarNode"))}|{StateOf(LevelCellOf(road, level).Node.Child("VipNode"))}")];
    }

    /// <summary>
    /// The game asks whether to replace a task. While the question is open, the list may change, and a different task may get the same index.
    /// </summary>
    [Theory]
    [InlineData(TaskId, Going, "linkage_refresh_day_quest 1")]
    [InlineData(TaskId, Finished, "")]
    [InlineData(TaskId + 1, Going, "")]
    public void Only_the_task_named_in_the_question_is_changed(int task, byte state, string sent)
    {
        SetPass(tasks: [Task(1, Going)]);
        var road = Open();
        Hand.Click(road.Child("LeftNode/2"));
        World.Run(40);
        Hand.Click(road.GetAll<LinkageTaskCell>().Single(static cell => ((linkage_q)cell.GetData()!).protoid == TaskId).Node.Child("bg/NormalNode/ChangeBtn"));
        World.Run(40);
        Pass.recv_linkage_refresh_all_quests_s2c(new([Task(1, state, task)]));
        using var outbox = new Outbox();
        Hand.Click(Windows.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.Child("actionnode/shownode/Bottom/BtnOK"));
        Assert.Equal((sent, sent.Length > 0 ? 0 : 1), (outbox.Read(), FlyWordManager.Instance.SystemTips.Count()));
    }

    [Fact]
    public void Stamps_are_not_for_sale_at_the_last_pass_level()
    {
        SetPass(level: LinkageManager.MaxLevel);
        Hand.Click(Open().Child("RightNode/NormalPanel/StoreBtn"));
        Settle();
        Assert.Equal((false, "Every lamp is already lit"), (Windows.isOpen(WndNameDefine.LINKAGE_INTEGRAL_WND), FlyWordManager.Instance.SystemTips[^1]));
    }

    [Fact]
    public void Reward_of_the_last_pass_level_can_be_claimed()
    {
        SetPass(level: LinkageManager.MaxLevel);
        var road = Open();
        using var outbox = new Outbox();
        Hand.Click(LevelCellOf(road, LinkageManager.MaxLevel).Node.Child("NomarNode/RewardNode"));
        Assert.Equal($"linkage_recv_normal_level {LinkageManager.MaxLevel}", outbox.Read());
    }

    [Fact]
    public void Quick_clicks_on_tabs_show_only_the_panel_of_the_last_one()
    {
        SetPass(tasks: [Task(1, Going)], story: [Step(1, Going)]);
        var road = Open();
        foreach (var tab in (int[])[1, 2, 1, 0, 2]) Hand.Click(road.Child($"LeftNode/{tab}"));
        World.Run(40);
        Assert.Equal([nameof(LinkDayPanel)], road.Child("RightNode").Children.Where(static panel => panel.Active).Select(static panel => panel.Get<BaseWnd>()!.GetType().Name));
        Assert.Equal(3, road.Child("RightNode").Children.Count);
        Assert.Empty(Errors);
    }

    /// <summary>The comic has five images of one type, of which three fit on a page, and then two of a different type.</summary>
    [Fact]
    public void Comic_pages_end_when_full_or_when_the_next_picture_needs_another_layout()
    {
        LoadTable(linkage_comics_proto.Instance, """{ "1": { "maxcount": 3, "prefabsnames": "PageThree" }, "2": { "maxcount": 4, "prefabsnames": "PageFour" } }""");
        LoadTable(linkage_step_proto.Instance, $"{{ {string.Join(',', LevelsUpTo(7).Select(static step => $"\"{step}\": {{ \"comicstype\": {(step > 5 ? 2 : 1)}, \"openlevel\": 1, \"tasklist\": [], \"dayrate\": 0, \"stagenamestr\": \"\", \"comicsname\": \"\", \"comicsicon\": \"land_comicFirst\" }}"))} }}");
        SetPass(story: [Step(1, Claimed, Claimed, Going, Going, Going)]);
        var road = Open();
        Hand.Click(road.Child("LeftNode/1"));
        World.Run(40);
        var sheets = road.GetAll<QorGridList>().Single(static list => list.Node.GetAll<ComicsPanel>().Count > 0).getDatas().Cast<ComicsPanelData>();
        Assert.Equal(["1 2 3", "4 5", "6 7"], sheets.Select(static sheet => string.Join(' ', sheet.m_allCells.Select(static picture => picture.p_stage))));
        var first = road.GetAll<ComicsCell>().Single(static cell => ((ComicsCellData)cell.GetData()!).p_stage == 1).Node;
        Assert.Equal(("2/5", 0.4f), (first.Child("StateNode/UpdateNode/labelBg/numLb").Get<UILabel>()!.Text, first.Child("StateNode/UpdateNode/bg/icon").Get<UISprite>()!.FillAmount));
        Hand.Click(first);
        World.Run(30);
        Assert.True(Windows.isOpen(WndNameDefine.LINKAGE_STAGE_WND));
        Assert.Empty(Errors);
    }
}
