using System.Numerics;
using Engine;

namespace Client.Tests.Lists;

public class GridListPlayTests : ListFixture
{
    /// <summary>Simulates random actions of the player, and of the window that contains the list.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(164)]
    [InlineData(165)]
    [InlineData(229)]
    public void List_settles_in_order_after_random_changes(int seed)
    {
        var dice = new Random(seed);
        var isSideways = seed % 2 == 0;
        var isPaged = seed % 3 == 0;
        var list = Make(made =>
        {
            made.direction = isSideways ? QorGridList.ScrollDirection.HORIZONTAL : QorGridList.ScrollDirection.VERTICAL;
            (made.colNum, made.rowNum) = isSideways ? (1, 1 + seed % 4) : (1 + seed % 4, 1);
            made.smoothDrag = isPaged;
            made.totaladd = seed == 5;
            made.IsNeedFirstInMove = true;
        });
        list.SetData(Numbers(60));
        for (var turn = 0; turn < 120; turn++)
        {
            DoRandomAction(list, dice);
            World.Run(dice.Next(4));
            if (turn % 4 != 0) continue;
            World.Run(90);
            AssertLayout(list, isPaged);
        }
        Assert.Equal([], Errors);
    }

    void DoRandomAction(QorGridList list, Random dice)
    {
        var count = list.getDatas().Length;
        switch (dice.Next(14))
        {
            case 0: list.SetData(Numbers(dice.Next(80)), dice.Next(2) * dice.Next(1, 60), dice.Next(2) == 0, dice.Next(2) == 0); break;
            case 1: list.AddData(1000 + dice.Next(1000), dice.Next(2) == 0); break;
            case 2 when count > 0: list.RemoveCellByData(list.getDatas()[dice.Next(count)]); break;
            case 3: list.TweentoPage(dice.Next(-2, 90), 0.3f, dice.Next(2) == 0); break;
            case 4: list.DirectSetPage(dice.Next(-2, 90)); break;
            case 5: list.TweentoEnd(0.2f); break;
            case 6: World.Ui.Input.ReportWheel(dice.Next(-3, 4)); break;
            case 7: Hide(list); break;
            case 8 when !list.smoothDrag: list.UpdateComponentSize(300 + dice.Next(400), 300 + dice.Next(400)); break;
            default: Flick(dice); break;
        }
    }

    void Hide(QorGridList list)
    {
        var view = list.Node.Parent!;
        view.Active = false;
        World.Step();
        view.Active = true;
    }

    void Flick(Random dice)
    {
        var step = new Vector2(dice.Next(-60, 61), dice.Next(-60, 61));
        Release(Pull(step, dice.Next(5)));
    }

    static void AssertLayout(QorGridList list, bool isPaged)
    {
        var isSideways = list.direction == QorGridList.ScrollDirection.HORIZONTAL;
        var offset = isSideways ? -At(list) : At(list);
        var (lineSize, view) = isSideways ? (list.rowNum, list.ViewWidth) : (list.colNum, list.ViewHeight);
        var end = MathF.Max(0, MathF.Ceiling(list.getDatas().Length / (float)lineSize) * 100 - view);
        if (list.getDatas().Length == 0) return;
        Assert.InRange(offset, 0, end);
        if (isPaged) Assert.True(offset % 100 is < 0.01f or > 99.99f || offset == end, $"the list stopped between two pages, at offset {offset}");
        var pages = (int)MathF.Ceiling(list.getDatas().Length / (float)lineSize);
        Assert.Equal(Math.Clamp((int)(offset / 100) + 1, 1, Math.Max(1, pages - (int)(view / 100) + 1)), list.CrtPage);
        var first = (int)(offset / 100) * lineSize;
        var last = Math.Min(list.getDatas().Length, (int)MathF.Ceiling((offset + view) / 100) * lineSize) - 1;
        for (var i = first; i <= last; i++)
        {
            var cell = list.GetCellByIndex(i);
            Assert.True(cell is { Node.Active: true }, $"item {i} of {list.getDatas().Length} has no visible cell at offset {offset}");
            Assert.Equal(list.getDatas()[i], cell.GetData());
            var (line, side) = Math.DivRem(i, lineSize);
            Assert.Equal(isSideways ? new Vector3(10 + line * 100, -10 - side * 100, 0) : new Vector3(10 + side * 100, -10 - line * 100, 0), cell.Node.LocalPosition);
        }
    }
}
