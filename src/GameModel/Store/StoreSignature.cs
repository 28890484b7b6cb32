/*
 * Signs test store orders and reads them back from their receipts. Sign joins both ids into one
 * text and signs its UTF-8 bytes; Verify checks the same bytes and only then splits the text.
 * Encoding, separator, hash and padding must therefore stay the same on both sides.
 */
using System.Security.Cryptography;
using System.Text;
using Nimbral.Common.Shop.Requests;

namespace Vantor.Common.Store;

/// <summary>The receipt format of the test store: "order id, line feed, product id", signed with RSA and SHA-256.</summary>
public static class StoreSignature
{
    private const char Separator = '\n';

    public static StoreReceipt Sign(RSA privateKey, string orderId, string productId)
    {
        // Neither id may contain a line feed: Verify expects exactly two parts, so a third would
        // make it return null.
        var data = orderId + Separator + productId;
        var signature = privateKey.SignData(Encoding.UTF8.GetBytes(data), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        return new StoreReceipt { PurchaseData = data, Signature = Convert.ToBase64String(signature) };
    }

    /// <summary>The signed order, or null when the receipt is missing, malformed or not signed by the key's owner.</summary>
    public static (string OrderId, string ProductId)? Verify(string storeKey, StoreReceipt? receipt)
    {
        if (receipt is not { PurchaseData: { } data, Signature: { } text }) return null;
        // Base64 yields three bytes for four characters, so the text's length is always enough
        // room; length then gives the part really filled.
        var signature = new byte[text.Length];
        if (!Convert.TryFromBase64String(text, signature, out var length)) return null;

        // A malformed key throws here instead of giving null, so callers can test it with
        // IsPublicKey first.
        using var key = ReadPublicKey(storeKey);
        var isSigned = key.VerifyData(Encoding.UTF8.GetBytes(data), signature.AsSpan(0, length), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        return isSigned && data.Split(Separator) is [var orderId, var productId] ? (orderId, productId) : null;
    }

    public static bool IsPublicKey(string storeKey)
    {
        try
        {
            ReadPublicKey(storeKey).Dispose();
            return true;
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException)
        {
            return false;
        }
    }

    /// <summary>
    /// Expects the bare Base64 of a SubjectPublicKeyInfo, without PEM header lines. The caller owns
    /// the returned key and must dispose it.
    /// </summary>
    private static RSA ReadPublicKey(string storeKey)
    {
        var key = RSA.Create();
        key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(storeKey), out _);
        return key;
    }
}
