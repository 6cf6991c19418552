/*
 * Fills the bag with 2000 items and measures what the open ItemWnd costs: memory while it scrolls,
 * time while it opens. Both tests call Own before they open the window, so the items are in
 * ItemManager by then. The scroll test steps the world without a screen of its own; the explicit
 * one draws as well and therefore runs inside PictureTest.Run.
 */
using System.Diagnostics;
using System.Numerics;
using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.Items;

public sealed class BagSpeedTests : ContentFixture
{
    static void Own(int count)
    {
        string[] things = [.. item_proto.Instance._table.Where(row => row.type is 0 or 10).Select(row => row.id)];
        // Kinds repeat once things is used up, while the first and last numbers differ for each
        // item. The third number stays within 1 to 999: n = 2 gives 75, and n = 27 gives 1 again
        // because 27 * 37 is 999.
        ItemManager.Instance.recv_init_onhands_item_s2c(new init_onhands_item_s2c([.. Enumerable.Range(0, count).Select(n => ItemManagerTests.Item(n + 1, int.Parse(things[n % things.Length]), 1 + n * 37 % 999, 4001 + n))]));
    }

    [Fact]
    public void Bag_scrolls_without_allocation()
    {
        Own(2000);
        PopWindowManager.Instance.open("ItemWnd");
        World.Run(60);
        // The rows tick as they pass, and sounds take memory of their own.
        foreach (var list in PopWindowManager.Instance.getWndByname("ItemWnd")!.Node.GetAll<QorGridList>()) list.IsPlaySound = false;
        World.Ui.Input.ReportPress(new Vector2(750, 375));
        var frame = 0;
        // The smallest of the eight rounds counts, so a buffer that grows once spoils its own
        // round but not the result.
        var least = long.MaxValue;
        for (var round = 0; round < 8; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 40; i++, frame++)
            {
                // The pointer goes down and up again in 30 frames: frames 10 and 20 both give y =
                // 575, and frame 15 turns at 675.
                World.Ui.Input.ReportMove(new Vector2(750, 375 + (frame * 20 % 600 is var way && way < 300 ? way : 600 - way)));
                World.Step();
            }
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
    }

    /// <summary>Times from the request to the end of the frame that first shows the window, with its drawing.</summary>
    [Fact(Explicit = true)]
    public void Opening_the_bag()
    {
        // Pictures are taken on a thread that belongs to no test.
        var output = TestContext.Current.TestOutputHelper!;
        PictureTest.Run(() => OpenTheBag(output));
    }

    void OpenTheBag(ITestOutputHelper output)
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        Own(2000);
        screen.Run(5);
        for (var round = 0; round < 4; round++)
        {
            var watch = Stopwatch.StartNew();
            PopWindowManager.Instance.open("ItemWnd");
            // Counts the steps until a cell exists; 61 means that 60 steps brought none.
            var frames = 0;
            while (PopWindowManager.Instance.getWndByname("ItemWnd")?.Node.GetAll<BaseItemCell>().Any() != true && frames++ < 60) World.Step();
            var logic = watch.Elapsed.TotalMilliseconds;
            screen.Run(1);
            // The watch has not been restarted, so this time includes the logic above.
            var first = watch.Elapsed.TotalMilliseconds;
            screen.Run(10);
            watch.Restart();
            screen.Run(1);
            output.WriteLine($"{frames} frames, {logic:F1} ms, drawn after {first:F1} ms; later frames take {watch.Elapsed.TotalMilliseconds:F1} ms");
            PopWindowManager.Instance.hide("ItemWnd", false);
            screen.Run(10);
        }
    }
}
