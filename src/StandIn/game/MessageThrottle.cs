namespace StandIn;

/// <summary>
/// How much captains make each other hear within a minute. Nobody does so much by hand; programs could, until a slow client has
/// missed too much and has to begin anew, again and again.
/// </summary>
sealed class MessageThrottle
{
    /// <summary>A large guild that is closed tells its last members half as much.</summary>
    const int Max = 500;
    /// <summary>What one hears of all together. Where more is said, whoever says little is heard all the same.</summary>
    const int Together = 800, Little = 20;
    const int Minute = 60;

    readonly Dictionary<long, Crowd> heard = [];
    int minute;

    /// <summary>Counts one message more. What is refused counts as well.</summary>
    public bool IsTooMuch(long from, long to, int now)
    {
        if (minute != now / Minute) heard.Clear();
        minute = now / Minute;
        if (!heard.TryGetValue(to, out var crowd)) heard[to] = crowd = new();
        var said = crowd.Said[from] = crowd.Said.GetValueOrDefault(from) + 1;
        return said > Max || ++crowd.All > Together && said > Little;
    }

    sealed class Crowd
    {
        public readonly Dictionary<long, int> Said = [];
        public int All;
    }
}
