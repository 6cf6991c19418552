namespace StandIn;

static class DefaultTeam
{
    /// <summary>The role in battle for each position: 2 for a defender, 1 for an attacker, 3 for a healer.</summary>
    public static readonly int[] Places = [2, 1, 1, 3];

    /// <summary>Chooses the first hero with the right role for each position, or the first remaining hero if there is none.</summary>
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
