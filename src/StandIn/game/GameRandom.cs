namespace StandIn;

/// <summary>All that chance decides on the servers, but for secrets. Each call is safe on every thread.</summary>
static class GameRandom
{
    const int KeyLength = 3;

    static readonly Lock turn = new();
    static Random dice = new(), fights = new();
    static bool isRepeated;

    /// <summary>That of the request which this thread answers.</summary>
    [ThreadStatic]
    static Fate? fate;

    /// <summary>From here on chance decides for everybody as it did after the same number.</summary>
    public static void Repeat(int number)
    {
        lock (turn) (dice, fights, isRepeated) = (new Random(number), new Random(number), true);
    }

    /// <summary>From here on nobody knows what comes.</summary>
    public static void Surprise()
    {
        lock (turn) (dice, fights, isRepeated) = (new Random(), new Random(), false);
    }

    /// <summary>
    /// What is done for a role has luck of its own, which is stored with the role and goes on with what is granted. So chance decides the same again after
    /// a refusal: else whoever asks for two things at once, of which one is refused unless he is lucky, would try until he is, for nothing.
    /// </summary>
    /// <param name="kind">What is asked for. Each kind goes on by itself, or cheap things would move on the luck of dear ones.</param>
    /// <returns>Whether chance has decided anything.</returns>
    public static bool Of(Role? role, uint kind, Action work)
    {
        var before = fate;
        fate = isRepeated || role is null ? null : new Fate(role, kind);
        try
        {
            work();
            return fate is { HasDecided: true };
        }
        finally
        {
            fate = before;
        }
    }

    /// <summary>
    /// The next of several things that are asked for at once. They come as they would one by one: else whoever has found out what the next ten bring would
    /// ask for a single one first, and get ten others.
    /// </summary>
    public static void GoOn() => fate = fate?.Next();

    /// <summary>What decides a whole battle. It does not depend on what else has happened meanwhile.</summary>
    public static byte[] Key()
    {
        var key = new byte[KeyLength];
        lock (turn) (fate?.Fights ?? fights).NextBytes(key);
        return key;
    }

    public static int Next(int end) => Next(0, end);

    public static int Next(int min, int end)
    {
        lock (turn) return (fate?.Dice ?? dice).Next(min, end);
    }

    /// <summary>A part of something that cannot be divided: what is left over decides how likely one more is, so that no small bonus is lost.</summary>
    public static int Part(long amount, int of) => (int)((amount + Next(of)) / of);

    public static void Shuffle<T>(T[] things)
    {
        lock (turn) (fate?.Dice ?? dice).Shuffle(things);
    }

    /// <summary>Counts as one of its kind once chance has decided something.</summary>
    sealed class Fate(Role role, uint kind)
    {
        int? number;

        public Fate Next() => new(role, kind);

        public Random Dice => field ??= new Random(Number);
        public Random Fights => field ??= new Random(Number);

        public bool HasDecided => number is not null;

        int Number => number ??= Fortune.Next(role, kind);
    }
}

/// <summary>How often chance has decided something for a role, by the kind of request.</summary>
public sealed class Fortune
{
    public SortedDictionary<uint, int> Turns = [];

    /// <summary>The same for the same turn, and known to nobody before.</summary>
    public static int Next(Role role, uint kind)
    {
        var turns = role.State<Fortune>().Turns;
        turns[kind] = turns.GetValueOrDefault(kind) + 1;
        var secret = role.Game.Store.Get<Secrets>(Secrets.Name).LuckKey;
        return Convert.ToInt32(Secrets.Digest($"{secret}/{role.Id}/{kind}/{turns[kind]}")[..8], 16);
    }
}
