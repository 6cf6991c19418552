namespace StandIn;

/// <summary>Limits the number of messages that players cause for each other within a minute, since they could flood a slow client.</summary>
sealed class MessageThrottle
{
    /// <summary>The maximum number of messages from one player to another: twice as many as the disbanding of a large guild causes.</summary>
    const int Max = 500;
    /// <summary>
    /// Together is the maximum number of messages that one receiver gets from all players. Senders with no more than Little messages can exceed it.
    /// </summary>
    const int Together = 800, Little = 20;

    readonly Dictionary<long, Crowd> heard = [];
    int minute;

    /// <summary>Counts a message. Returns whether it exceeds a limit and must be dropped. Dropped messages count as well.</summary>
    public bool IsTooMuch(long from, long to, int now)
    {
        if (minute != now / Season.Minute) heard.Clear();
        minute = now / Season.Minute;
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
