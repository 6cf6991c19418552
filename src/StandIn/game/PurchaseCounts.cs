namespace StandIn;

/// <summary>
/// The number of times that a role has bought each limited item. Each shop has its own derived class. The shop also decides when the limits are
/// reset: it gets the data with <c>role.Week&lt;…&gt;()</c> for weekly limits, and with <c>role.Today&lt;…&gt;()</c> for daily ones.
/// </summary>
public class PurchaseCounts
{
    public SortedDictionary<int, int> Counts = [];

    /// <summary>Counts a purchase and returns the new total. Refuses if the total would exceed the limit.</summary>
    public int Take(int goods, int count, int max)
    {
        var before = Counts.GetValueOrDefault(goods);
        Refusal.If(count < 1, Refusal.Failed);
        Refusal.If(count > max - before, Refusal.SoldOut);
        return Counts[goods] = before + count;
    }
}
