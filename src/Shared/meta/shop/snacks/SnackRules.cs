namespace Shared;

/// <summary>The limits of the snack bar.</summary>
public static class SnackRules
{
    /// <summary>Returns how often an item can be bought per day at a bar of the given level. Null for no limit.</summary>
    public static int? DailyLimitAt(snack_protoItem row, int level) => (row.pricetimes.Count, level) switch
    {
        (0, _) => null,
        (_, < 1) => 0,
        var (count, _) => row.pricetimes[Math.Min(level, count) - 1],
    };
}
