/*
 * Builds a token from three Base64Url segments joined by dots: the header, the payload and an HMAC
 * over the first two. The payload must already be valid JSON, since it is encoded without a check.
 */
using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Korvex.Library.Metrics.Helpers;

/// <summary>The HMAC signatures of a token, by their names in its header.</summary>
public enum HashAlgorithm
{
    /// <summary>
    /// The member names are written into the token's header as they stand, so renaming one changes
    /// the tokens.
    /// </summary>
    HS256 = 0,
    HS384 = 1,
    HS512 = 2,
}

/// <summary>Creates signed JSON Web Tokens (RFC 7519) in compact form.</summary>
public static class JsonWebTokenGenerator
{
    public static string Encode(string payload, string key, HashAlgorithm algorithm) => Encode(payload, Encoding.UTF8.GetBytes(key), algorithm);

    public static string Encode(string payload, byte[] key, HashAlgorithm algorithm)
    {
        var header = $$"""{"alg":"{{algorithm}}","typ":"JWT"}""";
        // The signature covers exactly this text, dot included, so the same string is both hashed
        // and returned.
        var content = $"{Segment(header)}.{Segment(payload)}";
        var hash = algorithm switch
        {
            HashAlgorithm.HS256 => HashAlgorithmName.SHA256,
            HashAlgorithm.HS384 => HashAlgorithmName.SHA384,
            HashAlgorithm.HS512 => HashAlgorithmName.SHA512,
            _ => throw new ArgumentOutOfRangeException(nameof(algorithm)),
        };
        return $"{content}.{Base64Url.EncodeToString(CryptographicOperations.HmacData(hash, key, Encoding.UTF8.GetBytes(content)))}";
    }

    private static string Segment(string text) => Base64Url.EncodeToString(Encoding.UTF8.GetBytes(text));
}
