using Engine;
using Pictures;

namespace Client.Tests.Lists;

public class ListPictures : GameFixture
{
    sealed class Labels : QorBaseCell
    {
        public Action<Node, int> Show = null!;
        public override void SetData(object data) => Show(Node, (int)data);
    }

    static QorGridList CreateList(Node view, string cell, int count, Action<QorGridList> set, Action<Node, int> show, QorGridSlider? slider = null, QorGridRow? row = null, QorGridTag? tag = null)
    {
        var list = view.Child("Node").Add<QorGridList>();
        list.totaladd = false;
        list.IsNeedFirstInMove = false;
        list.cellTemplateObj = view.Child(cell);
        set(list);
        list.OnCreateCell += node => node.Add<Labels>().Show = show;
        list.init(slider, row, tag);
        list.SetData([.. Enumerable.Range(0, count).Cast<object>()]);
        return list;
    }

    [Fact]
    public void Screenshot_of_lists() => PictureTest.Draw("lists", world =>
    {
        var library = GameTemplates.Read();
        library.ReadAssembly(GetType().Assembly);
        var window = library.Create("UI/Sample/ListsWnd");

        var tiles = CreateList(window.Child("tiles"), "tileCell", 10000, list =>
        {
            list.cellW = 140;
            list.cellH = 133;
            list.colNum = 4;
            list.direction = QorGridList.ScrollDirection.VERTICAL;
            (list.m_startX, list.m_startY) = (80, -72);
        }, (node, i) =>
        {
            node.Child("tileSp").Get<UISprite>()!.SpriteName = $"tile_{i % 6 + 1}";
            node.Child("countLb").Get<UILabel>()!.Text = $"{i}";
        });
        tiles.MoveRelative(5000);

        var bar = window.Child("barSp").Add<QorGridSlider>();
        var rows = CreateList(window.Child("rows"), "rowCell", 40, list =>
        {
            list.cellW = 340;
            list.cellH = 92;
            list.direction = QorGridList.ScrollDirection.VERTICAL;
            (list.m_startX, list.m_startY) = (180, -50);
        }, (node, i) =>
        {
            node.Child("plateSp/nameLb").Get<UILabel>()!.Text = $"Watch {i + 1}";
            node.Child("plateSp/numberLb").Get<UILabel>()!.Text = $"{i * 7 % 60 + 1} rounds";
        }, bar);
        rows.TweentoPage(8, 0.1f);

        var arrows = window.Add<QorGridRow>();
        arrows.InitRow(window.Child("frontBtn"), window.Child("behindBtn"));
        var dots = window.Child("dots").Add<QorGridTag>();
        dots.Init(window.Child("dots/dotSp").Get<UISprite>()!, 24);
        CreateList(window.Child("pages"), "pageCell", 5, list =>
        {
            list.cellW = 220;
            list.cellH = 220;
            list.smoothDrag = true;
            (list.m_startX, list.m_startY) = (110, -110);
        }, (node, i) => node.Child("plateSp/pageLb").Get<UILabel>()!.Text = $"{i + 1}", row: arrows, tag: dots).DirectSetPage(2);

        var plain = window.Child("plain").Get<GridList>()!;
        plain.setList([.. Enumerable.Range(1, 6).Select(i => new GridVO { index = i })]);
        foreach (var cell in plain.ChildList) cell.Child("nameLb").Get<UILabel>()!.Text = $"Gate {cell.Get<GridCell>()!.index}";
    }, frames: 8);
}
