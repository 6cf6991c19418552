using Client.Tests.Windows;
using Engine;
using static Shared.TASK_STATE;

namespace Client.Tests.Tasks;

public sealed class TaskListTests : WindowFixture
{
    static readonly int[] days = [200001, 200002, 200003, 200004, 200005, 200006, 200007];
    const int WeeklyTask = 300003, PowerTask = 800002;

    static TaskManager Tasks => TaskManager.Instance;

    static q Task(int id, TASK_STATE state = UNFINISH, int value = 0) => new(id, value, (int)state, 0);

    StageTaskWnd Open(TASK_TYPE tab)
    {
        Tasks.recv_quest_init_s2c(new quest_init_s2c([.. days.Select(static id => Task(id)), Task(WeeklyTask)], []));
        Assert.True(Windows.open(WndNameDefine.STAGETASK_WND, [(int)tab]));
        Settle();
        return Assert.IsType<StageTaskWnd>(Windows.getWndByname(WndNameDefine.STAGETASK_WND));
    }

    static int[] VisibleTaskIds(BaseWnd window) =>
        [.. window.Node.GetAll<TaskRowCell>().Where(static cell => cell.Node.ActiveInHierarchy).OrderBy(static cell => cell.index).Select(static cell => (int)cell.GetDataId()!)];

    static string[] TabTitles(BaseWnd window) => [.. window.Node.GetAll<BaseIconTab>().Single().titlestr];

    [Fact]
    public void Task_list_keeps_its_scroll_position_when_tasks_change()
    {
        var window = Open(TASK_TYPE.DAY_TASK);
        var list = window.Node.Child("TaskContent/Node");
        list.Get<QorGridList>()!.DirectToIndex(3);
        var (position, first) = (list.LocalPosition, VisibleTaskIds(window)[0]);
        Assert.NotEqual(days[0], first);

        Tasks.recv_quest_update_s2c(new quest_update_s2c([Task(WeeklyTask, UNFINISH, 1)]));
        Tasks.recv_quest_add_data_s2c(new quest_add_data_s2c([Task(300004)]));
        Settle();
        Assert.Equal((position, first), (list.LocalPosition, VisibleTaskIds(window)[0]));
        Assert.DoesNotContain(300004, VisibleTaskIds(window));
    }

    [Fact]
    public void Progress_is_red_until_the_task_is_done()
    {
        var window = Open(TASK_TYPE.DAY_TASK);
        Tasks.recv_quest_update_s2c(new quest_update_s2c([Task(days[2], UNRECEIVED, 3)]));
        Settle();
        var rows = window.Node.GetAll<NamedTaskCell>().Where(static cell => cell.Node.ActiveInHierarchy)
            .ToDictionary(static cell => (int)cell.GetDataId()!, static cell => cell.Node.Child("bg/Comlete/Label").Get<UILabel>()!.Color);
        Assert.Equal((ColorDefine.NORMAL_ORANGE, ColorDefine.NORMAL_RED), (rows[days[2]], rows[days[0]]));
    }

    [Fact]
    public void Click_on_a_reward_shows_its_name()
    {
        var row = Open(TASK_TYPE.DAY_TASK).Node.GetAll<NamedTaskCell>().First(static cell => cell.Node.ActiveInHierarchy);
        new Hand(World).Click(row.Node.Child("bg/Rewardnode/1"));
        Settle();
        Assert.Equal("Experience", TipsManager.Instance.GetItemTips()?.Node.Child("bg/NameLb").Get<UILabel>()!.Text);
    }

    [Fact]
    public void Claimed_task_slides_out_before_the_others_move_up()
    {
        var window = Open(TASK_TYPE.DAY_TASK);
        Tasks.recv_quest_delete_data_s2c(new quest_delete_data_s2c([days[0]]));
        Tasks.recv_quest_update_s2c(new quest_update_s2c([Task(days[2], UNRECEIVED, 3)]));
        RunSeconds(0.2);
        Assert.Equal(days[0], VisibleTaskIds(window)[0]);
        Settle();
        Assert.Equal([days[2], days[1], days[3]], VisibleTaskIds(window)[..3]);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Claimed_task_does_not_reappear_when_the_player_scrolls()
    {
        var window = Open(TASK_TYPE.DAY_TASK);
        var list = window.Node.Child("TaskContent/Node").Get<QorGridList>()!;
        Tasks.recv_quest_delete_data_s2c(new quest_delete_data_s2c([days[0]]));
        RunSeconds(0.2);
        list.DirectToIndex(4);
        Settle();
        list.DirectToIndex(1);
        Settle();
        Assert.Equal(days[1], VisibleTaskIds(window)[0]);
    }

    [Fact]
    public void Open_task_list_shows_the_new_days_tasks()
    {
        var window = Open(TASK_TYPE.DAY_TASK);
        Tasks.recv_quest_update_s2c(new quest_update_s2c([Task(days[3], UNRECEIVED, 3)]));
        Settle();
        Assert.Equal(days[3], VisibleTaskIds(window)[0]);
        Tasks.recv_quest_delete_data_s2c(new quest_delete_data_s2c(days));
        Tasks.recv_quest_add_data_s2c(new quest_add_data_s2c([.. days.Select(static id => Task(id))]));
        Settle();
        Assert.Equal(days[..4], VisibleTaskIds(window)[..4]);
        var shown = window.Node.GetAll<TaskRowCell>().Where(static cell => cell.Node.ActiveInHierarchy).Select(static cell => (TaskVo)cell.GetData()!);
        Assert.All(shown, static task => Assert.Same(Tasks.GetTaskDataByProtoId(task.p_protoid), task));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Event_tab_appears_and_disappears_without_changing_the_open_tab()
    {
        var window = Open(TASK_TYPE.WEEK_TASK);
        Tasks.recv_special_action_act_start_s2c(new special_action_act_start_s2c(1, 3600, [Task(PowerTask, UNRECEIVED)]));
        Settle();
        Assert.Contains("TASK_TAB_3", TabTitles(window));
        Assert.Equal([WeeklyTask], VisibleTaskIds(window));

        Windows.open(WndNameDefine.STAGETASK_WND, [(int)TASK_TYPE.ACTIVITY]);
        Settle();
        Assert.Equal([PowerTask], VisibleTaskIds(window));
        Tasks.recv_special_action_update_s2c(new special_action_update_s2c([Task(PowerTask, HISTORY), Task(800003)]));
        Settle();
        Assert.Equal([PowerTask, 800003], VisibleTaskIds(window));
        Tasks.recv_special_action_act_end_s2c(new special_action_act_end_s2c());
        Settle();
        Assert.DoesNotContain("TASK_TAB_3", TabTitles(window));
        Assert.Equal(days[0], VisibleTaskIds(window)[0]);
        Assert.Equal([], Errors);
    }

    [Theory]
    [InlineData(100, 40, "00:01:00 left")]
    [InlineData(100, 140, "00:00:00 left")]
    public void Remaining_time_of_the_fair_counts_down(int left, int passed, string shown)
    {
        Tell(1_000_000);
        Tasks.recv_special_action_init_s2c(new special_action_init_s2c(1, left, [Task(PowerTask)]));
        Tell(1_000_000 + passed);
        Assert.Equal(shown, Tasks.getActiveTaskTime());

        static void Tell(int time) => ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c(time, 8, 2026, 52));
    }

    [Fact]
    public void Negative_remaining_time_is_shown_as_zero()
    {
        Tasks.recv_special_action_init_s2c(new special_action_init_s2c(0, -5, [Task(PowerTask)]));
        Assert.Equal((false, "00:00:00 left"), (Tasks.haveActivityTask(), Tasks.getActiveTaskTime()));
    }
}
