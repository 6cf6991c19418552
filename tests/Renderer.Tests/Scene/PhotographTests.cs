using System.Runtime.InteropServices;
using Engine;

namespace Renderer.Tests;

public sealed class PhotographTests
{
    const int Width = 1334, Height = 700, Tries = 3;
    /// <summary>
    /// The maximum of additional memory in use after the photograph. Tests that run at the same time need less than this. Leaked framebuffers would
    /// need more than twice as much.
    /// </summary>
    const long MaxLeftoverBytes = 15 << 20;

    [Fact]
    public void Large_photograph_leaves_no_memory_in_the_driver() => Stage.Run(renderer =>
    {
        if (!Gl.IsSoftware) Assert.Skip("This test needs software rendering, since it cannot measure a graphics card's memory.");
        using var world = new World();
        Scenery.Build(new Node("town", world: world), "city", 0);
        var camera = Blocks.Eye(world, new(0, 12, -14), default);
        world.Service<RenderScene>().Quality = SceneQuality.Of(3);
        // Takes a small photograph first, which compiles the shaders. They stay in memory.
        Take(Width / 10, Height / 10);
        var before = GetAllocatedBytes();
        // The lowest of several tries counts, since the driver may still be compiling a shader during the first ones.
        var left = Enumerable.Range(0, Tries).Min(_ =>
        {
            Take(Width, Height);
            return GetAllocatedBytes() - before;
        });
        Assert.InRange(left, long.MinValue, MaxLeftoverBytes);

        void Take(int width, int height) => renderer.Photograph(camera, new RenderTarget(width, height), Stage.Read)();
    });

    /// <summary>The margin leaves space for raised arms and weapons.</summary>
    [Fact]
    public void Figure_has_the_same_size_with_and_without_a_margin() => Stage.Run(static renderer =>
    {
        const int size = 240;
        using var world = new World();
        using var queue = new PhotoQueue();
        var studio = new PhotoStudio(renderer, queue);
        Assert.InRange(HeightWith(margin: 60) - HeightWith(margin: 0), -2, 2);

        int HeightWith(int margin)
        {
            using var photo = studio.Take(FigureFactory.Hero("vanguard", 0), Portrait.Stand, null, new PhotoSize(size + 2 * margin, size + 2 * margin, 1), margin);
            return Enumerable.Range(0, photo.Height).Count(y => Enumerable.Range(0, photo.Width).Any(x => photo.GetPixel(x, y).Alpha > byte.MaxValue / 2));
        }
    });

    /// <summary>Returns the memory that the process has allocated and not freed, in bytes.</summary>
    static unsafe long GetAllocatedBytes()
    {
        const int apart = 4, inUse = 7;
        var heap = mallinfo2();
        return heap.Sizes[apart] + heap.Sizes[inUse];
    }

    unsafe struct HeapInfo
    {
        public fixed long Sizes[10];
    }

    [DllImport("libc.so.6")]
    static extern HeapInfo mallinfo2();
}
