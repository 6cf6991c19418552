using System.Security.Cryptography;
using System.Text;

namespace StandIn;

/// <summary>The secrets of an installation, created at its first start. Clients know most of them, too.</summary>
public sealed class Secrets
{
    public const string Name = "secrets";

    const string Characters = "abcdefghijklmnopqrstuvwxyz";

    /// <summary>The secret text that is appended to the data of a login to sign it.</summary>
    public string LoginPassword = Text(10);
    /// <summary>
    /// The secret text that is appended to a request's parameters to sign it. Used for publishers' accounts and for account transfers. The "@"
    /// separates the text from the last parameter.
    /// </summary>
    public string AccountSalt = "@" + Text(12);
    /// <summary>Like <see cref="AccountSalt"/>, but for most other web requests.</summary>
    public string WebSignSalt = "@" + Text(17);
    /// <summary>The key that signs receipts for purchases. Only editions that sell products for money know it.</summary>
    public string StoreKey = NewId();
    public string OrrinKey = NewId();
    /// <summary>The key that signs requests before the client has a session.</summary>
    [JsonPropertyName("FirstKey")] public string PreSessionKey = Text(26);
    /// <summary>The secret from which random numbers are calculated. Clients do not know it, since players could otherwise predict results.</summary>
    [JsonPropertyName("LuckKey")] public string RandomSecret = NewId();

    public static string Digest(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    public static bool Fit(string given, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given), Encoding.UTF8.GetBytes(expected));

    public static string NewId() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    static string Text(int length) => RandomNumberGenerator.GetString(Characters, length);
}
