/*
 * Selecting a highlighted structure leads to Open, which reads its record, fills in name, icon and
 * price, positions the card and schedules the show animation. Close undoes this and is reached
 * from placement, tool and camera notifications, from presses outside the card, from Escape and
 * from Dispose. Buying runs from BuyStructure through the inventory check to Purchase, and
 * EndPurchase brings the buy button back if the structure is still for sale. The id of the last
 * opened structure survives Close, so sale checks keep referring to it until another one is
 * opened. InitializeController must run first, because it stores the authored card position and
 * subscribes.
 */
using Korvex.Engine.Animation;
using Korvex.Engine.Input;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Notifications;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Notifications;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Controllers;

/// <summary>The card that opens for a tapped structure: its name and price, and buttons to buy or bulldoze it.</summary>
[SkipWithout(typeof(IStructuresDataReader))]
public sealed class EditStructureOverlayController : ControllerComponent, IController, IPointerDownHandler
{
    private static readonly ILogger _logger = LoggerProvider.Get<EditStructureOverlayController>();

    [Authored] private Animator _animator = null!;
    [Authored] private Label _structureName = null!;
    [Authored] private TextItemDisplay _costItemDisplay = null!;
    [Authored] private TextItemDisplay _buyButtonCostTextItemDisplay = null!;
    [Authored] private AnimatedButton _buyButton = null!;
    /// <summary>
    /// Handed to the routine runner as the delay between Open and the show animation; IsOpen is
    /// already true during this time.
    /// </summary>
    [Authored] private float _openDelayTime = 0.15f;
    [Authored] private string _defaultSCCurrencyIconName = "";
    [Authored] private string _defaultHCCurrencyIconName = "";
    [Authored] private RectTransform _card = null!;

    /// <summary>The height of the row of active filters, which lies between the shelf and the card.</summary>
    [Authored] private float _filterRowHeight = 72;

    /// <summary>The card's distance to the screen's lower edge while the shelf is closed.</summary>
    [Authored] private float _bottomWithoutShelf = 40;

    [Inject] private LocaDataReader _texts = null!;
    [Inject] private IStructureService _structureService = null!;
    [Inject] private IStructuresDataReader _structures = null!;
    [Inject] private BuildToolsDataReader _tools = null!;
    [Inject] private IInventoryService _inventoryService = null!;
    [Inject] private IInventoryDataReader _inventory = null!;
    [Inject] private IRoutineRunner _routines = null!;
    [Inject] private IUiDirector _uiDirector = null!;
    [Inject(Optional = true)] private FilteringDataReader? _filter;
    [Inject(Optional = true)] private ITutorialDataReader? _tutorial;

    /// <summary>The editor has none, and buys nothing.</summary>
    [Inject(Optional = true)] private IErrorsService? _errors;

    /// <summary>
    /// Set by Open and reset only by Dispose, so after Close it still names the structure shown
    /// last.
    /// </summary>
    private StructureId _structureId = StructureId.INVALID;
    /// <summary>
    /// The pending delayed call of SetVisible. It has to be stopped on closing, or a card closed
    /// within the delay would still appear.
    /// </summary>
    private RoutineHandle? _opening;
    /// <summary>
    /// True from Purchase to EndPurchase. Meanwhile BuyStructure returns at once and the buy button
    /// is hidden, so one click cannot start a second purchase.
    /// </summary>
    private bool _isPurchasing;
    /// <summary>
    /// The card's authored height above its anchor, used by PlaceCard while a build tool is active.
    /// </summary>
    private float _cardBottom;
    private Action? _unsubscribe;

    public bool IsOpen { get; private set; }

    /// <summary>
    /// Looks the record up on each call, so it turns false as soon as the structure is destroyed or
    /// becomes owned.
    /// </summary>
    private bool IsForSale => _structures.TryGetStructure(_structureId, out var structure) && structure.StructureType == StructureType.NotOwnedStructure;

    /// <summary>Everything is free in the practice, and in the editor, which has no tutorial.</summary>
    private bool ShowsPrice => _tutorial?.IsFlagSet(TutorialBoolFlags.PracticeChallenge) == false;

    public void InitializeController(ServiceLocator services)
    {
        // Must be read before the first PlaceCard, which overwrites the card's Y.
        _cardBottom = _card.AnchoredPosition.Y;

        var bus = NotificationBuses.Core;
        // Each Subscribe adds its removal to _unsubscribe, so Dispose ends all of them with one
        // call. Fingers.Down is a plain event and has to be removed separately.
        bus.Subscribe<HighlightedStructureSelectedNotification>(Open, ref _unsubscribe);
        bus.Subscribe<StructureDestroyedNotification>(OnStructureDestroyed, ref _unsubscribe);
        bus.Subscribe<StructureBecameOwnedNotification>(_ => UpdateBuyButton(), ref _unsubscribe);
        bus.Subscribe<PotentialStructurePlacementMessage>(Close, ref _unsubscribe);    // the shelf's hint would lie over the card
        bus.Subscribe<StructurePlacementBeganNotification>(_ => Close(), ref _unsubscribe);
        bus.Subscribe<ActiveBuildToolChangedNotification>(Close, ref _unsubscribe);
        bus.Subscribe<CameraViewModeChangedNotification>(_ => Close(), ref _unsubscribe);
        NotificationBuses.Application.Subscribe<FilteredStructuresUpdated>(PlaceCard, ref _unsubscribe);
        Fingers.Down += OnFingerDown;
    }

    public void BuyStructure()
    {
        if (_isPurchasing || !IsForSale) return;
        var resourceRef = _structures.GetStructure(_structureId).ResourceRef;

        // Bulldozing may have freed a copy. The inventory does not buy while one is available, so it is used first.
        _structureService.UpdatePlacedNotOwnedStructureData(resourceRef);
        // The update above may have made this very structure owned, in which case there is nothing
        // left to buy. A kind without a cost ends here too.
        if (!IsForSale || resourceRef.Get().Cost is not { } cost) return;

        // The purchase is also handed over as a callback and starts directly only if CanPay
        // returns true. The lambda captures resourceRef, so it buys the kind chosen here even if
        // the card shows another structure by then.
        if (_inventory.CanPay(cost.ResourceRef, cost.Quantity, _uiDirector, () => Purchase(resourceRef))) Purchase(resourceRef);
    }

    public void BulldozeStructure()
    {
        // Takes the id from the reader's current highlight and not from _structureId.
        if (_structures.GetCurrentHighlightedStructureId() is not { } id)
        {
            _logger.Error("There was no structure id set when trying to bulldoze the structure");
            return;
        }

        // The record may already be gone; the card closes in either case. If destroying also
        // closes it through OnStructureDestroyed, the second Close publishes nothing.
        if (_structures.TryGetStructure(id, out _)) _structureService.DestroyStructure(id);
        Close();
    }

    /// <summary>Receives all presses beside other controls. One on the card itself may be the second half of a double-click on Buy.</summary>
    public void OnPointerDown(PointerEvent e)
    {
        // A press without a target yields null, which is not true, so it closes the card as well.
        if (e.Target?.IsWithin(_card.Owner) != true) Close();
    }

    public void SetVisible(bool isVisible) => _animator.SetBool("Visible", isVisible);

    public void Dispose()
    {
        // A null delegate means not initialized or already disposed, so repeated calls do nothing.
        if (_unsubscribe is null) return;
        _unsubscribe();
        _unsubscribe = null;
        Fingers.Down -= OnFingerDown;
        _structureId = StructureId.INVALID;
        // Runs last because it also stops the pending opening and tells listeners that an open
        // card has closed.
        Close();
    }

    protected override void OnUpdate()
    {
        if (PlayerInput.WentDown(Key.Escape)) Close();
    }

    private void Open()
    {
        if (_structures.GetCurrentHighlightedStructureId() is not { } id)
        {
            _logger.Error("There was no structure id set when trying to open the Edit structure overlay.");
            return;
        }

        _structureId = id;
        var resource = _structures.GetStructure(id).ResourceRef.Get();
        _structureName.Text = resource.GetLocalizedStructureName(_texts);
        var icon = resource.CostsSoftCurrency() ? _defaultSCCurrencyIconName : _defaultHCCurrencyIconName;
        // A kind without a cost is shown with the price 0.
        var price = resource.Cost?.Quantity ?? 0;
        _costItemDisplay.SetItem(icon, price);
        _costItemDisplay.Owner.SetActive(ShowsPrice);
        _buyButtonCostTextItemDisplay.SetItem(icon, price);
        UpdateBuyButton();
        PlaceCard();

        IsOpen = true;
        // Selecting another structure while the card is still waiting to appear restarts the delay
        // instead of leaving two calls pending.
        StopOpening();
        _opening = _routines.Invoke(SetVisible, true, _openDelayTime);
    }

    private void PlaceCard()
    {
        // Without a filter reader the comparison with null is false, so no filter row is assumed.
        var isFiltered = _filter?.GetCurrentFilterCount() > 0;
        // With no tool active the shelf is closed and the card sits at 40 by default. With a tool
        // and an authored Y of 200 it sits at 200, or at 272 when filters are active and their row
        // takes 72.
        var bottom = _tools.ActiveTool == BuildToolType.None ? _bottomWithoutShelf : _cardBottom + (isFiltered ? _filterRowHeight : 0);
        _card.AnchoredPosition = _card.AnchoredPosition with { Y = bottom };
    }

    private void Close()
    {
        StopOpening();
        SetVisible(false);
        // The animation is switched off even if the card was not open, but the closed notification
        // goes out once per opening.
        if (!IsOpen) return;
        IsOpen = false;
        NotificationBuses.Core.GetPublishAction<StructureCardClosedNotification>()();
    }

    private void StopOpening()
    {
        if (_opening is not null) _routines.StopRoutine(_opening);
        _opening = null;
    }

    /// <summary>A touch on the land closes the card and still counts: it may pick up the structure or select another one.</summary>
    private void OnFingerDown(Finger finger)
    {
        if (!finger.IsOverUi) Close();
    }

    private void OnStructureDestroyed(StructureDestroyedNotification destroyed)
    {
        // Compares with the structure shown last, so the destruction of others leaves the card
        // open.
        if (destroyed.StructureId == _structureId) Close();
    }

    private void UpdateBuyButton() => _buyButton.Owner.SetActive(IsForSale && !_isPurchasing);

    private void Purchase(ResourceRef<StructureResource> resourceRef)
    {
        // Set before the button is updated, since UpdateBuyButton reads it to hide the button.
        _isPurchasing = true;
        UpdateBuyButton();
        TaskRunner.Start(_inventoryService.PurchaseStructureAsync(resourceRef), EndPurchase, exception =>
        {
            EndPurchase();
            _logger.Error(exception, "Failed Purchase");
            // The task can fail after this component was destroyed; the failure is then logged
            // without a toast.
            if (!IsDestroyed) _errors?.ShowToast(_texts.Tr("Submission_PurchaseFailed"), FailureAdvice.For(exception, _texts));
        });
    }

    private void EndPurchase()
    {
        _isPurchasing = false;
        // The flag is reset in any case, but the button may no longer exist once the component is
        // destroyed.
        if (!IsDestroyed) UpdateBuyButton();
    }
}
