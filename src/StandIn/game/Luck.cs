namespace StandIn;

/// <summary>All that chance decides on the servers, but for secrets. Each call is safe on every thread.</summary>
static class Luck
{
    const int KeyLength = 3;

    static readonly Lock turn = new();
    static Random dice = new(), fights = new();

    /// <summary>From here on chance decides as it did after the same number.</summary>
    public static void Repeat(int number)
    {
        lock (turn) (dice, fights) = (new Random(number), new Random(number));
    }

    /// <summary>What decides a whole battle. It does not depend on what else has happened meanwhile.</summary>
    public static byte[] Key()
    {
        var key = new byte[KeyLength];
        lock (turn) fights.NextBytes(key);
        return key;
    }

    public static int Next(int end) => Next(0, end);

    public static int Next(int least, int end)
    {
        lock (turn) return dice.Next(least, end);
    }

    /// <summary>A part of something that cannot be divided: what is left over decides how likely one more is, so that no small bonus is lost.</summary>
    public static int Part(long amount, int of) => (int)((amount + Next(of)) / of);

    public static void Shuffle<T>(T[] things)
    {
        lock (turn) dice.Shuffle(things);
    }
}
