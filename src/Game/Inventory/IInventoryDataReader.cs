using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Inventory.Data;

/// <summary>Reads the player's inventory. "Local" counts include changes that the backend has not confirmed yet.</summary>
public interface IInventoryDataReader : IDataReader
{
    /// <summary>False until the backend's inventory has arrived; before that every count reads 0.</summary>
    bool IsLoaded { get; }

    /// <summary>Excludes local changes; false for items that the backend never reported.</summary>
    bool TryGetItemCount<T>(ResourceRef<T> resourceRef, out int count)
        where T : class, IAbstractResource;

    bool TryGetItemLevel<T>(ResourceRef<T> resourceRef, out int level)
        where T : class, IAbstractResource;

    /// <summary>The current count, including unconfirmed local changes.</summary>
    int GetLocalItemCount(ResourceRef<ItemResource> resourceRef);

    /// <inheritdoc cref="GetLocalItemCount(ResourceRef{ItemResource})"/>
    int GetLocalItemCount<T>(ResourceRef<T> resourceRef)
        where T : class, IAbstractResource;

    int GetLocalDelta(ResourceRef<ItemResource> resourceRef);

    List<ResourceRef<ItemResource>> GetAllLocallyModifiedItems();

    /// <summary>Whether the build menu offers it.</summary>
    bool CanAccess<T>(ResourceRef<T> resourceRef)
        where T : class, IAbstractResource;

    long GetInventoryVersion();
}
