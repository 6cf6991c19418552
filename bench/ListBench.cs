using System.Numerics;
using Client;
using Engine;

namespace Bench;

[Comparison("a drawn frame while dragging a list with 10,000 items", peer: "the same with 100 items", aim: 1.1)]
public class ListBench
{
    readonly MovingList large, small;

    public ListBench()
    {
        // Opens a session: lists ask the tutorial whether they may scroll, and the tutorial needs an open session.
        Global.isSessionOpen = true;
        (large, small) = (new MovingList(10_000), new MovingList(100));
    }

    [Benchmark(Baseline = true)]
    public int Peer() => small.Frame();

    [Benchmark]
    public int Ours() => large.Frame();

    sealed class Row : QorBaseCell
    {
        public override void SetData(object data) => Node.Get<UILabel>()!.Text = (string)data;
    }

    sealed class MovingList
    {
        const int DragStep = 20, DragDistance = 200;

        readonly World world = new();
        int frame;

        public MovingList(int items)
        {
            var view = new Node("view", world: world);
            view.Add<UIPanel>().ClipRegion = new Vector4(0, 0, 600, 450);
            var template = new Node("cell", view, active: false);
            template.Add<UILabel>();
            var list = new Node("list", view).Add<QorGridList>();
            (list.cellW, list.cellH, list.colNum, list.direction) = (100, 50, 5, QorGridList.ScrollDirection.VERTICAL);
            (list.totaladd, list.IsNeedFirstInMove, list.cellTemplateObj) = (false, false, template);
            list.OnCreateCell += node => node.Add<Row>();
            list.init();
            list.SetData([.. Enumerable.Range(0, items).Select(i => $"{i % 100}")]);
            world.Ui.Input.ReportPress(new Vector2(667, 375));
            world.Step();
        }

        public int Frame()
        {
            var drag = ++frame * DragStep % (2 * DragDistance);
            world.Ui.Input.ReportMove(new Vector2(667, 375 + (drag < DragDistance ? drag : 2 * DragDistance - drag)));
            world.Step();
            return world.Ui.Draw().VertexCount;
        }
    }
}
