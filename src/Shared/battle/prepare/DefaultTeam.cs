namespace Shared;

/// <summary>Chooses teams with a defender, two attackers and a healer.</summary>
[NotForScripts]
public static class DefaultTeam
{
    /// <summary>The number of heroes in a usual team. Smaller teams often lose.</summary>
    public const int UsualSize = 3;

    const int Attacker = 1, Defender = 2, Healer = 3;

    /// <summary>The combat role (trend) of the hero at each position.</summary>
    public static readonly int[] Places = [Defender, Attacker, Attacker, Healer];

    /// <summary>The same combat roles, the most important one first. For teams with fewer positions.</summary>
    public static readonly int[] Priorities = [Attacker, Defender, Healer, Attacker];

    /// <summary>
    /// Returns the strength of a wounded hero, which is at least half of the strength at full health, since wounds do not reduce the attack value.
    /// </summary>
    public static long StrengthOf(long fullStrength, long health, long maxHealth) => fullStrength * (maxHealth + health) / (2 * Math.Max(1, maxHealth));

    /// <summary>
    /// For each position, chooses the first hero whose combat role fits the position. If no hero fits, chooses the first remaining hero.
    /// </summary>
    /// <param name="heroes">The heroes to choose from, the best first.</param>
    public static T[] Of<T>(IEnumerable<T> heroes, IEnumerable<int> combatRoles, Func<T, int> trendOf)
    {
        var left = heroes.ToList();
        return [.. combatRoles.Take(left.Count).Select(trend =>
        {
            var at = Math.Max(0, left.FindIndex(hero => trendOf(hero) == trend));
            var hero = left[at];
            left.RemoveAt(at);
            return hero;
        })];
    }
}
