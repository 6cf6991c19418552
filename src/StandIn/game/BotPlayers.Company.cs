namespace StandIn;

// Simulated players as friends, rivals and chat partners.
public static partial class BotPlayers
{
    /// <summary>The title shown next to a simulated player's name, a row of title_proto.</summary>
    const int Title = 15_090;
    const int ShiftSeconds = 2 * Season.Hour, ShiftCycle = 5;
    /// <summary>A new companion is chosen at random from this many simulated players, whose levels are the closest to the required one.</summary>
    const int CandidatesNearby = 8;

    public static bool Is(long id) => Find(id) is not null;

    /// <summary>Returns how many hearts a simulated player has before real players give any. Everybody gets eight in five days of play.</summary>
    public static int HeartsOf(Game game, long id) => Find(id) is { } bot ? bot.Likes / 3 + DaysPlayed(game, id) * 8 / 5 : 0;

    /// <summary>Whether a simulated player is online. Each is online for some hours of the day.</summary>
    public static bool IsActive(Game game, long id) => IsOnDuty(id, game.Now / ShiftSeconds);

    /// <summary>Returns when a simulated player was last online.</summary>
    public static int LastActive(Game game, long id)
    {
        var shift = game.Now / ShiftSeconds;
        while (!IsOnDuty(id, shift)) shift--;
        return Math.Min(game.Now, (shift + 1) * ShiftSeconds);
    }

    /// <summary>Returns a simulated player of a similar level, with a portrait that no member of the group has.</summary>
    public static long Newcomer(Game game, IEnumerable<long> company, long level)
    {
        var faces = company.Select(id => game.Role(id).Display().icon).ToHashSet();
        long[] others = [.. All(game).Where(id => !faces.Contains(game.Role(id).Display().icon))];
        long[] near = [.. others.OrderBy(id => Math.Abs(game.Role(id).Display().rolelevel - level)).Take(CandidatesNearby)];
        return near[GameRandom.Next(near.Length)];
    }

    static bool IsOnDuty(long id, int shift) => (id * 7 + shift * 3L) % ShiftCycle < 2;
}
