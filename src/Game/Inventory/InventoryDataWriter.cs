/*
 * Performs the raw writes to the model that the reader exposes, and logs each count, level and
 * delta before storing it. It checks no amounts or versions and publishes nothing. The inventory
 * service does that around these calls.
 */
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Inventory.Data;

/// <summary>Changes the inventory model. Only the inventory service holds it.</summary>
public sealed class InventoryDataWriter(InventoryData data) : IDataWriter
{
    private static readonly ILogger _logger = LoggerProvider.Get<InventoryDataWriter>();

    public void SetItemCount(ResourceRef<ItemResource> item, int count)
    {
        _logger.Debug("Setting item {0} ({1}) count to {2}", NameOf(item), item, count);
        data.OwnedResources[item] = count;
    }

    public void SetItemLevel(ResourceRef<ItemResource> item, int level)
    {
        _logger.Debug("Setting item {0} ({1}) level to {2}", NameOf(item), item, level);
        data.OwnedResourceLevel[item] = level;
    }

    /// <summary>Replaces the delta; it does not add to it.</summary>
    public void SetLocalItemCountDelta(ResourceRef<ItemResource> item, int delta)
    {
        _logger.Debug("Setting item {0} ({1}) local delta to {2}", NameOf(item), item, delta);
        data.LocalDeltas[item] = delta;
    }

    public void ResetLocalDeltas()
    {
        _logger.Debug("Resetting all local deltas");
        // Every local count falls back to the owned count, since a missing delta reads as 0.
        data.LocalDeltas.Clear();
    }

    /// <summary>
    /// Stores lower versions too; the order check is in UpdateInventoryFromDto.
    /// </summary>
    public void SetInventoryVersion(long version) => data.InventoryVersion = version;

    public void MarkLoaded() => data.IsLoaded = true;

    private static string NameOf(ResourceRef<ItemResource> item) => item.GetNull()?.Name ?? "";
}
