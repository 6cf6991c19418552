using System.Numerics;
using Engine;

namespace Client.Tests.Lists;

public abstract class ListFixture : GameFixture
{
    protected List<int> FilledIndexes { get; } = [];
    protected List<string> Events { get; } = [];

    protected sealed class Row : NewQorBaseCell
    {
        public List<int>? FilledIndexes;
        public List<string>? Events;
        object? item;

        public override void SetData(object data)
        {
            item = data;
            FilledIndexes?.Add(index);
            base.SetData(data);
        }

        public override object? GetData() => item;
        public override object? GetDataId() => item is int number ? number * 10 : item;
        public override int GetContentHeight() => item as int? ?? 0;
        public override void OnCellClick() => Events?.Add($"click {index}");
        public override void OnCellPosFinish(int showindex) => Events?.Add($"placed {index} as {showindex}");
    }

    /// <param name="add">Adds the component of each cell, by default a Row.</param>
    protected QorGridList Make(Action<QorGridList>? set = null, int width = 600, int height = 450, Action<QorGridList, Node>? add = null)
    {
        var view = new Node("view");
        view.Add<UIPanel>().ClipRegion = new Vector4(0, 0, width, height);
        var template = new Node("rowCell", view, active: false);
        template.Add<UIWidget>().SetSize(80, 80);
        var list = new Node("list", view).Add<QorGridList>();
        list.cellW = 100;
        list.cellH = 100;
        list.direction = QorGridList.ScrollDirection.VERTICAL;
        list.totaladd = false;
        (list.cellTemplateObj, list.IsNeedFirstInMove) = (template, false);
        list.OnCreateCell += node =>
        {
            if (add is not null) add(list, node);
            else (node.Add<Row>().FilledIndexes, node.Get<Row>()!.Events) = (FilledIndexes, Events);
        };
        set?.Invoke(list);
        list.init();
        return list;
    }

    protected static object[] Numbers(int count) => [.. Enumerable.Range(0, count).Cast<object>()];

    protected static float At(QorGridList list) =>
        list.direction == QorGridList.ScrollDirection.VERTICAL ? list.getContainerPos().Y : list.getContainerPos().X;

    /// <summary>
    /// Presses a finger in the middle of the screen, and moves it by one step in each frame without lifting it. Returns the finger's last position.
    /// </summary>
    protected Vector2 Pull(Vector2 step, int frames, Action<int>? each = null)
    {
        var hand = new Hand(World);
        hand.Press(Vector2.Zero);
        for (var i = 1; i <= frames; i++)
        {
            hand.MoveTo(step * i);
            each?.Invoke(i);
        }
        return step * frames;
    }

    protected void Release(Vector2 at) => new Hand(World).Release(at);
}
