using System.Security.Cryptography;
using System.Text;
using Korvex.LocalServices.Players;
using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher.Accounts;

/// <summary>Reads the credentials of a request and finds the accounts that they authenticate.</summary>
internal static class Credentials
{
    /// <summary>The answer to every console credential: there is no console network here that could verify one.</summary>
    public static PublisherException ConsoleRejected =>
        PublisherException.NotAuthorized("rejected-by-third-party", "The console network did not accept the credential");

    /// <summary>Parses the Authorization header, a JSON object whose only member names the kind of credential.</summary>
    public static (string Kind, JsonInput Value) FromHeader(PublisherCall call)
    {
        var header = call.Headers.Authorization.ToString();
        if (header.Length == 0) throw PublisherException.InvalidInput("auth-missing", "The Authorization header is missing");

        // An Xbox credential is not JSON, but a bare token and a signature.
        if (call.Headers.ContainsKey("Signature")) throw ConsoleRejected;
        if (JsonInput.TryParse(Encoding.UTF8.GetBytes(header)) is not { } json || json.Names.ToList() is not [var kind])
            throw PublisherException.InvalidInput("invalid-header", "The Authorization header must be a JSON object with one member");
        return kind is "psn" or "nintendo" ? throw ConsoleRejected : (kind, json[kind]);
    }

    /// <summary>Slow, because it hashes the password. An unknown address and a wrong password get the same answer.</summary>
    public static long VerifyEmail(Connection database, JsonInput login)
    {
        var hash = login.Text("hash");
        var stored = database.QueryFirst(
            "SELECT number, salt, hash FROM publisher_accounts WHERE email = $1",
            static row => new { Account = row.GetInt64(0), Secret = new Secret((byte[])row[1], (byte[])row[2]) }, login.Text("email"));
        return stored is not null && stored.Secret.Matches(hash)
            ? stored.Account
            : throw PublisherException.NotAuthorized("invalid-authentication", "Wrong e-mail address or password");
    }

    // The SDK creates a shadow account automatically only after a rejection of this category.
    public static long VerifyShadow(Connection database, JsonInput shadow) =>
        database.QueryLong("SELECT number FROM publisher_accounts WHERE device = $1", DeviceHash(shadow)) is > 0 and var account
            ? account
            : throw PublisherException.NotAuthorized("invalid-authentication", "This device has no account");

    public static byte[] DeviceHash(JsonInput shadow) =>
        SHA256.HashData([.. Hash(shadow.Text("namespace")), .. Hash(shadow.Text("id_type")), .. Hash(shadow.Text("device_id"))]);

    public static byte[] Hash(string text) => SHA256.HashData(Encoding.UTF8.GetBytes(text));
}
