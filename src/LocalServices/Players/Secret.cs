using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Korvex.LocalServices.Players;

/// <summary>
/// The salted PBKDF2 hash of a player's validation text, which is the account's only password.
/// </summary>
/// <param name="Salt">Random bytes.</param>
/// <param name="Hash">The derived key, followed by the number of iterations if that is not the standard one.</param>
internal sealed record Secret(byte[] Salt, byte[] Hash)
{
    public const int StandardIterations = 100_000;

    private const int KeyBytes = 32;

    public static Secret Of(string validation, int iterations)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        var key = Derive(validation, salt, iterations);
        if (iterations == StandardIterations) return new Secret(salt, key);

        Array.Resize(ref key, KeyBytes + sizeof(int));
        BinaryPrimitives.WriteInt32LittleEndian(key.AsSpan(KeyBytes), iterations);
        return new Secret(salt, key);
    }

    public bool Matches(string validation)
    {
        var iterations = Hash.Length > KeyBytes ? BinaryPrimitives.ReadInt32LittleEndian(Hash.AsSpan(KeyBytes)) : StandardIterations;
        return CryptographicOperations.FixedTimeEquals(Derive(validation, Salt, iterations), Hash.AsSpan(0, KeyBytes));
    }

    private static byte[] Derive(string validation, byte[] salt, int iterations) =>
        Rfc2898DeriveBytes.Pbkdf2(validation, salt, iterations, HashAlgorithmName.SHA256, KeyBytes);
}
