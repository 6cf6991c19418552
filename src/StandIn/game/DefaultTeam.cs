namespace StandIn;

/// <summary>Who goes into a fight when nobody thinks about it.</summary>
static class DefaultTeam
{
    /// <summary>By their trend: one who guards, two who strike, and one who heals.</summary>
    public static readonly int[] Places = [2, 1, 1, 3];

    /// <summary>For each place the first who fits it, or else the first of all who are left.</summary>
    /// <param name="heroes">The best first.</param>
    public static T[] Of<T>(IEnumerable<T> heroes, IEnumerable<int> places, Func<T, int> trendOf)
    {
        var left = heroes.ToList();
        return [.. places.Take(left.Count).Select(trend =>
        {
            var at = Math.Max(0, left.FindIndex(hero => trendOf(hero) == trend));
            var hero = left[at];
            left.RemoveAt(at);
            return hero;
        })];
    }
}
