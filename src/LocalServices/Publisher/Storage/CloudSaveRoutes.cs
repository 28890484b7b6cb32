using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher.Storage;

/// <summary>Stores a player's files, per namespace. A file's ETag is the id of its content. Anyone who has its URL can read a public file.</summary>
internal sealed class CloudSaveRoutes : IPublisherFeature
{
    private const int MaxFilesPerPlayer = 10_000;
    private const string Folder = "storage/blob/v2";
    private const string PublicFolder = "storage/blob/public";
    private const string OwnFile = "account = $1 AND namespace = $2 AND path = $3";

    public IEnumerable<PublisherRoute> Routes =>
    [
        new("GET", Folder + "/list/{namespace}", List),
        new("PUT", Folder + "/{namespace}/{*path}", Upload) { ReceivesFile = true },
        new("GET", Folder + "/{namespace}/{*path}", call => Download(call, OwnFile, call.Account, call.RequireNamespace(), StoragePath.FromRoute(call))),
        new("DELETE", Folder + "/{namespace}/{*path}", Delete),
        new("GET", PublicFolder + "/{id}", call => Download(call, "id = $1 AND public", call.Values["id"])) { AllowAnonymous = true },
    ];

    /// <summary>A path that both accounts use is a conflict, because either file could be the one that the player wants.</summary>
    public bool Merge(Connection database, long source, long target)
    {
        database.Execute("UPDATE OR IGNORE publisher_cloud_saves SET account = $2 WHERE account = $1", source, target);
        return Count(database, source) == 0;
    }

    public long StoredBytes(Connection database, long account) =>
        database.QueryLong("SELECT sum(size) FROM publisher_cloud_saves WHERE account = $1", account);

    private static object List(PublisherCall call) => new
    {
        list = call.Database.Query(
            "SELECT file, path, public, user_agent, modified, id, size, created FROM publisher_cloud_saves WHERE account = $1 AND namespace = $2 ORDER BY path",
            row => new
            {
                etag = ETagOf(row.GetString(0)),
                private_edit = true,
                path = row.GetString(1),
                @public = row.GetBoolean(2),
                user_agent = row.GetString(3),
                modified = PublisherResponse.Timestamp(row.GetInt64(4)),
                id = row.GetString(5),
                official = false,
                owner = call.UserId,
                content_length = row.GetInt64(6),
                game = call.Session.Namespace,
                created = PublisherResponse.Timestamp(row.GetInt64(7)),
            },
            call.Account, call.RequireNamespace()),
    };

    private static PublisherResponse Upload(PublisherCall call)
    {
        var gameNamespace = call.RequireNamespace();
        var path = StoragePath.FromRoute(call);
        if (!bool.TryParse(call.Query("public") ?? bool.FalseString, out var isPublic))
            throw PublisherException.InvalidInput("invalid-type", "'public' must be True or False");

        var userAgent = call.Headers.UserAgent.ToString();
        var id = call.Database.QueryFirst(
            """
            INSERT INTO publisher_cloud_saves (account, namespace, path, id, file, size, public, user_agent, created, modified)
            VALUES ($1, $2, $3, $4, $5, $6, $7, substr($8, 1, 256), $9, $9)
            ON CONFLICT (account, namespace, path) DO UPDATE SET file = $5, size = $6, public = $7, user_agent = excluded.user_agent, modified = $9
            RETURNING id
            """,
            static row => row.GetString(0),
            call.Account, gameNamespace, path, Guid.NewGuid(), call.File.Id, call.File.Size, isPublic, userAgent, call.Now);
        if (Count(call.Database, call.Account) > MaxFilesPerPlayer) throw PublisherException.TooLarge($"A player stores at most {MaxFilesPerPlayer} files");

        var uri = call.BaseAddress + (isPublic ? $"{PublicFolder}/{id}" : $"{Folder}/{Uri.EscapeDataString(gameNamespace)}/{path}");
        return PublisherResponse.Ok(new { uri }) with { ETag = ETagOf(call.File.Id) };
    }

    private static PublisherResponse Download(PublisherCall call, string condition, params ReadOnlySpan<object?> values)
    {
        var file = call.Database.QueryFirst($"SELECT file FROM publisher_cloud_saves WHERE {condition}", static row => row.GetString(0), values) ?? throw NoFile();
        return call.IfModified(ETagOf(file), () => PublisherResponse.File(call.Files.Open(file)));
    }

    private static object? Delete(PublisherCall call) =>
        call.Database.Execute($"DELETE FROM publisher_cloud_saves WHERE {OwnFile}", call.Account, call.RequireNamespace(), StoragePath.FromRoute(call)) > 0
            ? null
            : throw NoFile();

    private static long Count(Connection database, long account) => database.QueryLong("SELECT count(*) FROM publisher_cloud_saves WHERE account = $1", account);

    private static string ETagOf(string file) => $"\"{file}\"";

    private static PublisherException NoFile() => PublisherException.NotFound("no-resource", "No such file");
}
