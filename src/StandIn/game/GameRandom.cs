namespace StandIn;

/// <summary>All random numbers of the servers, except for secrets. Thread-safe.</summary>
static class GameRandom
{
    const int KeyLength = 3;

    static readonly Lock randomLock = new();
    static Random random = new(), battleRandom = new();
    static bool isSeeded;

    /// <summary>The random numbers for the request that the current thread handles.</summary>
    [ThreadStatic]
    static RequestRandom? requestRandom;

    /// <summary>Makes all random numbers repeatable, for tests.</summary>
    /// <param name="number">The seed.</param>
    public static void SetSeed(int number)
    {
        lock (randomLock)
        {
            random = new Random(number);
            battleRandom = new Random(number);
            isSeeded = true;
        }
    }

    public static void UseRandomSeed()
    {
        lock (randomLock)
        {
            random = new Random();
            battleRandom = new Random();
            isSeeded = false;
        }
    }

    /// <summary>
    /// Runs a request with the role's own random numbers. Their state is saved with the role. If a request is refused, the next attempt gets the same
    /// numbers. Players therefore cannot repeat a request until they like the result.
    /// </summary>
    /// <param name="kind">The type of request. Each type has its own sequence of random numbers, so that players cannot use cheap requests to skip
    /// bad results of expensive ones.</param><returns>Whether any random number was used.</returns>
    public static bool Of(Role? role, uint kind, Action work)
    {
        var before = requestRandom;
        requestRandom = isSeeded || role is null ? null : new RequestRandom(role, kind);
        try
        {
            work();
            return requestRandom is { IsUsed: true };
        }
        finally
        {
            requestRandom = before;
        }
    }

    /// <summary>
    /// Starts the next part of a request that combines several actions, such as recruiting ten heroes at a time. The results are the same as if each
    /// action had been a request of its own. Otherwise, players could avoid a bad result by recruiting a different number of heroes.
    /// </summary>
    public static void StartNextPart() => requestRandom = requestRandom?.Next();

    /// <summary>
    /// Returns the random seed for a battle. Seeds have their own random generator, so they do not depend on the other random numbers that the
    /// request uses.
    /// </summary>
    public static byte[] Key()
    {
        var key = new byte[KeyLength];
        lock (randomLock) (requestRandom?.BattleRandom ?? battleRandom).NextBytes(key);
        return key;
    }

    public static int Next(int end) => Next(0, end);

    public static int Next(int min, int end)
    {
        lock (randomLock) return (requestRandom?.Random ?? random).Next(min, end);
    }

    /// <summary>
    /// Divides an amount, and rounds the result up or down at random, so that small bonuses are not lost. For example, 7 divided by 4 is rounded up
    /// to 2 in three of four cases.
    /// </summary>
    public static int Part(long amount, int of) => (int)((amount + Next(of)) / of);

    public static void Shuffle<T>(T[] things)
    {
        lock (randomLock) (requestRandom?.Random ?? random).Shuffle(things);
    }

    /// <summary>
    /// The random numbers for a request. They depend on a counter that is saved with the role. The counter only increases if the request uses a
    /// random number.
    /// </summary>
    sealed class RequestRandom(Role role, uint kind)
    {
        int? number;

        public RequestRandom Next() => new(role, kind);

        public Random Random => field ??= new Random(Number);
        public Random BattleRandom => field ??= new Random(Number);

        public bool IsUsed => number is not null;

        int Number => number ??= RandomCounters.Next(role, kind);
    }
}

/// <summary>The number of requests that have used random numbers, by type of request.</summary>
[SavedAs("Fortune")]
public sealed class RandomCounters
{
    [JsonPropertyName("Turns")] public SortedDictionary<uint, int> RequestCounts = [];

    /// <summary>Returns the seed for the next request. The same role and counter give the same seed, but players cannot predict it.</summary>
    public static int Next(Role role, uint kind)
    {
        var turns = role.State<RandomCounters>().RequestCounts;
        turns[kind] = turns.GetValueOrDefault(kind) + 1;
        var secret = role.Game.Store.Get<Secrets>(Secrets.Name).RandomSecret;
        return Convert.ToInt32(Secrets.Digest($"{secret}/{role.Id}/{kind}/{turns[kind]}")[..8], 16);
    }
}
