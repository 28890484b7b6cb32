using Korvex.Vantor.Core.Structures.Data;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Inventory.DTO;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.Inventory.Services;

/// <summary>
/// Keeps the inventory in sync with the backend and tracks the items that are placed in the design. A failed request fails
/// its task and changes nothing.
/// </summary>
public interface IInventoryService : IService
{
    /// <summary>Loads everything, whatever version is held, and drops the local deltas. Publishes no notifications.</summary>
    void LoadInventory(Action? onSuccess, Action<Exception>? onError);

    /// <summary>
    /// Reads the whole inventory again after a lost response. Keeps the local deltas and publishes the changes.
    /// </summary>
    Task RefreshAsync();

    /// <summary>Applies the update of a backend response, unless its version is not newer than the one held.</summary>
    void UpdateInventoryFromDto(InventoryUpdateDTO? update);

    /// <summary>Throws if the local count is too low.</summary>
    void RemoveItemLocally(ResourceRef<ItemResource> item, int quantity);

    /// <inheritdoc cref="RemoveItemLocally(ResourceRef{ItemResource}, int)"/>
    void RemoveItemLocally<T>(ResourceRef<T> item, int quantity)
        where T : class, IAbstractResource;

    /// <summary>False when the structure is not in the player's layer, or its local count is 0.</summary>
    bool TryRemoveStructureLocally(StructureData structure, int quantity);

    void AddItemLocally(ResourceRef<ItemResource> item, int quantity);

    void AddItemLocally<T>(ResourceRef<T> item, int quantity)
        where T : class, IAbstractResource;

    /// <summary>False unless it is a purchased structure in the player's layer.</summary>
    bool TryAddStructureLocally(StructureData structure, int quantity);

    /// <summary>Buys one pack when the local count is 0; otherwise completes without a request or a notification.</summary>
    Task PurchaseStructureAsync(ResourceRef<StructureResource> structure);

    /// <summary>Buys packs in one request, skipping entries whose amount is already available.</summary>
    /// <param name="onlyRequiredAmountOfPurchases">True: amounts are items needed. False: amounts are packs to buy.</param>
    /// <param name="toPurchase">The structures and their amounts.</param>
    Task PurchaseStructureAsync(
        bool onlyRequiredAmountOfPurchases, params (ResourceRef<StructureResource> Structure, int Amount)[] toPurchase);

    /// <summary>Publishes no notifications.</summary>
    void ResetLocalDeltas();

    /// <summary>Sets the owned count on the backend; <paramref name="count"/> is the target, not a difference.</summary>
    Task ChangeQuantity(int count, ResourceRef<ItemResource> item);

    /// <summary>Adds signed quantities to the owned counts in one request, which the backend applies atomically.</summary>
    Task ApplyQuantityChangesAsync(params ResourceQuantity[] changes);

    Task LevelUpPlayerAsync();
}
