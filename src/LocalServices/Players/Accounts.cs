using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Inventory;
using Korvex.LocalServices.Store;
using Nimbral.Common.Balancing.Model.Singleton;

namespace Korvex.LocalServices.Players;

/// <summary>Makes players.</summary>
internal static class Accounts
{
    public static string NewId() => Guid.NewGuid().ToString();

    /// <summary>Whether this server could have given the id.</summary>
    public static bool IsOwnForm(string id) => Guid.TryParseExact(id, "D", out var guid) && guid.ToString() == id;

    /// <summary>Enters a player with everything that a beginner owns.</summary>
    public static long Create(
        Connection database, BalancingVersion balancing, string id, string name, Secret secret, DateTimeOffset now)
    {
        var player = database.Number(
            "INSERT INTO players (id, name, created, salt, hash) VALUES ($1, $2, $3, $4, $5) RETURNING number",
            id, name, now, secret.Salt, secret.Hash);
        var change = new InventoryChange(database, balancing, player, now);
        change.SetLevel(balancing.Progression.Id.Guid, balancing.Levels.StartLevel);
        foreach (var entry in balancing.Single<UserProfileSingleton>().InitialInventory)
            change.Add(entry.ResourceRef.Guid, entry.Quantity);
        change.Save(sinceVersion: 0);
        return player;
    }
}
