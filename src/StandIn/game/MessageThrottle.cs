namespace StandIn;

/// <summary>
/// Limits how many messages a player's actions can cause for other players within a minute. Too many messages could overload a slow client.
/// </summary>
sealed class MessageThrottle
{
    /// <summary>
    /// The maximum number of messages from one player to another within a minute. Disbanding a large guild causes about 250 messages, which must be
    /// possible.
    /// </summary>
    const int Max = 500;
    /// <summary>The number of messages that one player can get from all others within a minute before a lower limit applies to each sender.</summary>
    const int MaxPerReceiver = 800;
    /// <summary>
    /// The maximum number of messages from each sender once the receiver has got more than <see cref="MaxPerReceiver"/> messages within a minute.
    /// </summary>
    const int MaxPerSenderWhenCrowded = 20;

    readonly Dictionary<long, MessageCounts> countsByReceiver = [];
    int currentMinute;

    /// <summary>Counts a message. Returns whether it exceeds a limit, so that the request must be refused. Refused messages count as well.</summary>
    public bool ExceedsLimit(long from, long to, int now)
    {
        if (currentMinute != now / Season.Minute) countsByReceiver.Clear();
        currentMinute = now / Season.Minute;
        if (!countsByReceiver.TryGetValue(to, out var crowd)) countsByReceiver[to] = crowd = new();
        var count = crowd.BySender[from] = crowd.BySender.GetValueOrDefault(from) + 1;
        return count > Max || ++crowd.All > MaxPerReceiver && count > MaxPerSenderWhenCrowded;
    }

    sealed class MessageCounts
    {
        public readonly Dictionary<long, int> BySender = [];
        public int All;
    }
}
