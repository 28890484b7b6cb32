/*
 * Runs the structure list: entries are built from accessible, priced structures, and pressing or
 * clicking them leads to placement or purchase. In the collapsed inventory a press selects the
 * structure at once; in the expanded one a routine first waits for a short, steady hold. Placement
 * and inventory notifications, subscribed in the constructor and released in Dispose, update the
 * item views. Views are recycled, so the active and purchasing states are kept in the entries too,
 * and views are looked up by resource whenever they are needed.
 */
using System.Collections;
using Korvex.Engine.Input;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Vantor.Core.BuildInventory.Controllers;
using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Korvex.Vantor.Core.BuildInventory.ListManagers.BaseListManagers;
using Korvex.Vantor.Core.Shared.ReferenceGetters;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Notifications;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Utilities.Comparers;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.BuildInventory.ListManagers;

/// <summary>The list of structures, owned ones first and narrowed by the filter. Placing and buying start here.</summary>
public sealed class OptimizedStructureInventoryListManager
    : OptimizedClickableInventoryListManager<StructureResourceBuildEntryConfig, BalancingReferenceGetter<StructureResource>, ResourceRef<StructureResource>>
{
    /// <summary>Seconds for which an item of the grid is held before its structure is picked up.</summary>
    public const float EXPANDED_INVENTORY_PLACEMENT_TIMEOUT = 0.2f;

    /// <summary>Pixels per frame; a faster pointer scrolls the grid instead.</summary>
    public const float EXPANDED_INVENTORY_PLACEMENT_THRESHOLD = 10;

    private readonly BuildInventoryController _buildInventoryController;
    private readonly IRoutineRunner _routineRunner;
    private readonly IStructureService _structureService;
    private readonly IInventoryService _inventoryService;
    private readonly IStructuresDataReader _structuresDataReader = DataReaders.Cache.Require<IStructuresDataReader>();
    private readonly IInventoryDataReader _inventoryDataReader = DataReaders.Cache.Require<IInventoryDataReader>();
    private readonly FilteringDataReader _filteringDataReader = DataReaders.Cache.Require<FilteringDataReader>();
    private readonly IUiDirector _uiDirector = QuendelContainer.Get<IUiDirector>();
    private readonly ScrollKeeper<StructureResourceBuildEntryConfig, ResourceRef<StructureResource>> _scrollKeeper;

    /// <summary>Kept here because entries do not survive a population; a forgotten purchase could be paid twice.</summary>
    private readonly HashSet<ResourceRef<StructureResource>> _runningPurchases = [];

    /// <summary>
    /// Gathers the constructor's subscriptions, so that one call in Dispose ends them together.
    /// </summary>
    private Action? _unsubscribeNotifications;
    /// <summary>
    /// Times one press at most, as each new press stops the former routine. It may be null, or
    /// still hold a routine that has ended by itself.
    /// </summary>
    private RoutineHandle? _placementHandlerRoutine;

    public OptimizedStructureInventoryListManager(
        BuildInventoryController buildInventoryController, IRoutineRunner routineRunner, IStructureService structureService,
        IInventoryService inventoryService)
    {
        _buildInventoryController = buildInventoryController;
        _routineRunner = routineRunner;
        _structureService = structureService;
        _inventoryService = inventoryService;
        _scrollKeeper = new(buildInventoryController, buildInventoryController.StructureInventoryListItemTemplate);
        // Sorting happens only at population. A purchase changes the count in place, and the entry
        // moves up when the list is next populated.
        Comparer = new StructureResourceComparer(_inventoryDataReader);

        var core = NotificationBuses.Core;
        core.Subscribe<PotentialStructurePlacementMessage>(HoldScrollPosition, ref _unsubscribeNotifications);
        core.Subscribe<StructurePlacementBeganNotification>(OnPlacementBegan, ref _unsubscribeNotifications);
        // Finishing and cancelling both undo the picked state that OnPlacementBegan sets.
        core.Subscribe<StructurePlacementFinishedNotification>(n => SetPicked(n.ResourceRef, false), ref _unsubscribeNotifications);
        core.Subscribe<BeingPlacedStructureCanceledNotification>(n => SetPicked(n.StructureResourceRef, false), ref _unsubscribeNotifications);
        NotificationBuses.Application.Subscribe<InventoryItemChangedNotification>(
            n => RefreshCount(ResourceRef<StructureResource>.Of(n.Item.Guid)), ref _unsubscribeNotifications);
    }

    protected override IComparer<ResourceRef<StructureResource>> Comparer { get; }

    protected override string TemplateKey => "structure";

    public override void TransferItems(IOptimizedBuildInventoryListDisplay fromList, IOptimizedBuildInventoryListDisplay toList)
    {
        base.TransferItems(fromList, toList);
        _scrollKeeper.KeepPosition(fromList, toList);
    }

    /// <summary>A chosen structure is one whose buy button is shown.</summary>
    public override bool PutBackChoice()
    {
        // Has to be read before ClearHighlight, which resets Active. A clicked structure with 2 in
        // stock is active as well, but yields false because its count is not 0.
        var isChosen = Entries.Exists(entry => entry.Active && _inventoryDataReader.GetLocalItemCount(entry.Resource) == 0);
        ClearHighlight();
        return isChosen;
    }

    public override void Dispose()
    {
        base.Dispose();
        // A hold that is still being timed would otherwise select a structure after the list is
        // gone.
        StopPressRoutine();
        _unsubscribeNotifications?.Invoke();
        _unsubscribeNotifications = null;
    }

    /// <summary>Structures without a price are pieces of brushes and cannot be placed singly.</summary>
    protected override IReadOnlyList<ResourceRef<StructureResource>> GetFilteredResources()
    {
        // The number of filters decides, not the number of matches: a filter that matches nothing
        // gives an empty list, not the full set.
        var candidates = _filteringDataReader.GetCurrentFilterCount() > 0 ? _filteringDataReader.GetFilteredStructures() : ResourceRefs;
        return [.. candidates.Where(structure => _inventoryDataReader.CanAccess(structure) && structure.Get().Cost is not null)];
    }

    protected override void PreprocessEntry(StructureResourceBuildEntryConfig entry)
    {
        base.PreprocessEntry(entry);
        // A purchase can outlast a population; its new entry takes over the state here, and
        // FinishPurchase later finds it by resource.
        entry.Purchasing = _runningPurchases.Contains(entry.Resource);
        entry.OnPurchaseClicked = OnPurchaseClicked;
        entry.OnInitialize = OnItemInitialized;
    }

    protected override void OnListItemMouseDown(int index, ResourceRef<StructureResource> resource)
    {
        StopPressRoutine();
        // In the grid a press may also begin a scroll, so the choice is left to the routine.
        if (_buildInventoryController.IsInventoryExpanded) _placementHandlerRoutine = _routineRunner.StartRoutine(PickUpWhenHeld(index, resource));
        else Select(resource, immediately: false);
    }

    /// <summary>
    /// Ends only the timing of a hold; a selection already made by the press stays.
    /// </summary>
    protected override void OnListItemMouseUp(int index, ResourceRef<StructureResource> resource) => StopPressRoutine();

    protected override void OnListItemClicked(int index, ResourceRef<StructureResource> resource)
    {
        // Covers entries without a view too; the loop below reaches only views that exist now.
        foreach (var entry in Entries) entry.Active = entry.Resource == resource;
        foreach (var item in GetItemViews())
        {
            // A clicked view with an ItemCount of 3 meets neither condition and keeps its state.
            if (item.Resource != resource) item.SetActiveState(false);
            else if (item.ItemCount == 0) item.SetActiveState(true);
        }

        // Without a copy in stock there is nothing to place, so the list does not collapse and no
        // drag is expected.
        if (_inventoryDataReader.GetLocalItemCount(resource) == 0) return;
        _scrollKeeper.CollapseTo(index);
        _buildInventoryController.ExpectDrag();
    }

    private void OnItemInitialized(OptimizedStructureInventoryListItem item) => item.SetInteractiveAreaFor(_buildInventoryController.IsInventoryExpanded);

    /// <summary>
    /// Gives an empty list before the first population and after the display is destroyed, so
    /// notifications that arrive then do no harm. A structure that is scrolled out of view may have
    /// no item here.
    /// </summary>
    private List<OptimizedStructureInventoryListItem> GetItemViews() =>
        OptimizedBuildInventoryListDisplay is { } display && !EngineObject.IsMissing(display)
            ? display.ContentParent.GetComponentsInChildren<OptimizedStructureInventoryListItem>()
            : [];

    private OptimizedStructureInventoryListItem? FindItemView(ResourceRef<StructureResource> resource) =>
        GetItemViews().Find(item => item.Resource == resource);

    private void StopPressRoutine()
    {
        _routineRunner.StopRoutine(_placementHandlerRoutine);
        _placementHandlerRoutine = null;
    }

    private IEnumerator PickUpWhenHeld(int index, ResourceRef<StructureResource> resource)
    {
        // At 0.05 seconds per frame the hold is complete after about four frames; each of them has
        // to pass the check below.
        for (var held = 0f; held < EXPANDED_INVENTORY_PLACEMENT_TIMEOUT; held += Time.Delta)
        {
            // Movement is measured per frame on the larger axis: a step of (6, 8) counts as 8 and
            // the hold goes on, while (3, 12) counts as 12 and ends it. A slow drag passes,
            // however far it goes in total.
            var before = PlayerInput.Pointer;
            yield return null;
            var moved = Vector2.Abs(PlayerInput.Pointer - before);

            // The release does not arrive when the pressed view was recycled meanwhile.
            if (!PlayerInput.IsHeld(MouseButton.Left) || MathF.Max(moved.X, moved.Y) > EXPANDED_INVENTORY_PLACEMENT_THRESHOLD) yield break;
        }

        // Reached only after an unbroken hold with the button still down, which is why a drag is
        // expected next.
        _scrollKeeper.CollapseTo(index);
        Select(resource, immediately: true);
        _buildInventoryController.ExpectDrag();
    }

    private void Select(ResourceRef<StructureResource> resource, bool immediately)
    {
        // Cancelled first, so that the new selection does not meet a placement still in progress.
        _structureService.CancelCurrentStructurePlacement();
        _structureService.SetSelectedStructureResourceRef(resource, immediately);
    }

    // A potential placement can outlast its press; the wheel must work again after the release.
    private void HoldScrollPosition() => OptimizedBuildInventoryListDisplay?.StopScrollingMovement(
        () => _structuresDataReader.IsPotentiallyPlacing() && PlayerInput.IsHeld(MouseButton.Left));

    private void OnPlacementBegan(StructurePlacementBeganNotification began)
    {
        // The list still owns this drag, and would scroll when the structure is carried back over it.
        OptimizedBuildInventoryListDisplay?.StopScrollingMovement(static () => PlayerInput.IsHeld(MouseButton.Left));
        // The order matters: ClearHighlight switches off every view, and would also undo the
        // highlight that SetPicked gives to the placed structure.
        ClearHighlight();
        SetPicked(began.ResourceRef, true);
    }

    private void SetPicked(ResourceRef<StructureResource> resource, bool picked)
    {
        // The picked state is written to the view alone, so nothing happens when no view shows the
        // structure.
        if (FindItemView(resource) is not { } item) return;
        item.SetPickedState(picked);
        item.SetActiveState(picked);
    }

    private void ClearHighlight()
    {
        // The entries carry the state to views that are filled later; the views show it now.
        foreach (var entry in Entries) entry.Active = false;
        foreach (var item in GetItemViews()) item.SetActiveState(false);
    }

    private void OnPurchaseClicked(OptimizedStructureInventoryListItem item, ResourceRef<StructureResource> resource)
    {
        // CanPay also receives the purchase as a callback, so a purchase can start from there even
        // when the direct call is skipped.
        if (_runningPurchases.Contains(resource) || resource.Get().Cost is not { } cost) return;
        if (_inventoryDataReader.CanPay(cost.ResourceRef, cost.Quantity, _uiDirector, () => PurchaseStructure(resource))) PurchaseStructure(resource);
    }

    private void PurchaseStructure(ResourceRef<StructureResource> resource)
    {
        // Add returns false for a structure already in the set, so the direct call and the
        // callback cannot both start a purchase while one is running.
        if (!_runningPurchases.Add(resource)) return;
        Entries.Find(entry => entry.Resource == resource)?.Purchasing = true;
        FindItemView(resource)?.SetPurchaseState();
        // FinishPurchase looks up entry and view again, because a population or scrolling may have
        // replaced them during the wait.
        TaskRunner.Start(_inventoryService.PurchaseStructureAsync(resource), () => FinishPurchase(resource), _ => FinishPurchase(resource));
    }

    /// <summary>Runs after every outcome. A failed or skipped purchase sends no inventory notification.</summary>
    private void FinishPurchase(ResourceRef<StructureResource> resource)
    {
        _runningPurchases.Remove(resource);
        Entries.Find(entry => entry.Resource == resource)?.Purchasing = false;
        // If a notification has already brought the new count to the view, this call finds no
        // difference and the purchase is not confirmed twice.
        RefreshCount(resource);
        FindItemView(resource)?.LeavePurchaseState();
    }

    private void RefreshCount(ResourceRef<StructureResource> resource)
    {
        if (FindItemView(resource) is not { } item)
        {
            // Otherwise a structure bought while scrolled out of view would come back highlighted.
            Entries.Find(entry => entry.Resource == resource)?.Active = false;
            return;
        }

        // Kept from before the update, because the old count chooses the reaction: 0 to 1 confirms
        // a purchase, while 1 to 2 or 1 to 0 only updates the amount.
        var previous = item.ItemCount;
        var count = _inventoryDataReader.GetLocalItemCount(resource);
        // After a failed purchase the count is the same, and the highlight stays as it is.
        if (count == previous) return;

        ClearHighlight();
        item.UpdateOwnedState(count);
        if (previous == 0 && count > 0) item.ConfirmPurchase();
        else item.TriggerUpdateAmount();
    }
}
