using System.Security.Cryptography;

namespace Korvex.LocalServices.Players;

/// <summary>
/// The salted PBKDF2 hash of a player's validation text, which is the account's only password.
/// </summary>
internal sealed record Secret(byte[] Salt, byte[] Hash)
{
    private const int Iterations = 100_000;

    public static Secret Of(string validation)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return new Secret(salt, Derive(validation, salt));
    }

    public bool Matches(string validation) => CryptographicOperations.FixedTimeEquals(Derive(validation, Salt), Hash);

    private static byte[] Derive(string validation, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(validation, salt, Iterations, HashAlgorithmName.SHA256, outputLength: 32);
}
