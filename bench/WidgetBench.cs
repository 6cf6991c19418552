using System.Numerics;
using Engine;

namespace Bench;

[Comparison("a drawn frame of a window with 2,000 widgets, 100 of them moving")]
public class WidgetBench
{
    const int Widgets = 2000, Columns = 50, MovingCount = 100;

    readonly World world = new();
    readonly Node[] nodes = new Node[Widgets];

    public WidgetBench()
    {
        var window = new Node("window", world: world);
        window.Add<UIPanel>();
        for (var i = 0; i < Widgets; i++)
        {
            nodes[i] = new Node("widget", window) { LocalPosition = new Vector3(i % Columns * 24 - 600, i / Columns * 16 - 320, 0) };
            if (i % 2 == 0) nodes[i].Add<UISprite>().SpriteName = $"tile_{i % 6}";
            else nodes[i].Add<UILabel>().Text = $"{i}";
        }
        Frame();
        if (world.Ui.Draw().Commands.Count > 30) throw new InvalidOperationException("The window takes more than 30 draw calls");
    }

    [Benchmark]
    public int Ours() => Frame();

    int Frame()
    {
        for (var i = 0; i < MovingCount; i++) nodes[i * (Widgets / MovingCount)].LocalPosition += new Vector3(0.01f, 0, 0);
        world.Step();
        return world.Ui.Draw().VertexCount;
    }
}
