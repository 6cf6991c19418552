using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Client;
using Engine;
using Renderer;
using StandIn;

namespace App;

/// <summary>
/// Plays the game by the lines of a script, with touches and typed text, and prints the time to each stop:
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
    /// <summary>The timeout of a step. Must pass in real time and in game time, since a busy machine runs slowly.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMinutes(1);

    /// <summary>The number of frames in which a window opens and paints all its images.</summary>
    internal const int Settling = 45;

    /// <summary>The number of frames that are drawn before a screenshot.</summary>
    const int Posing = 3;

    const int Finger = 1;
    const int FramesOfTouch = 3, FramesOfDrag = 8;

    readonly string[][] lines;
    readonly World world;
    readonly string? pictures;
    readonly Window? window;
    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly IEnumerator<string?> script;
    IEnumerator<string?>? answer;
    TimeSpan lastStep;
    long lastFrame;
    string lastTouch = "";
    string looksAt = "";
    int stops;
    /// <summary>Whether the player is exploring. <see cref="Explore"/> then answers common questions itself.</summary>
    bool isOnRoad;
    /// <summary>The last lesson step that the player has seen.</summary>
    int lesson;
    /// <summary>Whether to answer the next question with yes, because the script has asked for it.</summary>
    bool agrees;
    /// <summary>All lesson steps so far. Their order depends on the exploration.</summary>
    readonly HashSet<int> taught = [];

    /// <param name="pictures">The folder for a screenshot of each stop, if there is a window.</param>
    public InputScript(string file, World world, Window? window = null, string? pictures = null)
    {
        this.window = window;
        window?.IsUnwatched = pictures is not null;
        lines = [.. File.ReadLines(file).Select(line => line.Split('#')[0].Trim()).Where(line => line.Length > 0).Select(line => line.Split(' ', 2))];
        (this.world, this.pictures) = (world, pictures);
        script = RunLines().GetEnumerator();
        // Runs after the window's own handler, so that the frame has already been drawn.
        world.Draw += Next;
    }

    public bool IsDone { get; private set; }

    /// <summary>Whether the game stays open after the script, so that a film shows the effect of the last touch.</summary>
    public bool StaysOn { get; init; }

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
            Console.Error.WriteLine($"The player gives up: {e}");
            Engine.App.Quit();
        }
    }

    void Advance()
    {
        answer ??= Notice() is { } button ? Answer(button).GetEnumerator() : null;
        if (answer is null) IsDone = !script.MoveNext();
        else if (!answer.MoveNext()) answer = null;
        // If the script seems to be stuck, draws the window regularly again, so that the screenshot that is then taken is up to date.
        if (HasWaited(patience / 2)) window?.IsUnwatched = false;
        var waited = HasWaited(patience);
        if (waited) LogPosition();
        if (IsDone && !StaysOn || waited) Engine.App.Quit();
    }

    /// <summary>Whether the time has passed in both real time and game time. Game time is slower on a busy machine.</summary>
    bool HasWaited(TimeSpan time) => clock.Elapsed - lastStep > time && world.Clock.Frame - lastFrame > time.TotalSeconds * Clock.FramesPerSecond;

    void NoteStep() => (lastStep, lastFrame) = (clock.Elapsed, world.Clock.Frame);

    void LogPosition()
    {
        Console.Error.WriteLine($"The player is stuck: {script.Current}; loading: {string.Join(", ", Global.loadingMgr?.ActiveTypes ?? [])}; "
            + $"lesson: {Global.guideMgr?.CurrentStep}; windows: {string.Join(", ", Global.popWndMgr?.Showing ?? [])}");
        if (pictures is not null) Screenshot.Save(Path.Combine(pictures, "stuck.png"));
    }

    /// <summary>
    /// Returns the button to press on a notice that blocks everything, or null if there is none. It is the only button, or else the right one. On the
    /// loading screen, it is the left one.
    /// </summary>
    Node? Notice()
    {
        if (GameLauncher.Instance?.Alert is { } alert) return alert.Find("Bottom/BtnOK");
        var box = Global.dialogMgr?.TopDialog ?? (isOnRoad ? null : Global.dialogMgr?.CommonDialog);
        if (box is not { IsDestory: false }) return null;
        // Answers yes when the game asks in the city whether to return to an unfinished level.
        string[] buttons = ["BtnMid", agrees || box == Global.dialogMgr!.CommonDialog && ExploreManager.Instance.GetIsInExplore() ? "BtnOK" : "BtnCancel"];
        return buttons.Select(name => box.Node.Find($"actionnode/shownode/Bottom/{name}")).FirstOrDefault(static button => button is { ActiveInHierarchy: true });
    }

    /// <summary>Presses a notice's button, and then repeats the touch that the notice has interrupted.</summary>
    IEnumerable<string?> Answer(Node button)
    {
        for (var frame = 0; frame < Settling; frame++) yield return null;
        if (button.IsDestroyed) yield break;
        foreach (var step in Tap(button)) yield return step;
        if (agrees)
        {
            // Does not repeat the last touch, since it opened the question.
            (agrees, lastTouch) = (false, "");
            yield break;
        }
        for (var frame = 0; frame < Settling; frame++) yield return null;
        while (IsMasked && Notice() is null) yield return null;
        if (lastTouch.Length > 0 && Notice() is null && Covering(lastTouch, out var node) is null)
            foreach (var step in Tap(node!)) yield return step;
    }

    /// <summary>Returns what the script is waiting for, frame by frame.</summary>
    IEnumerable<string?> RunLines()
    {
        foreach (var line in lines)
        {
            var (word, rest) = (line[0], line.ElementAtOrDefault(1) ?? "");
            var steps = word switch
            {
                "see" => See(rest),
                "touch" => Touch(rest),
                "write" => Write(rest),
                "fight" => Fight(),
                "explore" => Explore(isAuto: rest == "auto"),
                "grow" => Grow(int.Parse(rest, CultureInfo.InvariantCulture)),
                "learn" => Learn(int.Parse(rest, CultureInfo.InvariantCulture)),
                "enter" => Enter(int.Parse(rest, CultureInfo.InvariantCulture)),
                "drag" => Drag(rest),
                "agree" => Agree(),
                _ => throw new FormatException($"a player cannot \"{word}\""),
            };
            NoteStep();
            foreach (var step in steps) yield return step;
        }
    }

    IEnumerable<string?> Agree()
    {
        agrees = true;
        yield break;
    }

    static bool IsMasked => Global.loadingMgr?.ActiveTypes.Any() != false;

    IEnumerable<string?> See(string name)
    {
        while (Global.popWndMgr?.IsFullyOpen(name) != true || IsMasked) yield return $"{name} does not open";
        looksAt = name;
        foreach (var step in Stop(name)) yield return step;
    }

    IEnumerable<string?> Enter(int place)
    {
        while (Global.gameState != GameState.GAMING || SceneManager.Instance.SceneId != place || IsMasked) yield return $"the place {place} does not come";
        looksAt = "";
        foreach (var step in Stop($"{place}")) yield return step;
    }

    IEnumerable<string?> Fight()
    {
        while (!BattleManager.Instance.IsInbattle)
        {
            // A tap closes the dialogues and explanations before the battle.
            if (BattleManager.Instance.IsInbattleScene && PopWindowManager.Instance.isHaveOpenWnd())
                foreach (var step in Drag(Vector2.Zero, Vector2.Zero)) yield return step;
            foreach (var step in RunSteps()) yield return step;
            yield return "no battle begins";
        }
        foreach (var step in Stop("battle")) yield return step;
        while (BattleManager.Instance.IsInbattleScene)
        {
            foreach (var step in RunSteps()) yield return step;
            if (Links() is not var (first, last))
            {
                // A tap closes windows over the battle.
                if (PopWindowManager.Instance.isHaveOpenWnd())
                    foreach (var step in Drag(Vector2.Zero, Vector2.Zero)) yield return step;
                yield return "the battle stands still";
                continue;
            }
            foreach (var step in Drag(first, last)) yield return step;
            NoteStep();
        }
    }

    /// <summary>Waits until the game has started. Before that, there are no levels to explore, and the player's level is unknown.</summary>
    static IEnumerable<string?> ComeIn()
    {
        while (Global.gameState != GameState.GAMING || IsMasked) yield return "the game does not begin";
    }

    IEnumerable<string?> Explore(bool isAuto)
    {
        foreach (var step in ComeIn()) yield return step;
        var (seen, hasTrained, hasEnded) = ("", false, false);
        Node? touched = null;
        isOnRoad = true;
        while (!hasEnded || !ExplorationBot.IsInCity || IsMasked)
        {
            if (!hasEnded && !ChoosesLevel)
                foreach (var step in RunSteps()) yield return step;
            // Waits, since the node that the lesson points at may not exist yet.
            if (!BattleManager.Instance.IsInbattleScene && !ExploreManager.Instance.GetIsExploreScene() && GuideManager.Instance.getIsGuiding() && DialogManager.Instance.CommonDialog is null)
            {
                yield return $"the lesson does not go on after step {lesson}";
                continue;
            }
            if (isAuto && BattleManager.Instance.IsInbattle)
            {
                UICenterManager.Instance.SetIsAuto(true);
                NoteStep();
            }
            else if (Links() is var (first, last))
            {
                foreach (var step in Drag(first, last)) yield return step;
                NoteStep();
                continue;
            }
            hasEnded |= ExplorationBot.IsSeen(WndNameDefine.EXPLORE_FIN_WND);
            var now = PopWindowManager.Instance.Names.LastOrDefault(ExplorationBot.IsSeen) ?? (BattleManager.Instance.IsInbattle ? "battle" : "");
            if (now != seen && now.Length > 0 && !IsMasked)
            {
                foreach (var step in Stop(now)) yield return step;
                seen = now;
                NoteStep();
                // Checks again, since the open window may need another step first.
                continue;
            }
            var place = ExplorationBot.Next();
            // Trains the heroes first. Otherwise, the player could lose the same battle until there is no gold left for healing.
            if (isAuto && !hasTrained && place?.Name == "explore")
            {
                hasTrained = true;
                PopWindowManager.Instance.open(WndNameDefine.HEROLEVELUP_WND, [OpenHeroUpType.BREAK]);
                continue;
            }
            if (now != seen || place is not null && place != touched) NoteStep();
            (seen, touched) = (now, place ?? touched);
            // Taps the next node. If there is none in an open window, taps the corner of the screen, which closes the window.
            if (place is not null)
                foreach (var step in Tap(place)) yield return step;
            else if (PopWindowManager.Instance.isHaveOpenWnd() && !IsMasked)
                foreach (var step in Drag(new Vector2(-660, -370), new Vector2(-660, -370))) yield return step;
            yield return "the road does not go on";
        }
        isOnRoad = false;
    }

    /// <summary>Whether the player is choosing a level outside a lesson. TutorialBot would close this window.</summary>
    static bool ChoosesLevel => !GuideManager.Instance.getIsGuiding() && PopWindowManager.Instance.IsFullyOpen(WndNameDefine.EXPLORE_CAHPTER_WND);

    IEnumerable<string?> Grow(int level)
    {
        foreach (var step in ComeIn()) yield return step;
        while (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) < level)
            foreach (var step in Explore(isAuto: true)) yield return step;
    }

    IEnumerable<string?> Learn(int last)
    {
        while (!taught.Contains(last) || GuideManager.Instance.CurrentStep == last)
        {
            yield return $"the lesson does not go on after step {lesson}";
            foreach (var step in RunSteps()) yield return step;
        }
    }

    /// <summary>Does what a lesson or a dialogue currently asks for, if anything.</summary>
    IEnumerable<string?> RunSteps()
    {
        if (TutorialBot.Next() is null) yield break;
        if (GuideManager.Instance.CurrentStep is not 0 and var now && now != lesson)
        {
            lesson = now;
            taught.Add(now);
            foreach (var step in Stop($"lesson-{lesson}")) yield return step;
            NoteStep();
        }
        if (TutorialBot.Next() is not var (from, to)) yield break;
        foreach (var step in Drag(from, to)) yield return step;
    }

    /// <summary>Returns the two ends of the row of units on the right that belong to the same hero. Null while the player cannot choose.</summary>
    static (Vector2 First, Vector2 Last)? Links()
    {
        // Waits until the explanation of a wound has been closed.
        if (PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BATTLE_CHECKINFO_WND)) return null;
        if (BattleManager.Instance.p_BattleCore is not { GetIsCanChooseUnit: true, IsInSelfChooseSkillCommand: true } || !UICenterManager.Instance.GetUnitIsRemoveAndCreateActionFin()) return null;
        BattleCommandUnitSetCell[] row = [.. UIManager.Instance.mainUILayer!.GetAll<BattleCommandUnitSetCell>().OrderByDescending(static cell => cell.Node.Position.X)];
        if (row.Length == 0) return null;
        var run = row.TakeWhile(cell => cell.GetData().p_unit_param == row[0].GetData().p_unit_param).Last();
        return (Hand.Middle(row[0].GetUnitWidget().Node), Hand.Middle(run.GetUnitWidget().Node));
    }

    IEnumerable<string?> Drag(string way)
    {
        int[] numbers = [.. way.Split(' ', ',').Select(static number => int.Parse(number, CultureInfo.InvariantCulture))];
        return numbers is [var left, var bottom, var toLeft, var toBottom, var frames] ? Drag(new(left, bottom), new(toLeft, toBottom), frames)
            : throw new FormatException($"a finger that is dragged needs two places and a number of frames, not \"{way}\"");
    }

    IEnumerable<string?> Drag(Vector2 from, Vector2 to, int steps = FramesOfDrag)
    {
        world.Ui.Input.ReportPress(world.Ui.View.ToPixel(from), Finger);
        for (var i = 0; i <= steps; i++)
        {
            yield return null;
            world.Ui.Input.ReportMove(world.Ui.View.ToPixel(Vector2.Lerp(from, to, (float)i / steps)), Finger);
        }
        world.Ui.Input.ReportRelease(world.Ui.View.ToPixel(to), Finger);
        for (var frame = 0; frame < Settling; frame++) yield return null;
    }

    IEnumerable<string?> Stop(string name)
    {
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(clock.Elapsed - lastStep).TotalSeconds:0.0} s to {name}"));
        for (var frame = 0; frame < Settling; frame++) yield return null;
        stops++;
        if (pictures is null) yield break;
        foreach (var step in Photograph(window!, Path.Combine(pictures, $"{stops}-{name}.png"))) yield return step;
    }

    /// <summary>Takes a screenshot. The window is rarely drawn otherwise, so some frames are drawn first.</summary>
    internal static IEnumerable<string?> Photograph(Window window, string file)
    {
        window.IsUnwatched = false;
        for (var frame = 0; frame < Posing; frame++) yield return null;
        Screenshot.Save(file);
        window.IsUnwatched = true;
    }

    IEnumerable<string?> Touch(string path)
    {
        Node? node;
        while (Covering(path, out node) is { } obstacle)
        {
            if (News is { } close)
                foreach (var step in Tap(close)) yield return step;
            yield return obstacle;
        }
        lastTouch = path;
        foreach (var step in Tap(node!)) yield return step;
    }

    IEnumerable<string?> Tap(Node node)
    {
        var point = world.Ui.View.ToPixel(Hand.Middle(node));
        world.Ui.Input.ReportPress(point, Finger);
        for (var frame = 0; frame < FramesOfTouch; frame++) yield return null;
        world.Ui.Input.ReportRelease(point, Finger);
        yield return null;
    }

    /// <summary>The window or main screen in which the script looks for nodes.</summary>
    Node? Screen => looksAt.Length > 0 ? Global.popWndMgr?.getWndByname(looksAt)?.Node : UICenterManager.Instance.p_mainWnd?.Node;

    /// <summary>The button that closes the news window, which opens automatically shortly after the start screen.</summary>
    Node? News => looksAt == "Login" && Global.popWndMgr?.getWndByname(WndNameDefine.NOTICE)?.Node.Find("bottom/btnsure") is { ActiveInHierarchy: true } close
        && world.Ui.Touch.Pick(Hand.Middle(close)) == close ? close : null;

    /// <summary>Returns the reason why a node cannot be touched, or null if it can.</summary>
    string? Covering(string path, out Node? node)
    {
        node = Screen?.Find(path);
        if (node is not { ActiveInHierarchy: true }) return $"{(looksAt.Length > 0 ? looksAt : "the city's screen")} does not show {path}{Beside(path)}";
        var hit = world.Ui.Touch.Pick(Hand.Middle(node));
        return hit == node ? null : $"{hit?.Path ?? "nothing"} is touched in place of {path}";
    }

    /// <summary>Lists the nodes that exist where the path ends, for error messages.</summary>
    string Beside(string path)
    {
        var node = Screen;
        foreach (var part in path.Split('/'))
        {
            if (node?.Find(part) is not { } next) break;
            node = next;
        }
        return node is null ? "" : $"; below {node.Path} there is {string.Join(", ", node.Children.Select(child => child.Name))}";
    }

    IEnumerable<string?> Write(string text)
    {
        world.Ui.Input.ReportText(text);
        yield return null;
    }
}
