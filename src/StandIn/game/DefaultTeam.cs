namespace StandIn;

/// <summary>Picks a balanced team.</summary>
static class DefaultTeam
{
    /// <summary>The trend for each position: a defender, two attackers and a healer.</summary>
    public static readonly int[] Places = [2, 1, 1, 3];

    /// <summary>Picks the first hero with the right trend for each position, or else the first one who is left.</summary>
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
