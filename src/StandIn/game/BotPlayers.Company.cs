namespace StandIn;

// What other captains are to players: friends, rivals, somebody to talk to.
public static partial class BotPlayers
{
    /// <summary>Players read it beside the name.</summary>
    const int Title = 15_090;
    const int Shift = 2 * 60 * 60, Shifts = 5;
    /// <summary>Of so many who are nearly as far, any may come.</summary>
    const int Near = 8;

    public static bool Is(long id) => Find(id) is not null;

    /// <summary>How many hearts one has had before players came.</summary>
    public static int HeartsOf(long id) => Find(id) is { } neighbour ? neighbour.Likes / 3 : 0;

    /// <summary>They come and go: each is about for some hours of the day.</summary>
    public static bool IsAbout(Game game, long id) => IsOnDuty(id, game.Now / Shift);

    /// <summary>When one was last about.</summary>
    public static int LastAbout(Game game, long id)
    {
        var shift = game.Now / Shift;
        while (!IsOnDuty(id, shift)) shift--;
        return Math.Min(game.Now, (shift + 1) * Shift);
    }

    /// <summary>Somebody who could join a company, is about as far as its captain, and has the face of nobody in it.</summary>
    public static long Newcomer(Game game, IEnumerable<long> company, long level)
    {
        var faces = company.Select(id => game.Role(id).Display().icon).ToHashSet();
        long[] others = [.. Enumerable.Range(0, Count).Select(IdOf).Where(id => IsHere(game, id) && !faces.Contains(game.Role(id).Display().icon))];
        long[] near = [.. others.OrderBy(id => Math.Abs(game.Role(id).Display().rolelevel - level)).Take(Near)];
        return near[GameRandom.Next(near.Length)];
    }

    static bool IsOnDuty(long id, int shift) => (id * 7 + shift * 3L) % Shifts < 2;
}
