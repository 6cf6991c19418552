using System.Text.RegularExpressions;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>A window that stands shows the same as one that has just been opened, whatever has changed meanwhile.</summary>
public sealed partial class StandingWindowTests : WindowWalk
{
    /// <summary>A title and a curtain that go again, a game that runs, and another guild, of which one hears once.</summary>
    static readonly string[] passing = [WndNameDefine.SCENARIOTALK_WND_NAME, WndNameDefine.FALLMAN_WND, WndNameDefine.EXPLORE_FIN_WND, WndNameDefine.GUILD_WIDGET_WND];

    /// <summary>All of something is a number once the player has chosen it, and what chance has chosen is something else the next time.</summary>
    static readonly string[] unlike = ["maxSp", "RandomBtn"];

    /// <summary>What they tell of begins anew each time that they are opened here, and so ends later.</summary>
    static readonly string[] anew = [WndNameDefine.CHARGEFEEDBACK_WND, WndNameDefine.ZOMBIE_BOSSCOMING_WND];

    [Fact]
    public void A_window_that_stands_shows_what_a_new_one_would()
    {
        List<string> old = [];
        var windows = 0;
        foreach (var view in AllWindows().Except(passing).SelectMany(ViewsOf))
        {
            var name = view.Window;
            Servers.Clock.GoOn();
            // Chance lays the board of a game anew.
            if (unlike.Any(button => view.Button.EndsWith(button, StringComparison.Ordinal)) || Open(view) is not { } window || window is RoadGameWnd) continue;
            if (view.Button.Length == 0) windows++;
            var begun = ClocksOf(window);
            Live();
            if (Windows.getWndByname(name) != window) continue;
            // What goes on by itself, as a hunt does, would be further in the next window.
            Servers.Clock.Stop();
            var standing = Look(window);
            var resting = Resting(window, begun);
            if (Open(view) is not { } first) continue;
            string[] missing = [.. Look(first).Except(standing)];
            string[] still = anew.Contains(name) ? [] : [.. ClocksOf(first).Where(clock => resting.Contains(clock.Key) && begun[clock.Key] != clock.Value).Select(static clock => clock.Key)];
            // Some show something else each time. Only what every new window shows is missed.
            for (var look = 0; look < 3 && missing.Length + still.Length > 0; look++)
            {
                var next = Open(view);
                missing = next is null ? [] : [.. missing.Intersect(Look(next))];
                still = next is null ? [] : [.. still.Where(clock => ClocksOf(next).GetValueOrDefault(clock) != begun[clock])];
            }
            old.AddRange(missing.Take(3).Select(line => $"{view} lacks {line}"));
            old.AddRange(still.Take(3).Select(clock => $"{view}: the clock {clock} stands still at {begun[clock]}"));
        }
        Assert.True(old.Count == 0, string.Join('\n', old));
        Assert.True(windows >= Expected, $"only {windows} windows were opened");
    }

    /// <summary>The clocks that show what they showed at first. Many only name a time; and one that the servers have set back may show the same by chance, but not twice.</summary>
    HashSet<string> Resting(BaseWnd window, Dictionary<string, string> begun)
    {
        HashSet<string> resting = [.. begun.Keys.Except(times)];
        for (var look = 0; look < 2 && resting.Count > 0; look++)
        {
            if (look > 0)
            {
                // Some go by the device's clock, which the game outruns here.
                Thread.Sleep(1000);
                Run(45);
            }
            var now = ClocksOf(window);
            resting.RemoveWhere(clock => now.GetValueOrDefault(clock) != begun[clock]);
        }
        times.UnionWith(resting);
        return resting;
    }

    int days;

    /// <summary>The clocks that have been found at rest: other views have them, too.</summary>
    readonly HashSet<string> times = [];

    /// <summary>Some seconds in which the player earns, spends, and gets hurt elsewhere.</summary>
    void Live()
    {
        var isEven = days++ % 2 == 1;
        Servers.Clock.Ahead += TimeSpan.FromSeconds(10);
        Change(role =>
        {
            role[RoleKey.Gold] += 1111;
            foreach (var resource in (int[])[ResourceTypeDefine.ALPHA, ResourceTypeDefine.BETA, ResourceTypeDefine.GAMMA, ResourceTypeDefine.PHYSICAL]) role.Give(resource, 7);
            // To and fro, or little would be left for the last windows.
            foreach (var item in role.Bag.Items.Where(static item => item.Count > 1 && !item.IsWorn).ToArray()) role.Change(item, each => each.Count += isEven ? 1 : -1);
            foreach (var hero in role.Company.Heroes.Take(4).ToArray()) role.Change(hero, static each => each.Hurt += 5);
        });
        Global.httpClietnMgr.ForceHeartBeat();
        Run(60);
    }

    /// <summary>By where they stand; rows of a list have the same path, and then the first counts.</summary>
    static Dictionary<string, string> ClocksOf(BaseWnd window) =>
        Seen(window.Node).OfType<UILabel>().Where(static label => Seconds().IsMatch(label.Text))
            .DistinctBy(static label => label.Node.Path).ToDictionary(static label => label.Node.Path, static label => label.Text);

    [GeneratedRegex(@"\d:\d\d|\d ?s\b")]
    private static partial Regex Seconds();
}
