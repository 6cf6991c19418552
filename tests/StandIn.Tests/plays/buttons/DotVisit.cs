using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>Follows every red dot, starting on the main screen, and checks that it leads to something that the player can do.</summary>
sealed class DotVisit(Servers servers, Func<StandInHost, Action<Role>?, SampleLogin> login) : ClientFixture(servers, Client.Tests.Windows.Interface.Build, login)
{
    const int Second = Clock.FramesPerSecond, TimeoutFrames = 10 * Second, MaxPathLength = 5;

    const string Badge = "badge";

    static readonly string[] actionColours = ["_ember", "_leaf", "_tomato"];

    /// <summary>
    /// Normally, a red dot must lead to a window with a coloured button, which marks something that the player can do. These windows are accepted
    /// without such a button, since they show rewards or friends' calls for help.
    /// </summary>
    static readonly string[] acceptedWindows = [WndNameDefine.BOX_REWARD_SUCCESS_WND, WndNameDefine.ZOMBIE_FRIENDBOSS_WND];

    readonly HashSet<string> windows = [], clickedButtons = [];

    /// <summary>The window that each button has opened, by the button's name.</summary>
    readonly Dictionary<string, string> windowOf = [];

    /// <summary>The red dots that lead to nothing, each with the clicks that reach it.</summary>
    public List<string> BrokenDots { get; } = [];

    /// <summary>The red dots that lead to something the player can do, each with the clicks that reach it.</summary>
    public List<string> ValidDots { get; } = [];

    static PopWindowManager Windows => PopWindowManager.Instance;

    static string Top =>
        Windows.OpenWindowNames.LastOrDefault(static name => name != WndNameDefine.GUIDE_WND_NAME && Windows.IsFullyOpen(name) && Windows.getWndByname(name)!.Node.ActiveInHierarchy) ?? "";

    static bool IsAtHome =>
        Global.isSessionOpen && Global.gameState == GameState.GAMING && !BattleManager.Instance.IsInbattleScene && SceneManager.Instance.P_IsInMainCity;

    public void Walk()
    {
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");
        Settle();
        CheckWindow([]);
    }

    /// <summary>
    /// Clicks every button with a red dot in the current window, and does the same in each window that opens. On the main screen, also clicks the
    /// buttons without a dot, since there may be more dots in their windows.
    /// </summary>
    void CheckWindow(Button[] path)
    {
        if (!ReturnTo(path)) return;
        var here = Top;
        foreach (var door in ButtonsIn(here).Where(door => path.Length == 0 || HasDot(door.Node)).ToArray())
        {
            if (!clickedButtons.Add(door.Name) || !ReturnTo(path) || ButtonsIn(here).FirstOrDefault(button => button.Name == door.Name) is not { } found)
                continue;
            var isMarked = HasDot(found.Node);
            new Hand(World).Click(found.Node);
            Settle();
            if (!IsAtHome) return;
            if (isMarked) CheckDot(path, door);
            if (Top.Length > 0 && Top != here && path.Length < MaxPathLength && windows.Add(Top)) CheckWindow([.. path, door]);
        }
    }

    void CheckDot(Button[] path, Button door)
    {
        var found = TargetOf(door);
        // Waits up to a second, since a stamp animation may be shown before the reward.
        for (var wait = 0; wait < Second && found.Length == 0; wait++)
        {
            World.Step();
            found = TargetOf(door);
        }
        (found.Length > 0 ? ValidDots : BrokenDots).Add($"{string.Join(" > ", path.Append(door).Select(static step => step.Name))}: {(found.Length > 0 ? found : $"the red dot leads to nothing in {Top}")}");
    }

    static string TargetOf(Button door) => Top.Length == 0 ? "the town" : acceptedWindows.Contains(Top) ? Top : Find(door);

    /// <summary>
    /// Returns the path of something in the open window that justifies the red dot on the clicked button: a side task, a button that offers
    /// something, or a further dot. Dots on tabs do not count, since they only repeat the first dot.
    /// </summary>
    static string Find(Button door)
    {
        var tabs = door.Node.IsDestroyed ? null : door.Node.Parent;
        var window = Windows.getWndByname(Top)!.Node;
        if (window.GetAll<TaskCell>().FirstOrDefault(static row => row.Node.ActiveInHierarchy && row.GetData() is TaskVo { p_tasktype: TASK_TYPE.BRANCH }) is { } side)
            return side.Node.Path;
        return window.GetAll<UISprite>().FirstOrDefault(sprite => sprite.Node.ActiveInHierarchy && (HasActionColour(sprite) || sprite.SpriteName == Badge)
            && sprite.Node.GetInParents<BaseWndTitle>() is null && sprite.Node.GetInParents<BaseIconTab>() is null && !IsBelow(sprite.Node, tabs))?.Node.Path ?? "";
    }

    static bool IsBelow(Node node, Node? other) =>
        other is not null && other.Get<BaseWnd>() is null && (node == other || node.Parent is { } parent && IsBelow(parent, other));

    static IEnumerable<Button> ButtonsIn(string window) => Button.FindAll(World.Current, 0).Where(button => button.Window == window);

    /// <summary>Whether a button's colour marks it as a button for claiming, starting or helping.</summary>
    static bool HasActionColour(UISprite sprite) => sprite.SpriteName == "anniu_3"
        || sprite.SpriteName.StartsWith("bead_", StringComparison.Ordinal) && actionColours.Any(tone => sprite.SpriteName.EndsWith(tone, StringComparison.Ordinal));

    /// <summary>Whether a sprite is a visible red dot. Badges with a text do not count, since they explain themselves.</summary>
    static bool IsDot(UISprite sprite) => sprite.Node.ActiveInHierarchy && sprite.SpriteName == Badge && !sprite.Node.GetAll<UILabel>().Any();

    /// <summary>Whether the button has a red dot of its own. Dots on buttons inside this button do not count.</summary>
    static bool HasDot(Node button) => button.GetAll<UISprite>().Any(sprite => IsDot(sprite) && ButtonOf(sprite.Node) == button);

    static Node? ButtonOf(Node dot)
    {
        for (var node = dot.Parent; node is not null; node = node.Parent)
            if (node.Get<HitBox>() is not null) return node;
        return null;
    }

    /// <summary>Returns to a window by clicking the buttons that lead to it, starting on the main screen.</summary>
    bool ReturnTo(Button[] path)
    {
        if (path.Length > 0 && Top == Windows.OpenWindowNames.LastOrDefault() && windowOf.TryGetValue(path[^1].Name, out var there) && Top == there)
            return true;
        Windows.hideAll();
        Settle();
        foreach (var step in path)
        {
            if (ButtonsIn(Top).FirstOrDefault(button => button.Name == step.Name) is not { } door) return false;
            new Hand(World).Click(door.Node);
            Settle();
            windowOf[step.Name] = Top;
        }
        return IsAtHome;
    }

    void Settle()
    {
        for (var frame = 0; frame < Second || frame < TimeoutFrames && LoadingManager.Instance.ActiveTypes.Any(); frame++)
        {
            World.Step();
            SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 100);
            if (frame >= Second) Thread.Sleep(1);
        }
    }
}
