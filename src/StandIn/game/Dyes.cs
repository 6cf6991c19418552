namespace StandIn;

/// <summary>Colours for heroes: hue, saturation and value, each from 0 to 10,000.</summary>
static class Dyes
{
    const int Parts = 6, OfferedColours = 12, HueRange = 10_000;

    /// <summary>Returns random colours with evenly spaced hues, so that no two look alike.</summary>
    public static int[][] Offer()
    {
        var turn = GameRandom.Next(HueRange / OfferedColours);
        return [.. Enumerable.Range(0, OfferedColours).Select(index => new[] { turn + index * HueRange / OfferedColours, GameRandom.Next(4000, 8500), GameRandom.Next(5500, 9500) })];
    }

    /// <summary>Returns the values for undyed clothes.</summary>
    public static int[][] None() => [.. Enumerable.Range(0, Parts).Select(_ => new[] { -1, 0, 0 })];
}
