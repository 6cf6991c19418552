using System.Text.RegularExpressions;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// A window that has been open for a while must show the same as a newly opened one, even if the game's data has changed since it was opened.
/// </summary>
public sealed partial class StandingWindowTests : WindowWalk
{
    /// <summary>
    /// Windows that the test leaves out, since their content changes by itself, such as a running minigame. GUILD_WIDGET_WND is left out because the
    /// server only sends its content once.
    /// </summary>
    static readonly string[] excludedWindows = [WndNameDefine.SCENARIOTALK_WND_NAME, WndNameDefine.FALLMAN_WND, WndNameDefine.EXPEDITION_FAIL_WND,
        WndNameDefine.EXPLORE_FIN_WND, WndNameDefine.BATTLE_RESULT_WND, WndNameDefine.GUILD_WIDGET_WND];

    /// <summary>
    /// Buttons whose results may differ between the window that stayed open and the new one. "maxSp" selects the highest number that is possible at
    /// the time of the click. "RandomBtn" chooses something random.
    /// </summary>
    static readonly string[] excludedButtons = ["maxSp", "RandomBtn"];

    /// <summary>Windows whose countdowns start again each time that the test opens them.</summary>
    static readonly string[] restartingCountdowns = [WndNameDefine.CHARGEFEEDBACK_WND, WndNameDefine.CHARGEONCEBACK_WND, WndNameDefine.ZOMBIE_BOSSCOMING_WND];

    [Fact]
    public void Long_open_window_looks_like_a_new_one()
    {
        List<string> old = [];
        foreach (var view in AllWindows().Except(excludedWindows).SelectMany(ViewsOf))
        {
            // Countdowns continue while the new window opens, so the price for skipping the time can fall just then. It hardly happens twice in a row.
            if (OldLinesOf(view).Length > 0) old.AddRange(OldLinesOf(view).Take(6));
        }
        Assert.True(old.Count == 0, string.Join('\n', old));
        Assert.True(opened.Count >= MinWindows, $"only {opened.Count} windows were opened");
    }

    /// <summary>Returns what a window does not show after it has been open for some seconds, although a new one does.</summary>
    string[] OldLinesOf(View view)
    {
        var name = view.Window;
        Servers.Clock.Resume();
        // Skips the minigame, since its board is random.
        if (excludedButtons.Any(button => view.Button.EndsWith(button, StringComparison.Ordinal)) || Open(view) is not { } window || window is RoadGameWnd)
            return [];
        opened.Add(name);
        var begun = ClocksOf(window);
        PlaySeconds();
        if (Windows.getWndByname(name) != window) return [];
        // Stops the clock. Otherwise, something that progresses automatically, such as a hunt, would be further advanced in the new window than in
        // the old one.
        Servers.Clock.Stop();
        var standing = DescribeWindow(window);
        var resting = StoppedClocks(window, begun);
        if (Open(view) is not { } first) return [];
        string[] missing = [.. DescribeWindow(first).Except(standing)];
        string[] stopped = restartingCountdowns.Contains(name) ? [] : [.. ClocksOf(first).Where(clock => resting.Contains(clock.Key) && begun[clock.Key] != clock.Value).Select(static clock => clock.Key)];
        // Some windows look different each time they are opened. A line that the old window lacks is therefore only reported if every newly opened
        // window shows this line.
        for (var attempt = 0; attempt < 3 && missing.Length + stopped.Length > 0; attempt++)
        {
            var next = Open(view);
            missing = next is null ? [] : [.. missing.Intersect(DescribeWindow(next))];
            stopped = next is null ? [] : [.. stopped.Where(clock => ClocksOf(next).GetValueOrDefault(clock) != begun[clock])];
        }
        return
        [
            .. missing.Select(line => $"{view} was not updated and lacks {line}"),
            .. stopped.Select(clock => $"{view}: the clock {clock} has stopped at {begun[clock]}"),
        ];
    }

    /// <summary>
    /// Returns the clocks (texts with a time) that have not changed, except those known to show a fixed time. Checks twice, since a clock that the
    /// server has set back may show the same text again by chance.
    /// </summary>
    HashSet<string> StoppedClocks(BaseWnd window, Dictionary<string, string> begun)
    {
        HashSet<string> resting = [.. begun.Keys.Except(times)];
        for (var attempt = 0; attempt < 2 && resting.Count > 0; attempt++)
        {
            if (attempt > 0)
            {
                // Waits in real time, since some clocks use the device's time, which is slower than the game in this test.
                Thread.Sleep(1000);
                Run(45);
            }
            var now = ClocksOf(window);
            resting.RemoveWhere(clock => now.GetValueOrDefault(clock) != begun[clock]);
        }
        times.UnionWith(resting);
        return resting;
    }

    readonly HashSet<string> opened = [];
    int days;

    /// <summary>Labels that show a fixed time instead of a running clock. They are remembered, since several views can contain them.</summary>
    readonly HashSet<string> times = [];

    /// <summary>Lets some seconds pass in which the player earns and spends, and heroes are wounded.</summary>
    void PlaySeconds()
    {
        var isEven = days++ % 2 == 1;
        Servers.Clock.Ahead += TimeSpan.FromSeconds(10);
        Change(role =>
        {
            role[RoleKey.Gold] += 1111;
            foreach (var resource in (int[])[ResourceTypeDefine.ALPHA, ResourceTypeDefine.BETA, ResourceTypeDefine.GAMMA, ResourceTypeDefine.PHYSICAL])
                role.Give(resource, 7);
            // Adds and removes items in turn, so that enough are left for the last windows.
            foreach (var item in role.Bag.Items.Where(static item => item.Count > 1 && !item.IsWorn).ToArray())
                role.Change(item, each => each.Count += isEven ? 1 : -1);
            foreach (var hero in role.Company.Heroes.Take(4).ToArray()) role.Change(hero, static each => each.LostHealth += 5);
        });
        Global.httpClietnMgr.ForceHeartBeat();
        Run(60);
    }

    /// <summary>
    /// The text of each clock, by the clock's path. The rows of a list have the same path, so only the clock in the first row is included.
    /// </summary>
    static Dictionary<string, string> ClocksOf(BaseWnd window) =>
        VisibleWidgets(window.Node).OfType<UILabel>().Where(static label => Seconds().IsMatch(label.Text))
            .DistinctBy(static label => label.Node.Path).ToDictionary(static label => label.Node.Path, static label => label.Text);

    [GeneratedRegex(@"\d:\d\d|\d ?s\b")]
    private static partial Regex Seconds();
}
