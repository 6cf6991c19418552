using System.Numerics;
using Engine;

namespace Client.Tests.Widgets;

public class PlainListTests : WidgetFixture
{
    static GridList Make(Vector2 movement, GridListControl.UseScrollerBarType bars = GridListControl.UseScrollerBarType.AUTO)
    {
        var node = new Node("list", new Node("parent")) { LocalPosition = new Vector3(10, 20, 0) };
        node.Add<UIPanel>().ClipRegion = new Vector4(0, 0, 600, 400);
        var list = new GridList { CellW = 600, CellH = 100, Movement = movement, GridCellType = new Node("cell", node.Parent, active: false) };
        (list.ControlVO.autoScrollerBar, list.ControlVO.UScrollerBarType) = (true, bars);
        return node.Add(list);
    }

    [Fact]
    public void Every_record_has_a_cell()
    {
        var list = Make(Vector2.UnitY);
        list.setList([.. Enumerable.Range(0, 9).Select(i => new GridVO { index = i })]);
        list.setList([.. Enumerable.Range(0, 6).Select(i => new GridVO { index = i })]);
        World.Step();
        Assert.Equal(["GridListCell_5100", "GridListCell_5102", "GridListCell_5104"], list.ChildList[..3].Select(node => node.Name));
        Assert.Equal([5101, 5103, 5105], list.ChildList[..3].Select(node => node.Get<UIWidget>()!.Depth));
        Assert.Equal([0, -100, -200], list.ChildList[..3].Select(node => node.LocalPosition.Y));
        list.ResetPosition();
        var before = list.Content!.LocalPosition.Y;
        Hand.Press(Vector2.Zero);
        Hand.MoveTo(new Vector2(0, 50));
        Assert.Equal(before + 50, list.Content.LocalPosition.Y, 0.01f);
        list.setList([]);
        Assert.Empty(list.ChildList);
    }

    [Theory]
    [InlineData(0, 1, GridListControl.UseScrollerBarType.AUTO, false, true)]
    [InlineData(1, 1, GridListControl.UseScrollerBarType.AUTO, true, true)]
    [InlineData(0, 0, GridListControl.UseScrollerBarType.AUTO, false, false)]
    [InlineData(0, 1, GridListControl.UseScrollerBarType.ONLY_HORIZONTAL, true, false)]
    [InlineData(0, 1, GridListControl.UseScrollerBarType.NONE, false, false)]
    public void Plain_list_has_the_scroll_bars_it_needs(float x, float y, GridListControl.UseScrollerBarType bars, bool horizontal, bool vertical)
    {
        var list = Make(new Vector2(x, y), bars);
        Assert.Equal((horizontal, vertical), (list.HorizontalBar is not null, list.VerticalBar is not null));
        if (horizontal) Assert.Equal(new Vector3(10, -180, 0), list.HorizontalBar!.Node.LocalPosition);
        if (vertical) Assert.Equal(new Vector3(310, 20, 0), list.VerticalBar!.Node.LocalPosition);
    }
}
