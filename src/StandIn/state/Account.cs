namespace StandIn;

/// <summary>A player as the account service and the login know them.</summary>
public sealed class Account
{
    /// <summary>Random and so the real credential: nobody guesses it.</summary>
    public string Uid = "";

    public string Name = "";
    public PasswordDigest Password = new();
    public bool IsGuest;
    /// <summary>If the player has given one.</summary>
    public string Telephone = "";
    public string LastServer = "";
    /// <summary>The publisher's edition that has logged in last. One that sells gold gives way only to another that does.</summary>
    public string Edition = "";
    /// <summary>In which it shows the game: the town's people speak it, too.</summary>
    public ELanguage Language = ELanguage.EN;

    /// <summary>Signs the requests; empty while nobody is logged in.</summary>
    public string Session = "";

    /// <summary>The one before, to tell its client that somebody else has logged in.</summary>
    public string FormerSession = "";

    public List<long> Roles = [];

    /// <summary>The role that is in the game, 0 for none.</summary>
    public long Role;

    /// <summary>As tables name the language.</summary>
    public string LanguageCode() => GameLanguageManager.Instance.getLanShort(Language, isData: true);

    /// <summary>Its edition sells gold for money, and so has to count that apart.</summary>
    public bool BuysGold() => IsGoldSoldIn(Edition);

    public static bool IsGoldSoldIn(string edition) => edition is "Marl" or "Brindle" or "Orrin";

    public static string DocumentOf(string uid) => "accounts/" + uid;
}

/// <summary>The latest answers to an account, for requests that come again because their answer was lost.</summary>
public sealed class Answers
{
    /// <summary>The client waits for one answer at a time and posts a few last words when it leaves.</summary>
    const int Kept = 4;

    public List<Answer> Latest = [];

    /// <summary>The session whose answers were dropped last, and the highest number among them.</summary>
    public string DroppedSession = "";
    public uint DroppedSn;

    public sealed record Answer(string Session, uint Sn, byte[] Body);

    public byte[]? Find(string session, uint sn) => Latest.Find(answer => answer.Sn == sn && answer.Session == session)?.Body;

    public void Add(string session, uint sn, byte[] body)
    {
        Latest.Add(new Answer(session, sn, body));
        if (Latest.Count <= Kept) return;
        var dropped = Latest[0];
        Latest.RemoveAt(0);
        DroppedSn = dropped.Session == DroppedSession ? Math.Max(DroppedSn, dropped.Sn) : dropped.Sn;
        DroppedSession = dropped.Session;
    }

    /// <summary>Older than all that is kept: a copy that was long on its way. What it asked for may have been done.</summary>
    public bool IsOutdated(string session, uint sn) => session == DroppedSession && sn <= DroppedSn;

    public static string DocumentOf(string uid) => "answers/" + uid;
}
