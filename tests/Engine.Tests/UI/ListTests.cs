using System.Numerics;

namespace Engine.Tests;

public sealed class ListTests : IDisposable
{
    readonly Screen screen = new();
    readonly UIScrollView view;
    readonly Node grid;

    /// <summary>Creates a list of ten cells of 100 by 50, four of which are visible.</summary>
    public ListTests()
    {
        var node = screen.Node("list");
        node.Add<UIPanel>().ClipRegion = new Vector4(0, 0, 100, 200);
        grid = screen.Node("Grid", 0, 75, node);
        for (var i = 0; i < 10; i++) screen.Sprite($"cell{i}", 0, 0, 100, 50, grid).Node.Add<UIDragScroll>().Node.Add<HitBox>();
        (grid.Add<UIGrid>().CellHeight, view) = (50, node.Add<UIScrollView>());
        screen.World.Step();
    }

    public void Dispose() => screen.Dispose();

    float Scrolled => grid.LocalPosition.Y - 75;

    [Fact]
    public void GridsFillLinesInTheirDirection()
    {
        var layout = grid.Get<UIGrid>()!;
        (layout.PerLine, layout.CellWidth) = (3, 110);
        grid.Children[1].Active = false;
        layout.Reposition();
        Assert.Equal(new Vector3(110, 0, 0), grid.Children[2].LocalPosition);
        Assert.Equal(new Vector3(0, -50, 0), grid.Children[4].LocalPosition);
        layout.Direction = GridDirection.Horizontal;
        layout.Reposition();
        Assert.Equal(new Vector3(110, 0, 0), grid.Children[4].LocalPosition);
    }

    [Fact]
    public void ListIsDraggedByItsCellsAndReturnsFromBeyondItsEnds()
    {
        screen.Hand.Drag(new Vector2(0, 0), new Vector2(0, 60), 3);
        Assert.InRange(Scrolled, 55, 110);
        screen.World.Run(60);
        var rest = Scrolled;
        screen.World.Run(5);
        Assert.Equal(rest, Scrolled);

        screen.Hand.Drag(new Vector2(0, 0), new Vector2(0, -300), 3);
        Assert.True(Scrolled < 0);
        screen.World.Run(60);
        Assert.Equal(0, Scrolled, 0.01f);

        for (var i = 0; i < 4; i++) screen.Hand.Drag(new Vector2(0, -90), new Vector2(0, 200), 3);
        screen.World.Run(60);
        Assert.Equal(300, Scrolled, 0.01f);
    }

    [Fact]
    public void AListIsAlsoDraggedByDisabledButtons()
    {
        grid.Children[1].Add<UIButton>().IsEnabled = false;
        screen.Hand.Drag(new Vector2(0, 25), new Vector2(0, 85), 3);
        Assert.True(Scrolled > 50);
    }

    [Fact]
    public void ButtonsInACellLeaveDragsAndTheWheelToTheList()
    {
        var (clicks, drags) = (0, 0);
        var button = screen.Sprite("button", 0, 0, 60, 40, grid.Children[1]).Node;
        button.Add<UIButton>().Click += _ => clicks++;
        screen.Hand.Drag(new Vector2(0, 25), new Vector2(0, 85), 3);
        Assert.True(Scrolled > 50);
        view.ResetPosition();
        screen.Hand.MoveTo(new Vector2(0, 25));
        screen.Ui.Input.ReportWheel(-1);
        screen.World.Step();
        Assert.Equal(60, Scrolled);
        view.ResetPosition();
        screen.Hand.Click(new Vector2(0, 25));
        Assert.Equal((0, 1), (Scrolled, clicks));

        // If a button handles drags itself, dragging it does not scroll the list.
        button.OnDrag(_ => drags++);
        screen.Hand.Drag(new Vector2(0, 25), new Vector2(0, 85), 3);
        Assert.Equal((0, 3), (Scrolled, drags));
    }

    [Fact]
    public void EdgeOfTheFirstCellIsNotCutOff()
    {
        Assert.True(screen.Ui.Draw().Vertices[0].Clip.W > 100 + 6);
        Assert.Null(screen.Ui.Touch.Pick(new Vector2(0, 104)));
    }

    [Fact]
    public void TheWheelScrollsNoFartherThanTheEnds()
    {
        screen.Hand.MoveTo(Vector2.Zero);
        screen.Ui.Input.ReportWheel(-1);
        screen.World.Step();
        Assert.Equal(60, Scrolled);
        screen.Ui.Input.ReportWheel(-50);
        screen.World.Step();
        Assert.Equal(300, Scrolled);
        screen.Ui.Input.ReportWheel(50);
        screen.World.Step();
        Assert.Equal(0, Scrolled);
    }

    [Fact]
    public void ScrollBarShowsThePositionAndMovesTheList()
    {
        var track = screen.Sprite("track", 80, 0, 10, 200);
        var thumb = screen.Sprite("thumb", 0, 0, 10, 10, track.Node);
        var bar = track.Node.Add<UIScrollBar>();
        view.VerticalBar = bar;
        view.ScrollBy(new Vector2(0, 150));
        Assert.Equal((0.5f, 0.4f, 80), (bar.Value, bar.Size, thumb.Height));
        Assert.Equal(0, thumb.Node.Position.Y, 0.01f);

        screen.Hand.Drag(new Vector2(80, 0), new Vector2(80, -30), 2);
        Assert.Equal(225, Scrolled, 0.1f);
    }

    [Fact]
    public void AShortListStaysAtItsStart()
    {
        for (var i = 3; i < 10; i++) grid.Children[i].Active = false;
        screen.Hand.Drag(Vector2.Zero, new Vector2(0, 90), 3);
        screen.World.Run(60);
        Assert.Equal(0, Scrolled, 0.01f);
    }

    [Fact]
    public void DraggedItemStaysAtADropTargetAndOtherwiseReturns()
    {
        var item = screen.Sprite("item", -300, 0, 40, 40).Node;
        item.Add<HitBox>();
        item.Add<UIDragItem>();
        var shelf = screen.Sprite("shelf", 300, 0, 100, 100).Node;
        shelf.Add<HitBox>();
        shelf.Add<UIDropPlace>();

        screen.Hand.Drag(new Vector2(-300, 0), new Vector2(-300, 200));
        Assert.Equal(new Vector3(-300, 0, 0), item.Position);
        screen.Hand.Drag(new Vector2(-300, 0), new Vector2(310, 5));
        Assert.Same(shelf, item.Parent);
        Assert.Equal(new Vector3(310, 5, 0), item.Position);
    }
}
