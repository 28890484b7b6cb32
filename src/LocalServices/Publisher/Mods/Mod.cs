using System.Globalization;
using Korvex.LocalServices.Store;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Korvex.LocalServices.Publisher.Mods;

/// <summary>A mod of the catalogue, with its latest version and its totals.</summary>
/// <param name="Account">The row number of the author's account.</param>
internal sealed record Mod(
    int Id, long Account, string Namespace, string Name, string DisplayName, string Author, string Os, long Created, long Updated, bool IsRemoved,
    string? GameVersion, string? ShortDescription, string? LongDescription, string[] Tags, string? Background, string? ForumLink,
    int Version, long Size, double Rating, int Ratings, int Subscribers)
{
    public const string AnyOs = "Any";

    private const string Select = """
        SELECT id, m.account, namespace, name, display_name, author, os, m.created, updated, removed,
            game_version, short_description, long_description, tags, background, forum_link, v.version, v.size,
            (SELECT coalesce(avg(rating), 0) FROM publisher_mod_ratings WHERE mod = id),
            (SELECT count(*) FROM publisher_mod_ratings WHERE mod = id),
            (SELECT count(DISTINCT account) FROM publisher_mod_subscriptions WHERE mod = id)
        FROM publisher_mods m
        JOIN publisher_mod_versions v ON v.mod = id AND v.version = (SELECT max(version) FROM publisher_mod_versions WHERE mod = id)
        """;

    public string State => IsRemoved ? "removedByUser" : "published";

    public int RoundedRating => (int)Math.Round(Rating, MidpointRounding.AwayFromZero);

    public string RepositoryPath => $"mods/{Text(Id)}";

    public static PublisherException NotFound => PublisherException.NotFound("no-mod", "No such mod");

    public static Mod? Find(Connection database, int id) => database.QueryFirst($"{Select} WHERE id = $1", Read, id);

    /// <summary>Returns a game's mods that have not been removed, oldest first.</summary>
    public static List<Mod> Published(Connection database, string gameNamespace) =>
        database.Query($"{Select} WHERE namespace = $1 AND NOT removed ORDER BY id", Read, gameNamespace);

    /// <summary>Returns a mod, also a removed one. A session sees only the mods of its own game.</summary>
    public static Mod Require(PublisherCall call, int id) =>
        Find(call.Database, id) is { } mod && (call.OptionalSession?.Namespace ?? mod.Namespace) == mod.Namespace ? mod : throw NotFound;

    public static Mod RequirePublished(PublisherCall call, int id) => Require(call, id) is { IsRemoved: false } mod ? mod : throw NotFound;

    public static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>No operating system means any.</summary>
    public bool RunsOn(string? os) => os is null or AnyOs || Os == AnyOs || Os == os;

    public string RepositoryUrl(PublisherCall call) => $"{call.BaseAddress}repository/{RepositoryPath}";

    /// <summary>Returns the URLs of the thumbnail or of the screenshots. A replaced image gets a new URL.</summary>
    public List<string> ImageUrls(PublisherCall call, string kind) => call.Database.Query(
        "SELECT number, name FROM publisher_mod_files WHERE mod = $1 AND kind = $2 ORDER BY position",
        row => $"{RepositoryUrl(call)}/images/{Text(row.GetInt64(0))}/{Uri.EscapeDataString(row.GetString(1))}", Id, kind);

    /// <summary>Returns the JSON members that every listing of the mod has, together with those of <paramref name="more"/>.</summary>
    public JObject Describe(PublisherCall call, object more)
    {
        var json = PublisherResponse.ToJson(new
        {
            modId = Text(Id),
            name = Name,
            game = Namespace,
            os = Os,
            arch = "Any",
            displayName = DisplayName,
            author = Author,
            shortDescription = ShortDescription,
            displayImagePath = ImageUrls(call, ModFileRoutes.Thumbnail).FirstOrDefault(),
            repositoryPath = RepositoryPath,
            requiredVersion = GameVersion,
            modVersion = Text(Version),
            tags = Tags,
            rating = RoundedRating,
            ratingsTotal = Ratings,
            metadata = new { size_in_memory = Text(Size) },
            state = State,
        });
        json.Merge(PublisherResponse.ToJson(more));
        return json;
    }

    private static Mod Read(SqliteDataReader row) => new(
        row.GetInt32(0), row.GetInt64(1), row.GetString(2), row.GetString(3), row.GetString(4), row.GetString(5), row.GetString(6),
        row.GetInt64(7), row.GetInt64(8), row.GetBoolean(9), row[10] as string, row[11] as string, row[12] as string,
        JsonConvert.DeserializeObject<string[]>(row.GetString(13), new JsonSerializerSettings { DateParseHandling = DateParseHandling.None }) ?? [],
        row[14] as string, row[15] as string, row.GetInt32(16), row.GetInt64(17), row.GetDouble(18), row.GetInt32(19), row.GetInt32(20));
}

/// <summary>A player's use of one version of a mod in one loadout.</summary>
internal sealed record Subscription(int Mod, int Loadout, int Version, long Size, bool IsEnabled, int Position, long Subscribed)
{
    /// <summary>Returns the caller's subscriptions in the session's game, oldest first; none without a session.</summary>
    public static List<Subscription> Of(PublisherCall call) => call.OptionalSession is not { } session ? [] : call.Database.Query(
        """
        SELECT mod, loadout, version, size, enabled, position, subscribed
        FROM publisher_mod_subscriptions s JOIN publisher_mod_versions USING (mod, version) JOIN publisher_mods ON id = mod
        WHERE s.account = $1 AND namespace = $2 ORDER BY number
        """,
        static row => new Subscription(row.GetInt32(0), row.GetInt32(1), row.GetInt32(2), row.GetInt64(3), row.GetBoolean(4), row.GetInt32(5), row.GetInt64(6)),
        session.Account, session.Namespace);
}
