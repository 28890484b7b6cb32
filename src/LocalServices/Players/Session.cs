using System.Security.Cryptography;
using Korvex.LocalServices.Store;
using Microsoft.AspNetCore.Http;
using Nimbral.Common;
using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Players;

/// <summary>
/// A player's login session. The client logs in only at start-up, so a session must outlast any play session. The database stores
/// only the token's hash.
/// </summary>
/// <param name="Balancing">The balancing version assigned at login.</param>
/// <param name="InventorySeen">The inventory version at this session's last full read.</param>
internal sealed record Session(byte[] TokenHash, long Player, string PlayerId, string Balancing, long InventorySeen)
{
    private const int DaysValid = 30;

    /// <returns>The token, which only the client stores.</returns>
    public static string Open(Connection database, long player, string balancing, DateTimeOffset now)
    {
        database.Execute("DELETE FROM sessions WHERE player = $1 AND expires <= $2", player, now);
        var token = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
        database.Execute(
            "INSERT INTO sessions (token, player, expires, balancing) VALUES ($1, $2, $3, $4)",
            Hash(token), player, now.AddDays(DaysValid), balancing);
        return token;
    }

    /// <summary>The session token identifies the caller; a user id header that names someone else is rejected.</summary>
    public static Session Find(Connection database, IHeaderDictionary headers, DateTimeOffset validAt)
    {
        var hash = Hash(headers[NimbralConstants.HeaderConstants.Sessiontoken].ToString());
        var session = database.QueryFirst(
            """
            SELECT player, id, balancing, inventory_seen FROM sessions JOIN players ON number = player
            WHERE token = $1 AND expires > $2
            """,
            row => new Session(hash, row.GetInt64(0), row.GetString(1), row.GetString(2), row.GetInt64(3)), hash, validAt);
        var claimed = headers[NimbralConstants.HeaderConstants.UserId].ToString();
        return session is not null && (claimed == "" || claimed == session.PlayerId)
            ? session
            : throw KnownErrors.General.Unauthorized("No valid session");
    }

    private static byte[] Hash(string token) => SHA256.HashData(System.Text.Encoding.UTF8.GetBytes(token));
}
