using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Shared.ActivityDefine;

namespace Client.Tests.Activity;

/// <summary>Tests of the window that lists all activities. Simulated features replace the real ones.</summary>
public sealed class ActivityHubTests : WindowFixture
{
    readonly HashSet<ActivityId> running = [ActivityId.ACC_COST, ActivityId.LINKAGE], waiting = [];
    readonly List<ActivityId> opened = [];

    static ActivityManager Hub => ActivityManager.Instance;

    public ActivityHubTests()
    {
        foreach (var id in Enum.GetValues<ActivityId>())
            Hub.AddActivity(id, () => opened.Add(id), () => running.Contains(id), () => waiting.Contains(id), closesHub: id == ActivityId.LINKAGE);
    }

    Node Open(int level)
    {
        Standing.At(level, [0]);
        Windows.open(WndNameDefine.ACTIVITY_ENTRY_WND);
        World.Run(40);
        Assert.Equal([], Errors);
        return Windows.getWndByname(WndNameDefine.ACTIVITY_ENTRY_WND)!.Node;
    }

    static ActivityEntryCell[] Cells(Node window) =>
        [.. window.GetAll<ActivityEntryCell>().Where(static cell => cell.Node.Active).OrderBy(static cell => cell.Node.LocalPosition.X)];

    static ActivityId[] ListedActivities(Node window) => [.. Cells(window).Select(static cell => (ActivityId)(int)cell.GetDataId()!)];

    static bool HasDot(ActivityEntryCell cell) => cell.Node.Child("choosewd/tips").Active;

    [Fact]
    public void Running_activities_are_listed_in_order_with_their_badges()
    {
        var window = Open(20);
        Assert.Equal([ActivityId.LINKAGE, ActivityId.ACC_COST], ListedActivities(window));
        Assert.DoesNotContain(Cells(window), HasDot);
        waiting.Add(ActivityId.ACC_COST);
        Hub.UpdateActivityTips((int)ActivityId.ACC_COST);
        Assert.Equal([false, true], Cells(window).Select(HasDot));
        running.UnionWith([ActivityId.MONTH_SIGN, ActivityId.GROUPCHALLENGE]);
        running.Remove(ActivityId.ACC_COST);
        Windows.open(WndNameDefine.ACTIVITY_ENTRY_WND);
        Assert.Equal([ActivityId.MONTH_SIGN, ActivityId.LINKAGE], ListedActivities(window));
    }

    [Fact]
    public void Arrow_has_a_badge_for_activities_that_are_out_of_view()
    {
        running.UnionWith(Enum.GetValues<ActivityId>());
        var window = Open(20);
        var behind = window.Child("placetex/rightrowsp/tips");
        int[] ids = [.. activity_proto.Instance._table.Where(static row => row.show_type == (int)ActivityType.NORMAL).OrderBy(static row => row.order).Select(static row => row.Number)];
        foreach (var (index, isOut) in new[] { (1, false), (ids.Length - 1, true) })
        {
            waiting.Clear();
            waiting.Add((ActivityId)ids[index]);
            Hub.UpdateActivityTips(ids[index]);
            Assert.Equal(isOut, behind.Active);
        }
    }

    [Fact]
    public void Click_opens_running_activities_and_explains_closed_ones()
    {
        var level = activity_proto.Instance.FindById((int)ActivityId.LINKAGE)!.limittime;
        var window = Open(level - 1);
        running.Remove(ActivityId.ACC_COST);
        foreach (var cell in Cells(window)) Hand.Click(cell.Node.Child("choosewd"));
        Assert.Empty(opened);
        Assert.Equal((2, true), (FlyWordManager.Instance.SystemTips.Count(), Windows.isOpen(WndNameDefine.ACTIVITY_ENTRY_WND)));
        Standing.At(level, [0]);
        Hand.Click(Cells(window)[0].Node.Child("choosewd"));
        Assert.Equal([ActivityId.LINKAGE], opened);
        Assert.False(Windows.isOpen(WndNameDefine.ACTIVITY_ENTRY_WND));
    }

    [Fact]
    public void Hub_button_only_has_a_badge_for_activities_listed_in_the_hub()
    {
        Standing.At(20, [0]);
        UICenterManager.Instance.changeMainUI(1, null);
        UICenterManager.Instance.onCityPrepare(true);
        World.Run(40);
        var button = UICenterManager.Instance.GetMainUIActivityGuildArea((int)ActiveTopType.Active)!.Node;
        waiting.Add(ActivityId.GAMESHARE);
        Hub.UpdateActivityTips((int)ActivityId.GAMESHARE);
        Assert.False(button.Child("tips").Active);
        waiting.Add(ActivityId.MONTH_SIGN);
        Hub.UpdateActivityTips((int)ActivityId.MONTH_SIGN);
        Assert.True(button.Child("tips").Active);
        Hand.Click(button);
        World.Run(40);
        Assert.True(Windows.IsFullyOpen(WndNameDefine.ACTIVITY_ENTRY_WND));
    }

    [Fact]
    public void Locked_activity_names_its_level_and_has_no_badge()
    {
        var (id, level) = (ActivityId.SEVEN_CHECKIN, activity_proto.Instance.FindById((int)ActivityId.SEVEN_CHECKIN)!.limittime);
        running.Add(id);
        waiting.Add(id);
        Assert.Equal(($"Opens at level {level}", false), Poster(level - 1));
        Assert.Equal(("An egg for each of your first seven mornings", true), Poster(level));

        (string, bool) Poster(int playersLevel)
        {
            var cell = Cells(Open(playersLevel)).Single(cell => (int)cell.GetDataId()! == (int)id);
            return (cell.Node.Child("choosewd/desLb").Get<UILabel>()!.Text, HasDot(cell));
        }
    }
}
