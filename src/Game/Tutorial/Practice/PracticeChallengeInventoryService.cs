using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Tutorial;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Inventory.DTO;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.Inventory.PracticeChallenge;

/// <summary>While the tutorial mocks the inventory, lets everything succeed without changing or sending anything.</summary>
public sealed class PracticeChallengeInventoryService(IInventoryService wrapped, ITutorialDataReader tutorial) : IInventoryService
{
    public IInventoryService Wrapped => wrapped;

    public bool MockInventory => tutorial.IsFlagSet(TutorialBoolFlags.MockInventory);

    /// <summary>The real service, whether or not it is decorated.</summary>
    public static IInventoryService Unwrap(IInventoryService service) => (service as PracticeChallengeInventoryService)?.Wrapped ?? service;

    public void LoadInventory(Action? onSuccess, Action<Exception>? onError)
    {
        if (!MockInventory) Wrapped.LoadInventory(onSuccess, onError);
    }

    public void UpdateInventoryFromDto(InventoryUpdateDTO? update)
    {
        if (!MockInventory) Wrapped.UpdateInventoryFromDto(update);
    }

    public void RemoveItemLocally(ResourceRef<ItemResource> item, int quantity)
    {
        if (!MockInventory) Wrapped.RemoveItemLocally(item, quantity);
    }

    public void RemoveItemLocally<T>(ResourceRef<T> item, int quantity)
        where T : class, IAbstractResource
    {
        if (!MockInventory) Wrapped.RemoveItemLocally(item, quantity);
    }

    public bool TryRemoveStructureLocally(StructureData structure, int quantity) =>
        MockInventory || Wrapped.TryRemoveStructureLocally(structure, quantity);

    public void AddItemLocally(ResourceRef<ItemResource> item, int quantity)
    {
        if (!MockInventory) Wrapped.AddItemLocally(item, quantity);
    }

    public void AddItemLocally<T>(ResourceRef<T> item, int quantity)
        where T : class, IAbstractResource
    {
        if (!MockInventory) Wrapped.AddItemLocally(item, quantity);
    }

    public bool TryAddStructureLocally(StructureData structure, int quantity) =>
        MockInventory || Wrapped.TryAddStructureLocally(structure, quantity);

    public Task PurchaseStructureAsync(ResourceRef<StructureResource> structure) =>
        MockInventory ? Task.CompletedTask : Wrapped.PurchaseStructureAsync(structure);

    public Task PurchaseStructureAsync(
        bool onlyRequiredAmountOfPurchases, params (ResourceRef<StructureResource> Structure, int Amount)[] toPurchase) =>
        MockInventory ? Task.CompletedTask : Wrapped.PurchaseStructureAsync(onlyRequiredAmountOfPurchases, toPurchase);

    public void ResetLocalDeltas()
    {
        if (!MockInventory) Wrapped.ResetLocalDeltas();
    }

    public Task ChangeQuantity(int count, ResourceRef<ItemResource> item) =>
        MockInventory ? Task.CompletedTask : Wrapped.ChangeQuantity(count, item);

    public Task ApplyQuantityChangesAsync(params ResourceQuantity[] changes) =>
        MockInventory ? Task.CompletedTask : Wrapped.ApplyQuantityChangesAsync(changes);

    public Task RefreshAsync() => MockInventory ? Task.CompletedTask : Wrapped.RefreshAsync();

    public Task LevelUpPlayerAsync() =>
        MockInventory ? Task.CompletedTask : Wrapped.LevelUpPlayerAsync();
}
