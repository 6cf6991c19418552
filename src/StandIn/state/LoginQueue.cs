namespace StandIn;

/// <summary>
/// The queue of players who are waiting to enter the game server. The saved values can be edited to test how the client shows the queue.
/// </summary>
public sealed class LoginQueue
{
    public const string Name = "door";

    /// <summary>Players who send no request for this long lose their position in the queue.</summary>
    const int TimeoutSeconds = 90;

    const int Recommended = 4, Normal = 1;

    /// <summary>The server's state in the server list.</summary>
    public int State = Recommended;

    /// <summary>The reason why the server is closed.</summary>
    public string Notice = "";

    [JsonPropertyName("Places")] public int MaxPlayers = 1000;

    [JsonPropertyName("Line")] public List<Guest> WaitingPlayers = [];

    public sealed class Guest
    {
        public string Uid = "";
        [JsonPropertyName("Seen")] public int LastRequestTime;
        /// <summary>The highest level among the account's roles; 0 if it has none.</summary>
        public long Level;
    }

    public bool IsOpen => State is Recommended or Normal;

    /// <summary>
    /// Asks to enter the server. Players with a higher level go first. Otherwise, a single person could block the queue with thousands of new
    /// accounts.
    /// </summary>
    /// <param name="playing">The number of current players with at least this level.</param>
    /// <returns>The position in the queue, or 0 if the player can enter.</returns>
    public int TryEnter(string uid, long level, int playing, int now)
    {
        WaitingPlayers.RemoveAll(guest => now - guest.LastRequestTime > TimeoutSeconds);
        var own = WaitingPlayers.Find(guest => guest.Uid == uid);
        if (own is null) WaitingPlayers.Add(own = new Guest { Uid = uid });
        (own.Level, own.LastRequestTime) = (level, now);
        var before = WaitingPlayers.TakeWhile(guest => guest != own).Count(guest => guest.Level >= level);
        if (playing + before >= MaxPlayers) return before + 1;
        WaitingPlayers.Remove(own);
        return 0;
    }
}
