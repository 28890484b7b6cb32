using Korvex.LocalServices.Store;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Inventory.DTO;

namespace Korvex.LocalServices.Inventory;

/// <summary>Reads what a player owns, for the routes that report the inventory.</summary>
internal static class Items
{
    /// <summary>The items that changed after the given version, with absolute quantities; used-up items are included with 0.</summary>
    public static List<InventoryEntityDTO> Read(Connection database, long player, long sinceVersion) =>
        database.Query(
            "SELECT number, created, updated, item, quantity, level FROM items WHERE player = $1 AND version > $2 ORDER BY number",
            Read, player, sinceVersion);

    public static long Version(Connection database, long player) =>
        database.QueryLong("SELECT inventory_version FROM players WHERE number = $1", player);

    private static InventoryEntityDTO Read(SqliteDataReader row) => new()
    {
        EntityId = row.GetInt32(0),
        CreateDate = DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(1)).UtcDateTime,
        UpdateDate = DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(2)).UtcDateTime,
        ResourceRef = ResourceRef<ItemResource>.Of(row.GetString(3)),
        Quantity = row.GetInt32(4),
        Level = row.GetInt32(5),
    };
}
