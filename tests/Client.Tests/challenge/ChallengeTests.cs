/*
 * Opens the mode window for a player of a chosen level and reads its entrance cards from top to
 * bottom. Server messages start and end temporary modes or bring in progress, and the tests then
 * check which cards, locks, countdowns and badges appear. The level has to be set before the
 * window opens, which Open takes care of.
 */
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Exploration;

/// <summary>Tests the window in which the player chooses a game mode.</summary>
public sealed class ChallengeTests : WindowFixture
{
    Node Open(int level)
    {
        Standing.At(level, [0]);
        Windows.open(WndNameDefine.CHALLENGE_ENTRANCE_WND);
        World.Run(40);
        Assert.Equal([], Errors);
        return Windows.getWndByname(WndNameDefine.CHALLENGE_ENTRANCE_WND)!.Node;
    }

    /// <summary>
    /// Leaves out inactive cells and sorts by height, so that index 0 is the top card.
    /// </summary>
    static ChallengeEntranceCell[] Cells(Node window) =>
        [.. window.GetAll<ChallengeEntranceCell>().Where(static cell => cell.Node.Active).OrderByDescending(static cell => cell.Node.LocalPosition.Y)];

    static string ListedIds(Node window) => string.Join(' ', Cells(window).Select(static cell => cell.GetDataId()));

    [Fact]
    public void Temporary_modes_are_listed_while_they_are_open()
    {
        var window = Open(30);
        Assert.StartsWith("1 2 3 6", ListedIds(window), StringComparison.Ordinal);
        Assert.All(Cells(window), static cell => Assert.False(cell.Node.Child("bg/timeLb").Active));
        var hub = window.Get<ChallengeEntranceWnd>()!;
        hub.SetChooseTab(1);
        Assert.Equal("4", ListedIds(window));
        // The 90 is the number of seconds until closing, shown as 00:01:30.
        GroupChallengeManager.Instance.recv_group_challenge_activity_start_s2c(new(1, 90, []));
        FlexibleManager.Instance.recv_flexible_ins_act_start_s2c(new(1, 7200, 101, []));
        // Choosing the tab again rebuilds the list with both new modes.
        hub.SetChooseTab(1);
        Assert.Equal(("4 7", "Closes in 00:01:30"), (ListedIds(window), Cells(window)[0].Node.Child("bg/timeLb").Get<UILabel>()!.Text));
        var card = Cells(window)[0].Node.Child("bg");
        // Y grows upwards, so a larger Bottom means that the description ends inside the card.
        Assert.True(UiRectangle.Around(card.Child("desLb")).Bottom > UiRectangle.Around(card).Bottom);
        LimitAdventureManager.Instance.recv_limit_adventure_start_s2c(new(1, 0, 7200, 0, 0, []));
        // This mode appears, and later disappears, without the tab being chosen again.
        Assert.Equal("4 7 8", ListedIds(window));
        LimitAdventureManager.Instance.recv_limit_adventure_end_s2c(new(0, 0));
        Assert.Equal("4 7", ListedIds(window));
        RunSeconds(33);
        // About 90 - 33 = 57 seconds are left. The last digit is ignored because frame timing can
        // shift it.
        Assert.StartsWith("Closes in 00:00:5", Cells(window)[0].Node.Child("bg/timeLb").Get<UILabel>()!.Text);
    }

    [Fact]
    public void Closed_mode_shows_when_it_opens()
    {
        var window = Open(9);
        Assert.Equal("False True True True", string.Join(' ', Cells(window).Take(4).Select(static cell => cell.Node.Child("bg/locknode").Active)));
        Hand.Click(Cells(window)[1].Node.Child("bg"));
        Assert.NotEmpty(FlyWordManager.Instance.SystemTips);
        // A click on a locked card only gives a message, and no other window opens.
        Assert.Equal([WndNameDefine.CHALLENGE_ENTRANCE_WND], Windows.OpenWindowNames);
    }

    [Fact]
    public void Badge_of_a_mode_is_shown_on_its_entrance_and_tab()
    {
        var window = Open(30);
        SallyManager.Instance.recv_sally_init_s2c(new sally_init_s2c([new(3, 101, [], [], [], 3, 0, 0, 0, [])]));
        // Badges are worked out here from the managers' current state, so this call has to follow
        // the message.
        ExploreManager.Instance.UpdateChangeEntranceTipShow();
        Assert.Equal([1], Cells(window).Where(static cell => cell.Node.Child("bg/tips").Active).Select(static cell => (int)cell.GetData()));
        Assert.Equal((true, true, false), (ExploreManager.Instance.GetChallengeEntranceTipShow(), ExploreManager.Instance.GetChallengeEntranceTipShowByBigType(1),
            ExploreManager.Instance.GetChallengeEntranceTipShowByBigType(2)));
    }
}
