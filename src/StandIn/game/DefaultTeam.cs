namespace StandIn;

static class DefaultTeam
{
    /// <summary>The function of the hero at each position: 2 is a defender, 1 an attacker, and 3 a healer.</summary>
    public static readonly int[] Places = [2, 1, 1, 3];

    /// <summary>
    /// For each position, chooses the first hero whose combat role (trend) fits the position. If no hero fits, chooses the first remaining hero.
    /// </summary>
    /// <param name="heroes">The heroes to choose from, the best first.</param>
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
