using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>
/// Hashes passwords before they are sent, and encrypts them before they are stored. Only the player's own system user can read the key.
/// </summary>
[NotForScripts]
static class ProtectedText
{
    const string Mark = "v1.";
    const string KeyFile = "account.key";
    const int KeySize = 32, NonceSize = 12, TagSize = 16;

    /// <summary>Returns the hash that the account service uses in place of the password.</summary>
    public static string DigestOf(string password) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(password)));

    /// <summary>Encrypts a text. Without a key, the result is empty, because a readable password must not be stored.</summary>
    public static string Close(string text)
    {
        if (text.Length == 0 || Key() is not { } key) return "";
        var clear = Encoding.UTF8.GetBytes(text);
        var closed = new byte[NonceSize + clear.Length + TagSize];
        RandomNumberGenerator.Fill(closed.AsSpan(0, NonceSize));
        using var cipher = new AesGcm(key, TagSize);
        cipher.Encrypt(closed.AsSpan(0, NonceSize), clear, closed.AsSpan(NonceSize, clear.Length), closed.AsSpan(^TagSize..));
        return Mark + Base64Url.EncodeToString(closed);
    }

    /// <summary>
    /// Decrypts a text. A text without <see cref="Mark"/> is an unencrypted password from an earlier version. If decryption fails, the result is
    /// empty.
    /// </summary>
    public static string Open(string text)
    {
        if (!text.StartsWith(Mark, StringComparison.Ordinal)) return text;
        try
        {
            var closed = Base64Url.DecodeFromChars(text.AsSpan(Mark.Length));
            if (closed.Length < NonceSize + TagSize || Key() is not { } key) return "";
            var clear = new byte[closed.Length - NonceSize - TagSize];
            using var cipher = new AesGcm(key, TagSize);
            cipher.Decrypt(closed.AsSpan(0, NonceSize), closed.AsSpan(NonceSize, clear.Length), closed.AsSpan(^TagSize..), clear);
            return Encoding.UTF8.GetString(clear);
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
            // Writes the key to the disk immediately, like the passwords that are encrypted with it. They would be unreadable without the key.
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
