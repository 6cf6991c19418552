using System.Globalization;
using Client;
using Engine;
using Renderer;

namespace App;

/// <summary>
/// Plays the game as described in a script, with touches and typed text. Prints how long it took to reach each window or scene.
/// The script can contain these commands:
/// <code>
/// see Login               waits until a window is open and nothing covers it
/// touch main/clickbg      touches a node of that window, or of the main screen after "enter", as soon as it can be touched
/// write Wren              types into the text field that was touched
/// enter 10002             waits until a scene has opened
/// drag 300,0 -300,0 40    drags from one point to another, in this many frames
/// fight                   plays a battle to its end
/// explore                 plays the next exploration level from the city and back; with "explore auto", battles play themselves
/// grow 10                 explores with automatic battles until the player has this level
/// learn 205               follows the lessons until this step is done
/// agree                   answers the next question with yes instead of no
/// </code>
/// </summary>
sealed class InputScript
{
    static readonly TimeSpan timeout = TimeSpan.FromMinutes(1);

    readonly World world;
    readonly ScriptedPlayer player;
    readonly AutoPlay autoPlay;
    readonly FrameSteps script;
    /// <summary>The file and the number of the current line, for error messages.</summary>
    string currentLine = "";
    /// <summary>
    /// The steps that close a notice by pressing one of its buttons. The script pauses until these steps are done. Null if the game shows no notice.
    /// </summary>
    FrameSteps? noticeSteps;
    /// <summary>
    /// The path of the node that the script touched last. If a notice has interrupted the touch, the script repeats it. Empty if the touch must not
    /// be repeated.
    /// </summary>
    string lastTouch = "";
    /// <summary>The window in which the script looks for nodes. Empty for the main screen.</summary>
    string currentWindow = "";
    /// <summary>Whether to answer the game's next question with yes.</summary>
    bool shouldAgree;

    /// <param name="pictures">The folder for screenshots, which are saved whenever the script has reached a window or a scene. Null for none.</param>
    public InputScript(string file, World world, Window? window = null, string? pictures = null)
    {
        this.world = world;
        player = new ScriptedPlayer(world, window, pictures);
        autoPlay = new AutoPlay(player);
        script = new FrameSteps(File.ReadAllLines(file).Select((line, index) => Run(line.Split('#')[0].Trim(), $"{file}:{index + 1}")));
        // The window registered its own handler earlier, so the frame has already been drawn when this handler runs.
        world.Draw += Next;
    }

    public bool IsDone { get; private set; }

    /// <summary>
    /// Whether the game keeps running after the last line of the script. Used for recordings, which would otherwise end before the effect of the last
    /// touch is visible.
    /// </summary>
    public bool KeepsRunning { get; init; }

    /// <summary>Runs the next frame of the script. An error ends the game early.</summary>
    void Next()
    {
        if (Engine.App.IsQuitting || IsDone) return;
        try
        {
            Advance();
        }
        catch (Exception e)
        {
            Console.Error.WriteLine($"{currentLine}: the script failed: {e}");
            Engine.App.Quit();
        }
    }

    void Advance()
    {
        noticeSteps ??= FindNotice() is { } button ? new FrameSteps(Answer(button)) : null;
        if (noticeSteps is null) IsDone = !script.MoveNext();
        else if (!noticeSteps.MoveNext()) noticeSteps = null;
        // If the script is stuck, a screenshot is saved, which must be up to date. Most frames are not drawn while a script runs, so the window is
        // drawn regularly again after half the timeout.
        if (player.HasWaited(timeout / 2)) player.Watch();
        var isStuck = player.HasWaited(timeout);
        if (isStuck) ReportStuck();
        if (IsDone && !KeepsRunning || isStuck) Engine.App.Quit();
    }

    void ReportStuck()
    {
        Console.Error.WriteLine($"{currentLine}: the script is stuck: {script.PendingCondition}; loading: {string.Join(", ", Global.loadingMgr?.ActiveTypes ?? [])}; "
            + $"lesson: {Global.guideMgr?.CurrentStep}; windows: {string.Join(", ", Global.popWndMgr?.OpenWindowNames ?? [])}");
        player.SaveScreenshot("stuck");
    }

    /// <summary>
    /// Returns the button to press on a notice that blocks the game, or null if there is no notice. If the notice has two buttons, returns the one
    /// that declines, unless the script has a line "agree" for this notice. On the loading screen, always returns the one that agrees.
    /// </summary>
    Node? FindNotice()
    {
        if (GameLauncher.Instance?.Alert is { } alert) return alert.Find("Bottom/BtnOK");
        var box = Global.dialogMgr?.TopDialog ?? (autoPlay.IsExploring ? null : Global.dialogMgr?.CommonDialog);
        if (box is not { IsDestory: false }) return null;
        // In the city, the game asks whether to return to an unfinished level. The answer is always yes.
        string[] buttons = ["BtnMid", shouldAgree || box == Global.dialogMgr!.CommonDialog && ExploreManager.Instance.GetIsInExplore() ? "BtnOK" : "BtnCancel"];
        return buttons.Select(name => box.Node.Find($"actionnode/shownode/Bottom/{name}")).FirstOrDefault(static button => button is { ActiveInHierarchy: true });
    }

    /// <summary>Presses a notice's button, and then repeats the touch that the notice has interrupted.</summary>
    IEnumerable<object?> Answer(Node button)
    {
        yield return FrameSteps.Wait(ScriptedPlayer.OpeningFrames);
        if (button.IsDestroyed) yield break;
        yield return player.Tap(button);
        if (shouldAgree)
        {
            // The last touch opened the question that has just been answered. Forgets this touch, since repeating it would open the question again.
            (shouldAgree, lastTouch) = (false, "");
            yield break;
        }
        yield return FrameSteps.Wait(ScriptedPlayer.OpeningFrames);
        while (AutoPlay.IsLoading && FindNotice() is null) yield return null;
        if (lastTouch.Length > 0 && FindNotice() is null && FindObstacle(lastTouch, out var node) is null) yield return player.Tap(node!);
    }

    IEnumerable<object?> Run(string line, string location)
    {
        if (line.Length == 0) yield break;
        currentLine = location;
        var (command, argument) = line.Split(' ', 2) is [var first, var rest] ? (first, rest) : (line, "");
        player.RecordProgress();
        yield return command switch
        {
            "see" => WaitForWindow(argument),
            "touch" => Touch(argument),
            "write" => player.Type(argument),
            "fight" => autoPlay.Fight(),
            "explore" => autoPlay.Explore(isAuto: argument == "auto"),
            "grow" => autoPlay.PlayToLevel(Number(argument)),
            "learn" => autoPlay.Learn(Number(argument)),
            "enter" => WaitForScene(Number(argument)),
            "drag" => Drag(argument),
            "agree" => Agree(),
            _ => throw new FormatException($"there is no command \"{command}\""),
        };
    }

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    IEnumerable<object?> Agree()
    {
        shouldAgree = true;
        yield break;
    }

    IEnumerable<object?> WaitForWindow(string window)
    {
        while (Global.popWndMgr?.IsFullyOpen(window) != true || AutoPlay.IsLoading) yield return $"{window} does not open";
        currentWindow = window;
        yield return player.Stop(window);
    }

    IEnumerable<object?> WaitForScene(int scene)
    {
        while (Global.gameState != GameState.GAMING || SceneManager.Instance.SceneId != scene || AutoPlay.IsLoading)
            yield return $"the scene {scene} does not open";
        currentWindow = "";
        yield return player.Stop($"{scene}");
    }

    IEnumerable<object?> Drag(string arguments) => arguments.Split(' ', ',').Select(Number).ToArray() is [var left, var bottom, var toLeft, var toBottom, var frames]
        ? player.Drag(new(left, bottom), new(toLeft, toBottom), frames)
        : throw new FormatException($"drag needs two points and a number of frames, such as 300,0 -300,0 40, not \"{arguments}\"");

    IEnumerable<object?> Touch(string path)
    {
        Node? node;
        while (FindObstacle(path, out node) is { } obstacle)
        {
            if (NewsButton is { } close) yield return player.Tap(close);
            yield return obstacle;
        }
        lastTouch = path;
        yield return player.Tap(node!);
    }

    Node? Screen => currentWindow.Length > 0 ? Global.popWndMgr?.getWndByname(currentWindow)?.Node : UICenterManager.Instance.p_mainWnd?.Node;

    /// <summary>
    /// The button that closes the announcements, or null if they are not open. Their window opens automatically shortly after the start screen has
    /// appeared.
    /// </summary>
    Node? NewsButton => currentWindow == "Login" && Global.popWndMgr?.getWndByname(WndNameDefine.NOTICE)?.Node.Find("bottom/btnsure") is { ActiveInHierarchy: true } close
        && world.Ui.Touch.Pick(Hand.Middle(close)) == close ? close : null;

    /// <summary>Returns the reason why a node cannot be touched, or null if it can.</summary>
    string? FindObstacle(string path, out Node? node)
    {
        node = Screen?.Find(path);
        if (node is not { ActiveInHierarchy: true })
            return $"{(currentWindow.Length > 0 ? currentWindow : "the city's screen")} does not show {path}{ListSiblings(path)}";
        var hit = world.Ui.Touch.Pick(Hand.Middle(node));
        return hit == node ? null : $"a touch on {path} hits {hit?.Path ?? "nothing"} instead";
    }

    /// <summary>For error messages: lists the children of the deepest node on the path that could be found.</summary>
    string ListSiblings(string path)
    {
        var node = Screen;
        foreach (var name in path.Split('/'))
        {
            if (node?.Find(name) is not { } next) break;
            node = next;
        }
        return node is null ? "" : $"; the children of {node.Path} are: {string.Join(", ", node.Children.Select(static child => child.Name))}";
    }
}
