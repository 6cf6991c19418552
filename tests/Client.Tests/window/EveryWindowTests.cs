using System.Numerics;
using System.Runtime.CompilerServices;
using Client.Tests.Assets;
using Engine;

namespace Client.Tests.Windows;

public sealed class EveryWindowTests : ContentFixture
{
    /// <summary>Marks the first purchase as done. Otherwise, the window about the first purchase would open above the tested windows.</summary>
    public EveryWindowTests() => ChargeManager.Instance.recv_charge_first_state_s2c(new((byte)ChargeDefine.FirstChargeState.HAVEFIRSTCHARGE));

    static PopWindowManager Windows => PopWindowManager.Instance;

    static string[] Names => [.. Windows.Names.Except(Interface.EntryWindows)];

    /// <summary>Windows that need an answer before the player can go on.</summary>
    static readonly string[] questionWindows =
    [
        WndNameDefine.LOGIN_ThirdParty, WndNameDefine.LOGIN_Marl, WndNameDefine.GUIDE_WND_NAME, WndNameDefine.SCENARIOTALK_WND_NAME, WndNameDefine.SCENARIO_OPTION_WND,
        WndNameDefine.CHOSESPECIAL_WND, WndNameDefine.PERFORMANCESETTING_WND, WndNameDefine.GROUP_CHALLENGESELFFIN_WND,
    ];

    [Fact]
    public void Every_window_opens_and_closes_and_leaves_nothing_behind()
    {
        foreach (var name in Names)
        {
            // Opens each window twice. The first opening may create permanent objects, such as a list that is loaded once. The second one must leave
            // nothing behind.
            OpenAndClose(name, AssertVisible);
            var before = ListLeftovers();
            OpenAndClose(name);
            var after = ListLeftovers();
            Assert.True(before.SequenceEqual(after), $"{name} leaves objects behind: {string.Join(", ", after.Except(before))}; missing: {string.Join(", ", before.Except(after))}");
        }
        Assert.Empty(Errors);
    }

    /// <summary>
    /// If Esc could not close a window, the key would ask whether to quit the game. Windows that have closed automatically are skipped.
    /// </summary>
    [Fact]
    public void Every_window_can_be_closed_with_the_back_key()
    {
        List<string> stuck = [];
        foreach (var name in Names.Except(questionWindows))
        {
            Windows.open(name, OpensAttribute.For(name));
            World.Run(100);
            if (Windows.getWndByname(name)?.GetIsCanBackClose() == false) stuck.Add(name);
            for (var i = 0; i < 3; i++)
            {
                Windows.hideAll();
                World.Run(10);
            }
        }
        Assert.Empty(stuck);
    }

    /// <summary>Checks that a window draws something, and does not only darken the city.</summary>
    void AssertVisible(BaseWnd window)
    {
        var all = World.Ui.Draw().VertexCount;
        window.Node.Active = false;
        Assert.True(all > World.Ui.Draw().VertexCount, $"{window.MyWndname} draws nothing");
        window.Node.Active = true;
    }

    /// <summary>A covered button cannot be clicked. The topmost node takes the click, even if it is an image that does not react.</summary>
    [Fact]
    public void No_button_is_covered_by_a_neighbour()
    {
        var covered = new SortedSet<string>();
        // Leaves out the window for new functions, since it closes automatically.
        foreach (var name in Names.Except([WndNameDefine.NEW_FUNC_OPEN_NAME])) OpenAndClose(name, window => covered.UnionWith(CoveredButtonsOf(window)));
        Assert.True(covered.Count == 0, $"covered buttons: increase their depth, or remove \"box\" from the nodes above:\n{string.Join('\n', covered)}");
    }

    IEnumerable<string> CoveredButtonsOf(BaseWnd window)
    {
        // Waits, since some windows ignore accidental clicks right after they open.
        World.Run(30);
        var ground = window.getIsNeedClickClose() ? "" : $"{window.MyWndname}box";
        return CoveredButtons.FindIn(World, window.Node, node => node.Name != ground && node.GetInParents<BaseWnd>() == window).Select(line => $"{window.MyWndname}: {line}");
    }

    [Theory]
    [InlineData(1334, 750)]
    [InlineData(1024, 768)]
    [InlineData(2560, 1080)]
    public void No_screen_size_cuts_off_texts_or_buttons(int width, int height)
    {
        World.Ui.View.SetPixels(width, height);
        var cut = new SortedSet<string>();
        foreach (var name in Names.Except([WndNameDefine.NEW_FUNC_OPEN_NAME])) OpenAndClose(name, window => cut.UnionWith(CutOffNodesOf(window)));
        Assert.True(cut.Count == 0, $"these texts and buttons are partly outside the screen:\n{string.Join('\n', cut)}");
    }

    IEnumerable<string> CutOffNodesOf(BaseWnd window)
    {
        World.Run(30);
        var screen = UiRectangle.Around(Vector2.Zero, new(World.Ui.View.Width, World.Ui.View.Height)).Inflate(1);
        var words = window.Node.GetAll<UILabel>().Where(static label => label.Text.Length > 0 && label.Alpha > 0).Select(static label => (label.Node, Area: label.Ink));
        var buttons = window.Node.GetAll<HitBox>().Where(static box => box.IsLive && CoveredButtons.HandlesClicks(box.Node)).Select(static box => (box.Node, Area: box.Area.Transform(box.Node.Matrix)));
        // Ignores wide areas, since they only wait for clicks anywhere on the screen. Also ignores lists, since they may continue below the screen.
        return words.Concat(buttons).Where(each => each.Area.Width < screen.Width / 2 && !each.Node.Lists.Any() && each.Area.Intersect(screen) != each.Area)
            .Select(each => $"{window.MyWndname}: {each.Node.Path}");
    }

    /// <summary>The player can resize the window or switch to full screen at any time.</summary>
    [Theory]
    [InlineData(1024, 768)]
    [InlineData(2560, 1080)]
    public void Open_window_adapts_to_a_new_screen_size(int width, int height)
    {
        var odd = new SortedSet<string>();
        foreach (var name in Names.Except([WndNameDefine.NEW_FUNC_OPEN_NAME]))
        {
            World.Ui.View.SetPixels(1334, 750);
            var old = PositionsIn(name, () => World.Ui.View.SetPixels(width, height));
            var (positions, again) = (PositionsIn(name), PositionsIn(name));
            // Ignores animated nodes, since their positions differ each time.
            odd.UnionWith(positions.Where(each => again.GetValueOrDefault(each.Key) == each.Value && old.TryGetValue(each.Key, out var before) && Vector2.Distance(before, each.Value) > 2)
                .Select(each => $"{name}: {each.Key} is at {old[each.Key]}, not at {each.Value}"));
        }
        Assert.True(odd.Count == 0, string.Join('\n', odd));
    }

    Dictionary<string, Vector2> PositionsIn(string name, Action? meanwhile = null)
    {
        Dictionary<string, Vector2> positions = [];
        OpenAndClose(name, window =>
        {
            World.Run(30);
            meanwhile?.Invoke();
            World.Run(30);
            foreach (var node in NodesIn(window.Node).Where(static node => node.ActiveInHierarchy && (node.Get<UILabel>() ?? (Component?)node.Get<HitBox>()) is not null))
                positions[node.Path] = Vector2.Round(node.Matrix.Translation.AsVector2());
        });
        return positions;
    }

    /// <summary>A partly visible row shows that the list continues. A sliver of a row looks like a mistake.</summary>
    [Fact]
    public void No_list_ends_with_a_barely_visible_row()
    {
        const float enough = 0.3f;
        var slivers = new SortedSet<string>();
        foreach (var name in Names.Except([WndNameDefine.NEW_FUNC_OPEN_NAME])) OpenAndClose(name, window => slivers.UnionWith(window.Node.GetAll<QorGridList>(includeInactive: true)
            .Where(static list => LastRowFraction(list) is > 0.02f and < enough).Select(list => $"{name}: {list.Node.Path} shows {LastRowFraction(list):0.00} of a row")));
        Assert.True(slivers.Count == 0, $"last rows are barely visible: change the list height or the row spacing:\n{string.Join('\n', slivers)}");
    }

    static float LastRowFraction(QorGridList list)
    {
        if (list is not { direction: QorGridList.ScrollDirection.VERTICAL, irregularity: false, onlyGrid: false, smoothDrag: false }
            || list.Node.Parent?.Get<UIPanel>() is not { IsClipping: true } view) return 0;
        var cell = list.cellTemplateObj.Exists() ? list.cellTemplateObj : list.Node.Children.FirstOrDefault(static node => node.Get<QorBaseCell>() is not null);
        // The row's background, which is the cell itself or a node in it.
        if (cell?.GetAll<UIWidget>(includeInactive: true).MaxBy(static part => part.Area.Width * part.Area.Height) is not { Area.IsEmpty: false } ground)
            return 0;
        var area = ground.Area.Transform(ground.Node.Matrix).Offset(-cell.Position.AsVector2());
        var room = view.ClipArea.Height + list.m_startY + area.Top;
        // Returns the visible part of the last row, or 0 if the list has no space for two rows. In such a short list, even a narrow part of the
        // second row is useful, since it shows that the list continues.
        return room < 2 * list.cellH ? 0 : room % list.cellH / area.Height;
    }

    /// <summary>A covered window is inactive but still receives events.</summary>
    [Fact]
    public void Covered_windows_survive_every_event()
    {
        Event[] events = [.. typeof(Event).GetFields().Select(static field => field.GetValue(null)).Cast<Event>()
            .Where(static each => Array.TrueForAll(each.GetType().GetGenericArguments(), static about => about.IsValueType))];
        Assert.NotEmpty(events);
        foreach (var name in Names.Where(WndNameDefine.WNDS_FULL_SCREEN.Contains))
        {
            Windows.open(name, OpensAttribute.For(name));
            for (var frame = 0; frame < 60 && Windows.getWndByname(name) is null; frame++) World.Step();
            World.Run(5);
            Windows.onSetWndVisible(name, false);
            foreach (var each in events) EventCenterManager.Instance.disPatch(each.Type);
            Windows.getWndByname(name)?.Refresh();
            // Closes the windows several times, since some events open further windows one after the other.
            for (var i = 0; i < 3; i++)
            {
                Windows.hideAll();
                World.Run(20);
            }
        }
        Assert.Empty(Errors);
    }

    [Fact]
    public void Closed_windows_leave_no_objects_in_memory()
    {
        var parts = Names.SelectMany(PartsOf).ToArray();
        // Shared objects may still refer to the last open window. Opens a different window, so that the garbage collector can free the tested one.
        OpenAndClose(WndNameDefine.EXPLAIN_WND);
        GC.Collect();
        Assert.Empty(parts.Where(part => part.Object.IsAlive).Select(part => part.Name));
    }

    /// <summary>Opens and closes a window, and returns weak references to all its nodes and components.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    (string Name, WeakReference Object)[] PartsOf(string name)
    {
        (string, WeakReference)[] parts = [];
        OpenAndClose(name, window => parts = [.. NodesIn(window.Node).SelectMany(node => node.Components
            .Select(part => ($"{node.Path} {part.GetType().Name}", new WeakReference(part)))
            .Prepend((node.Path, new WeakReference(node))))]);
        return parts;
    }

    [Fact]
    public void Forms_can_be_filled_sent_and_left_by_keys()
    {
        // In these windows, each field is saved as soon as it is filled in, so the Enter key need not send the form.
        string[] alone = [WndNameDefine.PLAYER_MSG_WND, WndNameDefine.GUILD_CREATE_WND, WndNameDefine.GUILD_CHANGENAME, WndNameDefine.GUILD_CHANGECODE];
        var hand = new Hand(World);
        List<string> forms = [];
        foreach (var name in Names)
        {
            OpenAndClose(name, window =>
            {
                if (window.Node.GetAll<UIInput>().Count == 0) return;
                forms.Add(name);
                hand.Key(EditKey.Tab);
                Assert.True(World.Ui.Touch.Selected?.Get<UIInput>() is not null, $"Tab does not select an input field in {name}");
                Assert.True(alone.Contains(name) || window.Node.GetAll<HitBox>()
                    .Exists(static box => box.Keys == KeyTouch.Enter), $"Enter does not send the form in {name}: no button in its template has \"enter\"");
                Assert.True(window.GetIsCanBackClose(), $"Esc does not close {name}");
            });
        }
        Assert.Contains(WndNameDefine.CHANGE_NAME_WND_NAME, forms);
    }

    [Fact]
    public void Random_clicks_never_lock_or_break_the_interface()
    {
        // Leaves out the window with a battle's result. Its button repeats the battle, and there is no battle in this test.
        string[] names = [.. Names.Except([WndNameDefine.BATTLE_RESULT_WND])];
        var hand = new Hand(World);
        for (var seed = 0; seed < 10; seed++)
        {
            var dice = new Random(seed);
            for (var tap = 0; tap < 300; tap++)
            {
                if (tap % 20 == 0) Open(names[dice.Next(names.Length)]);
                if (dice.Next(10) == 0 && Windows.GetIsCurCanBackCloseWnd()) Windows.OnCurWndBackClose();
                hand.Click(new Vector2(dice.Next(-667, 667), dice.Next(-375, 375)));
                World.Run(dice.Next(6));
            }
            Windows.hideAll();
            World.Run(30);
            Windows.hideAll();
            World.Run(30);
            Assert.Equal((seed, false, ""), (seed, Windows.isHaveOpenWnd(), string.Join(' ', LoadingManager.Instance.ActiveTypes)));
        }
        Assert.Empty(Errors);

        void Open(string name) => Windows.open(name, OpensAttribute.For(name));
    }

    void OpenAndClose(string name, Action<BaseWnd>? check = null)
    {
        Windows.open(name, OpensAttribute.For(name));
        for (var frame = 0; frame < 60 && Windows.getWndByname(name) is null; frame++) World.Step();
        Assert.True(Windows.getWndByname(name) is not null, $"{name} did not open. If it needs arguments, add them with OpensAttribute. {string.Join('\n', Errors)}");
        World.Run(5);
        var window = Windows.getWndByname(name);
        Assert.True(window is not null, $"{name} closed by itself. {string.Join('\n', Errors)}");
        check?.Invoke(window);
        Windows.hide(name, false);
        // Closes the conversation that some windows start.
        Windows.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
        World.Run(30);
        Assert.False(Windows.isHaveOpenWnd(), $"a window is still open after {name} was closed");
    }

    /// <summary>Everything that a window could leave behind: nodes, assets, listeners, jobs and masks.</summary>
    string[] ListLeftovers() =>
    [
        .. PathsIn(World.Find("UIRoot")!),
        .. AssetManager.AssetsInUse.Values.Select(info => $"asset {info.Name} {info.count}").Order(),
        $"{EventCenterManager.Instance.Count} listeners, {Global.schedulerMgr.Count} jobs",
        .. LoadingManager.Instance.ActiveTypes.Select(job => $"mask for {job}"),
    ];

    static IEnumerable<string> PathsIn(Node node) => NodesIn(node).Select(each => each.Path);

    static IEnumerable<Node> NodesIn(Node node) => node.Children.SelectMany(NodesIn).Prepend(node);
}
