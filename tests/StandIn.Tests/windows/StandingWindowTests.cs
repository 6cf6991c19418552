using System.Text.RegularExpressions;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>A window that stands shows the same as one that has just been opened, whatever has changed meanwhile.</summary>
public sealed partial class StandingWindowTests : WindowWalk
{
    /// <summary>A title and a curtain that go again, and a game that runs.</summary>
    static readonly string[] passing = [WndNameDefine.SCENARIOTALK_WND_NAME, WndNameDefine.FALLMAN_WND, WndNameDefine.EXPLORE_FIN_WND];

    [Fact]
    public void A_window_that_stands_shows_what_a_new_one_would()
    {
        List<string> old = [];
        var windows = 0;
        foreach (var name in AllWindows().Except(passing))
        {
            if (Open(name) is not { } window) continue;
            windows++;
            var begun = ClocksOf(window);
            Live();
            if (Windows.getWndByname(name) != window) continue;
            var (standing, ended) = (Look(window), ClocksOf(window));
            if (Open(name) is not { } first) continue;
            var (look, clocks) = (Look(first), ClocksOf(first));
            if (Open(name) is not { } second) continue;
            // Only what every new window shows is missed: some show something else each time.
            old.AddRange(look.Intersect(Look(second)).Except(standing).Take(3).Select(line => $"{name} lacks {line}"));
            // A clock that each new window shows later than the one before is to run in an old one, too.
            old.AddRange(ClocksOf(second).Where(clock => clocks.TryGetValue(clock.Key, out var then) && then != clock.Value
                    && begun.TryGetValue(clock.Key, out var first) && ended.TryGetValue(clock.Key, out var last) && first == last)
                .Take(3).Select(clock => $"{name}: the clock {clock.Key} stands still at {begun[clock.Key]}"));
        }
        Assert.True(old.Count == 0, string.Join('\n', old));
        Assert.True(windows >= Expected, $"only {windows} windows were opened");
    }

    /// <summary>Some seconds in which the player earns, spends, and gets hurt elsewhere.</summary>
    void Live()
    {
        Servers.Clock.Ahead += TimeSpan.FromSeconds(10);
        Change(static role =>
        {
            role[RoleKey.Gold] += 1111;
            foreach (var resource in (int[])[ResourceTypeDefine.ALPHA, ResourceTypeDefine.BETA, ResourceTypeDefine.GAMMA, ResourceTypeDefine.PHYSICAL]) role.Give(resource, 7);
            foreach (var item in role.Bag.Items.Where(static item => item.Count > 2).ToArray()) role.Take(item, 1);
            foreach (var hero in role.Company.Heroes.Take(4).ToArray()) role.Change(hero, static each => each.Hurt += 5);
        });
        Global.httpClietnMgr.ForceHeartBeat();
        Run(60);
    }

    static HashSet<string> Look(BaseWnd window) => [.. Seen(window.Node).Select(static widget => $"{widget.Node.Path} {WordsOf(widget)}")];

    static string WordsOf(UIWidget widget) => widget switch
    {
        UILabel label => $"{WithoutClocks(label.Text)} {label.Color}",
        UISprite sprite => sprite.SpriteName,
        _ => "",
    };

    /// <summary>By where they stand; rows of a list have the same path, and then the first counts.</summary>
    static Dictionary<string, string> ClocksOf(BaseWnd window) =>
        Seen(window.Node).OfType<UILabel>().Where(static label => Seconds().IsMatch(label.Text))
            .DistinctBy(static label => label.Node.Path).ToDictionary(static label => label.Node.Path, static label => label.Text);

    [GeneratedRegex(@"\d:\d\d|\d ?s\b")]
    private static partial Regex Seconds();
}
