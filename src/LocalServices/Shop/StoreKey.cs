using System.Security.Cryptography;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Store;
using Nimbral.Common.Shop.Requests;
using Vantor.Common.Store;

namespace Korvex.LocalServices.Shop;

/// <summary>The test store's signing key. Each installation generates its own, in a file that only the user can read.</summary>
internal sealed class StoreKey
{
    private const int Bits = 2048;

    private readonly byte[] _privateKey;

    /// <param name="privateKey">In PKCS#8 format.</param>
    public StoreKey(byte[] privateKey)
    {
        _privateKey = privateKey;
        using var key = Open();
        PublicKey = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());
    }

    /// <summary>Base64 text.</summary>
    public string PublicKey { get; }

    /// <summary>Replacing a lost key costs no purchase: open orders are signed again whenever they are listed.</summary>
    public static StoreKey LoadOrCreate(string file, RequestLog log)
    {
        try
        {
            if (File.Exists(file)) return new StoreKey(File.ReadAllBytes(file));
        }
        catch (CryptographicException)
        {
            var damaged = $"{file}.damaged-{Guid.NewGuid():N}";
            File.Move(file, damaged);
            log.Error($"The store key is damaged and was moved to {Path.GetFileName(damaged)}");
        }

        using var key = RSA.Create(Bits);
        var privateKey = key.ExportPkcs8PrivateKey();
        var temporary = file + ".new";
        File.Delete(temporary);
        using (var stream = UserOnly.Append(temporary)) stream.Write(privateKey);
        File.Move(temporary, file, overwrite: true);
        return new StoreKey(privateKey);
    }

    public StoreReceipt Sign(string orderId, string productId)
    {
        using var key = Open();
        return StoreSignature.Sign(key, orderId, productId);
    }

    /// <summary>A new instance for each use, because requests run concurrently.</summary>
    private RSA Open()
    {
        var key = RSA.Create();
        key.ImportPkcs8PrivateKey(_privateKey, out _);
        return key;
    }
}
