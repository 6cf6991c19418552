using System.Numerics;
using Engine;

namespace Client.Tests.Windows;

public sealed class PopWindowManagerTests : WindowFixture
{
    // Full-screen windows
    const string Bag = WndNameDefine.ITEM_WND, Shop = WndNameDefine.MALL_WND;
    // Windows that do not fill the screen
    const string Territory = WndNameDefine.GUILDTERRITORY_INFO_WND, Detail = WndNameDefine.BUILDING_REMOVE_WND;

    public PopWindowManagerTests()
    {
        SampleWnd.OnInit = null;
        var template = new TemplateLibrary();
        template.ReadText("UI/Sample/Sample panel\n bg:widget 400x300 box\n content panel", "sample.ui");
        foreach (var name in new[] { Bag, Shop, Territory, Detail, WndNameDefine.HEROLIST_WND, WndNameDefine.BOX_REWARD_SUCCESS_WND, WndNameDefine.COMMON_PASS_SUCCESS_WND })
        {
            foreach (var path in PathManager.Instance.getWndTemplatePath(name)!) Assets.Add(path, template.Find("UI/Sample/Sample")!);
            if (Windows.Names.Contains(name)) Windows.UnregistFunc(name);
            regist<SampleWnd>(name);
        }
    }

    static SampleWnd? WindowOf(string name) => (SampleWnd?)Windows.getWndByname(name);

    static int DepthOf(string name) => WindowOf(name)!.Node.Get<UIPanel>()!.Depth;

    Node DimPanel => World.Find("UIRoot/WndLayer/BlackPanel")!;

    [Fact]
    public void Windows_are_stacked_in_the_order_in_which_they_were_requested()
    {
        foreach (var name in new[] { Territory, Detail, WndNameDefine.COMMON_PASS_SUCCESS_WND }) Assert.True(Windows.open(name));
        Assert.Equal([2021, 2041, 2061], new[] { Territory, Detail, WndNameDefine.COMMON_PASS_SUCCESS_WND }.Select(DepthOf));
        Assert.Equal((true, 2060), (DimPanel.Active, DimPanel.Get<UIPanel>()!.Depth));

        Assert.True(Windows.open(Territory, ["again"]));
        Assert.Equal([2061, 2021, 2041], new[] { Territory, Detail, WndNameDefine.COMMON_PASS_SUCCESS_WND }.Select(DepthOf));
        Assert.Equal("again", WindowOf(Territory)!.Data.Single());
        World.Run(4);
        Assert.Equal(1, DimPanel.Get<UIPanel>()!.Alpha);
        var darkness = DimPanel.Get<BlackWnd>()!.BlackValue;
        Windows.hideAll();
        World.Run(2);
        Assert.InRange(DimPanel.Get<UIPanel>()!.Alpha, 0.1f, 0.9f);
        Assert.Equal(darkness, DimPanel.Get<BlackWnd>()!.BlackValue);
        World.Run(3);
        Assert.False(DimPanel.Active);
        Assert.Empty(Errors);
    }

    /// <summary>A click right after a message has disappeared was meant for the message, not for the button below it.</summary>
    [Fact]
    public void Click_is_ignored_where_something_has_just_disappeared()
    {
        var taps = 0;
        Windows.open(Territory);
        Settle();
        WindowOf(Territory)!.Node.Child("bg").OnClick(() => taps++);
        DoubleTapGuard.OnVanished();
        Hand.Click(Vector2.Zero);
        Assert.Equal(0, taps);
        World.Run(15);
        Hand.Click(Vector2.Zero);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void Second_click_of_a_double_click_does_not_reach_the_newly_opened_window()
    {
        var (taps, way) = (0, Vector2.Zero);
        Windows.open(Territory);
        Settle();
        WindowOf(Territory)!.Node.Child("bg").OnClick(() =>
        {
            Windows.open(Detail);
            var ground = WindowOf(Detail)!.Node.Child("bg");
            ground.OnClick(() => taps++);
            ground.OnDrag(step => way += step);
        });
        Hand.Click(Vector2.Zero);
        Hand.Click(Vector2.Zero);
        Assert.Equal((true, 0), (Windows.isOpen(Detail), taps));
        World.Run(Clock.FramesPerSecond / 2);
        Hand.Click(Vector2.Zero);
        Assert.Equal(1, taps);

        Windows.hide(Detail, false);
        Settle();
        Hand.Click(Vector2.Zero);
        // Drags are never accidental, so they are not ignored.
        Hand.Drag(Vector2.Zero, new(0, 100));
        Assert.Equal((1, 100), (taps, MathF.Round(MathF.Abs(way.Y))));
    }

    [Fact]
    public void Second_click_does_not_reach_the_button_below_a_closing_window()
    {
        var taps = 0;
        var button = new Node("button", UIManager.Instance.mainUILayer);
        button.Add<UIWidget>().SetSize(200, 200);
        button.OnClick(() => taps++);
        Windows.open(Detail);
        Settle();
        WindowOf(Detail)!.Node.Child("bg").OnClick(() => Windows.hide(Detail, false));
        for (var i = 0; i < 3; i++) Hand.Click(Vector2.Zero);
        Assert.Equal((false, 0), (Windows.isOpen(Detail), taps));
        // Clicks after a pause or at a different position are intended, so they must count.
        Hand.Click(new Vector2(80, 0));
        World.Run(Clock.FramesPerSecond / 2);
        Hand.Click(Vector2.Zero);
        Assert.Equal(2, taps);
    }

    [Fact]
    public void Full_window_hides_everything_below_until_it_closes()
    {
        Windows.open(Bag);
        Windows.open(Shop);
        var bag = WindowOf(Bag)!;
        Assert.Equal((false, false), (bag.Node.Active, UIManager.Instance.mainUILayer!.Active));
        Windows.hide(Shop, false);
        Assert.True(bag.Node.Active);
        Assert.Contains("reShowVisible", bag.Calls);
        Windows.hide(Bag, false);
        Assert.True(UIManager.Instance.mainUILayer.Active);
    }

    [Fact]
    public void Window_closed_while_loading_never_appears()
    {
        Assets.IsHoldingBack = true;
        Windows.open(Bag, [1]);
        Assert.Equal([LoadingType.OPEN_WND], LoadingManager.Instance.ActiveTypes);
        Windows.hide(Bag, false);
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
        Windows.open(Shop);
        Windows.open(Bag, [2]);
        Windows.open(Bag, [3]);
        for (var i = 0; i < 4; i++)
        {
            Assets.Deliver();
            World.Step();
        }
        Assert.Equal([3], WindowOf(Bag)!.Data);
        Assert.Equal([Shop, Bag], Windows.OpenWindowNames);
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
        Windows.hideAll();
        Assert.Equal([], LoadedAssets);
    }

    [Fact]
    public void Close_callback_is_called_once()
    {
        var events = new List<string>();
        Windows.OpenWithCloseCallBack(Bag, _ => events.Add("first"));
        Windows.OpenWithCloseCallBack(Bag, _ =>
        {
            events.Add("second");
            Windows.OpenWithCloseCallBack(Bag, _ => events.Add("next"));
        });
        Windows.hide(Bag, false);
        Assert.Equal(["first", "second"], events);
        Windows.hide(Bag, false);
        Assert.Equal(["first", "second", "next"], events);

        // If a window is hidden while it is still loading, its close callback is called, too.
        Assets.IsHoldingBack = true;
        Windows.OpenWithCloseCallBack(Bag, _ => events.Add("called off"));
        Windows.hide(Bag, false);
        Assert.Equal("called off", events[^1]);
    }

    [Fact]
    public void Window_can_close_itself_during_its_initialization()
    {
        SampleWnd.OnInit = window => window.CloseWnd(false);
        Assert.True(Windows.open(Bag));
        Assert.False(Windows.isOpen(Bag));
        World.Step();
        Assert.Equal([], LoadedAssets);
        Assert.Empty(World.Find("UIRoot/WndLayer")!.GetAll<SampleWnd>(true));
    }

    [Fact]
    public void Failing_window_leaves_only_an_error_message()
    {
        SampleWnd.OnInit = _ => throw new InvalidOperationException("no such hero");
        Windows.open(Bag);
        World.Step();
        Assert.False(Windows.isOpen(Bag));
        Assert.Empty(World.Find("UIRoot/WndLayer")!.GetAll<SampleWnd>(true));
        Assert.Equal("This page cannot be opened right now.", DialogManager.Instance.TopDialog!.Args.info);
        Assert.Contains("no such hero", Errors[^1]);
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
        Windows.hideAll();
        Assert.Equal([], LoadedAssets);
    }

    [Fact]
    public void Window_without_its_template_does_not_open_and_reports_an_error()
    {
        regist<SampleWnd>(WndNameDefine.RANK_WND_NAME);
        Assert.False(Windows.open(WndNameDefine.RANK_WND_NAME));
        Assert.NotNull(DialogManager.Instance.TopDialog);
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
    }

    [Fact]
    public void Attached_window_closes_with_its_owner()
    {
        SampleWnd.OnInit = window => window.SetIsAddToOtherWnd(window.MyWndname == Detail, Territory);
        Windows.open(Territory);
        Windows.open(Detail);
        Windows.hide(Territory, false);
        Assert.Empty(Windows.OpenWindowNames);
    }

    [Fact]
    public void Close_button_and_back_key_close_the_topmost_window()
    {
        StartLesson([.. Enumerable.Range(1, 4).Select(static step => new guide_show_configItem { id = $"{step}", type = 3, next_show = step < 4 ? step + 1 : 0 })]);
        Windows.open(Territory);
        Windows.open(Detail);
        Settle();
        Assert.True(Windows.GetIsCurCanBackCloseWnd());
        Windows.OnCurWndBackClose();
        Settle();
        Assert.Equal([Territory], Windows.OpenWindowNames);
        Assert.True(GuideManager.Instance.getIsGuiding());
        Hand.Click(WindowOf(Territory)!.Node.Child("closeBtn"));
        Assert.Empty(Windows.OpenWindowNames);
        Assert.False(Windows.GetIsCurCanBackCloseWnd());
        // The tutorial had four steps. Each opening and each closing of a window has ended one of them.
        Assert.False(GuideManager.Instance.getIsGuiding());
    }

    [Fact]
    public void Tutorial_reappears_when_the_opening_of_a_window_is_cancelled()
    {
        StartLesson();
        Windows.open(Detail);
        Assert.False(IsGuideShown);
        Windows.open(Bag);
        Windows.hide(Detail, false);
        Assert.True(IsGuideShown);
    }

    /// <summary>
    /// Adds the title bar of full-screen windows to all windows that open later. They then need time to close, since the title bar moves out first.
    /// </summary>
    static void AddTitles() => SampleWnd.OnInit = window =>
        window.SetTitle(GameTemplates.Shared.Create("UI/Base/BaseWndTitleNode", window.Node).Add<BaseWndTitle>());

    [Fact]
    public void Closing_window_is_removed_as_soon_as_another_covers_it()
    {
        AddTitles();
        Windows.open(Bag);
        Windows.open(Shop);
        Settle();
        WindowOf(Shop)!.CloseWnd(true);
        Assert.Equal([Bag, Shop], Windows.OpenWindowNames);
        Windows.open(WndNameDefine.HEROLIST_WND);
        Assert.Equal([Bag, WndNameDefine.HEROLIST_WND], Windows.OpenWindowNames);
        Assert.False(WindowOf(Bag)!.Node.Active);

        // If a window is opened again while it is closing, a new one is created, which stays open.
        WindowOf(WndNameDefine.HEROLIST_WND)!.CloseWnd(true);
        Windows.open(WndNameDefine.HEROLIST_WND, ["again"]);
        Settle();
        Assert.Equal("again", WindowOf(WndNameDefine.HEROLIST_WND)!.Data.Single());
    }

    [Theory]
    [InlineData(Bag)]
    [InlineData(Detail)]
    public void Second_click_on_the_close_button_does_not_reach_the_window_below(string name)
    {
        AddTitles();
        Windows.open(Territory);
        var taps = 0;
        var below = new Node("below", WindowOf(Territory)!.Node);
        below.Add<UIWidget>().SetSize(1334, 750);
        below.OnClick(() => taps++);
        Windows.open(name);
        Settle();
        var position = WindowOf(name)!.Node.Child("closeBtn").Position;
        WindowOf(name)!.CloseWnd(true);
        Hand.Click(new System.Numerics.Vector2(position.X, position.Y));
        Assert.Equal(0, taps);
        Settle();
        Assert.Equal([Territory], Windows.OpenWindowNames);
        Hand.Click(new System.Numerics.Vector2(position.X, position.Y));
        Assert.Equal(1, taps);
    }

    [Fact]
    public void Requesting_a_closing_window_opens_a_new_one()
    {
        Windows.open(Detail, [1]);
        Settle();
        Windows.hide(Detail, true);
        Assert.True(Windows.isOpen(Detail));
        Windows.open(Detail, [2]);
        Settle();
        Assert.Equal([2], WindowOf(Detail)!.Data);
        Windows.hide(Detail, true);
        Settle();
        Assert.False(Windows.isOpen(Detail));
        Assert.Equal([], LoadedAssets);
    }
}
