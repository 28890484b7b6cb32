using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Store;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Inventory.DTO;

namespace Korvex.LocalServices.Inventory;

/// <summary>Changes to one player's inventory within a transaction. Every route that adds or removes items uses it.</summary>
internal sealed class InventoryChange(Connection database, BalancingVersion balancing, long player, DateTimeOffset now)
{
    private readonly Dictionary<Guid, Entry> _changed = [];

    public int QuantityOf(Guid item) => Load(item).Quantity;

    public int LevelOf(Guid item) => Load(item).Level;

    /// <param name="quantity">Negative to remove; removing more than the player owns throws.</param>
    public void Add(Guid item, int quantity)
    {
        balancing.Get<ItemResource>(item);
        var entry = Load(item);
        var result = (long)entry.Quantity + quantity;
        if (result is < 0 or > int.MaxValue)
            throw KnownErrors.Transaction.InvalidQuantity($"Not enough of {item}: {entry.Quantity} owned, {-(long)quantity} needed");

        _changed[item] = entry with { Quantity = (int)result };
        if (item == balancing.Progression.Id.Guid && quantity > 0)
            database.Execute("UPDATE players SET value = value + $1 WHERE number = $2", quantity, player);
    }

    public void Add(IEnumerable<ResourceQuantity>? items)
    {
        foreach (var entry in items ?? [])
            Add(entry.ResourceRef.Guid, entry.Quantity);
    }

    /// <summary>
    /// Grants experience or, if negative, revokes it, also from the leaderboard value. Revoking more than is left throws: it has
    /// been spent on a level.
    /// </summary>
    public void SettleExperience(int difference)
    {
        Add(balancing.Progression.Id.Guid, difference);
        if (difference < 0) database.Execute("UPDATE players SET value = value + $1 WHERE number = $2", difference, player);
    }

    public void SetLevel(Guid item, int level) => _changed[item] = Load(item) with { Level = level };

    /// <summary>Saves the changes under one new inventory version; without changes the version stays the same.</summary>
    /// <param name="sinceVersion">
    /// The version at which the client last read the whole inventory. Everything since then is sent again, so that the next
    /// response makes up for one that was lost or arrived out of order.
    /// </param>
    public InventoryUpdateDTO Save(long sinceVersion)
    {
        if (_changed.Count > 0)
        {
            var next = database.QueryLong(
                "UPDATE players SET inventory_version = inventory_version + 1 WHERE number = $1 RETURNING inventory_version", player);
            foreach (var (item, entry) in _changed)
            {
                database.Execute(
                    """
                    INSERT INTO items (player, item, quantity, level, version, created, updated) VALUES ($1, $2, $3, $4, $5, $6, $6)
                    ON CONFLICT (player, item) DO UPDATE SET quantity = $3, level = $4, version = $5, updated = $6
                    """,
                    player, item, entry.Quantity, entry.Level, next, now);
            }
        }

        return new InventoryUpdateDTO
        {
            Updated = Items.Read(database, player, sinceVersion),
            InventoryVersion = Items.Version(database, player),
        };
    }

    private Entry Load(Guid item) =>
        _changed.TryGetValue(item, out var entry)
            ? entry
            : database.QueryFirst(
                "SELECT quantity, level FROM items WHERE player = $1 AND item = $2",
                row => new Entry(row.GetInt32(0), row.GetInt32(1)), player, item) ?? new Entry(0, 0);

    private sealed record Entry(int Quantity, int Level);
}
