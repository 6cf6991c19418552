/*
 * Measures the hero list window with 300 owned heroes: one test demands that scrolling allocates
 * no bytes, and an explicit one prints opening times.
 */
using Client.Tests.Windows;

namespace Client.Tests.Heroes;

public sealed class HeroListSpeedTests : ContentFixture
{
    static void Add300Heroes()
    {
        var kinds = servant_hero_proto.Instance._table.Where(row => row.Isopen != 0).Select(row => row.Number).ToArray();
        // Neighbours take kinds seven rows apart, and levels repeat from 1 to 80, so the cells
        // shown during scrolling differ.
        Heroes.SetOwned([.. Enumerable.Range(0, 300).Select(i => Heroes.Of(i + 1, kinds[i * 7 % kinds.Length], 1 + i % 80, breaks: i % 6))]);
    }

    [Fact]
    public void Heroes_scroll_without_allocation()
    {
        Add300Heroes();
        Assert.Equal(0, WindowSpeed.BytesPerScrolling(World, "HeroListWnd", step: 50, rounds: 40));
    }

    [Fact(Explicit = true)]
    public void Time_to_open_the_hero_list() => WindowSpeed.PrintOpeningTimes<BaseHeroHalfCell>(World, "HeroListWnd", Add300Heroes);
}
