using System.Security.Cryptography;

namespace Korvex.LocalServices.Players;

/// <summary>
/// What the database keeps of a player's validation text, the account's only password: enough to know it again, too
/// little to guess it back.
/// </summary>
internal sealed record Secret(byte[] Salt, byte[] Hash)
{
    private const int Rounds = 100_000;

    public static Secret Of(string validation)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return new Secret(salt, Derive(validation, salt));
    }

    public bool Fits(string validation) => CryptographicOperations.FixedTimeEquals(Derive(validation, Salt), Hash);

    private static byte[] Derive(string validation, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(validation, salt, Rounds, HashAlgorithmName.SHA256, outputLength: 32);
}
