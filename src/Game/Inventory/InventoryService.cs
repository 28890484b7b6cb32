/*
 * Holds the player's counts and levels by applying backend responses, and tracks placed items as
 * local deltas on top. Requests send differences, and the model changes only when the response
 * passes through UpdateInventoryFromDto, which uses the version to drop outdated answers.
 * LoadInventory and RefreshAsync read the whole inventory instead and set the version themselves.
 * Values are read through the cached reader and written through the writer, both backed by one
 * InventoryData. Except on a full load or a reset of the deltas, changed items are announced on
 * the application bus after they are stored.
 */
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Notifications;
using Korvex.Vantor.Utilities;
using Nimbral.ClientAPI.Inventory;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.Cheat;
using Nimbral.Common.Inventory.DTO;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.Inventory.Services;

/// <inheritdoc/>
public sealed partial class InventoryService(InventoryDataWriter writer, IInventoryApiAsync api) : IInventoryService
{
    /// <summary>The number of structures that one price buys.</summary>
    public const int PackSize = 5;

    private static readonly ILogger _logger = LoggerProvider.Get<InventoryService>();

    /// <summary>
    /// Resolved during construction, so a reader must be in the cache before the service is
    /// created.
    /// </summary>
    private readonly IInventoryDataReader _reader = DataReaders.Cache.Require<IInventoryDataReader>();

    private readonly Action<InventoryItemChangedNotification> _publishItemChanged =
        NotificationBuses.Application.GetPublishDataAction<InventoryItemChangedNotification>();

    private readonly Action<StructurePurchasedNotification> _publishStructurePurchased =
        NotificationBuses.Application.GetPublishDataAction<StructurePurchasedNotification>();

    private static CurrenciesSingleton Currencies => Balancing.Singleton<CurrenciesSingleton>();

    public void LoadInventory(Action? onSuccess, Action<Exception>? onError)
    {
        TaskRunner.Start(api.ReadInventory(), OnLoaded, onError);

        void OnLoaded(InventoryResponse response)
        {
            _logger.Info("Inventory version {0} successfully loaded from Backend", response.InventoryVersion);
            // A missing version counts as 0, so the next update with a positive version is
            // accepted.
            writer.SetInventoryVersion(response.InventoryVersion ?? 0);
            if (response.Entities is null) _logger.Debug("Inventory Response is empty");
            else response.Entities.ForEach(Store);
            // Done before the callback, which therefore sees local counts equal to the owned
            // counts and a loaded inventory.
            writer.ResetLocalDeltas();
            writer.MarkLoaded();
            onSuccess?.Invoke();
        }
    }

    public async Task RefreshAsync()
    {
        // Taken before the request, to tell afterwards whether another update was applied while
        // waiting.
        var before = _reader.GetInventoryVersion();
        var response = await api.ReadInventory();
        var version = response.InventoryVersion ?? 0;

        // An update that overtook this response lists only its own changes, so neither of the two is complete.
        var wasOvertaken = _reader.GetInventoryVersion() > Math.Max(before, version);
        // With 10 held before, a response of 11 and 12 held now, the response is outdated and is
        // read again. If 11 is held now, the response is complete and is used. The maximum with
        // the earlier version lets a response with a lower version through when nothing arrived in
        // between; otherwise this would repeat without end.
        if (wasOvertaken)
        {
            await RefreshAsync();
            return;
        }

        writer.SetInventoryVersion(version);
        foreach (var entity in response.Entities ?? [])
        {
            _reader.TryGetItemLevel(entity.ResourceRef, out var level);
            // Only items whose count or level differs are stored and announced, which spares
            // subscribers a notification for each item on every refresh.
            if (entity.Quantity == OwnedCount(entity.ResourceRef) && entity.Level == level) continue;
            // Must run before Store, because it compares the new count with the old owned count
            // that Store overwrites.
            SettleUsedCopies(entity);
            Store(entity);
            _publishItemChanged(new InventoryItemChangedNotification(entity.ResourceRef));
        }
    }

    public void UpdateInventoryFromDto(InventoryUpdateDTO? update)
    {
        // Without a list of updated items even the version stays, so a later update is still
        // judged against the old one.
        if (update?.Updated is not { } entities) return;
        var heldVersion = _reader.GetInventoryVersion();
        // With 12 held, versions 11 and 12 are dropped and 13 is applied. Dropping the equal one
        // keeps a repeated update from being announced twice.
        if (heldVersion >= update.InventoryVersion)
        {
            _logger.Warn(
                "Update ignored | Client's inventory version ({0}) is equal or higher than received ({1})",
                heldVersion, update.InventoryVersion);
            return;
        }

        _logger.Debug("Update inventory to version {0} | Update {1} items in inventory", update.InventoryVersion, entities.Count);
        // Set before the loop, so subscribers already read the new version. Items are stored one
        // at a time: a subscriber finds its own item current, while later ones in the list may
        // still have old counts.
        writer.SetInventoryVersion(update.InventoryVersion);
        foreach (var entity in entities)
        {
            Store(entity);
            _publishItemChanged(new InventoryItemChangedNotification(entity.ResourceRef));
        }
    }

    public void RemoveItemLocally(ResourceRef<ItemResource> item, int quantity)
    {
        // Counts what is left after local placements: 5 owned with a delta of -3 allows at most 2.
        var available = _reader.GetLocalItemCount(item);
        if (available < quantity)
            throw new ArgumentException($"Tried to consume {quantity} items from {item}, but only {available} are present in the inventory");
        AddItemLocally(item, -quantity);
    }

    public void RemoveItemLocally<T>(ResourceRef<T> item, int quantity)
        where T : class, IAbstractResource =>
        RemoveItemLocally(AsItem(item), quantity);

    public bool TryRemoveStructureLocally(StructureData structure, int quantity)
    {
        // Checks for a single copy only; RemoveItemLocally still throws if the quantity exceeds
        // the local count, such as 2 when 1 is left.
        if (!IsInUserLayer(structure) || _reader.GetLocalItemCount(structure.ResourceRef) < 1) return false;
        RemoveItemLocally(structure.ResourceRef, quantity);
        return true;
    }

    public void AddItemLocally(ResourceRef<ItemResource> item, int quantity)
    {
        // The writer replaces the delta, so the current one has to be added: -2 held and a
        // quantity of 1 gives -1.
        writer.SetLocalItemCountDelta(item, _reader.GetLocalDelta(item) + quantity);
        _publishItemChanged(new InventoryItemChangedNotification(item));
    }

    public void AddItemLocally<T>(ResourceRef<T> item, int quantity)
        where T : class, IAbstractResource =>
        AddItemLocally(AsItem(item), quantity);

    public bool TryAddStructureLocally(StructureData structure, int quantity)
    {
        if (!IsInUserLayer(structure) || structure.StructureType != StructureType.PurchasedStructure) return false;
        AddItemLocally(structure.ResourceRef, quantity);
        return true;
    }

    public Task PurchaseStructureAsync(ResourceRef<StructureResource> structure) =>
        PurchaseStructureAsync(onlyRequiredAmountOfPurchases: false, (structure, 1));

    public async Task PurchaseStructureAsync(
        bool onlyRequiredAmountOfPurchases, params (ResourceRef<StructureResource> Structure, int Amount)[] toPurchase)
    {
        var changes = new List<ResourceQuantity>();
        // Sums the prices per cost item, so structures paid with the same currency share one
        // entry: prices of 100 and 50 become a single change of -150.
        var costs = new OrderedDictionary<ResourceRef<ItemResource>, int>();
        foreach (var (structure, amount) in toPurchase)
        {
            var resource = structure.Get();
            var atHand = _reader.GetLocalItemCount(structure);
            if (atHand >= amount)
            {
                _logger.Info("Skipped {0} purchase as we already have {1} in the inventory.", resource.Name, atHand);
                continue;
            }

            // Thrown before anything is sent, so one structure without a cost cancels the whole
            // purchase.
            var cost = resource.Cost ?? throw new InvalidOperationException($"The structure {resource.Name} has no cost.");
            // Needing 12 with 3 at hand leaves 9, and 9 / 5 = 1.8 rounds up to 2 packs, or 10
            // items. The cast to float matters, as integer division would drop the remainder and
            // give 1 pack.
            var packs = onlyRequiredAmountOfPurchases ? (int)MathF.Ceiling((amount - atHand) / (float)PackSize) : amount;
            changes.Add(Change(AsItem(structure), packs * PackSize));
            costs[cost.ResourceRef] = costs.GetValueOrDefault(cost.ResourceRef) + packs * cost.Quantity;
        }

        if (changes.Count == 0) return;
        // Goods and prices travel together, so the player cannot get one without the other. A
        // failure throws here, before any purchase is announced.
        await ApplyQuantityChangesAsync([.. changes, .. costs.Select(static cost => Change(cost.Key, -cost.Value))]);
        foreach (var (structure, _) in toPurchase) _publishStructurePurchased(new StructurePurchasedNotification(structure));
    }

    public void ResetLocalDeltas() => writer.ResetLocalDeltas();

    public Task ChangeQuantity(int count, ResourceRef<ItemResource> item) => ApplyQuantityChangesAsync(ChangeTo(count, item));

    public async Task ApplyQuantityChangesAsync(params ResourceQuantity[] changes)
    {
        var response = await api.ChangeQuantity(new ChangeQuantityRequest { ResourceChange = [.. changes] });
        UpdateInventoryFromDto(response.InventoryUpdateDTO);
    }

    public async Task LevelUpPlayerAsync()
    {
        // No new level is computed here; it arrives with the update in the response.
        var response = await api.Upgrade(new UpgradeRequest { LevelableItem = Currencies.UserProgression });
        UpdateInventoryFromDto(response.InventoryUpdateDTO);
    }

    private static ResourceRef<ItemResource> AsItem<T>(ResourceRef<T> resourceRef)
        where T : class, IAbstractResource =>
        ResourceRefUtils.Convert<T, ItemResource>(resourceRef);

    private static bool IsInUserLayer(StructureData structure) => structure.Id.PlacementSource == PlacementSource.UserSpace;

    private static ResourceQuantity Change(ResourceRef<ItemResource> item, int quantity) => new() { ResourceRef = item, Quantity = quantity };

    /// <summary>
    /// Measures from the owned count, not the local one, because the backend knows nothing of the
    /// deltas: 10 owned with a delta of -3 and a target of 50 sends 40.
    /// </summary>
    private ResourceQuantity ChangeTo(int count, ResourceRef<ItemResource> item) => Change(item, count - OwnedCount(item));

    private int OwnedCount(ResourceRef<ItemResource> item) => _reader.TryGetItemCount(item, out var count) ? count : 0;

    /// <summary>
    /// Only an accepted design uses up copies. If its response was lost, they are still deducted locally as placed, and would count twice.
    /// </summary>
    private void SettleUsedCopies(InventoryEntityDTO entity)
    {
        // Positive when the backend now reports fewer copies than were held.
        var used = OwnedCount(entity.ResourceRef) - entity.Quantity;
        var delta = _reader.GetLocalDelta(entity.ResourceRef);
        // With 10 owned, a delta of -4 and 7 reported, 3 were used and the delta becomes -1, so
        // the local count stays 6. The cap at 0 keeps a larger drop from turning into extra
        // copies: 5 used with a delta of -4 gives 0, not 1.
        if (used > 0 && delta < 0) writer.SetLocalItemCountDelta(entity.ResourceRef, Math.Min(0, delta + used));
    }

    /// <summary>
    /// Writes absolute values and publishes nothing, which lets LoadInventory stay silent while the
    /// other callers announce each item themselves.
    /// </summary>
    private void Store(InventoryEntityDTO entity)
    {
        writer.SetItemCount(entity.ResourceRef, entity.Quantity);
        writer.SetItemLevel(entity.ResourceRef, entity.Level);
    }
}
