using System.Numerics;
using Engine;

namespace Client.Tests.Windows;

public sealed class BaseWndTests : WindowFixture
{
    const string Name = WndNameDefine.MAINLINE_CHOOSE_WND;

    sealed class LoadingSampleWnd : BaseWnd
    {
        public List<string> Calls { get; } = [];
        public object?[] LoadedObjects { get; private set; } = [];

        public override void setData(object?[]? list)
        {
            m_nsyncnameList.AddRange(["hero", "missing", "item"]);
            base.setData(list);
        }

        protected override void InitData(object?[] list) => Calls.Add("InitData");
        protected override void initTweenTrans() => setTopNode(new Node("top", Node));
        protected override void initTitle() => Calls.Add("initTitle");
        protected override void initWithOutLoad() => Calls.Add("initWithOutLoad");
        protected override void initWnd() => Calls.Add("initWnd");

        protected override void onInitLoadCompleted() => LoadedObjects = [.. m_nsyncObjList];

        public override void completeLoadAndOpen() => Calls.Add("complete");
    }

    LoadingSampleWnd Open()
    {
        var template = new TemplateLibrary();
        template.ReadText("UI/Sample/Sample panel\n {a,b}:panel panel=9\n b panel=2", "sample.ui");
        Assets.Add(PathManager.Instance.getWndTemplatePath(Name)![0], template.Find("UI/Sample/Sample")!);
        Assets.Add("hero", "a hero's cell");
        Assets.Add("item", "an item's cell");
        if (Windows.Names.Contains(Name)) Windows.UnregistFunc(Name);
        regist<LoadingSampleWnd>(Name);
        Windows.open(Name);
        return (LoadingSampleWnd)Windows.getWndByname(Name)!;
    }

    [Fact]
    public void Window_is_complete_when_shown_and_loads_its_own_assets()
    {
        Assets.IsHoldingBack = true;
        Assets.Deliver();
        Windows.hideAll();
        Assets.IsHoldingBack = false;
        var window = Open();
        Assert.Equal(["InitData", "initWithOutLoad", "initTitle", "initWnd", "complete"], window.Calls);
        // The list has one entry per path. The entry of a missing asset is null, so that the other assets keep their positions.
        Assert.Equal(["a hero's cell", null, "an item's cell"], window.LoadedObjects);
        Assert.False(window.IsPlayActionEnd);
        Settle();
        Assert.True(window.IsPlayActionEnd);
        Assert.Equal(375, window.Node.Child("top").LocalPosition.Y);

        window.Calls.Clear();
        Windows.open(Name);
        Assert.Equal(["InitData", "initWnd"], window.Calls);
        Windows.hide(Name, false);
        World.Step();
        Assert.Equal([], LoadedAssets);
    }

    [Fact]
    public void Panels_are_numbered_by_depth()
    {
        var window = Open();
        window.setDepth(100);
        var (a, b) = (window.Node.Child("a").Get<UIPanel>()!.Depth, window.Node.Child("b").Get<UIPanel>()!.Depth);
        Assert.True(b < a);
        Assert.Equal(103, window.getDepth());
    }

    [Fact]
    public void Click_outside_closes_only_windows_that_allow_it()
    {
        Open();
        Hand.Click(new Vector2(600, 300));
        Assert.True(Windows.isOpen(Name));

        const string tappedAway = WndNameDefine.CHARGE_SUC_WND;
        Assets.Add(PathManager.Instance.getWndTemplatePath(tappedAway)![0], GameTemplates.Shared.Find("UI/UIbg/BlackPanel")!);
        Windows.UnregistFunc(tappedAway);
        regist<SampleWnd>(tappedAway);
        SampleWnd.OnInit = null;
        Windows.open(tappedAway);
        Settle();
        Hand.Click(new Vector2(600, 300));
        Assert.False(Windows.isOpen(tappedAway));
    }

    [Theory]
    [InlineData(1920, 1080, 1334, 750, 0.9995003f)]
    [InlineData(2048, 1536, 1334, 1000, 0.7496252f)]
    [InlineData(2340, 1080, 1625, 750, 1f)]
    [InlineData(1334, 750, 1334, 750, 1f)]
    public void Interface_fits_every_screen_size(int width, int height, int units, int unitsHigh, float scale)
    {
        World.Ui.View.SetPixels(width, height);
        var screen = UIScreen.Instance;
        Assert.Equal((units, unitsHigh), (screen.getScreenW(), screen.getScreenH()));
        Assert.Equal(scale, screen.GetChangeScale(), 5);
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(2340, 1080)]
    public void Backdrop_and_shade_reach_the_edges_of_every_screen(int width, int height)
    {
        var ground = new Node("ground", UIManager.Instance.wndLayer);
        var backdrop = new Node("place", ground).Add<UITexture>();
        backdrop.SetSize(1334, 750);
        backdrop.Source = new Picture("place_town_day", 1334, 750);
        var shade = new Node("low", ground) { LocalPosition = new(0, -290, 0) }.Add<UISprite>();
        shade.SpriteName = "fade_petrol";
        shade.SetSize(1340, 180);
        FullScreenImage.Apply(ground);
        World.Ui.View.SetPixels(width, height);
        var screen = UiRectangle.Around(Vector2.Zero, new(World.Ui.View.Width, World.Ui.View.Height));
        var (picture, low) = (backdrop.Area.Transform(backdrop.Node.Matrix), shade.Area.Transform(shade.Node.Matrix));
        Assert.Equal((true, true), (picture.Left <= screen.Left && picture.Bottom <= screen.Bottom, low.Left <= screen.Left && low.Bottom <= screen.Bottom));
        // The image is not stretched. The upper edge of the shade, a dark strip at the bottom of the screen, stays in place.
        var painted = (Picture)backdrop.Source;
        Assert.Equal((backdrop.Width, backdrop.Height, -200), (painted.Width, painted.Height, (int)low.Top));
        // The image's node is not scaled. Otherwise, the characters in front would no longer fit the image.
        Assert.Equal(System.Numerics.Vector3.One, backdrop.Node.LocalScale);
    }

    /// <summary>
    /// The list ends at the lower edge of a normal screen. On a taller screen, it must become longer, or there would be a gap below it.
    /// </summary>
    [Theory]
    [InlineData(-20, 520)]
    [InlineData(0, 375)]
    public void List_at_the_lower_edge_extends_to_the_edge_of_every_screen(int y, int end)
    {
        World.Ui.View.SetPixels(1334, 750);
        UIScreen.Instance.adaptiveUI();
        var view = new Node("view", UIManager.Instance.wndLayer) { LocalPosition = new(0, y, 0) }.Add<UIPanel>();
        view.ClipRegion = new(0, -75, 800, 600);
        var list = new Node("list", view.Node).Add<QorGridList>();
        list.direction = QorGridList.ScrollDirection.VERTICAL;
        list.init();
        World.Ui.View.SetPixels(1000, 750);
        Assert.Equal(-end, view.ClipArea.Transform(view.Node.Matrix).Bottom, 0.6f);
        World.Ui.View.SetPixels(1334, 750);
        Assert.Equal(y - 375, view.ClipArea.Transform(view.Node.Matrix).Bottom, 0.6f);
    }

    [Theory]
    [InlineData("no lua")]
    [InlineData("function InitWnd() error('broken') end")]
    public void Window_with_a_failing_script_is_closed(string script)
    {
        OpenScripted(script);
        Settle();
        Assert.Equal([WndNameDefine.TOP_DIALOG], Windows.OpenWindowNames);
        // Only the dark layer behind windows is left. The node of the failed window must be gone.
        Assert.Single(World.Find("UIRoot/WndLayer")!.Children, static node => node.Name == "BlackPanel");
    }

    [Fact]
    public void Script_can_implement_a_window()
    {
        OpenScripted("""
            function Init() said = "Init" end
            function InitWnd() said = said .. " InitWnd" end
            function setDepth(depth) said = said .. " " .. depth end
            function completeLoadAndOpen() said = said .. " complete"; _G.notes = said end
            """);
        Assert.Equal("Init InitWnd 2021 complete", Entry.luaenv!.Global["notes"]);
        Assert.Empty(Errors);
    }

    void OpenScripted(string script)
    {
        Assets.AddScript("notes", script);
        Entry.RunScript("""
            function getLuaWndPrefabPath(name) return { 'Prefabs/UI/UIbg/BlackPanel.prefab' } end
            PopWindowManager.Instance:registFunc("Notes", function(templates, list)
                local wnd = LuaUtils.AddLuaWnd(templates[0]:Create(UIManager.Instance.wndLayer, true))
                wnd:SetLuaScripte("notes")
                wnd:setData(list)
                return wnd
            end, function() end)
            """);
        Assert.True(Windows.open("Notes"));
    }

    [Fact]
    public void Window_panels_load_one_by_one_and_are_destroyed_with_their_window()
    {
        const string panel = PanelNameDefine.SOCIAL_CHAT_PANEL;
        var loaded = new List<string>();
        foreach (var path in PathManager.Instance.getWndPanelTemplatePath(panel)!) Assets.Add(path, path);
        var panels = AsynPanelManager.Instance;
        Assets.IsHoldingBack = true;
        panels.AddPanel("nobody knows this", "A", (_, _) => loaded.Add("none"));
        panels.AddPanel(panel, "A", (_, list) => loaded.Add($"A{list[0]}"), [1]);
        panels.AddPanel(panel, "B", (_, _) => loaded.Add("B"));
        World.Run(2);
        panels.DestroyPanelByWnd("A");
        for (var i = 0; i < 3; i++)
        {
            Assets.Deliver();
            World.Step();
        }
        Assert.Equal(["none", "B"], loaded);
        panels.DestroyPanelByWnd("B");
        Assert.Equal([], LoadedAssets);
    }
}
