using System.Security.Cryptography;
using System.Text;

namespace Client;

public static partial class UtilsGame
{
    const int CipherKeyLength = 8;

    static readonly byte[] Keys = [0x2b, 0x91, 0x5e, 0xc4, 0x07, 0xda, 0x68, 0x33];

    /// <summary>
    /// Returns the MD5 hash of a text in lower-case hexadecimal digits. To create a signature, callers add the secret key to the text.
    /// </summary>
    [NotForScripts]
    public static string MD5Encrypt(string strText) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(strText)));

    /// <summary>Returns the 16 hexadecimal digits in the middle of the MD5 hash, in upper case.</summary>
    public static string MD5Encrypt16(string ConvertString) =>
        Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(ConvertString)), 4, 8);

    /// <summary>Encrypts a text with DES. Returns the text unchanged if it cannot be encrypted.</summary>
    public static string EncryptDES(string encryptString, string encryptKey)
    {
        try
        {
            using var des = Cipher(encryptKey);
            return Convert.ToBase64String(des.EncryptCbc(Encoding.UTF8.GetBytes(encryptString), Keys));
        }
        catch (CryptographicException)
        {
            return encryptString;
        }
    }

    /// <summary>Decrypts a text with DES. Returns the text unchanged if it cannot be decrypted.</summary>
    public static string DecryptDES(string decryptString, string decryptKey)
    {
        try
        {
            using var des = Cipher(decryptKey);
            return Encoding.UTF8.GetString(des.DecryptCbc(Convert.FromBase64String(decryptString), Keys));
        }
        catch (Exception e) when (e is CryptographicException or FormatException)
        {
            return decryptString;
        }
    }

    static DES Cipher(string key)
    {
        var bytes = Encoding.UTF8.GetBytes(key[..Math.Min(CipherKeyLength, key.Length)]);
        if (bytes.Length != CipherKeyLength) throw new CryptographicException($"the key needs {CipherKeyLength} bytes");
        var des = DES.Create();
        des.Key = bytes;
        return des;
    }

    /// <summary>Encodes every byte of the UTF-8 text as "%" and two hexadecimal digits, even letters that need no encoding.</summary>
    public static string UrlEncode(string str) => string.Concat(Encoding.UTF8.GetBytes(str).Select(b => $"%{b:x2}"));

    public static string UrlEncode2(string str) => Convert.ToHexStringLower(Encoding.UTF8.GetBytes(str));

    /// <summary>
    /// Decodes a text that <see cref="UrlEncode2"/> has written as hexadecimal digits. If the number of digits is odd, ignores the last one.
    /// </summary>
    public static string UrlDecode(string str) => Encoding.UTF8.GetString(Convert.FromHexString(str.AsSpan(0, str.Length & ~1)));

    /// <summary>Removes all parts in square brackets.</summary>
    public static string GetOrigionStr(string boneName) =>
        string.Concat(boneName.Split('[').Select(piece => piece[(piece.IndexOf(']') + 1)..]));

    public static string ReplaceFirst(string input, string oldValue, string newValue, int startAt)
    {
        var at = input.IndexOf(oldValue, startAt, StringComparison.Ordinal);
        return at < 0 ? input : input[..at] + newValue + input[(at + oldValue.Length)..];
    }
}
