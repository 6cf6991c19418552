namespace StandIn;

/// <summary>How the game server stands to newcomers. Whoever tries the client may close it or make it small.</summary>
public sealed class Door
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
    }

    public bool IsOpen => State is Recommended or Normal;

    /// <summary>Somebody asks to be let in.</summary>
    /// <returns>Their place in the line, or 0 when there is room for them.</returns>
    public int Knock(string uid, int playing, int now)
    {
        Line.RemoveAll(guest => now - guest.Seen > Patience);
        var place = Line.FindIndex(guest => guest.Uid == uid);
        if (place < 0)
        {
            place = Line.Count;
            Line.Add(new Guest { Uid = uid });
        }
        if (playing + place < Places)
        {
            Line.RemoveAt(place);
            return 0;
        }
        Line[place].Seen = now;
        return place + 1;
    }
}
