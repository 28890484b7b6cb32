/*
 * Serves the routes that list, add, remove, enable and order the caller's mods. A row is
 * identified by account, mod and loadout, and InLoadout is the common way to read one loadout.
 * Enabling and ordering only update existing rows, so Subscribe has to come first. SetOrder and
 * ResetOrder both write through Move and answer with the order read back from the database.
 */
using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher.Mods;

/// <summary>Keeps each player's subscriptions: the version, enabled state and position of a mod in each loadout. The default loadout is 0.</summary>
internal sealed class SubscriptionRoutes : IPublisherFeature
{
    private const int MaxPerPlayer = 10_000;
    /// <summary>
    /// Bounds the positions a client may send, which leaves Subscribe ample room to add 1 to the
    /// highest without overflowing an int.
    /// </summary>
    private const int MaxPosition = 1_000_000;

    public IEnumerable<PublisherRoute> Routes =>
    [
        new("GET", "mods/installed", List),
        new("POST", "mods/installed", Subscribe),
        new("DELETE", "mods/installed", Unsubscribe),
        new("PUT", "mods/enable", static call => SetEnabled(call, [Mod.Require(call, ModInput.ModId(call))], true)),
        new("PUT", "mods/disable", static call => SetEnabled(call, [Mod.Require(call, ModInput.ModId(call))], false)),
        new("POST", "mods/enableBulk", static call => SetEnabled(call, RequireSome(call), true)),
        new("POST", "mods/disableBulk", static call => SetEnabled(call, RequireSome(call), false)),
        new("POST", "mods/setOrder", SetOrder),
        new("POST", "mods/resetOrder", ResetOrder),
    ];

    /// <summary>Where both accounts have a mod in the same loadout, the target's entry stays.</summary>
    public bool Merge(Connection database, long source, long target)
    {
        // OR IGNORE skips a row whose mod and loadout the target already has; that row stays under
        // the source account.
        database.Execute("UPDATE OR IGNORE publisher_mod_subscriptions SET account = $2 WHERE account = $1", source, target);
        return true;
    }

    private static object List(PublisherCall call)
    {
        call.Session.RequireNamespace(call.RequiredQuery("game"));
        // Sorts by loadout first, then by position within it. Mod.Require does not refuse removed
        // mods, so subscribers still see them.
        var rows =
            from subscription in Subscription.Of(call).OrderBy(static subscription => (subscription.Loadout, subscription.Position))
            let mod = Mod.Require(call, subscription.Mod)
            where mod.RunsOn(call.Query("os"))
            select mod.Describe(call, new
            {
                activationSetId = subscription.Loadout,
                activationOrder = subscription.Position,
                enabled = subscription.IsEnabled,
                installed = PublisherResponse.Timestamp(subscription.Subscribed),
                preferredVersion = Mod.Text(subscription.Version),
                metadata = new { size_in_memory = Mod.Text(subscription.Size) },
                latestVersion = Mod.Text(mod.Version),
                latestUpdate = PublisherResponse.Timestamp(mod.Updated),
            });
        // The query is lazy; ToList runs it here, inside the handler, where the database is
        // available.
        return new { mods = rows.ToList() };
    }

    /// <summary>Adds the mod, disabled, at the end of the loadout. If it is there already, only its version changes.</summary>
    private static object? Subscribe(PublisherCall call)
    {
        var mod = Mod.RequirePublished(call, ModInput.ModId(call));
        // A missing or blank version means the latest.
        var version = call.Query("version") is var text && string.IsNullOrWhiteSpace(text) ? mod.Version : ModInput.Number(text, "version");
        // Number accepts 0, so the lower bound is needed. With the latest version at 3, only 1 to
        // 3 pass.
        if (version < 1 || version > mod.Version) throw PublisherException.NotFound("no-mod-version", "The mod has no such version");

        var loadout = ModInput.Loadout(call) ?? 0;
        // The cast to int? makes Max return null for an empty loadout, which becomes position 0.
        // Positions 0 and 4 give 5.
        var position = InLoadout(call, loadout).Max(static subscription => (int?)subscription.Position) + 1 ?? 0;
        // On a conflict the computed position is discarded, and the enabled state and subscription
        // time stay as they were.
        call.Database.Execute(
            """
            INSERT INTO publisher_mod_subscriptions (account, mod, loadout, version, position, subscribed) VALUES ($1, $2, $3, $4, $5, $6)
            ON CONFLICT DO UPDATE SET version = $4
            """,
            call.Account, mod.Id, loadout, version, position, call.Now);
        // Counts all loadouts together, after the insert. A player at exactly 10,000 can therefore
        // still change a version, while one row more throws and is rolled back.
        return call.Database.QueryLong("SELECT count(*) FROM publisher_mod_subscriptions WHERE account = $1", call.Account) <= MaxPerPlayer
            ? null
            : throw PublisherException.InvalidInput("invalid-length", "The player has too many subscriptions");
    }

    /// <summary>Succeeds if the subscription has ended already, as it may have on another device.</summary>
    private static object? Unsubscribe(PublisherCall call)
    {
        // Without a loadout, coalesce compares the column with itself, so the mod leaves every
        // loadout. Elsewhere an omitted loadout means 0.
        call.Database.Execute(
            "DELETE FROM publisher_mod_subscriptions WHERE account = $1 AND mod = $2 AND loadout = coalesce($3, loadout)",
            call.Account, Mod.Require(call, ModInput.ModId(call)).Id, ModInput.Loadout(call));
        return null;
    }

    private static object? SetEnabled(PublisherCall call, List<Mod> mods, bool enabled)
    {
        var loadout = ModInput.Loadout(call) ?? 0;
        foreach (var mod in mods)
        {
            // The count covers matched rows, even if the value was the same already, so 0 means
            // that the subscription is missing. In a bulk request, one missing mod undoes the
            // changes to the others.
            var changed = call.Database.Execute(
                "UPDATE publisher_mod_subscriptions SET enabled = $4 WHERE account = $1 AND mod = $2 AND loadout = $3", call.Account, mod.Id, loadout, enabled);
            if (changed == 0) throw PublisherException.NotFound("no-mod-loadout", $"The mod {mod.Id} is not in the loadout {loadout}");
        }

        return null;
    }

    /// <summary>
    /// An empty list would otherwise pass through SetEnabled's loop and report success.
    /// </summary>
    private static List<Mod> RequireSome(PublisherCall call) =>
        ModInput.Mods(call) is { Count: > 0 } mods ? mods : throw PublisherException.InvalidInput("missing-parameter", "No mods are named");

    /// <summary>Skips mods that are not in the loadout, so that a device with one stale entry can still send its order.</summary>
    private static object SetOrder(PublisherCall call)
    {
        var body = call.Body();
        var loadout = body["activationSetId"].AsInt(0, int.MaxValue);
        // An id without any mod still rejects the request. Positions are stored as sent, so they
        // may have gaps or ties, and the last entry for a mod wins.
        foreach (var entry in ModInput.Items(body["mods"]))
            Move(call, loadout, Mod.Require(call, entry["id"].AsInt(0, int.MaxValue)).Id, entry["order"].AsInt(0, MaxPosition));
        return DescribeOrder(call, loadout);
    }

    /// <summary>Orders the mods as they were subscribed, except that each follows the mods it requires.</summary>
    private static object ResetOrder(PublisherCall call)
    {
        var body = call.Body();
        call.Session.RequireNamespace(body.Text("gameName"));
        var loadout = body["activationSetId"].AsInt(0, int.MaxValue);
        var mods = InLoadout(call, loadout).ConvertAll(static subscription => subscription.Mod);
        // Intersect drops required mods that are outside the loadout and keeps the load order;
        // Index then numbers the rest without gaps. If the load order of mods 7 and 9 is 4, 9, 7,
        // then 9 gets position 0 and 7 gets 1.
        foreach (var (position, mod) in Dependencies.InLoadOrder(call.Database, mods).Intersect(mods).Index()) Move(call, loadout, mod, position);
        return DescribeOrder(call, loadout);
    }

    /// <summary>
    /// Affects no row, and raises no error, when the mod is not in the loadout.
    /// </summary>
    private static void Move(PublisherCall call, int loadout, int mod, int position) => call.Database.Execute(
        "UPDATE publisher_mod_subscriptions SET position = $4 WHERE account = $1 AND mod = $2 AND loadout = $3", call.Account, mod, loadout, position);

    /// <summary>
    /// InLoadout loads its list at once, so the deferred Select needs no database when the response
    /// is written.
    /// </summary>
    private static object DescribeOrder(PublisherCall call, int loadout) => new
    {
        activationSetId = loadout,
        gameName = call.Session.Namespace,
        mods = InLoadout(call, loadout).Select(static subscription => new { id = subscription.Mod, order = subscription.Position }),
    };

    private static List<Subscription> InLoadout(PublisherCall call, int loadout) => Subscription.Of(call).FindAll(subscription => subscription.Loadout == loadout);
}
