using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Inventory;
using Korvex.LocalServices.Store;
using Nimbral.Common.Balancing.Model.Singleton;

namespace Korvex.LocalServices.Players;

/// <summary>Creates a player's account with its starting inventory.</summary>
internal static class Accounts
{
    public static string NewId() => Guid.NewGuid().ToString();

    /// <summary>True if the id has the format that this server generates.</summary>
    public static bool IsValidId(string id) => Guid.TryParseExact(id, "D", out var guid) && guid.ToString() == id;

    /// <summary>Inserts a player with the initial inventory.</summary>
    public static long Create(
        Connection database, BalancingVersion balancing, string id, string name, Secret secret, DateTimeOffset now)
    {
        var player = database.QueryLong(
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
