/*
 * Reads and changes the calling player's inventory. Handlers that change it collect their work in
 * one InventoryChange and end with Save, which stores it and returns what changed since the
 * version in the session. Read sets that version when it sends the whole inventory. Quantity
 * changes pass through Trade.Check unless the call is in developer mode.
 */
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Shop;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.Cheat;
using Nimbral.Common.Inventory.DTO;
using Paths = Nimbral.Common.Routes;

namespace Korvex.LocalServices.Inventory;

/// <summary>Routes for reading the inventory, buying packs, exchanging currency and levelling up.</summary>
internal sealed class InventoryRoutes(ExchangeRates rates) : IRoutes
{
    /// <summary>
    /// Read is a GET but is marked as writing, because it updates the session's inventory_seen.
    /// </summary>
    public IEnumerable<Route> Routes =>
    [
        new("GET", Paths.Inventory.Read, Read) { Writes = true },
        new("POST", Paths.Inventory.Upgrade, Upgrade) { Writes = true },
        new("POST", Paths.Inventory.ChangeQuantity, ChangeQuantity) { Writes = true },
        new("POST", Paths.Inventory.ChangeLevel, ChangeLevel) { Writes = true, DeveloperOnly = true },
    ];

    /// <summary>Records the version that this session has read, so that later responses contain only newer changes.</summary>
    private static object Read(Call call)
    {
        var version = Items.Version(call.Database, call.Player);
        if (version != call.Session.InventorySeen)
            call.Database.Execute("UPDATE sessions SET inventory_seen = $1 WHERE token = $2", version, call.Session.TokenHash);
        return new InventoryResponse { Entities = Items.Read(call.Database, call.Player, sinceVersion: 0), InventoryVersion = version };
    }

    private static object Upgrade(Call call)
    {
        var progression = call.Balancing.Progression.Id.Guid;
        if (call.Body<UpgradeRequest>().LevelableItem.Guid != progression)
            throw KnownErrors.Transaction.InvalidResource("This item cannot be levelled up");

        var change = call.ChangeInventory();
        var next = change.LevelOf(progression) + 1;
        var entry = call.Balancing.Levels.ProgressionTable?.Find(entry => entry.Level == next);
        // A missing table, no entry for the next level, or null costs all mean that no level-up is
        // possible; an empty cost list is free. Nothing has been changed when this throws.
        if (entry?.Costs is not { } costs || costs.Exists(cost => change.QuantityOf(cost.ResourceRef.Guid) < cost.Quantity))
            throw KnownErrors.Transaction.InvalidLevelUp;

        foreach (var cost in costs)
            change.Add(cost.ResourceRef.Guid, -cost.Quantity);
        change.SetLevel(progression, next);
        // Added after the costs are checked and taken, so a reward cannot help to pay for its own
        // level. Both are saved under one inventory version.
        change.Add(entry.Rewards);
        return new UpgradeResponse { InventoryUpdateDTO = Save(call, change) };
    }

    private object ChangeQuantity(Call call)
    {
        var requested = call.Body<ChangeQuantityRequest>().ResourceChange ?? [];
        // Developer mode applies the entries as requested, without a price; Add still throws when
        // a quantity would fall below 0.
        if (call.IsDeveloperMode) return Change(call, change => change.Add(requested));

        var trade = Trade.Check(call.Balancing, rates, requested);
        return Change(call, change =>
        {
            // Uses the checked net amounts instead of the request: entries of 3 and 2 for one item
            // arrive here as a single 5.
            foreach (var (item, quantity) in trade) change.Add(item, quantity);
        });
    }

    private static object ChangeLevel(Call call)
    {
        var requested = call.Body<ChangeLevelRequest>().ResourceChange ?? [];
        return Change(call, change =>
        {
            foreach (var entry in requested)
            {
                var item = call.Balancing.Get<ItemResource>(entry.ResourceRef.Guid).Id.Guid;
                // The quantity is a difference in levels, not a target: level 3 with -5 stops at
                // 0. Repeated entries for an item add up, because LevelOf sees levels already set
                // in this change.
                change.SetLevel(item, Math.Max(0, change.LevelOf(item) + entry.Quantity));
            }
        });
    }

    private static DebugInventoryResponse Change(Call call, Action<InventoryChange> apply)
    {
        var change = call.ChangeInventory();
        apply(change);
        return new DebugInventoryResponse { InventoryUpdateDTO = Save(call, change) };
    }

    private static InventoryUpdateDTO Save(Call call, InventoryChange change) => change.Save(call.Session.InventorySeen);
}
