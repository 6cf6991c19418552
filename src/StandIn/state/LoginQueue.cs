namespace StandIn;

/// <summary>How the game server stands to newcomers. Whoever tries the client may close it or make it small.</summary>
public sealed class LoginQueue
{
    public const string Name = "door";

    /// <summary>Seconds that somebody may stay silent without losing their place.</summary>
    const int Patience = 90;

    const int Recommended = 4, Normal = 1;

    /// <summary>As the list of servers tells it.</summary>
    public int State = Recommended;

    /// <summary>Why it is closed.</summary>
    public string Notice = "";

    /// <summary>How many may play at once.</summary>
    public int Places = 1000;

    public List<Guest> Line = [];

    public sealed class Guest
    {
        public string Uid = "";
        public int Seen;
        /// <summary>How far the captain has come; 0 without one.</summary>
        public long Level;
    }

    public bool IsOpen => State is Recommended or Normal;

    /// <summary>Somebody asks to be let in. New captains are made up in no time, by the thousand: they take no place from whoever has come further.</summary>
    /// <param name="playing">How many play who have come as far.</param>
    /// <returns>Their place in the line, or 0 when there is room for them.</returns>
    public int Knock(string uid, long level, int playing, int now)
    {
        Line.RemoveAll(guest => now - guest.Seen > Patience);
        var own = Line.Find(guest => guest.Uid == uid);
        if (own is null) Line.Add(own = new Guest { Uid = uid });
        (own.Level, own.Seen) = (level, now);
        var before = Line.TakeWhile(guest => guest != own).Count(guest => guest.Level >= level);
        if (playing + before >= Places) return before + 1;
        Line.Remove(own);
        return 0;
    }
}
