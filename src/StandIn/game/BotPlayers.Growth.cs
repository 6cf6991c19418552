namespace StandIn;

// Simulated players get better with time. Their levels and scores are calculated from the age of the world, so nothing is saved.
public static partial class BotPlayers
{
    /// <summary>A simulated player has gained half of the missing levels after playing for this many days.</summary>
    const int DaysToHalfOfLevels = 50;

    /// <summary>
    /// Returns the level that a simulated player had on the first day. Opponents are as strong as this level suggests, and not as the current one.
    /// Otherwise, their fights would get harder with time.
    /// </summary>
    public static int FirstLevelOf(long id) => Find(id)?.Level ?? 0;

    /// <summary>Returns on how many days a simulated player has played. Some play on four of five days, others on three of ten.</summary>
    public static int DaysPlayed(Game game, long id)
    {
        const int leastPercent = 30, step = 5, steps = 11;
        var age = game.Players.Select(player => game.Role(player).DaysSinceCreation).DefaultIfEmpty().Max() - 1;
        return Math.Max(0, age) * (leastPercent + step * (int)(id * 7 % steps)) / 100;
    }

    /// <summary>Returns a value that rises from its first value towards a maximum, more and more slowly.</summary>
    /// <param name="daysToHalf">The days after which half of the difference is gained.</param>
    public static int Grow(int first, int max, int days, int daysToHalf) => first + (int)((long)(max - first) * days / (days + daysToHalf));

    static int LevelOf(Role role, Bot bot) => Grow(bot.Level, role.Game.Table<level_proto>().Count, DaysPlayed(role.Game, role.Id), DaysToHalfOfLevels);
}
