using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Activity;

/// <summary>Tests the carnival for new players on its second day.</summary>
public sealed class CarnivalTests : WindowFixture
{
    const int LongTimeLeft = 100_000, Claimable = 1, Open = 2, Claimed = 3;
    const int First = 800101, Prize = 800191, SecondPrize = 800192, TomorrowTask = 800301;

    static CarnivalManager Carnival => CarnivalManager.Instance;

    [Opens(WndNameDefine.CARNIVAL_TASK_WND)]
    static object?[] Tasks() => [Enumerable.Range(First, 5).Select(static id => new TaskVo(id)).ToList(), "Lamps", 1];

    static void SetDay(int day) => SettingManager.Instance.recv_role_update_days_after_create_s2c(new(day));

    static void Begin(int left = LongTimeLeft, byte card = 0, params (int Task, int State)[] tasks)
    {
        SetDay(2);
        Carnival.recv_novice_init_s2c(new(left, [.. tasks.Select(static task => new q(task.Task, 1, task.State, 0))], card));
    }

    [Theory]
    [InlineData(First, LongTimeLeft, 0, true)]
    [InlineData(Prize, LongTimeLeft, 0, true)]
    [InlineData(SecondPrize, LongTimeLeft, 0, false)]
    [InlineData(SecondPrize, LongTimeLeft, 2, false)]
    [InlineData(SecondPrize, LongTimeLeft, 1, true)]
    [InlineData(TomorrowTask, LongTimeLeft, 1, false)]
    [InlineData(First, 0, 1, false)]
    public void Badge_is_shown_only_for_claimable_rewards(int task, int left, byte card, bool isShown)
    {
        Standing.At(20, [0]);
        Begin(left, card, (task, Claimable));
        Assert.Equal(isShown, ActivityManager.Instance.GetOneActivityTipsShow((int)ActivityDefine.ActivityId.CARNIVAL));
    }

    [Fact]
    public void Badge_disappears_when_the_carnival_ends()
    {
        Begin(left: 5, tasks: (First, Claimable));
        Assert.True(Carnival.GetShowTip());
        RunSeconds(6);
        Assert.False(Carnival.GetShowTip());
    }

    [Fact]
    public void Carnival_is_open_until_the_end_of_its_last_day()
    {
        foreach (var (day, isOpen) in ((int, bool)[])[(1, true), (7, true), (8, false)])
        {
            SetDay(day);
            Assert.Equal(isOpen, Carnival.GetIsInActivity());
        }
    }

    CarnivalTaskWnd OpenTasks()
    {
        Begin(tasks: [(First, Claimable), (First + 1, Open)]);
        Carnival.OpenTaskInfo(1);
        World.Run(40);
        return (CarnivalTaskWnd)Windows.getWndByname(WndNameDefine.CARNIVAL_TASK_WND)!;
    }

    static void ReceiveReward(int task)
    {
        Carnival.recv_novice_update_s2c(new([new q(task, 1, Claimed, 0)]));
        Carnival.recv_novice_recv_suc_s2c(new(task, [new rw(ResourceTypeDefine.GOLD, 20, 0)]));
    }

    static bool ShowsRewards => Windows.isOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND);

    [Fact]
    public void Rewards_appear_after_the_stamp_animation()
    {
        var window = OpenTasks();
        ReceiveReward(First);
        World.Run(2);
        Assert.Equal((First, true, false), (Top(), window.Node.GetAll<CarnivalTaskCell>().Any(static row => row.IsStamping), ShowsRewards));
        World.Run(60);
        Assert.Equal((First + 1, false, true), (Top(), window.Node.GetAll<CarnivalTaskCell>().Any(static row => row.IsStamping), ShowsRewards));
        Assert.Equal([], Errors);

        int Top() => (int)window.Node.GetAll<CarnivalTaskCell>().MaxBy(static cell => cell.Node.LocalPosition.Y)!.GetDataId()!;
    }

    [Fact]
    public void Rewards_are_shown_even_if_the_task_list_is_closed()
    {
        OpenTasks();
        ReceiveReward(First);
        Windows.hide(WndNameDefine.CARNIVAL_TASK_WND, false);
        World.Run(2);
        Assert.True(ShowsRewards);
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        World.Run(60);
        Assert.False(ShowsRewards);
        ReceiveReward(First + 1);
        Assert.True(ShowsRewards);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Task_in_the_town_closes_all_carnival_windows()
    {
        Begin(tasks: [(First + 1, Claimed), (First + 2, Claimed), (First + 3, Claimed)]);
        foreach (var open in (Action[])[() => Windows.open(WndNameDefine.ACTIVITY_ENTRY_WND), () => Windows.open(WndNameDefine.CARNIVAL_INFO_WND), () => Carnival.OpenTaskInfo(1)])
        {
            open();
            World.Run(40);
        }
        var list = Windows.getWndByname(WndNameDefine.CARNIVAL_TASK_WND)!.Node;
        var row = list.GetAll<CarnivalTaskCell>().First(static cell => ((TaskVo)cell.GetData()!).p_jumpid == (int)TASK_JUMPTYPE.BUILDING);
        Hand.Click(row.Node.Child("bg/BtnNode"));
        World.Run(40);
        Assert.Empty(Windows.OpenWindowNames);
    }

    [Fact]
    public void Future_carnival_days_are_locked()
    {
        Begin(card: 1, tasks: [(TomorrowTask, Claimable), (800391, Claimable)]);
        Windows.open(WndNameDefine.CARNIVAL_INFO_WND);
        World.Run(40);
        var window = Windows.getWndByname(WndNameDefine.CARNIVAL_INFO_WND)!.Node;
        var tabs = window.Child("LeftTabNode/Tag").Children;
        Assert.Equal([false, false, true, true, true, true], tabs.Select(static tab => tab.Child("locksp").Active));
        Assert.DoesNotContain(tabs, static tab => tab.Child("tips").Active);
        Hand.Click(tabs[2]);
        using var outbox = new Outbox();
        foreach (var button in (string[])["NormalReward/RewarBtn", "AdvanceReward/RewarBtn", "TaskBtn"]) Hand.Click(window.Child($"InfoNode/{button}"));
        Assert.Equal(("", 3), (outbox.Read(), FlyWordManager.Instance.SystemTips.Count()));
        SetDay(3);
        Hand.Click(window.Child("InfoNode/NormalReward/RewarBtn"));
        Assert.Equal("novice_recv 800391", outbox.Read());
    }

    [Theory]
    [InlineData(Claimable, Claimed, 1)]
    [InlineData(Claimed, Claimable, 2)]
    [InlineData(Claimable, Claimable, 1)]
    [InlineData(Claimed, Open, 2)]
    [InlineData(Claimed, Claimed, 2)]
    public void Carnival_opens_at_a_day_with_claimable_rewards(int first, int second, int day)
    {
        Begin(tasks: [.. Enumerable.Range(First, 5).Select(task => (task, first)), .. Enumerable.Range(First + 100, 5).Select(task => (task, second)), (TomorrowTask, Claimable)]);
        Windows.open(WndNameDefine.CARNIVAL_INFO_WND);
        World.Run(40);
        var window = Windows.getWndByname(WndNameDefine.CARNIVAL_INFO_WND)!.Node;
        Assert.StartsWith($"Day {day}:", window.Child("InfoNode/TitledesLb").Get<UILabel>()!.Text, StringComparison.Ordinal);
        var all = window.Child("InfoNode/claimAllBtn");
        Assert.Equal(first == Claimable || second == Claimable, all.Active);
        if (!all.Active) return;
        using var outbox = new Outbox();
        Hand.Click(all);
        Assert.DoesNotContain($"{TomorrowTask}", outbox.Read(), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(-1, false)]
    public void Carnival_windows_close_at_midnight_when_it_has_ended(int left, bool staysOpen)
    {
        Begin(left);
        Windows.open(WndNameDefine.CARNIVAL_INFO_WND);
        Windows.open(WndNameDefine.CARNIVAL_BUY_WND);
        World.Run(40);
        Carnival.recv_novice_reinit_s2c(new(left, [], 0));
        SetDay(8);
        Assert.Equal((staysOpen, staysOpen), (Windows.isOpen(WndNameDefine.CARNIVAL_INFO_WND), Windows.isOpen(WndNameDefine.CARNIVAL_BUY_WND)));
    }
}
