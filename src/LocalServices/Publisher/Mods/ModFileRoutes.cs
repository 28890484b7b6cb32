using Korvex.LocalServices.Publisher.Profiles;
using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher.Mods;

/// <summary>Stores the files that authors upload, and serves those of published mods to anybody.</summary>
internal sealed class ModFileRoutes(ModsFile settings) : IPublisherFeature
{
    public const string Thumbnail = "thumbnail";
    public const string Screenshot = "screenshot";
    public const string Content = "content";

    private const string UploadPath = "mods/content/{namespace}/{mod}/{kind}/{name}";
    private const string NamedFile = "account = $1 AND namespace = $2 AND mod_name = $3 AND kind = $4 AND name = $5";
    private const int MaxNameLength = 200;
    private const int MaxPendingUploads = 1000;

    // The SDK never cleans up after a failed publication, whose files would otherwise use up the quota permanently.
    private static readonly TimeSpan _pendingLifetime = TimeSpan.FromDays(1);

    public static PublisherException NotTheAuthor => new(403, "not-authorized", "forbidden-access", "The mod belongs to another player");

    public IEnumerable<PublisherRoute> Routes =>
    [
        new("PUT", UploadPath, Upload) { ReceivesFile = true },
        new("DELETE", UploadPath, Delete),
        new("GET", "patch/repo/mods/{mod}", GetAddress),
        new("GET", "repository/mods/{mod}/{version}/complete/{name}", GetContent) { AllowAnonymous = true },
        new("GET", "repository/mods/{mod}/images/{number}/{name}", GetImage) { AllowAnonymous = true },
    ];

    /// <summary>Returns the caller's social display name. Rejects a caller who has none, and a mod name that is invalid or another player's.</summary>
    public static string RequireAuthor(PublisherCall call, string modName)
    {
        // Subscribers use the name as a file name; one that their SDK refuses would fail their whole sync.
        if (!Guid.TryParse(modName, out var guid) || guid.ToString() != modName) throw PublisherException.InvalidInput("invalid-format", "A mod's name must be a GUID");

        var isTaken = call.Database.QueryLong(
            "SELECT count(*) FROM publisher_mods WHERE namespace = $1 AND name = $2 AND account <> $3", call.Session.Namespace, modName, call.Account) > 0;
        return isTaken
            ? throw NotTheAuthor
            : ProfileRoutes.FindName(call.Database, call.Account, ProfileRoutes.SocialNamespace)
                ?? throw PublisherException.NotFound("no-profile", "Publishing needs a social display name");
    }

    /// <summary>The source's unpublished uploads are dropped.</summary>
    public bool Merge(Connection database, long source, long target)
    {
        database.Execute("UPDATE publisher_mod_files SET account = $2 WHERE account = $1 AND mod IS NOT NULL", source, target);
        return true;
    }

    public long StoredBytes(Connection database, long account) => database.QueryLong("SELECT sum(size) FROM publisher_mod_files WHERE account = $1", account);

    private static object? Upload(PublisherCall call)
    {
        var file = RequireNamedFile(call);
        var database = call.Database;
        database.Execute($"DELETE FROM publisher_mod_files WHERE mod IS NULL AND {NamedFile}", file);
        database.Execute("DELETE FROM publisher_mod_files WHERE mod IS NULL AND account = $1 AND uploaded < $2", call.Account, call.Now - _pendingLifetime);
        if (database.QueryLong("SELECT count(*) FROM publisher_mod_files WHERE mod IS NULL AND account = $1", call.Account) >= MaxPendingUploads)
            throw PublisherException.TooLarge("The player has too many unpublished files");

        database.Execute(
            "INSERT INTO publisher_mod_files (account, namespace, mod_name, kind, name, file, size, uploaded) VALUES ($1, $2, $3, $4, $5, $6, $7, $8)",
            [.. file, call.File.Id, call.File.Size, call.Now]);
        return null;
    }

    /// <summary>Deletes an upload or a published image. A missing file is no error, so that an interrupted update can be repeated.</summary>
    private static object? Delete(PublisherCall call)
    {
        var file = RequireNamedFile(call);
        var isContent = call.Values["kind"] == Content;
        if (isContent && call.Database.Execute($"DELETE FROM publisher_mod_files WHERE mod IS NULL AND {NamedFile}", file) > 0) return null;

        var changed = call.Database.Execute(
            $"UPDATE publisher_mods SET updated = $6 WHERE id IN (SELECT mod FROM publisher_mod_files WHERE {NamedFile})", [.. file, call.Now]);
        if (isContent && changed > 0) throw new PublisherException(403, "not-authorized", "forbidden-access", "A published version cannot be changed");

        call.Database.Execute($"DELETE FROM publisher_mod_files WHERE {NamedFile}", file);
        return null;
    }

    /// <summary>Returns the values for <see cref="NamedFile"/>.</summary>
    private static object?[] RequireNamedFile(PublisherCall call)
    {
        var gameNamespace = call.RequireNamespace();
        var kind = call.Values["kind"];
        if (kind is not (Thumbnail or Screenshot or Content)) throw PublisherException.InvalidInput("invalid-type", "Unknown kind of file");

        var modName = call.Values["mod"];
        RequireAuthor(call, modName);
        return [call.Account, gameNamespace, modName, kind, RequirePlainName(call.Values["name"])];
    }

    private static string RequirePlainName(string name) => name.Length <= MaxNameLength && !name.Any(static character => character is '/' or '\\' || char.IsControl(character))
        ? name
        : throw PublisherException.InvalidInput("invalid-format", $"A name must be one path segment of at most {MaxNameLength} characters");

    private static Mod RequireMod(PublisherCall call) => Mod.RequirePublished(call, ModInput.Number(call.Values["mod"], "mod"));

    // The address is not signed, so nothing is appended and it outlives its ttl.
    private static object GetAddress(PublisherCall call) => new { prepend = RequireMod(call).RepositoryUrl(call) + "/", append = "", ttl = "3600" };

    private static PublisherResponse GetImage(PublisherCall call) => Serve(call, call.Database.QueryFirst(
        "SELECT file FROM publisher_mod_files WHERE mod = $1 AND number = $2 AND name = $3 AND kind <> $4",
        static row => row.GetString(0), RequireMod(call).Id, ModInput.Number(call.Values["number"], "number"), call.Values["name"], Content));

    private static PublisherResponse Serve(PublisherCall call, string? file) =>
        PublisherResponse.File(call.Files.Open(file ?? throw PublisherException.NotFound("no-resource", "No such file")));

    /// <summary>The content is named after the mod, whatever its name was when it was uploaded.</summary>
    private PublisherResponse GetContent(PublisherCall call)
    {
        var mod = RequireMod(call);
        var name = settings.Find(mod.Namespace)?.Extension is { Length: > 0 } extension ? $"{mod.Name}.{extension}" : mod.Name;
        return Serve(call, call.Values["name"] != name ? null : call.Database.QueryFirst(
            "SELECT file FROM publisher_mod_versions v JOIN publisher_mod_files ON number = content WHERE v.mod = $1 AND version = $2",
            static row => row.GetString(0), mod.Id, ModInput.Number(call.Values["version"], "version")));
    }
}
