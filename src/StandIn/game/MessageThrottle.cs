namespace StandIn;

/// <summary>
/// Limits how many messages players cause for each other within a minute. Without it, a program could flood a slow client until its session ends,
/// again and again.
/// </summary>
sealed class MessageThrottle
{
    /// <summary>The maximum from one player to another. Disbanding a large guild sends its last members half as many.</summary>
    const int Max = 500;
    /// <summary>The maximum for one receiver from all players together. Players who have sent only a few are exempt.</summary>
    const int Together = 800, Little = 20;
    const int Minute = 60;

    readonly Dictionary<long, Crowd> heard = [];
    int minute;

    /// <summary>Counts a message and returns whether it exceeds a limit. Refused messages count as well.</summary>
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
