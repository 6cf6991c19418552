namespace StandIn;

/// <summary>All random numbers of the servers, except for secrets. Thread-safe.</summary>
static class GameRandom
{
    const int KeyLength = 3;

    static readonly Lock turn = new();
    static Random dice = new(), fights = new();
    static bool isRepeated;

    /// <summary>The random numbers of the request that this thread handles.</summary>
    [ThreadStatic]
    static Fate? fate;

    /// <summary>Makes all random numbers repeatable, for tests.</summary>
    /// <param name="number">The seed.</param>
    public static void Repeat(int number)
    {
        lock (turn) (dice, fights, isRepeated) = (new Random(number), new Random(number), true);
    }

    /// <summary>Makes random numbers unpredictable again.</summary>
    public static void Surprise()
    {
        lock (turn) (dice, fights, isRepeated) = (new Random(), new Random(), false);
    }

    /// <summary>
    /// Runs an action with random numbers of the role's own. Their state is stored with the role, so it only advances if the request is granted.
    /// Otherwise players could combine a request with another one that is refused after a bad result, and retry for free until they are lucky.
    /// </summary>
    /// <param name="kind">The type of request. Each type has its own sequence, or players could skip bad results of expensive requests with cheap ones.</param>
    /// <returns>Whether any random number was used.</returns>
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
    /// Moves on to the next of several draws in one request, with the same numbers as for separate requests. Otherwise players who know the next ten
    /// results could make a single draw first and get ten others.
    /// </summary>
    public static void GoOn() => fate = fate?.Next();

    /// <summary>Returns the random key of a battle. It does not depend on other random numbers of the request.</summary>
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

    /// <summary>Divides an amount and rounds up or down at random, by the remainder. Small bonuses are not lost that way.</summary>
    public static int Part(long amount, int of) => (int)((amount + Next(of)) / of);

    public static void Shuffle<T>(T[] things)
    {
        lock (turn) (fate?.Dice ?? dice).Shuffle(things);
    }

    /// <summary>The random numbers of one request. Its turn only counts once a number is used.</summary>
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

/// <summary>How often random numbers were used for a role, by type of request.</summary>
public sealed class Fortune
{
    public SortedDictionary<uint, int> Turns = [];

    /// <summary>Returns the seed for the next turn. It is repeatable, but players cannot predict it.</summary>
    public static int Next(Role role, uint kind)
    {
        var turns = role.State<Fortune>().Turns;
        turns[kind] = turns.GetValueOrDefault(kind) + 1;
        var secret = role.Game.Store.Get<Secrets>(Secrets.Name).LuckKey;
        return Convert.ToInt32(Secrets.Digest($"{secret}/{role.Id}/{kind}/{turns[kind]}")[..8], 16);
    }
}
