using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>
/// Hashes passwords before they are sent, and encrypts them before they are stored. The key is in a file that other users of the computer cannot
/// read.
/// </summary>
[NotForScripts]
static class ProtectedText
{
    const string VersionPrefix = "v1.";
    const string KeyFile = "account.key";
    const int KeySize = 32, NonceSize = 12, TagSize = 16;

    /// <summary>Returns the hash that the account service uses in place of the password.</summary>
    public static string DigestOf(string password) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(password)));

    /// <summary>Encrypts a text. Without a key, the result is empty, because a readable password must not be stored.</summary>
    public static string Encrypt(string text)
    {
        if (text.Length == 0 || Key() is not { } key) return "";
        var plain = Encoding.UTF8.GetBytes(text);
        var encrypted = new byte[NonceSize + plain.Length + TagSize];
        RandomNumberGenerator.Fill(encrypted.AsSpan(0, NonceSize));
        using var cipher = new AesGcm(key, TagSize);
        cipher.Encrypt(encrypted.AsSpan(0, NonceSize), plain, encrypted.AsSpan(NonceSize, plain.Length), encrypted.AsSpan(^TagSize..));
        return VersionPrefix + Base64Url.EncodeToString(encrypted);
    }

    /// <summary>
    /// Decrypts a text. A text without <see cref="VersionPrefix"/> is an unencrypted password from an earlier version. If decryption fails, the result is
    /// empty.
    /// </summary>
    public static string Decrypt(string text)
    {
        if (!text.StartsWith(VersionPrefix, StringComparison.Ordinal)) return text;
        try
        {
            var encrypted = Base64Url.DecodeFromChars(text.AsSpan(VersionPrefix.Length));
            if (encrypted.Length < NonceSize + TagSize || Key() is not { } key) return "";
            var plain = new byte[encrypted.Length - NonceSize - TagSize];
            using var cipher = new AesGcm(key, TagSize);
            cipher.Decrypt(encrypted.AsSpan(0, NonceSize), encrypted.AsSpan(NonceSize, plain.Length), encrypted.AsSpan(^TagSize..), plain);
            return Encoding.UTF8.GetString(plain);
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            return "";
        }
    }

    /// <summary>Returns the key of this installation, which is created on first use.</summary>
    static byte[]? Key()
    {
        var path = Path.Combine(App.DataFolder, KeyFile);
        try
        {
            if (Disk.Exists(path) && Disk.ReadAll(path) is { Length: KeySize } found) return found;
            var key = RandomNumberGenerator.GetBytes(KeySize);
            // Writes the key to the disk immediately. The encrypted passwords are also written immediately, and after a power cut they would be
            // unreadable without the key.
            Disk.Replace(path, file => file.Write(key), isPrivate: true, survivesPowerCuts: true);
            return key;
        }
        catch (IOException e)
        {
            LoggerHelper.Error($"{path} cannot be used, so passwords are not saved: {e.Message}");
            return null;
        }
    }
}
