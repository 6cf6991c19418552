using System.Text.RegularExpressions;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>Opens all windows of the game for a player with progress in all features.</summary>
public abstract partial class WindowWalk : ClientFixture
{
    protected WindowWalk() : this(Client.Tests.Windows.Interface.Build, EveryButtonTests.PrepareExperiencedPlayer) { }

    protected WindowWalk(Action prepare, Action<Role> live) : base(prepare, (host, _) => SampleLogin.Begin(host, live)) { }

    protected WindowWalk(Servers servers, Action prepare, Action<Role> live) : base(servers, prepare, (host, _) => SampleLogin.Begin(host, live)) { }

    /// <summary>Fewer windows would mean that the test itself got stuck.</summary>
    protected const int MinWindows = 225;

    const int TimeoutFrames = 30 * Clock.FramesPerSecond;

    /// <summary>Windows with buttons that lead out of the game.</summary>
    protected static readonly string[] ExitWindows = [WndNameDefine.SETTING_WND];

    /// <summary>A window that starts a battle of its own, in which the windows after it would open, too.</summary>
    const string BattleStarter = WndNameDefine.BATTLE_ASSISTANT_TARGET_WND;

    /// <summary>Windows that need an argument to open.</summary>
    static readonly Dictionary<string, string> arguments = new() { [WndNameDefine.LINKAGE_INFO_WND] = "2" };

    protected static PopWindowManager Windows => PopWindowManager.Instance;

    protected IEnumerable<string> AllWindows()
    {
        WaitForTown();
        return Windows.Names.Except([.. Client.Tests.Windows.Interface.EntryWindows, BattleStarter]).Order().ToArray();
    }

    protected void WaitForTown() => SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    /// <summary>Closes all windows and opens the given one. Returns null if the window has nothing to show to this player.</summary>
    protected BaseWnd? Open(string name)
    {
        for (var i = 0; i < 3; i++)
        {
            Windows.hideAll();
            Run(8);
        }
        RandomClicker.CloseTips(World);
        if (WindowSetups.Of(name) is not { } trial) return null;
        try
        {
            trial.Open(Servers.Host, name, arguments.GetValueOrDefault(name, ""));
        }
        catch (Exception fault) when (fault is Refusal or InvalidDataException or InvalidOperationException)
        {
            return null;
        }
        // Fetches the changes, since some setups change the player on the server.
        Global.httpClietnMgr.ForceHeartBeat();
        for (var frame = 0; frame < 60 && !trial.Advance(name, "") && Windows.getWndByname(name) is null; frame++) Run(1);
        Run(50);
        return Windows.getWndByname(name);
    }

    /// <summary>Clicks the first buttons of a window, except those that close it.</summary>
    protected void TouchButtons(string window, int count)
    {
        foreach (var button in ButtonsOf(window).Where(static button => !button.Name.Contains("close", StringComparison.OrdinalIgnoreCase)).Take(count).ToArray())
        {
            // Stops when the game asks whether to quit, since this question covers the window.
            if (DialogManager.Instance.TopDialog is not null) break;
            if (button.Node is { IsDestroyed: false, ActiveInHierarchy: true }) new Hand(World).Click(button.Node);
            Run(12);
        }
    }

    /// <summary>
    /// Waits until the player can act again, and answers all questions so that the game continues. Returns false if the player remains stuck.
    /// </summary>
    protected bool WaitUntilFree()
    {
        for (var frame = 1; frame <= TimeoutFrames; frame++)
        {
            Run(1);
            if (Global.gameState != GameState.GAMING) return false;
            var question = DialogManager.Instance.TopDialog;
            if (question is null && !LoadingManager.Instance.ActiveTypes.Any() && !NetWorkManager.Instance.IsWaiting) return true;
            if (question is null || frame % Clock.FramesPerSecond > 0) continue;
            string[] answers = ["BtnCancel", "BtnMid"];
            var yes = answers.Select(answer => question.Node.Find($"actionnode/shownode/Bottom/{answer}")).FirstOrDefault(static button => button is { ActiveInHierarchy: true });
            if (yes is not null) new Hand(World).Click(yes);
        }
        return false;
    }

    protected void Run(int frames)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            World.Step();
            // Waits until no response is pending. The time limit is long enough even for a busy machine.
            SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 2000);
        }
    }

    protected static IEnumerable<UIWidget> VisibleWidgets(Node node) => node.GetAll<UIWidget>().Where(static widget => widget.Node.ActiveInHierarchy);

    protected static HashSet<string> DescribeWindow(BaseWnd window) =>
        [.. VisibleWidgets(window.Node).Select(static widget => $"{widget.Node.Path} {DescribeWidget(widget)}")];

    protected static string DescribeWidget(UIWidget widget) => widget switch
    {
        UILabel label => $"{WithoutClocks(label.Text)} {ColourCode(label.Color)}",
        UISprite sprite => $"{sprite.SpriteName} {ColourCode(sprite.Color)}",
        _ => "",
    };

    /// <summary>Leaves out the transparency, since many parts fade in.</summary>
    static string ColourCode(Color colour) => $"{colour}"[..6];

    protected static string WithoutClocks(string text) => Clocks().Replace(text, "");

    [GeneratedRegex(@"\d+(:\d\d)+|(\d+ ?(s|min|h|d)\b ?)+")]
    protected static partial Regex Clocks();
}
