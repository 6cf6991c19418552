using System.Numerics;
using Engine;

namespace Client.Tests.Lists;

public class GridListCompanionTests : ListFixture
{
    static UISprite Sprite(string name, int height = 10)
    {
        var sprite = new Node(name).Add<UISprite>();
        sprite.SetSize(10, height);
        return sprite;
    }

    [Fact]
    public void List_arrows_turn_pages_and_are_hidden_at_the_ends()
    {
        var list = Make(made => (made.direction, made.cellW) = (QorGridList.ScrollDirection.HORIZONTAL, 300), width: 300);
        var (front, behind) = (Sprite("front").Node, Sprite("behind").Node);
        (front.LocalPosition, behind.LocalPosition) = (new Vector3(-400, 0, 0), new Vector3(400, 0, 0));
        var row = list.Node.Add<QorGridRow>();
        row.InitRow(front, behind);
        list.init(gridrow: row);
        var hand = new Hand(World);
        foreach (var (count, expected) in new[] { (1, (false, false)), (3, (false, true)) })
        {
            list.SetData(Numbers(count));
            Assert.Equal(expected, (front.Active, behind.Active));
        }
        foreach (var (arrow, expected) in new[] { (behind, (-300, true, true)), (behind, (-600, true, false)), (front, (-300, true, true)) })
        {
            hand.Click(arrow);
            World.Run(5);
            Assert.Equal(expected, (At(list), front.Active, behind.Active));
        }
    }

    [Fact]
    public void Arrows_move_irregular_lists_by_a_view()
    {
        var list = Make(made => (made.irregularity, made.cellH) = (true, 1));
        var (front, behind) = (Sprite("front").Node, Sprite("behind").Node);
        (front.LocalPosition, behind.LocalPosition) = (new Vector3(-400, 0, 0), new Vector3(400, 0, 0));
        var row = list.Node.Add<QorGridRow>();
        row.InitRow(front, behind);
        list.init(gridrow: row);
        list.SetData([400, 400, 400]);
        new Hand(World).Click(behind);
        World.Run(5);
        Assert.Equal(450, At(list));
        new Hand(World).Click(front);
        World.Run(5);
        Assert.Equal(0, At(list));
    }

    [Fact]
    public void Arrows_and_dots_follow_a_list_that_is_refreshed_in_place()
    {
        var list = Make(made => (made.direction, made.cellW) = (QorGridList.ScrollDirection.HORIZONTAL, 300), width: 300);
        var (front, behind) = (Sprite("front").Node, Sprite("behind").Node);
        (front.LocalPosition, behind.LocalPosition) = (new Vector3(-400, 0, 0), new Vector3(400, 0, 0));
        var row = list.Node.Add<QorGridRow>();
        row.InitRow(front, behind);
        var tags = new Node("tags").Add<QorGridTag>();
        tags.Init(Sprite("dot"), 30);
        list.init(gridrow: row, showtag: tags);
        list.SetData(Numbers(1));
        list.AddData(1, false);
        Assert.True(behind.Active);

        list.SetData(Numbers(5));
        list.DirectSetPage(3);
        list.SetData(Numbers(5), 0, false, false);
        World.Step();
        Assert.Equal((-600, 3), (At(list), list.CrtPage));
        Assert.Equal([false, false, true, false, false], tags.Node.Children.Select(node => node.Get<UISprite>()!.Color.R == 255));
        new Hand(World).Click(behind);
        World.Run(5);
        Assert.Equal(-900, At(list));
    }

    [Fact]
    public void Scroll_bar_stays_on_its_track()
    {
        var bar = Sprite("bar");
        var slider = bar.Node.Add<QorGridSlider>();
        var list = Make(made => made.IsNeedFirstInMove = true, height: 400);
        list.init(slider);
        list.SetData(Numbers(10));
        for (var i = 0; i < 20; i++)
        {
            Assert.Equal(0, bar.Node.LocalPosition.Y);
            World.Step();
        }
        list.DragToPercent(20);
        Assert.Equal(-240, bar.Node.LocalPosition.Y);
        list.SetData(Numbers(10));
        Assert.Equal(0, bar.Node.LocalPosition.Y);
    }

    [Theory]
    [InlineData(10, 160, 120)]
    [InlineData(50, 32, 24)]
    public void Scroll_bar_shows_the_visible_part(int rows, int height, int moved)
    {
        var bar = Sprite("bar");
        var slider = bar.Node.Add<QorGridSlider>();
        var list = Make(height: 400);
        list.init(slider);
        list.SetData(Numbers(rows));
        Assert.Equal(height, bar.Height);
        list.DragToPercent(3);
        Assert.Equal(-moved, bar.Node.LocalPosition.Y, 1f);
        list.SetData(Numbers(4));
        Assert.False(bar.Node.Active);
    }

    [Fact]
    public void Page_dots_show_the_current_page()
    {
        var dot = Sprite("dot");
        var tags = new Node("tags").Add<QorGridTag>();
        tags.Init(dot, 30);
        var list = Make(made => (made.direction, made.cellW) = (QorGridList.ScrollDirection.HORIZONTAL, 300), width: 300);
        list.init(showtag: tags);
        list.SetData(Numbers(5));
        Assert.Equal([-60, -30, 0, 30, 60], tags.Node.Children.Select(node => node.LocalPosition.X));
        list.DirectSetPage(2);
        Assert.Equal([false, true, false, false, false], tags.Node.Children.Select(node => node.Get<UISprite>()!.Color.R == 255));
        list.SetData(Numbers(4));
        World.Step();
        Assert.Equal([-45, -15, 15, 45], tags.Node.Children.Select(node => node.LocalPosition.X));
    }

    [Fact]
    public void Panel_shows_the_momentum_of_a_list()
    {
        var panel = new Node("panel");
        foreach (var name in new[] { "dampenSpeed", "maxMomentum", "momentumAmount" })
        {
            var slider = new Node(name, panel);
            new Node("bar", slider).Add<UISprite>().SetSize(100, 10);
            new Node("Label", slider).Add<UILabel>();
            slider.Add<UISlider>();
        }
        panel.Add<GridSlider>();
        Assert.False(panel.Active);
        var list = Make();
        GridSlider.Instace!.init(list, 15, 70, 50);
        Assert.Equal(["15", "70", "50"], panel.Children.Select(slider => slider.Child("Label").Get<UILabel>()!.Text));
        panel.Child("maxMomentum").Get<UISlider>()!.Value = 0.25f;
        Assert.Equal("25", panel.Child("maxMomentum/Label").Get<UILabel>()!.Text);
        GridSlider.Instace.uninit(list);
        Assert.False(panel.Active);
    }

    sealed class Group : QorTitleBaseCell
    {
        public List<int> FilledIndexes = [];
        public Group() => titlecellH = 85;
        public IEnumerable<int> VisibleItems => m_titlecells.Where(cell => cell.Node.Active).Select(cell => (int)cell.GetData()!);

        protected override QorBaseCell CreateOneCell()
        {
            var cell = new Node("small", Node).Add<Row>();
            cell.FilledIndexes = FilledIndexes;
            return cell;
        }

        public override int GetContentHeight() => 60 + titledatas.Length * titlecellH;

        public override void SetData(object data) => SetSmallDatas((object[])data);
    }

    [Fact]
    public void Groups_show_only_the_visible_small_cells()
    {
        var groups = new List<Group>();
        var list = Make(made => (made.irregularity, made.istitlecell) = (true, true), height: 600, add: (made, node) =>
        {
            groups.Add(node.Add<Group>());
            groups[^1].p_gridlist = made;
        });
        list.SetData([Numbers(20), Numbers(20)]);
        Assert.Equal([.. Enumerable.Range(0, 9)], groups[0].FilledIndexes);
        list.MoveRelative(260);
        Assert.Equal([.. Enumerable.Range(0, 11)], groups[0].FilledIndexes);
        list.MoveRelative(2600);
        Assert.Equal([.. Enumerable.Range(9, 9)], groups[1].VisibleItems.Order());
        list.MoveRelative(0);
        Assert.Equal([.. Enumerable.Range(0, 9)], groups[0].VisibleItems.Order());

        // The first group closes, and the second one moves up.
        groups[0].SetSmallDatas([]);
        list.UpdateCellPos();
        Assert.Equal([.. Enumerable.Range(0, 9)], groups[1].VisibleItems.Order());
    }
}
