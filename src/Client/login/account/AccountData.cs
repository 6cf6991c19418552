using System.Globalization;

namespace Client;

/// <summary>An account that was used on this device.</summary>
public sealed class AccountData : IComparable<AccountData>
{
    const char Separator = '#';
    const int Parts = 6;

    public string account = "";

    /// <summary>As the player typed it; empty for accounts of a publisher. It is stored encrypted.</summary>
    [NotForScripts]
    public string password = "";

    /// <summary>The server that this account entered last, "-1" for none.</summary>
    public string last_serverid = "-1";

    /// <summary>A guest, whose name and password the game has made.</summary>
    public bool isvisit;

    /// <summary>When it was last used, in Unix seconds.</summary>
    public int lasttime;

    /// <summary>What the account service calls it.</summary>
    public string uid = "";

    /// <summary>Players call it something. Accounts of publishers have only their number, by which whoever reads it could play.</summary>
    public bool HasName => account != uid;

    /// <summary>False, and nothing changed, when the text is no record.</summary>
    [NotForScripts]
    public bool readDataFromStr(string text)
    {
        var parts = text.Split(Separator);
        if (parts.Length != Parts || !bool.TryParse(parts[3], out var isGuest)
            || !int.TryParse(parts[4], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var time))
        {
            // The text may hold a password.
            LoggerHelper.Error($"read account error ! {parts.Length} parts");
            return false;
        }
        (account, password, last_serverid, isvisit, lasttime, uid) =
            (Unescape(parts[0]), ProtectedText.Open(parts[1]), Unescape(parts[2]), isGuest, time, Unescape(parts[5]));
        return true;
    }

    [NotForScripts]
    public string saveDataToStr() =>
        string.Create(CultureInfo.InvariantCulture, $"{Escape(account)}#{ProtectedText.Close(password)}#{Escape(last_serverid)}#{isvisit}#{lasttime}#{Escape(uid)}");

    /// <summary>The latest first.</summary>
    public int CompareTo(AccountData? other)
    {
        if (other is null) return -1;
        var byTime = other.lasttime.CompareTo(lasttime);
        return byTime != 0 ? byTime : string.CompareOrdinal(uid, other.uid);
    }

    // "#" parts the fields of a record and "@" the records of a list.
    static string Escape(string text) => text.Replace("%", "%25").Replace("#", "%23").Replace("@", "%40");

    static string Unescape(string text) => text.Replace("%40", "@").Replace("%23", "#").Replace("%25", "%");
}
