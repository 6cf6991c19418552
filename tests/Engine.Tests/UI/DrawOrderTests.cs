/*
 * Checks what the UI draws, in which order, and how much work a redraw takes. Each test builds
 * panels and widgets on a shared Screen helper, changes a property and draws again, comparing the
 * names, vertices or commands that result. Most changes are made after a first draw, so the tests
 * also cover whether an existing draw list is updated properly. Custom widgets and foreign
 * drawings go through the same path as sprites.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class DrawOrderTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so every test starts with an empty screen.
    /// </summary>
    readonly Screen screen = new();

    public void Dispose() => screen.Dispose();

    UIPanel Panel(string name, int? depth, Node? parent = null)
    {
        var panel = screen.Node(name, parent: parent).Add<UIPanel>();
        // With null, the panel is never given a depth, so it takes one from its place in the tree.
        if (depth is { } given) panel.Depth = given;
        return panel;
    }

    [Fact]
    public void WidgetsAreDrawnByPanelThenDepthThenPlaceInTheTree()
    {
        var high = Panel("high", 20);
        var low = Panel("low", 5);
        screen.Sprite("h1", parent: high.Node).Depth = -3;
        screen.Sprite("l1", parent: low.Node).Depth = 900;
        screen.Sprite("l2", parent: low.Node);
        var first = screen.Sprite("l3", parent: low.Node);
        screen.Sprite("child", parent: first.Node);
        screen.Sprite("root");

        // Panels come first: h1 is drawn last despite its depth of -3, because its panel is the
        // highest. Within the low panel, l1 is last for its depth of 900, and the others have
        // equal depths and follow the tree, parents before children.
        Assert.Equal("root l2 l3 child l1 h1", screen.Drawn());

        // Moving a node takes its children along in the order, whereas a new depth, as set below,
        // moves only the widget itself: child stays behind when l3 goes to 901.
        first.Node.SiblingIndex = 0;
        Assert.Equal("root l3 child l2 l1 h1", screen.Drawn());
        first.Depth = 901;
        Assert.Equal("root child l2 l1 l3 h1", screen.Drawn());
        high.Depth = 4;
        Assert.Equal("root h1 child l2 l1 l3", screen.Drawn());
    }

    [Fact]
    public void PanelsOfEqualDepthDoNotMixAndPanelsWithoutDepthAreAboveTheirAncestor()
    {
        var window = Panel("window", 30);
        var list = Panel("list", null, window.Node);
        var other = Panel("other", 31);
        screen.Sprite("o1", parent: other.Node);
        screen.Sprite("l1", parent: list.Node);
        screen.Sprite("w1", parent: window.Node).Depth = 5000;
        screen.Sprite("o2", parent: other.Node).Depth = 0;

        // The list is one above its window's 30 and so ties with the other panel. Their widgets
        // must still stay in separate groups.
        Assert.Equal(31, list.Depth);
        Assert.Equal("w1 l1 o2 o1", screen.Drawn());

        // The list has no depth of its own, so it must move up along with its window.
        window.Depth = 200;
        Assert.Equal("o2 o1 w1 l1", screen.Drawn());
    }

    [Fact]
    public void HiddenWidgetsAreNotDrawnAndKeepTheirOrder()
    {
        screen.Sprite("a");
        var b = screen.Sprite("b");
        screen.Sprite("c");
        b.Node.Active = false;
        Assert.Equal("a c", screen.Drawn());
        b.Node.Active = true;
        Assert.Equal("a b c", screen.Drawn());
        b.Alpha = 0;
        Assert.Equal("a c", screen.Drawn());
        b.Alpha = 1;
        b.Enabled = false;
        Assert.Equal("a c", screen.Drawn());
        b.Node.Destroy();
        screen.World.Step();
        Assert.Equal("a c", screen.Drawn());
    }

    [Fact]
    public void ChildrenInheritTransparencyButNotColour()
    {
        screen.Panel.Alpha = 0.5f;
        var parent = screen.Node("parent").Add<UIWidget>();
        parent.Alpha = 0.5f;
        parent.Color = parent.Color with { R = 9 };
        var child = screen.Sprite("child", parent: parent.Node);
        child.Color = Color.White.WithAlpha(0.8f);

        var vertex = screen.Ui.Draw().Vertices[0];

        // The alpha is 0.5 * 0.5 * 0.8 = 0.2, and 0.2 * 255 = 51. The parent's red of 9 must not
        // show up.
        Assert.Equal(new Color(255, 255, 255, 51), vertex.Color);
    }

    /// <summary>
    /// A tint of exactly 000000 is drawn in white with a Look of 1. One step away from black, the
    /// tint is kept and Look stays 0.
    /// </summary>
    [Theory]
    [InlineData("000000", 1, "FFFFFF")]
    [InlineData("010101", 0, "010101")]
    public void OnlyExactBlackTurnsGrey(string tint, float grey, string drawn)
    {
        screen.Sprite("a").Color = Color.Parse(tint);
        var vertex = screen.Ui.Draw().Vertices[0];
        Assert.Equal((grey, Color.Parse(drawn)), (vertex.Look, vertex.Color));
    }

    [Fact]
    public void NestedClipsIntersectAndFollowTheirPanels()
    {
        var outer = Panel("outer", null);
        outer.ClipRegion = new Vector4(0, 0, 100, 100);
        var inner = Panel("inner", null, outer.Node);
        inner.ClipRegion = new Vector4(0, 0, 100, 100);
        inner.Node.LocalPosition = new Vector3(30, -20, 0);
        screen.Sprite("a", parent: inner.Node);

        // ClipRegion is a centre and a size, while Clip holds minimum and maximum corners. The
        // inner region spans -20 to 80 and -70 to 30, and the outer one cuts it to 50 and -50.
        Assert.Equal(new Vector4(-20, -50, 50, 30), screen.Ui.Draw().Vertices[0].Clip);

        outer.Node.LocalPosition = new Vector3(5, 0, 0);
        inner.ClipRegion = new Vector4(0, 0, 10, 10);
        // The inner centre is now 30 + 5 = 35, so a width of 10 spans 30 to 40.
        Assert.Equal(new Vector4(30, -25, 40, -15), screen.Ui.Draw().Vertices[0].Clip);
    }

    [Fact]
    public void ForeignDrawingsFollowTheirWidget()
    {
        var under = screen.Sprite("under");
        screen.Sprite("over");
        var effect = screen.Node("effect").Add<Camera>();
        under.DrawAfter(effect, clipped: true);

        var commands = screen.Ui.Draw().Commands;

        // The effect has to be drawn between the two sprites, which splits them into separate
        // commands. Once it is inactive, they share one again.
        Assert.Equal([null, effect, null], commands.Select(c => c.CustomDrawing));
        screen.Panel.Alpha = 0.25f;
        Assert.Equal(0.25f, screen.Ui.Draw().Commands[1].Alpha);
        effect.Node.Active = false;
        Assert.Single(screen.Ui.Draw().Commands);
    }

    sealed class Bars : UIWidget
    {
        /// <summary>
        /// This is a plain field, so changing it after a draw needs a call to Repaint.
        /// </summary>
        public int Count;

        protected override void Build(QuadList quads, IUiArt art)
        {
            // Positions are relative to the widget's node: with the node at x = 100, the second
            // bar spans 110 to 118.
            for (var i = 0; i < Count; i++)
                quads.Add(new UiRectangle(i * 10, 0, i * 10 + 8, 20), art.WhiteRegion.Uv, new QuadPaint(Tint, art.WhiteRegion.Page));
        }
    }

    [Fact]
    public void AWidgetOfTheGameDrawsItsOwnQuads()
    {
        var bars = screen.Node("bars", 100).Add<Bars>();
        (bars.Count, bars.Color) = (2, Color.Parse("102030"));
        Assert.Equal([new UiRectangle(100, 0, 108, 20), new UiRectangle(110, 0, 118, 20)], screen.Quads());
        bars.Count = 3;
        bars.Repaint();
        Assert.Equal(3, screen.Quads().Count);
        Assert.Equal(Color.Parse("102030"), screen.Ui.Draw().Vertices[0].Color);
    }

    [Fact]
    public void OnlyAChangedWidgetIsWrittenAgain()
    {
        var sprites = Enumerable.Range(0, 50).Select(i => screen.Sprite($"s{i}", i * 10)).ToList();
        var list = screen.Ui.Draw();
        var version = list.Version;
        screen.Ui.Draw();
        // A draw without changes must leave the version as it is, since a new version signals
        // rewritten vertices.
        Assert.Equal(version, list.Version);

        sprites[20].Node.LocalPosition = new Vector3(500, 0, 0);
        sprites[21].Color = Color.White;
        screen.Ui.Draw();

        // The version rises by one for each of the two changed widgets. Each sprite has four
        // vertices and is 10 wide around its position, so the left edge of the moved one is at
        // 495. Sprite 22 must be untouched, at 220 - 5 = 215.
        Assert.Equal(version + 2, list.Version);
        Assert.Equal(495, list.Vertices[20 * 4].Position.X);
        Assert.Equal(Color.White, list.Vertices[21 * 4].Color);
        Assert.Equal(215, list.Vertices[22 * 4].Position.X);
    }

    [Fact]
    public void FullWindowNeedsFewDrawCallsAndUnchangedFramesAllocateNothing()
    {
        for (var i = 0; i < 1000; i++)
        {
            // Lays the cells out in 25 rows of 40. Together with their labels they must be batched
            // into at most 30 commands.
            var cell = screen.Sprite($"cell{i}", i % 40 * 30 - 600, i / 40 * 28 - 350, 28, 26);
            var label = screen.Node("count", parent: cell.Node).Add<UILabel>();
            label.Text = i.ToString();
            if (i % 10 == 0) cell.Node.Add<UIButton>();
            if (i % 25 == 0) screen.Node("group", parent: cell.Node).Add<HitBox>();
        }
        var list = screen.Ui.Draw();
        Assert.InRange(list.Commands.Count, 1, 30);

        // These frames let one-time work finish before allocations are measured.
        screen.World.Run(3);
        screen.Ui.Draw();
        Assert.Equal(0, Memory.Of(() =>
        {
            for (var i = 0; i < 10; i++)
            {
                screen.World.Step();
                screen.Ui.Draw();
            }
        }));
    }
}
