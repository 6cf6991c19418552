using System.Diagnostics;
using System.Numerics;
using Engine;
using Pictures;

namespace Client.Tests.Windows;

static class WindowSpeed
{
    static readonly Vector2 finger = new(750, 375);

    /// <summary>
    /// Returns the bytes that are allocated in 40 frames while a finger scrolls the list up and down. The lowest of several rounds counts, since the
    /// first ones load assets.
    /// </summary>
    /// <param name="step">The finger's movement per frame, in pixels.</param>
    public static long BytesPerScrolling(World world, string window, int step, int rounds)
    {
        PopWindowManager.Instance.open(window);
        world.Run(60);
        // Turns off the ticking sound of passing rows, since sounds allocate memory.
        foreach (var list in PopWindowManager.Instance.getWndByname(window)!.Node.GetAll<QorGridList>()) list.IsPlaySound = false;
        world.Ui.Input.ReportPress(finger);
        var (frame, min) = (0, long.MaxValue);
        for (var round = 0; round < rounds; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 40; i++, frame++)
            {
                var drag = frame * step % (30 * step);
                world.Ui.Input.ReportMove(finger - new Vector2(0, Math.Min(drag, 30 * step - drag)));
                world.Step();
            }
            min = Math.Min(min, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return min;
    }

    /// <summary>
    /// Prints the time from the request to the end of the first frame that shows the window with its cells, including drawing. Also prints the CPU
    /// time, which does not grow on a busy machine.
    /// </summary>
    public static void PrintOpeningTimes<TCell>(World world, string window, Action prepare) where TCell : Component
    {
        // Gets the test's output helper here, since screenshots are taken on a different thread, where the test's context is not available.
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
                output.WriteLine($"opened after {frames} frames and {logic:F1} ms, drawn after {first:F1} ms ({worked:F1} ms of CPU time); later frames take {watch.Elapsed.TotalMilliseconds:F1} ms ({(Environment.CpuUsage.TotalTime - processor).TotalMilliseconds:F1} ms of CPU time)");
                PopWindowManager.Instance.hide(window, false);
                screen.Run(10);
            }
        });

        // Waits until the frame is complete. Drawing runs in parallel, but taking a screenshot waits for it.
        static void Finish() => Renderer.Screenshot.Take().Dispose();
    }
}
