using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Korvex.LocalServices.Metrics;

/// <summary>Verifies a JSON Web Token. Only HS256 is accepted, whatever the token's own header claims.</summary>
internal static class BearerToken
{
    private const string Scheme = "Bearer ";

    public static bool IsValid(string authorization, string key, string user, DateTimeOffset now)
    {
        if (!authorization.StartsWith(Scheme, StringComparison.Ordinal)) return false;
        if (authorization[Scheme.Length..].Split('.') is not [var header, var payload, var signature]) return false;
        try
        {
            var expected = HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes($"{header}.{payload}"));
            if (!CryptographicOperations.FixedTimeEquals(expected, Base64Url.DecodeFromChars(signature))) return false;

            using var claims = JsonDocument.Parse(Base64Url.DecodeFromChars(payload));
            return claims.RootElement.GetProperty("username").GetString() == user &&
                   claims.RootElement.GetProperty("exp").GetInt64() >= now.ToUnixTimeSeconds();
        }
        catch (Exception e) when (e is FormatException or JsonException or KeyNotFoundException or InvalidOperationException)
        {
            return false;
        }
    }
}
