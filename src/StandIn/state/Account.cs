namespace StandIn;

public sealed class Account
{
    /// <summary>A random ID that also serves as the account's credential, since nobody can guess it.</summary>
    public string Uid = "";

    public string Name = "";
    public PasswordDigest Password = new();
    public bool IsGuest;
    /// <summary>Empty if the player has not given one.</summary>
    public string Telephone = "";
    public string LastServer = "";
    /// <summary>The edition of the last login. An edition that sells gold is only replaced by another one that does.</summary>
    public string Edition = "";
    /// <summary>The client's language, which simulated players also use.</summary>
    public ELanguage Language = ELanguage.EN;

    /// <summary>The key that signs the requests; empty while nobody is logged in.</summary>
    public string Session = "";

    /// <summary>The previous session, to tell its client that the account is now used elsewhere.</summary>
    public string FormerSession = "";

    public List<long> Roles = [];

    /// <summary>The role that is in the game; 0 for none.</summary>
    public long Role;

    /// <summary>Returns the code of the language in the data tables.</summary>
    public string LanguageCode() => GameLanguageManager.Instance.getLanShort(Language, isData: true);

    /// <summary>Whether the account's edition sells gold for money, so that bought gold is counted separately.</summary>
    public bool BuysGold() => IsGoldSoldIn(Edition);

    public static bool IsGoldSoldIn(string edition) => edition is "Marl" or "Brindle" or "Orrin";

    public static string DocumentOf(string uid) => "accounts/" + uid;
}

/// <summary>The latest responses to an account. A request is repeated if its response was lost.</summary>
public sealed class ResponseCache
{
    /// <summary>Clients wait for each response, except for a few last requests when they close.</summary>
    const int Kept = 4;

    public List<Answer> Latest = [];

    /// <summary>The session of the response that was removed last, and the highest request number removed from that session.</summary>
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

    /// <summary>
    /// Whether a request is older than all stored responses. Such a late copy must not be processed, since the original may have been.
    /// </summary>
    public bool IsOutdated(string session, uint sn) => session == DroppedSession && sn <= DroppedSn;

    public static string DocumentOf(string uid) => "answers/" + uid;
}
