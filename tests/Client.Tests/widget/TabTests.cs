using System.Numerics;
using Engine;

namespace Client.Tests.Widgets;

public class TabTests : WidgetFixture
{
    static UIButton[] AddButtons(int count = 3, Node? parent = null) =>
        [.. Enumerable.Range(0, count).Select(i => AddSprite(i, $"tab{i}", parent).Add<UIButton>())];

    static IEnumerable<bool> EnabledStates(IEnumerable<UIButton> buttons) => buttons.Select(button => button.IsEnabled);

    [Fact]
    public void Plain_tabs_can_be_selected_and_disabled()
    {
        var tabs = new QorTab();
        var buttons = AddButtons();
        foreach (var button in buttons) tabs.addBtn(button);
        tabs.OnTabChange += index => Events.Add($"tab {index}");
        tabs.OnDisableTabClick += index => Events.Add($"closed {index}");
        Hand.Click(buttons[1].Node);
        Hand.Click(buttons[2].Node);
        Assert.Equal([true, true, false], EnabledStates(buttons));
        tabs.OnSetSelected(2, "chosen", "plain");
        Assert.Equal(["plain", "plain", "chosen"], buttons.Select(button => button.NormalSprite));
        tabs.SetDisableIndex(0);
        Hand.Click(buttons[0].Node);
        Assert.Equal(["tab 1", "tab 2", "closed 0"], Events);
        Assert.Equal(2, tabs.Crtindex);
        tabs.SetDisableIndex(2);
        Assert.Equal(-1, tabs.Crtindex);
    }

    [Fact]
    public void Tabs_with_captions_look_selected_while_pressed()
    {
        var tabs = new QorLbTab();
        var buttons = AddButtons();
        foreach (var button in buttons) tabs.addBtn(new QorLbButton(button, null, "chosen", "plain"));
        tabs.OnTabChange += index =>
        {
            Events.Add($"tab {index}");
            tabs.OnSetSelected(index);
        };
        tabs.SetCrtTabIndex(0);
        Hold(buttons[1].Node, 2);
        Assert.Equal(["chosen", "chosen", "plain"], buttons.Select(button => button.NormalSprite));
        Release(buttons[1].Node);
        Assert.Equal(["plain", "chosen", "plain"], buttons.Select(button => button.NormalSprite));
        Assert.Equal(["tab 0", "tab.mp3", "tab 1"], Events);
    }

    [Fact]
    public void Icon_tabs_change_colour_and_widen_when_selected()
    {
        var button = AddButtons(1)[0];
        var plate = new Node("bg", button.Node).Add<UISprite>();
        plate.SetSize(100, 60);
        var label = new Node("label", button.Node) { LocalPosition = new Vector3(5, 1, 0) }.Add<UILabel>();
        var icon = new Node("icon", button.Node).Add<UISprite>();
        foreach (var (scheme, text, iconColor, shown) in new[]
        {
            (1, ColorDefine.LeftTabSelectColor, ColorDefine.LeftTabSelectIconColor, true),
            (2, ColorDefine.LeftTabNormalColor, ColorDefine.LeftTabSelectIconColor, true),
            (4, ColorDefine.WHITE, ColorDefine.WHITE, true),
            (0, ColorDefine.LeftTab2SelectColor, ColorDefine.LeftTabSelectIconColor, true),
        })
        {
            var tab = new QorIconButton(button, label, icon, "chosen", "plain", scheme, 20);
            tab.setIsSelected(true);
            Assert.Equal((text, iconColor, shown, "chosen", 120, 25), (label.Color, icon.Color, icon.Node.Active, plate.SpriteName, plate.Width, label.Node.LocalPosition.X));
            tab.setIsSelected(false);
            Assert.Equal(("plain", 100, 5), (plate.SpriteName, plate.Width, label.Node.LocalPosition.X));
        }
        new QorIconButton(button, label, icon, "", "", 3).setIsSelected(false);
        Assert.False(icon.Node.Active);
    }

    [Fact]
    public void Tabs_slide_in_one_after_the_other()
    {
        var tabs = new QorIconTab();
        var nodes = Enumerable.Range(0, 3).Select(_ => new Node("tab")).ToArray();
        foreach (var node in nodes) tabs.addBtn(new QorIconButton(node.Add<UIButton>(), null, null, "", ""));
        tabs.PlayApperaAction();
        World.Run(3);
        Assert.Equal(0, nodes[0].LocalPosition.X, 0.1f);
        Assert.InRange(nodes[1].LocalPosition.X, -60, -1);
        Assert.InRange(nodes[2].LocalPosition.X, -120, nodes[1].LocalPosition.X - 1);
        tabs.StopAppearAction();
        Assert.All(nodes, node => Assert.Equal(0, node.LocalPosition.X));
    }

    [Fact]
    public void Tab_bar_uses_the_buttons_below_it()
    {
        var node = new Node("bar", active: false);
        var buttons = AddButtons(parent: node);
        var bar = node.Add<QorTabbar>();
        node.Active = true;
        bar.OnTabChange += () => Events.Add($"tab {bar.Crtindex}");
        bar.OnDisableTabClick += index => Events.Add($"closed {index}");
        Assert.Equal(0, bar.Crtindex);
        Hand.Click(buttons[2].Node);
        bar.SetDisableIndex(2);
        Assert.Equal(-1, bar.Crtindex);
        Hand.Click(buttons[2].Node);
        Assert.Equal(["tab 2", "closed 2"], Events);
    }

    [Fact]
    public void Tab_highlight_slides_to_the_selected_tab()
    {
        var tabs = new Node("tabs").Add<WoxIconTab>();
        var highlight = AddSprite(3, "highlight").Get<UISprite>()!;
        tabs.InitIconTab(highlight);
        var nodes = AddButtons().Select(button => button.Node).ToArray();
        foreach (var node in nodes) tabs.addBtn(new WoxIconButton(new IconButtonVo(node)));
        tabs.OnTabChange += index =>
        {
            Events.Add($"tab {index}");
            tabs.OnSetSelected(index, true);
        };
        Hand.Click(nodes[2]);
        World.Run(1);
        Assert.InRange(highlight.Node.LocalPosition.X, nodes[0].LocalPosition.X + 1, nodes[2].LocalPosition.X - 1);
        // If the player chooses a tab while the highlight is still moving, the highlight jumps to its previous target. From there, it moves to the
        // new tab.
        tabs.SetCrtTabIndex(1);
        Assert.Equal(nodes[2].LocalPosition.X, highlight.Node.LocalPosition.X);
        World.Run(10);
        Assert.Equal(nodes[1].LocalPosition.X, highlight.Node.LocalPosition.X);
        Assert.Equal(["tab.mp3", "tab 2", "tab 1"], Events);
    }

    [Theory]
    [InlineData(5, 30, 40, 160)]
    [InlineData(4, 25, 63, 138)]
    public void Page_dots_are_centred(int pages, int gap, int first, int last)
    {
        var plate = AddSprite().Get<UISprite>()!;
        plate.SetSize(200, 40);
        var flags = plate.Node.Add<PageFlags>();
        flags.widthGap = gap;
        flags.MaxPage = pages;
        var dots = plate.Node.Children.Where(node => node.Name == "yebiaodi").ToArray();
        Assert.Equal(new Vector3(first, -20, 0), dots[0].LocalPosition);
        Assert.Equal(last, dots[^1].LocalPosition.X);
        flags.UpdateSelectPage(pages);
        Assert.Equal(last, plate.Node.Child("yebiaodangqianye").LocalPosition.X);
        flags.UpdateSelectPage(0);
        Assert.Equal(first, plate.Node.Child("yebiaodangqianye").LocalPosition.X);
        flags.MaxPage = 2;
        Assert.Equal(2, dots.Count(dot => dot.Active));
    }
}
