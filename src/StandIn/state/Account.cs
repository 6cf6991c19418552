namespace StandIn;

public sealed class Account
{
    /// <summary>A random ID. It also serves as a password, since nobody can guess it.</summary>
    public string Uid = "";

    public string Name = "";
    public PasswordDigest Password = new();
    public bool IsGuest;
    public string Telephone = "";
    public string LastServer = "";
    /// <summary>The edition of the last login. An edition that sells gold is never replaced by one that does not.</summary>
    public string Edition = "";
    /// <summary>The client's language, which simulated players also use.</summary>
    public ELanguage Language = ELanguage.EN;

    /// <summary>The key that signs the requests; empty while nobody is logged in.</summary>
    public string Session = "";

    /// <summary>
    /// The previous session. It identifies the client that was logged in before, which must be told that the account is now used elsewhere.
    /// </summary>
    public string FormerSession = "";

    public List<long> Roles = [];

    /// <summary>The role that is in the game; 0 for none.</summary>
    public long Role;

    /// <summary>Returns the code of the language in the data tables.</summary>
    public string LanguageCode() => GameLanguageManager.Instance.getLanShort(Language, isData: true);

    /// <summary>Whether the account's edition sells gold for money. If it does, bought gold is counted separately.</summary>
    public bool BuysGold() => IsGoldSoldIn(Edition);

    public static bool IsGoldSoldIn(string edition) => edition is "Marl" or "Brindle" or "Orrin";

    public static string DocumentOf(string uid) => "accounts/" + uid;
}
