/*
 * Answers catalogue queries about mods and stores players' ratings and reports. Routes binds each
 * path to a handler, which reads Mod records from the database and shapes them into a response
 * object. Search loads the published mods of the named games and then filters, sorts and pages
 * them in memory, so its cost grows with the catalogue and not with the page. Subscription.Of is
 * empty without a session, which lets the same handlers serve anonymous callers and subscribers.
 * GetGames alone answers from the settings.
 */
using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher.Mods;

/// <summary>Searches and describes the published mods, and stores ratings and reports. The catalogue is public; a session adds the caller's subscriptions.</summary>
internal sealed class CatalogueRoutes(ModsFile settings) : IPublisherFeature
{
    private const int DefaultPageSize = 20;
    /// <summary>
    /// Limits both pageSize and amount, and also bounds the page number in Search, where the two
    /// are multiplied.
    /// </summary>
    private const int MaxPageSize = 100;
    private const int MaxRating = 5;
    private const int MaxReportLength = 2000;

    /// <summary>
    /// Clients must send these values exactly, case included, so changing a spelling here rejects
    /// those that use the present one.
    /// </summary>
    private static readonly string[] _reportReasons = ["copyright", "nudity", "violence", "harrassment", "spam", "hate", "doesnotwork", "other"];

    public IEnumerable<PublisherRoute> Routes =>
    [
        new("POST", "mods", Search) { AllowAnonymous = true, Writes = false },
        new("GET", "mods", GetDetails) { AllowAnonymous = true },
        new("GET", "mods/versions", GetVersions) { AllowAnonymous = true },
        new("GET", "mods/games", GetGames) { AllowAnonymous = true },
        new("POST", "mods/dependenciesDetails", GetDependencies) { AllowAnonymous = true, Writes = false },
        new("POST", "mods/dependencies", GetDependencyCandidates) { Writes = false },
        new("GET", "mods/rating", GetRating),
        new("POST", "mods/rating", Rate),
        new("POST", "mods/report", Report),
    ];

    public bool Merge(Connection database, long source, long target)
    {
        // Where both accounts have rated the same mod, the update would collide; the row is
        // skipped and the target's own rating stands.
        database.Execute("UPDATE OR IGNORE publisher_mod_ratings SET account = $2 WHERE account = $1", source, target);
        database.Execute("UPDATE OR IGNORE publisher_mod_reports SET account = $2 WHERE account = $1", source, target);
        return true;
    }

    private static object Search(PublisherCall call)
    {
        var body = call.Body();
        // Sorting by loadout first makes FirstOrDefault pick the subscription in the
        // lowest-numbered loadout when a mod is in several. A lookup gives an empty sequence for a
        // missing mod, so unsubscribed mods need no special case.
        var subscriptions = Subscription.Of(call).OrderBy(static subscription => subscription.Loadout).ToLookup(static subscription => subscription.Mod);
        // An unknown sort method throws here, before any mod is loaded. Ratings sort by the exact
        // average, not the rounded one that clients see. For activationOrder, mods without a
        // subscription get the largest key and so come last in ascending order.
        Func<Mod, IComparable> key = body.OptionalText("sortBy") switch
        {
            null or "displayName" => static mod => mod.DisplayName.ToUpperInvariant(),
            "created" => static mod => mod.Created,
            "updated" => static mod => mod.Updated,
            "rating" => static mod => mod.Rating,
            "popularity" => static mod => mod.Subscribers,
            "activationOrder" => mod => subscriptions[mod.Id].FirstOrDefault()?.Position ?? int.MaxValue,
            _ => throw PublisherException.InvalidInput("invalid-format", "'sortBy' is not a sort method"),
        };
        var matches = Filter(call, body).OrderBy(key).ToList();
        var order = body.OptionalText("orderBy") ?? "asc";
        // Reversing the whole list also reverses ties: mods of one game with equal keys run from
        // oldest to newest in ascending order, and from newest to oldest here.
        if (order == "desc") matches.Reverse();
        else if (order != "asc") throw PublisherException.InvalidInput("invalid-format", "'orderBy' must be asc or desc");

        var pageSize = body.Optional("pageSize")?.AsInt(1, MaxPageSize) ?? DefaultPageSize;
        // The limit keeps the Skip argument within an int: the highest page is 21474836, and
        // 21474835 * 100 is 2147483500, just below int.MaxValue. A page past the end gives no mods
        // but still the full totalCount.
        var page = body.Optional("page")?.AsInt(1, int.MaxValue / MaxPageSize) ?? 1;
        return new
        {
            totalCount = matches.Count,
            mods = matches.Skip((page - 1) * pageSize).Take(pageSize).Select(mod => mod.Describe(call, subscriptions[mod.Id].FirstOrDefault() is { } own
                ? new { installed = PublisherResponse.Timestamp(own.Subscribed), preferredVersion = Mod.Text(own.Version), enabled = own.IsEnabled }
                : new { })).ToList(),
        };
    }

    private static IEnumerable<Mod> Filter(PublisherCall call, JsonInput body)
    {
        const int maxFilters = 16;
        var games = ModInput.Texts(body["gameNames"], maxFilters);
        // With a session, each named game is checked against it; an anonymous caller has no
        // session to check.
        foreach (var game in games) call.OptionalSession?.RequireNamespace(game);
        var systems = ModInput.Texts(body.Optional("osList"), maxFilters);
        var tags = ModInput.Texts(body.Optional("tags"));
        var query = body.OptionalText("searchQuery");
        var author = body.OptionalText("author");
        // The route admits anonymous callers, so this filter has to require a session itself to
        // know whose mods are meant.
        long? owner = body.Optional("onlyModsByMe")?.AsBool() == true ? Accounts.PublisherSession.Require(call).Account : null;

        // Without Distinct, a game named twice would list its mods twice and inflate totalCount.
        // One matching system is enough, but a mod must have every requested tag. The search text
        // may be in either the display name or the short description, whereas the author must
        // match in full, ignoring case.
        return games.Distinct().SelectMany(game => Mod.Published(call.Database, game))
            .Where(mod => systems is [] || systems.Exists(mod.RunsOn))
            .Where(mod => tags.TrueForAll(mod.Tags.Contains))
            .Where(mod => Contains(mod.DisplayName, query) || Contains(mod.ShortDescription, query))
            .Where(mod => string.IsNullOrEmpty(author) || mod.Author.Equals(author, StringComparison.OrdinalIgnoreCase))
            .Where(mod => owner is null || mod.Account == owner);
    }

    /// <summary>
    /// A missing query becomes the empty string, which every text contains, so it filters nothing
    /// out. A missing text matches only such a query.
    /// </summary>
    private static bool Contains(string? text, string? query) => (text ?? "").Contains(query ?? "", StringComparison.OrdinalIgnoreCase);

    private static object GetDetails(PublisherCall call)
    {
        var mod = Mod.Require(call, ModInput.ModId(call));
        var own = Subscription.Of(call).FindAll(subscription => subscription.Mod == mod.Id);
        // Without a session the left side is null, which never equals an account number, so the
        // result is false.
        var isAuthor = call.OptionalSession?.Account == mod.Account;
        var isSubscribed = own is not [];

        // Subscribers still see a removed mod; their syncs would otherwise fail on it.
        if (!mod.RunsOn(call.Query("os")) || (mod.IsRemoved && !isAuthor && !isSubscribed)) throw Mod.NotFound;

        // The author or a subscriber of a removed mod still gets its details, but may no longer
        // install, rate, download or edit it. Enabling and reordering depend only on the
        // subscription.
        var isUsable = call.OptionalSession is not null && !mod.IsRemoved;
        // Describe merges these members into the common listing. In the requirements query, the
        // left join keeps DLC rows, whose required column is null; their DLC text then serves as
        // both id and name.
        var details = mod.Describe(call, new
        {
            longDescription = mod.LongDescription,
            background = mod.Background,
            forumLink = mod.ForumLink,
            subscriptions = mod.Subscribers,
            screenshots = mod.ImageUrls(call, ModFileRoutes.Screenshot).Select(static url => new { image = url, thumbnail = url }),
            requirements = call.Database.Query(
                "SELECT required, coalesce(dlc, display_name) FROM publisher_mod_dependencies LEFT JOIN publisher_mods ON id = required WHERE mod = $1 ORDER BY position",
                static row => row.IsDBNull(0)
                    ? new { id = row.GetString(1), productType = "DLC", name = row.GetString(1) }
                    : new { id = Mod.Text(row.GetInt64(0)), productType = "MOD", name = row.GetString(1) },
                mod.Id),
            changelog = call.Database.Query(
                "SELECT version, created, changes, size FROM publisher_mod_versions WHERE mod = $1 ORDER BY version",
                static row => new { modVersion = Mod.Text(row.GetInt64(0)), released = PublisherResponse.Timestamp(row.GetInt64(1)), details = row[2] as string, size = row.GetInt64(3) },
                mod.Id),
            installedActivationSets = own.Select(static subscription => new
            {
                id = subscription.Loadout,
                installed = PublisherResponse.Timestamp(subscription.Subscribed),
                preferredVersion = Mod.Text(subscription.Version),
                enabled = subscription.IsEnabled,
            }),
            actions = new
            {
                canEdit = isUsable && isAuthor,
                canUpload = isUsable && isAuthor,
                canViewDisabled = isAuthor,
                canInstall = isUsable,
                canRate = isUsable,
                canDownload = isUsable,
                canSelectVersion = isUsable,
                canEnable = isSubscribed,
                canReorder = isSubscribed,
                activationSets = call.OptionalSession is not null,
            },
        });
        return new { modDetail = details };
    }

    /// <summary>
    /// An unknown or removed mod gives an empty list here, not the not-found error of GetDetails.
    /// </summary>
    private static object GetVersions(PublisherCall call) => new
    {
        modVersions = call.Database.Query(
            "SELECT version, v.created, size FROM publisher_mod_versions v JOIN publisher_mods ON id = mod WHERE mod = $1 AND NOT removed ORDER BY version",
            static row => new { id = Mod.Text(row.GetInt64(0)), created = PublisherResponse.Timestamp(row.GetInt64(1)), size = row.GetInt64(2) }, ModInput.ModId(call)),
    };

    /// <summary>Lists everything that the given mods require, directly or not, in load order.</summary>
    private static object GetDependencies(PublisherCall call)
    {
        var subscribed = Subscription.Of(call).Select(static subscription => subscription.Mod).ToHashSet();
        // The walk starts from the direct requirements, so a given mod appears only if another one
        // requires it. If A requires B and B requires C, asking for A gives C at position 0 and B
        // at 1.
        var required = Dependencies.InLoadOrder(call.Database, ModInput.Mods(call).SelectMany(mod => Dependencies.Direct(call.Database, mod.Id)));
        // Require also accepts removed mods, so a removed requirement stays in the list and its
        // state shows it. One that cannot be found fails the whole request.
        return new
        {
            mods = required.ConvertAll(id => Mod.Require(call, id)).Select((mod, position) => new
            {
                modId = mod.Id,
                displayName = mod.DisplayName,
                activationOrder = position,
                size = mod.Size,
                installed = subscribed.Contains(mod.Id),
                state = mod.State,
            }),
        };
    }

    /// <summary>Lists the mods that a mod could require. One that is not published yet has the id 0.</summary>
    private static object GetDependencyCandidates(PublisherCall call)
    {
        var body = call.Body();
        // Leaves out the mod itself and whatever depends on it. If B requires A, then B is no
        // candidate for A, because Dependencies.Replace would reject the cycle.
        var excluded = Dependencies.Dependants(call.Database, body["modId"].AsInt(0, int.MaxValue));
        var query = body.OptionalText("searchString");
        // Candidates come oldest first and are cut off after filtering, so a small amount drops
        // the newest matches.
        return new
        {
            mods = Mod.Published(call.Database, call.Session.Namespace)
                .Where(mod => !excluded.Contains(mod.Id) && Contains(mod.DisplayName, query))
                .Take(body.Optional("amount")?.AsInt(1, MaxPageSize) ?? DefaultPageSize)
                .Select(static mod => new { id = mod.Id, name = mod.DisplayName }),
        };
    }

    /// <summary>Returns 0 if the caller has not rated the mod.</summary>
    private static object GetRating(PublisherCall call) => new
    {
        rating = call.Database.QueryLong(
            "SELECT rating FROM publisher_mod_ratings WHERE mod = $1 AND account = $2", Mod.RequirePublished(call, ModInput.ModId(call)).Id, call.Account),
    };

    private static object Rate(PublisherCall call)
    {
        var mod = Mod.RequirePublished(call, ModInput.ModId(call));
        // Rating again replaces the caller's earlier value. The number is checked before the
        // statement runs, so an invalid one leaves the stored rating alone.
        call.Database.Execute(
            "REPLACE INTO publisher_mod_ratings (mod, account, rating) VALUES ($1, $2, $3)", mod.Id, call.Account, call.Body()["rating"].AsInt(1, MaxRating));
        // The mod is read again because the record above still holds the old average. Ratings of 4
        // and 5 average 4.5, which is returned as 5.
        return new { rating = Mod.Require(call, mod.Id).RoundedRating };
    }

    private static object? Report(PublisherCall call)
    {
        var body = call.Body();
        var reason = body.Text("reason");
        if (!_reportReasons.Contains(reason)) throw PublisherException.InvalidInput("invalid-format", "'reason' is not a report reason");

        // The mod id comes from the body here, and the lookup throws for a removed or unknown mod
        // before anything is written.
        call.Database.Execute(
            "REPLACE INTO publisher_mod_reports (mod, account, reason, description, time) VALUES ($1, $2, $3, $4, $5)",
            Mod.RequirePublished(call, ModInput.ModId(body)).Id, call.Account, reason, body.OptionalText("description", MaxReportLength), call.Now);
        return null;
    }

    /// <summary>
    /// The games come from the settings, so one without any published mods is listed too.
    /// </summary>
    private object GetGames(PublisherCall call) => new { games = settings.Games.Select(static game => new { name = game.Name, extension = game.Extension, tags = game.Tags }) };
}
