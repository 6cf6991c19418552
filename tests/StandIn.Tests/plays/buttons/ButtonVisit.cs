using System.Numerics;
using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>Clicks every button, as a player with many items and resources. Returns to the previous window after each click.</summary>
/// <param name="prepare">Changes the player before the login.</param>
sealed class ButtonVisit(Servers servers, ButtonResults doors, Action<Role>? prepare) : ClientFixture(servers, Interface.Build, (host, _) => SampleLogin.Begin(host, prepare))
{
    const int Second = Clock.FramesPerSecond, TimeoutFrames = 10 * Second, MaxPathLength = 8, OpeningSeconds = 5, MaxRetries = 4;

    const int MaxUnconfirmedGold = 50;

    /// <summary>Windows that show the price of a purchase, and ask the player to confirm the purchase.</summary>
    static readonly string[] priceWindows = [WndNameDefine.COMMON_DIALOG, WndNameDefine.MALLINFO_WND, WndNameDefine.GIFTINFO_WND];

    long Gold
    {
        get
        {
            var owned = 0L;
            Change(role => owned = role.Count(ResourceTypeDefine.GOLD));
            return owned;
        }
    }

    /// <summary>The type of the selected building, or 0.</summary>
    int building;

    /// <summary>The name of the window that was opened directly, without clicks. Empty if the player reaches windows by clicking.</summary>
    string openedWindow = "";

    IEnumerable<Button> VisibleButtons => Button.FindAll(World, building);

    static PopWindowManager Windows => PopWindowManager.Instance;

    static bool IsPlaying => Global.isSessionOpen && Global.gameState == GameState.GAMING;

    static bool IsAtHome =>
        IsPlaying && !BattleManager.Instance.IsInbattleScene && SceneManager.Instance.P_IsInMainCity && UICenterManager.Instance.p_mainWnd is not null;

    public void Walk()
    {
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");
        ReturnTo("", []);
        if (!Explore("", [])) return;
        foreach (var type in BuildingManager.Instance.GetAllBuildings().Select(static building => building.p_type).Distinct().ToArray())
        {
            building = type;
            ReturnTo("", []);
            if (!Explore("", [])) return;
        }
    }

    /// <summary>
    /// Clicks the buttons of all windows that can be opened by name, as with "--open". If a button opens another window, the buttons in that window
    /// are not clicked, since it is also opened by name.
    /// </summary>
    /// <param name="done">The windows that were finished on this visit and earlier ones.</param>
    public void WalkThrough(IEnumerable<string> names, HashSet<string> done)
    {
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");
        foreach (var name in names)
        {
            if (done.Contains(name)) continue;
            openedWindow = name;
            // Ends the visit if a button has started an exploration or a fight. Other tests cover these.
            if (ReturnTo(name, []) && doors.AddWindow(name, new Button(Entry.Node, "", name, name)) && !Explore(name, [])) return;
            done.Add(name);
            if (!IsAtHome) return;
        }
    }

    /// <summary>Clicks all buttons of a window, and then those of the windows that they open.</summary>
    /// <param name="path">The buttons that lead to the window.</param>
    /// <returns>False if a button has led out of the town, which ends the visit.</returns>
    bool Explore(string window, Button[] path)
    {
        var tried = new HashSet<string>();
        while (true)
        {
            RandomClicker.CloseTips(World);
            if ((Top != window || building != 0 && window.Length == 0 && !VisibleButtons.Any(static button => button.Name.StartsWith(" building", StringComparison.Ordinal))) && !ReturnTo(window, path))
            {
                if (path.Length > 0)
                    doors.AddLostWindow(window, path[^1], $"top window: {Top}; clicks: {string.Join(" > ", path.Select(static step => step.Name))}");
                return IsAtHome;
            }
            Button[] buttons = [.. VisibleButtons.Where(button => button.Window == window)];
            if (Array.Find(buttons, button => doors.IsWanted(button) && tried.Add(button.Name)) is not { } next) return true;
            doors.Begin(next);
            var outcome = Touch(next);
            // Some clicks need luck: if the player misses in the lock-picking game, nothing changes.
            for (var i = 0; i < MaxRetries && outcome.IsNothing; i++) outcome = TouchAfterAnother(next, buttons);
            doors.End(next, outcome);
            if (!IsAtHome) return false;
            var top = Top;
            if (top.Length == 0 || top == window || openedWindow.Length > 0 || path.Length >= MaxPathLength || !doors.AddWindow(top, next)) continue;
            if (!Explore(top, [.. path, next])) return false;
        }
    }

    static string Top =>
        Windows.OpenWindowNames.LastOrDefault(static name => name != WndNameDefine.GUIDE_WND_NAME && Windows.IsFullyOpen(name) && Windows.getWndByname(name)!.Node.ActiveInHierarchy) ?? "";

    /// <summary>
    /// Closes windows until the given one is on top. If the given window was closed as well, opens it again by clicking the buttons that lead to it,
    /// starting on the main screen. Returns whether the window is on top.
    /// </summary>
    bool ReturnTo(string window, Button[] path)
    {
        for (var i = 0; i < MaxPathLength && Top.Length > 0 && Top != window; i++)
        {
            var top = Top;
            if (Windows.GetIsCurCanBackCloseWnd()) Windows.OnCurWndBackClose();
            else Windows.hide(top, true);
            Settle();
        }
        if (Top == window && window.Length > 0) return true;
        Windows.hideAll();
        Settle();
        // Moves the camera back, since the positions of the buildings' markers depend on it.
        if (BuildingManager.Instance.GetCanUseBuilding(building) is { } chosen)
            BuildingCityManager.Instance.SetFocusToBuilding(chosen, choose: true, needlock: false, null);
        else BuildingCityManager.Instance.SetFocusToMainBase(choose: false);
        Settle();
        if (openedWindow.Length > 0) OpenWithSetup();
        foreach (var step in path)
        {
            if (VisibleButtons.FirstOrDefault(button => button.Name == step.Name) is not { } door) return false;
            new Hand(World).Click(door.Node);
            Settle();
        }
        return Top == window;
    }

    void OpenWithSetup()
    {
        var trial = WindowSetups.Of(openedWindow)!;
        trial.Open(Servers.Host, openedWindow, "");
        for (var second = 0; second < OpeningSeconds && IsPlaying && !trial.Advance(openedWindow, ""); second++) Settle();
    }

    /// <summary>
    /// Clicks a different button of the same list, and then the given one. Otherwise, the given button could belong to the tab or hero that is
    /// already selected, and would do nothing.
    /// </summary>
    Outcome TouchAfterAnother(Button button, Button[] all)
    {
        var others = all.Where(other => other.Node != button.Node).ToArray();
        if ((Array.FindLast(others, other => other.Kind == button.Kind) ?? Array.FindLast(others, other => other.Node.Parent == button.Node.Parent)
            ?? Array.FindLast(others, other => other.Node.Parent?.Parent == button.Node.Parent?.Parent && other.Node.Name == button.Node.Name)) is { } another)
        {
            new Hand(World).Click(another.Node);
            Settle();
            RandomClicker.CloseTips(World);
        }
        return button.Node.Exists() && RandomClicker.CanClick(World, button.Node) ? Touch(button) : new("(is gone)");
    }

    Outcome Touch(Button button)
    {
        Errors.Clear();
        var isInTown = button.Window.Length == 0;
        var before = VisibleParts(isInTown);
        World.Run(Second + 2);
        var unchanged = VisibleParts(isInTown);
        unchanged.IntersectWith(before);
        // Some parts of the screen change by themselves, such as clocks and moving characters. These changes do not count as an effect of the click.
        var restless = VisibleParts(isInTown).Concat(before).Where(line => !unchanged.Contains(line)).Select(NodePathOf).ToHashSet();
        string[] tips = [.. FlyWordManager.Instance.SystemTips];
        var gold = Gold;
        var isAnswered = SendsRequest(() =>
        {
            new Hand(World).Click(button.Node);
            Settle();
        });
        if (Errors.Count > 0) return new(string.Join(" | ", Errors), IsError: true);
        if (gold - Gold > MaxUnconfirmedGold && !priceWindows.Contains(button.Window)) return new($"spends {gold - Gold} gold without asking", IsError: true);
        if (!IsAtHome || isAnswered || !FlyWordManager.Instance.SystemTips.SequenceEqual(tips)) return new("(answers)");
        var after = VisibleParts(isInTown);
        var changed = after.Except(unchanged).Concat(unchanged.Except(after)).Where(line => !restless.Contains(NodePathOf(line))).ToArray();
        return new(changed.FirstOrDefault()?.Replace('\t', ' ') ?? "");
    }

    /// <summary>Whether an action sends a request to the server. Heartbeats do not count.</summary>
    static bool SendsRequest(Action action)
    {
        var asks = false;
        var sending = MethodSlots.Of(typeof(HttpClientManager), nameof(HttpClientManager.SendMsg)).Single();
        sending.Fill(PassOn);
        try
        {
            action();
        }
        finally
        {
            sending.Fill(null);
        }
        return asks;

        object? PassOn(object? self, object?[] arguments)
        {
            asks |= arguments.OfType<base_message>().Any();
            sending.Fill(null);
            sending.Method.Invoke(self, arguments);
            sending.Fill(PassOn);
            return null;
        }
    }

    /// <summary>
    /// Describes everything visible, with one line per part. Markers above people who walk around are left out, and so is the town behind a window.
    /// </summary>
    static HashSet<string> VisibleParts(bool isInTown) =>
    [
        .. UIManager.Instance.uiRoot!.GetAll<UIWidget>().Where(widget => widget.Node.ActiveInHierarchy && !widget.Node.Path.Contains("/TouchEffect/") && !widget.Node.Path.Contains("/MainUIHeadLayer/")
            && (isInTown || !widget.Node.Path.Contains("/MainUILayer/"))).Select(static widget => $"{widget.Node.Path}\t{AppearanceOf(widget)} {Rounded(widget.Node.Position)}"),
        $"camera\t{(CameraManager.MainCamera?.Node.Position is { } eye ? Rounded(eye) : "")}",
        $"clipboard\t{Clipboard.Text}",
    ];

    static string AppearanceOf(UIWidget widget) =>
        widget switch { UILabel label => label.Text, UISprite sprite => $"{sprite.SpriteName} {sprite.Color}", _ => "" };

    static string Rounded(Vector3 position) => $"{position.X:0},{position.Y:0}";

    static string NodePathOf(string line) => line[..line.IndexOf('\t')];

    /// <summary>Waits until all responses have arrived and windows are fully open.</summary>
    void Settle()
    {
        for (var frame = 0; frame < Second || frame < TimeoutFrames && IsPlaying && LoadingManager.Instance.ActiveTypes.Any(); frame++)
        {
            World.Step();
            SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 100);
            if (frame >= Second) Thread.Sleep(1);
        }
    }
}
