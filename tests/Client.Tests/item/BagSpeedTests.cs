using Client.Tests.Windows;

namespace Client.Tests.Items;

public sealed class BagSpeedTests : ContentFixture
{
    static void AddItems(int count)
    {
        string[] things = [.. item_proto.Instance._table.Where(row => row.type is 0 or 10).Select(row => row.id)];
        ItemManager.Instance.recv_init_onhands_item_s2c(new init_onhands_item_s2c([.. Enumerable.Range(0, count)
            .Select(n => ItemManagerTests.Item(n + 1, int.Parse(things[n % things.Length]), 1 + n * 37 % 999, 4001 + n))]));
    }

    [Fact]
    public void Bag_scrolls_without_allocation()
    {
        AddItems(2000);
        Assert.Equal(0, WindowSpeed.BytesPerScrolling(World, "ItemWnd", step: 20, rounds: 8));
    }

    [Fact(Explicit = true)]
    public void Time_to_open_the_bag() => WindowSpeed.PrintOpeningTimes<BaseItemCell>(World, "ItemWnd", static () => AddItems(2000));
}
