namespace Client;

/// <summary>An account that was used on this device.</summary>
public sealed class AccountData : IComparable<AccountData>
{
    const char Separator = '#';
    const int Parts = 6;

    public string account = "";

    /// <summary>The password as the player typed it. It is only encrypted when the account is stored. Empty for publisher accounts.</summary>
    [NotForScripts]
    public string password = "";

    /// <summary>The ID of the last server that the player entered with this account, or "-1" if there is none.</summary>
    public string last_serverid = "-1";

    /// <summary>Whether this is a guest account, whose name and password were created by the game.</summary>
    public bool isvisit;

    /// <summary>The time of the last use, in Unix seconds.</summary>
    public int lasttime;

    /// <summary>The account's ID at the account service.</summary>
    public string uid = "";

    /// <summary>
    /// Whether the account has a name that may be shown. Publisher accounts have only an ID. The ID must stay secret, because it is enough to log in.
    /// </summary>
    public bool HasName => account != uid;

    /// <summary>Reads a stored account. Returns false and changes nothing if the text is not valid.</summary>
    [NotForScripts]
    public bool readDataFromStr(string text)
    {
        var parts = text.Split(Separator);
        if (parts.Length != Parts || !bool.TryParse(parts[3], out var isGuest)
            || !int.TryParse(parts[4], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var time))
        {
            // Logs only the number of parts, because the text may contain a password.
            LoggerHelper.Error($"read account error ! {parts.Length} parts");
            return false;
        }
        account = Unescape(parts[0]);
        password = ProtectedText.Decrypt(parts[1]);
        last_serverid = Unescape(parts[2]);
        isvisit = isGuest;
        lasttime = time;
        uid = Unescape(parts[5]);
        return true;
    }

    [NotForScripts]
    public string saveDataToStr() =>
        string.Create(CultureInfo.InvariantCulture, $"{Escape(account)}#{ProtectedText.Encrypt(password)}#{Escape(last_serverid)}#{isvisit}#{lasttime}#{Escape(uid)}");

    /// <summary>Sorts accounts by their last use, the latest first.</summary>
    public int CompareTo(AccountData? other)
    {
        if (other is null) return -1;
        var byTime = other.lasttime.CompareTo(lasttime);
        return byTime != 0 ? byTime : string.CompareOrdinal(uid, other.uid);
    }

    // Escapes "#", which separates the fields of an account, and "@", which separates the accounts of a list.
    static string Escape(string text) => text.Replace("%", "%25").Replace("#", "%23").Replace("@", "%40");

    static string Unescape(string text) => text.Replace("%40", "@").Replace("%23", "#").Replace("%25", "%");
}
