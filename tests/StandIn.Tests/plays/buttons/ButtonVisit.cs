using System.Numerics;
using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>A player who owns a lot looks behind every door, and comes back to where he was.</summary>
sealed class ButtonVisit(Servers servers, Doors doors) : ClientFixture(servers, Interface.Build, SampleLogin.Begin)
{
    const int Second = Clock.FramesPerSecond, Patience = 10 * Second, LongestWay = 8;

    static PopWindowManager Windows => PopWindowManager.Instance;

    static bool IsPlaying => Global.isSessionOpen && Global.gameState == GameState.GAMING;

    /// <summary>He stands in his town, whatever lies over it.</summary>
    static bool IsAtHome => IsPlaying && !BattleManager.Instance.IsInbattleScene && SceneManager.Instance.P_IsInMainCity && UICenterManager.Instance.p_mainWnd is not null;

    public void Walk()
    {
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city does not stand");
        Windows.hideAll();
        Settle();
        Explore("", []);
    }

    /// <summary>Touches all that is in a window, and what lies behind it.</summary>
    /// <param name="way">The buttons that lead there.</param>
    /// <returns>False when one has led away for good.</returns>
    bool Explore(string window, Button[] way)
    {
        var tried = new HashSet<string>();
        while (true)
        {
            if (Top != window && !Return(window, way))
            {
                if (way.Length > 0) doors.Lose(window, way[^1], $"{Top} stands there; the way was {string.Join(" > ", way.Select(static step => step.Name))}");
                return IsAtHome;
            }
            if (Button.Within(World).FirstOrDefault(button => button.Window == window && doors.IsWanted(button) && tried.Add(button.Name)) is not { } next) return true;
            doors.Begin(next);
            doors.End(next, Touch(next));
            if (!IsAtHome) return false;
            var top = Top;
            if (top.Length == 0 || top == window || way.Length >= LongestWay || !doors.Enter(top, next)) continue;
            if (!Explore(top, [.. way, next])) return false;
        }
    }

    static string Top => Windows.Showing.LastOrDefault(static name => name != WndNameDefine.GUIDE_WND_NAME && Windows.IsStanding(name) && Windows.getWndByname(name)!.Node.ActiveInHierarchy) ?? "";

    /// <summary>Goes back, or from home the same way once more.</summary>
    bool Return(string window, Button[] way)
    {
        for (var i = 0; i < LongestWay && Top.Length > 0 && Top != window; i++)
        {
            Windows.hide(Top, true);
            Settle();
        }
        if (Top == window) return true;
        Windows.hideAll();
        Settle();
        foreach (var step in way)
        {
            if (Button.Within(World).FirstOrDefault(button => button.Name == step.Name) is not { } door) return false;
            new Hand(World).Click(door.Node);
            Settle();
        }
        return Top == window;
    }

    /// <summary>What is wrong with a button; nothing when something came of the touch.</summary>
    string Touch(Button button)
    {
        Errors.Clear();
        var before = Sight();
        World.Run(Second + 2);
        var still = Sight();
        still.IntersectWith(before);
        // Clocks and figures move by themselves.
        var restless = Sight().Concat(before).Where(line => !still.Contains(line)).Select(PlaceOf).ToHashSet();
        var tips = FlyWordManager.Instance.SystemTips.Count;
        new Hand(World).Click(button.Node);
        World.Run(2);
        var isAsking = LoadingManager.Instance.Jobs.Any();
        Settle();
        if (Errors.Count > 0) return string.Join(" | ", Errors);
        if (isAsking || !IsAtHome || FlyWordManager.Instance.SystemTips.Count > tips) return "";
        var after = Sight();
        return after.Except(still).Concat(still.Except(after)).Any(line => !restless.Contains(PlaceOf(line))) ? "" : "nothing happens";
    }

    /// <summary>Everything that can be seen, line by line.</summary>
    static HashSet<string> Sight() =>
    [
        .. UIManager.Instance.uiRoot!.GetAll<UIWidget>().Where(static widget => widget.Node.ActiveInHierarchy).Select(static widget => $"{widget.Node.Path}\t{LookOf(widget)} {Rounded(widget.Node.Position)}"),
        $"camera\t{(CameraManager.MainCamera?.Node.Position is { } eye ? Rounded(eye) : "")}",
        $"clipboard\t{Clipboard.Text}",
    ];

    static string LookOf(UIWidget widget) => widget switch { UILabel label => label.Text, UISprite sprite => $"{sprite.SpriteName} {sprite.Color}", _ => "" };

    static string Rounded(Vector3 place) => $"{place.X:0},{place.Y:0}";

    static string PlaceOf(string line) => line[..line.IndexOf('\t')];

    /// <summary>Answers have come, and what opens stands.</summary>
    void Settle()
    {
        World.Run(Second);
        for (var frame = 0; frame < Patience && IsPlaying && LoadingManager.Instance.Jobs.Any(); frame++)
        {
            World.Step();
            SpinWait.SpinUntil(static () => !WebCall.IsAnyUnderWay, 100);
            Thread.Sleep(1);
        }
    }
}
