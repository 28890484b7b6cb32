/*
 * Gives read access to the same InventoryData instance that the writer changes, so each call
 * reflects the latest write. Typed refs are first converted to item refs, because the dictionaries
 * are keyed by those. Backend counts and local deltas are kept apart and are summed only in
 * GetLocalItemCount.
 */
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Inventory.Data;

/// <inheritdoc/>
public sealed class InventoryDataReader(InventoryData data) : IInventoryDataReader
{
    public bool IsLoaded => data.IsLoaded;

    public bool TryGetItemCount<T>(ResourceRef<T> resourceRef, out int count)
        where T : class, IAbstractResource =>
        data.OwnedResources.TryGetValue(ResourceRefUtils.Convert<T, ItemResource>(resourceRef), out count);

    public bool TryGetItemLevel<T>(ResourceRef<T> resourceRef, out int level)
        where T : class, IAbstractResource =>
        data.OwnedResourceLevel.TryGetValue(ResourceRefUtils.Convert<T, ItemResource>(resourceRef), out level);

    /// <summary>
    /// Owned 10 with a delta of -3 gives 7. An item missing from either dictionary contributes 0
    /// for it.
    /// </summary>
    public int GetLocalItemCount(ResourceRef<ItemResource> resourceRef) =>
        data.OwnedResources.GetValueOrDefault(resourceRef) + GetLocalDelta(resourceRef);

    public int GetLocalItemCount<T>(ResourceRef<T> resourceRef)
        where T : class, IAbstractResource =>
        GetLocalItemCount(ResourceRefUtils.Convert<T, ItemResource>(resourceRef));

    public int GetLocalDelta(ResourceRef<ItemResource> resourceRef) => data.LocalDeltas.GetValueOrDefault(resourceRef);

    /// <summary>
    /// Placements and removals that cancel out leave an entry of 0, which is filtered here.
    /// </summary>
    public List<ResourceRef<ItemResource>> GetAllLocallyModifiedItems() =>
        [.. data.LocalDeltas.Where(static delta => delta.Value != 0).Select(static delta => delta.Key)];

    public bool CanAccess<T>(ResourceRef<T> resourceRef)
        where T : class, IAbstractResource =>
        true;

    public long GetInventoryVersion() => data.InventoryVersion;
}
