using System.Security.Cryptography;
using System.Text;

namespace StandIn;

/// <summary>The secrets of one installation, made when it first starts. Client and servers share most of them.</summary>
public sealed class Secrets
{
    public const string Name = "secrets";

    const string Characters = "abcdefghijklmnopqrstuvwxyz";

    /// <summary>Ten characters, mixed into the signature of a login.</summary>
    public string LoginPassword = Text(10);
    /// <summary>13 characters, the first "@".</summary>
    public string AccountSalt = "@" + Text(12);
    /// <summary>18 characters, the first "@": the parameters before it are joined in the same way.</summary>
    public string WebSignSalt = "@" + Text(17);
    /// <summary>Proves that somebody has paid. Only editions that take money know it. It was in every player's hands once, as "PurchaseKey".</summary>
    public string StoreKey = NewId();
    /// <summary>Opens the kit of the Orrin edition.</summary>
    public string OrrinKey = NewId();
    /// <summary>Signs the requests before there is a session.</summary>
    public string FirstKey = Text(26);
    /// <summary>What chance decides by. No client knows it, or players would know what comes next.</summary>
    public string LuckKey = NewId();

    public static string Digest(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Takes equally long for every wrong text.</summary>
    public static bool Fit(string given, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given), Encoding.UTF8.GetBytes(expected));

    public static string NewId() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    static string Text(int length) => RandomNumberGenerator.GetString(Characters, length);
}
