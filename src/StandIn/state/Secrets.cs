using System.Security.Cryptography;
using System.Text;

namespace StandIn;

/// <summary>The secrets of an installation, created at its first start. Clients know most of them, too.</summary>
public sealed class Secrets
{
    public const string Name = "secrets";

    const string Characters = "abcdefghijklmnopqrstuvwxyz";

    /// <summary>Ten characters that are part of each login's signature.</summary>
    public string LoginPassword = Text(10);
    /// <summary>The salt has 13 characters, of which the first is "@".</summary>
    public string AccountSalt = "@" + Text(12);
    /// <summary>The salt has 18 characters, of which the first is "@". When a request is signed, "@" is also put between its parameters.</summary>
    public string WebSignSalt = "@" + Text(17);
    /// <summary>The key that signs receipts for purchases. Only editions that sell products for money know it.</summary>
    public string StoreKey = NewId();
    public string OrrinKey = NewId();
    /// <summary>The key that signs requests before the client has a session.</summary>
    public string FirstKey = Text(26);
    /// <summary>The secret from which random numbers are calculated. Clients do not know it, since players could otherwise predict results.</summary>
    public string LuckKey = NewId();

    public static string Digest(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    public static bool Fit(string given, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given), Encoding.UTF8.GetBytes(expected));

    public static string NewId() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    static string Text(int length) => RandomNumberGenerator.GetString(Characters, length);
}
