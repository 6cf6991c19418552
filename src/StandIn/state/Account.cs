namespace StandIn;

public sealed class Account
{
    /// <summary>A random ID. It also serves as a password, since it cannot be guessed.</summary>
    public string Uid = "";

    public string Name = "";
    public PasswordDigest Password = new();
    public bool IsGuest;
    public string Telephone = "";
    public string LastServer = "";
    /// <summary>
    /// The publisher's edition of the game with which the player last logged in. If this edition sells gold, a later login with an edition that does
    /// not sell gold leaves the value unchanged.
    /// </summary>
    public string Edition = "";
    /// <summary>The client's language, which simulated players also use.</summary>
    public ELanguage Language = ELanguage.EN;

    /// <summary>The key with which the client signs its requests. Empty if the account is not logged in.</summary>
    public string Session = "";

    /// <summary>The key of the previous session. A client that still uses it gets the message that the account is now used elsewhere.</summary>
    [JsonPropertyName("FormerSession")] public string PreviousSession = "";

    public List<long> Roles = [];

    /// <summary>The ID of the role that is in the game; 0 for none.</summary>
    [JsonPropertyName("Role")] public long ActiveRole;

    /// <summary>Returns the code that the data tables use for the account's language.</summary>
    public string LanguageCode() => LanguageCodes.InData(Language);

    /// <summary>Whether the account's edition sells gold for money. If it does, bought gold is counted separately.</summary>
    public bool CanBuyGold() => IsGoldSoldIn(Edition);

    public static bool IsGoldSoldIn(string edition) => edition is "Marl" or "Brindle" or "Orrin";

    public static string DocumentOf(string uid) => "accounts/" + uid;
}
