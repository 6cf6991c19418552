/*
 * Measures the list of heroes with 300 of them owned. One test scrolls it by a held pointer and
 * demands a round without any managed allocation; the other, run only on request, writes down how
 * long the window takes to open. Own provides the heroes for both and must come before the window
 * opens.
 */
using System.Diagnostics;
using System.Numerics;
using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.Heroes;

public sealed class HeroListSpeedTests : ContentFixture
{
    static void Own(int count)
    {
        var kinds = servant_hero_proto.Instance._table.Where(row => row.Isopen != 0).Select(row => int.Parse(row.id)).ToArray();
        // Steps of 7 through the open kinds mix the list, so that neighbours are seldom of one
        // kind. Ids start at 1, and the numbers after the kind run through 1 to 80.
        Heroes.Own([.. Enumerable.Range(0, count).Select(i => Heroes.Of(i + 1, kinds[i * 7 % kinds.Length], 1 + i % 80, breaks: i % 6))]);
    }

    [Fact]
    public void Heroes_scroll_without_allocation()
    {
        Own(300);
        PopWindowManager.Instance.open("HeroListWnd");
        World.Run(60);
        // Sounds are switched off so that they have no share in the measurement.
        foreach (var list in PopWindowManager.Instance.getWndByname("HeroListWnd")!.Node.GetAll<QorGridList>()) list.IsPlaySound = false;
        // Pressed once and not released, so each later move drags the list.
        World.Ui.Input.ReportPress(new Vector2(750, 375));
        var frame = 0;
        // The smallest amount of all 40 rounds counts. Rounds that still load may allocate, but at
        // least one must get by with nothing.
        var least = long.MaxValue;
        // The first rounds load the pictures.
        for (var round = 0; round < 40; round++)
        {
            // Counts this thread only, so work on other threads does not disturb the result.
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 40; i++, frame++)
            {
                // The pointer goes 800 down and back in steps of 40: y is 375 at frame 0, -425 at
                // frame 20, -25 at frame 30 and 375 again at frame 40. Each round is thus one full
                // sweep over the same path.
                World.Ui.Input.ReportMove(new Vector2(750, 375 - (frame * 40 % 1600 is var way && way < 800 ? way : 1600 - way)));
                World.Step();
            }
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
    }

    /// <summary>Times from the request to the end of the frame that first shows the window, with its drawing.</summary>
    [Fact(Explicit = true)]
    public void Opening_the_list()
    {
        // Pictures are taken on a thread that belongs to no test.
        var output = TestContext.Current.TestOutputHelper!;
        PictureTest.Run(() =>
        {
            World.Enter();
            using var screen = PictureTest.Open(World);
            Own(300);
            screen.Run(5);
            for (var round = 0; round < 4; round++)
            {
                var watch = Stopwatch.StartNew();
                PopWindowManager.Instance.open("HeroListWnd");
                // Steps until the first card of a hero exists, and gives up after 60 frames so
                // that a failed opening cannot hang the run.
                var frames = 0;
                while (PopWindowManager.Instance.getWndByname("HeroListWnd")?.Node.GetAll<BaseHeroHalfCell>().Any() != true && frames++ < 60) World.Step();
                // Read before the drawn frame; the second time goes on from the same start and
                // includes it.
                var logic = watch.Elapsed.TotalMilliseconds;
                screen.Run(1);
                output.WriteLine($"{frames} frames, {logic:F1} ms, drawn after {watch.Elapsed.TotalMilliseconds:F1} ms");
                screen.Run(10);
                // Hidden after each round, so the next one measures an opening again.
                PopWindowManager.Instance.hide("HeroListWnd", false);
                screen.Run(10);
            }
        });
    }
}
