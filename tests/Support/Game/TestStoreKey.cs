using System.Security.Cryptography;

namespace Korvex.Testing.Game;

/// <summary>One signing key for the whole test run; generating one for every server would take longer than most tests.</summary>
public static class TestStoreKey
{
    public static byte[] Private { get; } = Generate();

    private static byte[] Generate()
    {
        using var key = RSA.Create(2048);
        return key.ExportPkcs8PrivateKey();
    }
}
