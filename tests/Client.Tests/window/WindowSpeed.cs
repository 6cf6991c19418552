using System.Diagnostics;
using System.Numerics;
using Engine;
using Pictures;

namespace Client.Tests.Windows;

/// <summary>What it costs to open a window, and to move its list.</summary>
static class WindowSpeed
{
    static readonly Vector2 finger = new(750, 375);

    /// <summary>The bytes that 40 frames take under a finger that moves the list up and down: the least of some rounds, since the first ones load.</summary>
    /// <param name="step">How far the finger goes each frame.</param>
    public static long OfScrolling(World world, string window, int step, int rounds)
    {
        PopWindowManager.Instance.open(window);
        world.Run(60);
        // The rows tick as they pass, and sounds take memory of their own.
        foreach (var list in PopWindowManager.Instance.getWndByname(window)!.Node.GetAll<QorGridList>()) list.IsPlaySound = false;
        world.Ui.Input.ReportPress(finger);
        var (frame, min) = (0, long.MaxValue);
        for (var round = 0; round < rounds; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 40; i++, frame++)
            {
                var way = frame * step % (30 * step);
                world.Ui.Input.ReportMove(finger - new Vector2(0, Math.Min(way, 30 * step - way)));
                world.Step();
            }
            min = Math.Min(min, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return min;
    }

    /// <summary>Tells the times from the request to the end of the frame that first shows the window with its cells, drawing included; and the processor's own time for that, which a busy machine does not stretch.</summary>
    public static void TellOpenings<TCell>(World world, string window, Action prepare) where TCell : Component
    {
        // Pictures are taken on a thread that belongs to no test.
        var output = TestContext.Current.TestOutputHelper!;
        PictureTest.Run(() =>
        {
            world.Enter();
            using var screen = PictureTest.Open(world, isWatched: true);
            prepare();
            screen.Run(5);
            for (var round = 0; round < 8; round++)
            {
                Finish();
                var (watch, processor) = (Stopwatch.StartNew(), Environment.CpuUsage.TotalTime);
                PopWindowManager.Instance.open(window);
                var frames = 0;
                while (PopWindowManager.Instance.getWndByname(window)?.Node.GetAll<TCell>().Any() != true && frames++ < 60) world.Step();
                var logic = watch.Elapsed.TotalMilliseconds;
                screen.Run(1);
                Finish();
                var first = watch.Elapsed.TotalMilliseconds;
                var worked = (Environment.CpuUsage.TotalTime - processor).TotalMilliseconds;
                screen.Run(10);
                Finish();
                processor = Environment.CpuUsage.TotalTime;
                watch.Restart();
                screen.Run(1);
                Finish();
                output.WriteLine($"{frames} frames, {logic:F1} ms, drawn after {first:F1} ms, {worked:F1} ms of them work; later frames take {watch.Elapsed.TotalMilliseconds:F1} ms, {(Environment.CpuUsage.TotalTime - processor).TotalMilliseconds:F1} ms of them work");
                PopWindowManager.Instance.hide(window, false);
                screen.Run(10);
            }
        });

        // Drawing runs beside the program: a look at the screen waits for it.
        static void Finish() => Renderer.Screenshot.Take().Dispose();
    }
}
