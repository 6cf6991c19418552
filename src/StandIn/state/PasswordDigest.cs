using System.Security.Cryptography;

namespace StandIn;

public sealed class PasswordDigest
{
    const int Rounds = 100_000;
    const int Size = 32;

    public byte[] Salt = [];
    public byte[] Digest = [];

    public static PasswordDigest Of(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(Size);
        return new PasswordDigest { Salt = salt, Digest = Derive(password, salt) };
    }

    public bool Matches(string password) => CryptographicOperations.FixedTimeEquals(Derive(password, Salt), Digest);

    static byte[] Derive(string password, byte[] salt) => Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, Size);
}
