using System.Numerics;
using Engine;

namespace Client.Tests.Lists;

public class GridListLayoutTests : ListFixture
{
    [Theory]
    [InlineData(20)]
    [InlineData(10000)]
    public void A_few_cells_serve_any_number_of_items(int count)
    {
        var list = Make();
        list.SetData(Numbers(count));
        Assert.Equal(6, list.getCellsNum());
        Assert.Equal([0, 1, 2, 3, 4, 5], FilledIndexes);

        list.MoveRelative(130);
        FilledIndexes.Clear();
        list.MoveRelative(330);
        Assert.Equal([7, 8], FilledIndexes);
        Assert.Equal(7, list.getAllCells()[1].Get<Row>()!.GetData());
        FilledIndexes.Clear();
        list.MoveRelative(130);
        Assert.Equal([1, 2], FilledIndexes);
        Assert.Equal([1, 2, 3, 4, 5, 6], list.GetAllCells().Select(cell => cell.index).Order());
        Assert.All(list.GetAllCells(), cell => Assert.Equal(new Vector3(10, -10 - 100 * cell.index, 0), cell.Node.LocalPosition));
        Assert.Equal(6, list.getCellsNum());
    }

    [Fact]
    public void A_larger_view_has_more_cells()
    {
        var list = Make();
        list.SetData(Numbers(20));
        list.UpdateComponentSize(600, 1000);
        list.MoveRelative(130);
        Assert.Equal([.. Enumerable.Range(1, 11)], list.GetAllCells().Select(cell => cell.index).Order());
    }

    [Fact]
    public void Horizontal_list_fills_columns_that_come_into_view()
    {
        var list = Make(made => (made.direction, made.cellW, made.rowNum) = (QorGridList.ScrollDirection.HORIZONTAL, 200, 2), width: 800);
        list.SetData(Numbers(100));
        Assert.Equal(10, list.getCellsNum());
        list.MoveRelative(-450);
        Assert.Equal(4, list.GetAllCells().Min(cell => cell.index));
        Assert.Equal(new Vector3(410, -110, 0), list.GetCellByIndex(5)!.Node.LocalPosition);
    }

    [Fact]
    public void Surplus_cells_are_hidden_when_the_list_gets_shorter()
    {
        var list = Make();
        list.SetData(Numbers(20));
        list.SetData(Numbers(3));
        Assert.Equal(3, list.GetAllCells().Count);
        Assert.Null(list.GetCellByIndex(3));
        list.SetData([]);
        Assert.Empty(list.GetAllCells());
        list.SetData(Numbers(2));
        Assert.Equal(2, list.GetAllCells().Count);
    }

    [Fact]
    public void List_stays_within_its_ends_when_items_are_removed()
    {
        var list = Make();
        list.SetData(Numbers(20));
        list.DirectTweentoEnd();
        Assert.Equal(1550, At(list));
        list.SetData(Numbers(10), 0, false, false);
        Assert.Equal(550, At(list));
        foreach (var item in list.getDatas()[..3]) list.RemoveCellByData(item);
        Assert.Equal(250, At(list));
        Assert.Equal([4, 5, 6, 7, 8, 9], list.GetAllCells().Select(cell => cell.GetData()).Order());
    }

    [Fact]
    public void List_selects_an_item_and_scrolls_to_it()
    {
        var list = Make();
        list.SetData(Numbers(50), 30, true, true);
        Assert.Equal(2900, At(list));
        Assert.Equal("click 29", Events[^1]);

        var grid = Make(made => (made.colNum, made.rowNum) = (4, 5));
        grid.SetData(Numbers(100), 60, false, true);
        Assert.True(grid.GetCellByIndex(99) is { Node.Active: true } || At(grid) <= 2500 - 450);
        Assert.NotEmpty(grid.GetAllCells());
    }

    [Fact]
    public void Cells_of_different_sizes_are_stacked()
    {
        var list = Make(made => (made.irregularity, made.totaladd) = (true, true), height: 100);
        list.SetData([80, 120, 60]);
        Assert.Equal([-10, -90, -210], list.getAllCells().Select(cell => cell.LocalPosition.Y));
        Assert.Equal(260, list.Node.Get<UIWidget>()!.Height);
        list.DirectSetPage(2);
        Assert.Equal(80, At(list));
    }

    sealed class Line(int height) : QorBaseCellData
    {
        public override int GetContentHeight() => height;
    }

    [Fact]
    public void Items_with_known_sizes_need_few_cells()
    {
        var list = Make(made => (made.irregularity, made.irregularity_withdata, made.irregularity_maxnum) = (true, true, 12));
        list.SetBaseData([.. Enumerable.Range(0, 10000).Select(i => new Line(40 + i % 2 * 20))]);
        Assert.Equal(12, list.getCellsNum());
        list.MoveRelative(50000);
        Assert.Equal([.. Enumerable.Range(1000, 12)], list.GetAllCells().Select(cell => cell.index).Order());
        Assert.Equal(-10 - 50000, list.GetCellByIndex(1000)!.Node.LocalPosition.Y);
        list.DirectSetPage(5001);
        Assert.Equal(250000, At(list));
    }

    [Fact]
    public void Short_lists_can_be_centred()
    {
        var list = Make(made => (made.IsPageInMiddle, made.rowNum) = (true, 2), height: 500);
        list.SetData(Numbers(2));
        Assert.Equal(-10 - 150, list.getAllCells()[0].LocalPosition.Y);
    }

    [Fact]
    public void Single_items_can_be_added_and_removed()
    {
        var list = Make(made => made.totaladd = true);
        list.SetData([10, 30, 50]);
        Events.Clear();
        Assert.Equal(1, list.AddData(20, false, (a, b) => ((int)a).CompareTo((int)b)));
        Assert.Equal(["placed 1 as 2"], Events);
        list.RemoveCellByData(30);
        list.RemoveCellByData(99);
        Assert.Equal([10, 20, 50], list.getAllCells().Select(cell => cell.Get<Row>()!.GetData()));
        Assert.Equal([0, 1, 2], list.GetAllCells().Select(cell => cell.index));
        list.ReOrderCells((a, b) => ((int)b).CompareTo((int)a));
        Assert.Equal([50, 20, 10], list.getAllCells().Select(cell => cell.Get<Row>()!.GetData()));
        Assert.Equal([-10, -110, -210], list.getAllCells().Select(cell => cell.LocalPosition.Y));
        Assert.Same(list.getAllCells()[1].Get<Row>(), list.GetCellById(200));

        var reused = Make();
        reused.SetData(Numbers(20));
        Assert.Equal(20, reused.AddData("last", true));
        Assert.Equal(1650, At(reused));
        Assert.Equal("last", reused.GetCellByIndex(20)!.GetData());
    }

    [Fact]
    public void Cells_can_be_created_from_the_name_of_a_template()
    {
        void ByName(QorGridList list, string name) => (list.cellTemplateObj, list.cellTemplate) = (null, name);
        var list = Make(made => ByName(made, "Prefabs/UI/Setting/LanguageSettingCell"));
        list.SetData(Numbers(20));
        Assert.Equal(6, list.getCellsNum());
        Assert.NotNull(list.getAllCells()[0].Find("bgsp/nameLb"));
        list.Node.DestroyNow();
        Assert.Equal(["Prefabs/UI/Setting/LanguageSettingCell.prefab"], Assets.Released);

        var missing = Make(made => ByName(made, "Prefabs/UI/Nowhere"));
        missing.SetData(Numbers(20));
        Assert.Equal(0, missing.getCellsNum());
    }

    /// <summary>
    /// A cell that adds a part when it gets its first data, and fills the part immediately. This only works if the part's onCreated has already
    /// created the label, even while the list is not visible.
    /// </summary>
    sealed class CellWithParts : QorBaseCell
    {
        sealed class Part : WoxComponent
        {
            UILabel label = null!;

            protected override void onCreated() => label = Node.Add<UILabel>();

            public void Show(object data) => label.Text = $"{data}";
        }

        Node place = null!;
        Part? part;

        protected override void onCreated() => place = new Node("place", Node);

        public override void SetData(object data) => (part ??= place.Add<Part>()).Show(data);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Cells_are_complete_even_while_the_list_is_covered(bool isCellEach)
    {
        var list = Make(made => made.totaladd = isCellEach, add: (_, node) => node.Add<CellWithParts>());
        var window = list.Node.Parent!;
        window.Active = false;
        list.SetData(Numbers(3));
        list.AddData(3, false);
        Assert.Equal(["0", "1", "2", "3"], list.getAllCells().Select(cell => cell.Find("place")?.Get<UILabel>()?.Text));
        Assert.Empty(window.GetAll<UILabel>());

        window.Active = true;
        Assert.Equal(4, window.GetAll<UILabel>().Count(label => label.IsLive));
    }

    [Fact]
    public void List_keeps_a_view_of_odd_size_in_place()
    {
        var list = Make(width: 641, height: 301);
        var view = list.Node.Parent!;
        Assert.Equal(new Vector3(-320.5f, 150.5f, 0), view.LocalPosition);
        Assert.Equal(new Vector4(320, -150, 641, 301), view.Get<UIPanel>()!.ClipRegion);
        Assert.Equal(view.Position, list.Node.Position);
    }
}
