using Engine;
using Renderer;

namespace Bench;

/// <summary>Draws a world on Medium. Fails if this takes too many draw calls.</summary>
public abstract class DrawnBench
{
    readonly Window window;

    protected DrawnBench(World world, int maxCalls)
    {
        world.Service<RenderScene>().Quality = SceneQuality.Of(2);
        window = new Window(world, "bench", Path.Combine(AppContext.BaseDirectory, "package", "theme"));
        window.DrawFrame();
        var calls = window.Scene.DrawCalls;
        if (calls < maxCalls) return;
        // Otherwise, the next benchmark would use this window's meshes.
        window.Dispose();
        throw new InvalidOperationException($"A frame takes {calls} draw calls");
    }

    [Benchmark]
    public void Ours() => window.DrawFrame();

    [GlobalCleanup]
    public void Close() => window.Dispose();
}
