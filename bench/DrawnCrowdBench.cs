using Engine;
using Renderer;

namespace Bench;

[Comparison("drawing a battle with 40 animated characters and 20 effects, in under 150 draw calls", needsDisplay: true)]
public class DrawnCrowdBench
{
    const int MaxCalls = 150;

    readonly Window window;

    public DrawnCrowdBench()
    {
        var world = new Crowd().World;
        world.Service<RenderScene>().Quality = SceneQuality.Of(2);
        window = new Window(world, "bench", Path.Combine(AppContext.BaseDirectory, "package", "theme"));
        Ours();
        if (window.Scene.DrawCalls >= MaxCalls) throw new InvalidOperationException($"The battle takes {window.Scene.DrawCalls} draw calls");
    }

    [Benchmark]
    public void Ours() => window.DrawFrame();

    [GlobalCleanup]
    public void Close() => window.Dispose();
}
