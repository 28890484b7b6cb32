using System.Security.Cryptography;
using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher.Accounts;

/// <summary>A login to one game's namespace. Each login with its token or its refresh token restarts both lifetimes.</summary>
/// <param name="Account">The row number of the account.</param>
/// <param name="UserId">The public id of the account.</param>
/// <param name="Trust">The platform's name for the way the session was opened.</param>
internal sealed record PublisherSession(byte[] TokenHash, long Account, string UserId, string Namespace, string Trust)
{
    public const string ShadowTrust = "Shadow";
    public const string RefreshTrust = "LimitedWrite";
    public const string FullTrust = "Maximum";

    private const string Select =
        "SELECT token, account, id, namespace, trust FROM publisher_sessions JOIN publisher_accounts ON number = account";

    // The SDK logs in only at start-up, so a token must outlast any play session.
    private static readonly TimeSpan _tokenLifetime = TimeSpan.FromDays(7);
    private static readonly TimeSpan _refreshLifetime = TimeSpan.FromDays(90);

    public static string NewToken() => RandomNumberGenerator.GetHexString(64, lowercase: true);

    /// <summary>Returns the session that the request's Authorization header names, or rejects the request.</summary>
    public static PublisherSession Require(PublisherCall call) => Credentials.FromHeader(call) is ("session", var credential)
        ? ByToken(call, credential.Text("token"))
        : throw PublisherException.NotAuthorized("invalid-authentication", "This route needs a session token");

    public static PublisherSession ByToken(PublisherCall call, string token) =>
        Find(call.Database, $"{Select} WHERE token = $1 AND renewed > $2", token, call.Now - _tokenLifetime)
        ?? throw PublisherException.NotAuthorized("expired-session-token", "The session has ended");

    public static PublisherSession ByRefreshToken(PublisherCall call, string token) =>
        Find(call.Database, $"{Select} WHERE refresh_token = $1 AND renewed > $2", token, call.Now - _refreshLifetime)
        ?? throw PublisherException.NotAuthorized("expired-refresh-token", "The refresh token has expired");

    /// <summary>Stores a new session and deletes the account's expired ones.</summary>
    public static void Open(PublisherCall call, long account, string gameNamespace, string trust, string token, string? refreshToken)
    {
        call.Database.Execute("DELETE FROM publisher_sessions WHERE account = $1 AND renewed <= $2", account, call.Now - _refreshLifetime);
        call.Database.Execute(
            "INSERT INTO publisher_sessions (token, refresh_token, account, namespace, trust, renewed) VALUES ($1, $2, $3, $4, $5, $6)",
            Credentials.Hash(token), refreshToken is null ? null : Credentials.Hash(refreshToken), account, gameNamespace, trust, call.Now);
    }

    /// <summary>Continues the session under <paramref name="token"/>, which may be its current one.</summary>
    public void Renew(PublisherCall call, string token, string trust)
    {
        var changed = call.Database.Execute(
            "UPDATE publisher_sessions SET token = $1, trust = $2, renewed = $3 WHERE token = $4", Credentials.Hash(token), trust, call.Now, TokenHash);
        if (changed == 0) throw PublisherException.NotAuthorized("expired-session-token", "The session has ended");
    }

    /// <summary>Invalidates the token and the refresh token.</summary>
    public void Close(Connection database) => database.Execute("DELETE FROM publisher_sessions WHERE token = $1", TokenHash);

    /// <summary>Rejects a request that names the namespace of another game.</summary>
    public PublisherSession RequireNamespace(string gameNamespace) => gameNamespace == Namespace
        ? this
        : throw new PublisherException(403, "not-authorized", "forbidden-access", "The session belongs to another namespace");

    private static PublisherSession? Find(Connection database, string sql, string token, DateTimeOffset renewedAfter) => database.QueryFirst(
        sql, static row => new PublisherSession((byte[])row[0], row.GetInt64(1), row.GetString(2), row.GetString(3), row.GetString(4)),
        Credentials.Hash(token), renewedAfter);
}
