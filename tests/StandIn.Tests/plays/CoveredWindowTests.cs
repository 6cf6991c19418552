using System.Text.RegularExpressions;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Opens each full-screen window, and covers it with a different one before it is fully open. After the second window has closed, the first one must
/// look as usual. Run with "--long".
/// </summary>
public sealed partial class CoveredWindowTests() : ClientFixture(Client.Tests.Windows.Interface.Build, static (host, _) => SampleLogin.Begin(host, EveryButtonTests.PrepareExperiencedPlayer))
{
    const int Second = Clock.FramesPerSecond, MinWindows = 40;
    const float MinVisibleAlpha = 0.02f;

    static readonly int[] checkedFrames = [1, 5, 10, 18];

    /// <summary>
    /// Windows that are left out because their contents change all the time. AUTO_BENEFIT_WND shows boats that keep arriving and leaving.
    /// </summary>
    static readonly string[] changingWindows = [WndNameDefine.AUTO_BENEFIT_WND];

    static PopWindowManager Windows => PopWindowManager.Instance;

    [Fact(Explicit = true)]
    public void Covered_window_looks_as_usual_afterwards()
    {
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");
        string[] names = [.. Windows.Names.Except(Client.Tests.Windows.Interface.EntryWindows).Except(changingWindows).Where(WndNameDefine.WNDS_FULL_SCREEN.Contains).Order()];
        List<string> changed = [];
        var count = 0;
        foreach (var name in names)
        {
            // Skips windows that cannot open here: some only open during a fight or an exploration, and some need arguments.
            var before = Errors.Count;
            if (!Open(name))
            {
                Errors.RemoveRange(before, Errors.Count - before);
                continue;
            }
            count++;
            Run(4 * Second);
            var usual = DescribeWindow(name);
            Run(2 * Second);
            // Compares only parts that do not change automatically.
            var unchanged = usual.Intersect(DescribeWindow(name)).ToArray();
            foreach (var moment in checkedFrames)
            {
                if (!Open(name)) break;
                Run(moment);
                Cover(name == WndNameDefine.MALL_WND ? WndNameDefine.FRIEND_WND : WndNameDefine.MALL_WND);
                changed.AddRange(unchanged.Except(DescribeWindow(name)).Take(3).Select(line => $"{name}, covered after {moment} frames, no longer shows {line}"));
            }
        }
        Assert.True(changed.Count == 0, string.Join('\n', changed));
        Assert.Equal([], Errors);
        Assert.True(count >= MinWindows, $"only {count} windows open");
    }

    bool Open(string name)
    {
        for (var i = 0; i < 3; i++)
        {
            Windows.hideAll();
            Run(Second / 2);
        }
        var trial = WindowSetups.Of(name)!;
        trial.Open(Servers.Host, name, "");
        for (var frame = 0; frame < 5 * Second && Windows.getWndByname(name) is null; frame++) Run(1);
        return Windows.getWndByname(name) is not null;
    }

    void Cover(string other)
    {
        Windows.open(other);
        Run(Second);
        Windows.hide(other, false);
        Run(4 * Second);
    }

    void Run(int frames)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            World.Step();
            SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 100);
        }
    }

    /// <summary>Describes all visible parts of a window. Replaces all digits, since timers change them.</summary>
    static HashSet<string> DescribeWindow(string name) =>
        [.. Windows.getWndByname(name)?.Node.GetAll<UIWidget>().Where(static widget => widget.Node.ActiveInHierarchy && AlphaOf(widget.Node) > MinVisibleAlpha).Select(DescribeWidget) ?? []];

    static string DescribeWidget(UIWidget widget)
    {
        var appearance = widget switch { UILabel label => Number().Replace(label.Text, "0"), UISprite sprite => $"{sprite.SpriteName} {sprite.Color}", _ => "" };
        return $"{widget.Node.Path} {appearance} at {widget.Node.Position.X:0},{widget.Node.Position.Y:0}, {AlphaOf(widget.Node):0.0}";
    }

    static float AlphaOf(Node? node)
    {
        var alpha = 1f;
        for (; node is not null; node = node.Parent) alpha *= node.Get<UIRect>()?.Alpha ?? 1;
        return alpha;
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Number();
}
