using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher.Storage;

/// <summary>Stores a player's named strings, per namespace. Reading or deleting a key that is not stored is not an error.</summary>
internal sealed class KeyValueRoutes : IPublisherFeature
{
    private const int MaxKeysPerPlayer = 10_000;
    private const int MaxBodyBytes = 1 << 20;
    private const string Folder = "storage/u/{namespace}";
    private const string OwnKeys = "account = $1 AND namespace = $2 AND ($3 IS NULL OR path = $3)";

    public IEnumerable<PublisherRoute> Routes =>
    [
        new("GET", Folder, call => Get(call, null)),
        new("GET", Folder + "/{*path}", call => Get(call, StoragePath.FromRoute(call))),
        new("PUT", Folder, Set) { MaxBodyBytes = MaxBodyBytes, UsesQuota = true },
        new("DELETE", Folder, call => Delete(call, null)),
        new("DELETE", Folder + "/{*path}", call => Delete(call, StoragePath.FromRoute(call))),
    ];

    /// <summary>A key with different values in the two accounts is a conflict.</summary>
    public bool Merge(Connection database, long source, long target)
    {
        database.Execute("UPDATE OR IGNORE publisher_values SET account = $2 WHERE account = $1", source, target);
        return database.QueryLong(
            "SELECT count(*) FROM publisher_values s JOIN publisher_values t USING (namespace, path) WHERE s.account = $1 AND t.account = $2 AND s.value IS NOT t.value",
            source, target) == 0;
    }

    public long StoredBytes(Connection database, long account) =>
        database.QueryLong("SELECT sum(octet_length(value)) FROM publisher_values WHERE account = $1", account);

    /// <param name="path">Null for all keys.</param>
    private static object Get(PublisherCall call, string? path) => new
    {
        entries = call.Database.Query(
            $"SELECT path, value, modified FROM publisher_values WHERE {OwnKeys} ORDER BY path",
            static row => new { path = row.GetString(0), value = row[1] as string, timestamp = PublisherResponse.Timestamp(row.GetInt64(2)) },
            call.Account, call.RequireNamespace(), path),
    };

    /// <param name="path">Null for all keys.</param>
    private static object? Delete(PublisherCall call, string? path)
    {
        call.Database.Execute($"DELETE FROM publisher_values WHERE {OwnKeys}", call.Account, call.RequireNamespace(), path);
        return null;
    }

    private static object? Set(PublisherCall call)
    {
        var gameNamespace = call.RequireNamespace();
        foreach (var entry in call.Body().Items)
        {
            call.Database.Execute(
                "INSERT OR REPLACE INTO publisher_values (account, namespace, path, modified, value) VALUES ($1, $2, $3, $4, $5)",
                call.Account, gameNamespace, StoragePath.FromBody(entry), call.Now, entry.OptionalText("value", MaxBodyBytes));
        }

        return call.Database.QueryLong("SELECT count(*) FROM publisher_values WHERE account = $1", call.Account) <= MaxKeysPerPlayer
            ? null
            : throw PublisherException.TooLarge($"A player stores at most {MaxKeysPerPlayer} keys");
    }
}
