namespace StandIn;

/// <summary>
/// How often a role has had each of the goods that run out. One that derives from it is a stock of its own:
/// <c>role.Week&lt;TrailGoods&gt;()</c> fills up each week, <c>role.Today&lt;…&gt;()</c> each day.
/// </summary>
public class PurchaseCounts
{
    public SortedDictionary<int, int> Counts = [];

    /// <summary>Takes some of the goods, or refuses when not so many are left. Returns how many there have been so far.</summary>
    public int Take(int goods, int count, int max)
    {
        var before = Counts.GetValueOrDefault(goods);
        Refusal.If(count < 1, Refusal.Failed);
        Refusal.If(count > max - before, Refusal.SoldOut);
        return Counts[goods] = before + count;
    }
}
