using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher.Profiles;

/// <summary>Stores a player's display names: one for each game, and a social one for all of them. Names need not be unique.</summary>
internal sealed class ProfileRoutes : IPublisherFeature
{
    public const string SocialNamespace = "social";

    private const int MaxNameLength = 64;

    public IEnumerable<PublisherRoute> Routes => [new("POST", "profiles", Create), new("GET", "profiles", Get)];

    /// <summary>Returns null when the account has no profile in the namespace.</summary>
    public static string? FindName(Connection database, long account, string profileNamespace) => database.QueryFirst(
        "SELECT username FROM publisher_profiles WHERE account = $1 AND namespace = $2", static row => row.GetString(0), account, profileNamespace);

    /// <summary>The target keeps the names that it has.</summary>
    public bool Merge(Connection database, long source, long target)
    {
        database.Execute("UPDATE OR IGNORE publisher_profiles SET account = $2 WHERE account = $1", source, target);
        return true;
    }

    private static object? Create(PublisherCall call)
    {
        var body = call.Body();
        var profileNamespace = RequireNamespace(call, body.Text("namespace"));
        var name = body.Text("username", MaxNameLength).Trim();
        if (name.Length == 0 || name.Any(char.IsControl))
            throw PublisherException.InvalidInput("invalid-format", "A display name must not be blank or contain control characters");

        // Repeating a request whose response was lost succeeds.
        call.Database.Execute("INSERT OR IGNORE INTO publisher_profiles (account, namespace, username) VALUES ($1, $2, $3)", call.Account, profileNamespace, name);
        return FindName(call.Database, call.Account, profileNamespace) == name
            ? null
            : throw PublisherException.Duplicate("document-exists", "The account already has a profile in this namespace");
    }

    private static object Get(PublisherCall call)
    {
        var profileNamespace = RequireNamespace(call, call.RequiredQuery("namespace"));
        var username = FindName(call.Database, call.Account, profileNamespace) ?? throw PublisherException.NotFound("no-profile", "No such profile");

        // The local platform has neither moderators nor developer accounts.
        return new { guid = call.UserId, franchise = profileNamespace, username, isBanned = "false", developer = "false" };
    }

    private static string RequireNamespace(PublisherCall call, string name) => name == SocialNamespace ? name : call.Session.RequireNamespace(name).Namespace;
}
