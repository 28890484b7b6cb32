/*
 * Shows a structure either as owned, with its count, or as something to buy, with its price.
 * Binding attaches the entry's handlers, resets the animation, sets name and picture, and then
 * applies the inventory count, the entry's active state and a running purchase, in that order.
 * Later changes come in through the public methods, which drive the same animator and loading
 * display. The cost and the practice challenge flag are kept from the bind, because count updates
 * need them again.
 */
using Korvex.Engine.Animation;
using Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements;

/// <summary>The tile of a structure: its picture and name, the owned count or the price, and the buy button.</summary>
public sealed class OptimizedStructureInventoryListItem
    : OptimizedClickableInventoryListItem<StructureResourceBuildEntryConfig, ResourceRef<StructureResource>>
{
    /// <summary>How far above the tile a drag may start in the collapsed list.</summary>
    private const float CollapsedReach = 80;

    private static readonly int _free = AnimatorHashUtils.StringToHash("Free");
    private static readonly ILogger _logger = LoggerProvider.Get<OptimizedStructureInventoryListItem>();

    [Authored] private SceneObject _loadingDisplay = null!;
    [Authored] private RectTransform _interactiveArea = null!;
    [Authored] private Image _icon = null!;
    [Authored] private Animator _animator = null!;
    [Authored] private Label _structureName = null!;
    [Authored] private Label _ownedAmount = null!;
    [Authored] private SceneObject _amountDisplay = null!;
    [Authored] private TextItemDisplay _valueOfStructureText = null!;
    [Authored] private TextItemDisplay _costButtonTextItem = null!;
    [Authored] private string _lightBlueSCCurrencyIconName = "";
    [Authored] private string _defaultSCCurrencyIconName = "";
    [Authored] private string _lightBlueHCCurrencyIconName = "";
    [Authored] private string _defaultHCCurrencyIconName = "";
    private ResourceQuantity? _cost;
    private bool _isPracticeChallenge;

    public event Action<OptimizedStructureInventoryListItem, ResourceRef<StructureResource>>? OnPurchaseClicked;

    public event Action<OptimizedStructureInventoryListItem>? OnInitialize;

    /// <summary>The owned count that the tile shows.</summary>
    public int ItemCount { get; private set; }

    private bool IsOwned => ItemCount != 0;

    /// <summary>
    /// The base method clears only press, release and click; the two events declared here have to
    /// be cleared as well.
    /// </summary>
    public override void Reset()
    {
        base.Reset();
        OnPurchaseClicked = null;
        OnInitialize = null;
    }

    public override void OnPointerClick()
    {
        base.OnPointerClick();
        // Comes after the entry's click handler, so a tile with a count of zero ends up active
        // whatever that handler did to the state.
        if (!IsOwned) SetActiveState(true);
    }

    /// <summary>Bound to the buy button.</summary>
    public void PurchaseButtonClicked() => OnPurchaseClicked?.Invoke(this, Resource);

    /// <summary>
    /// The state lasts until PlayFeedback hides the loading display, be it for a count update, a
    /// confirmation or LeavePurchaseState.
    /// </summary>
    public void SetPurchaseState()
    {
        _loadingDisplay.SetActive(true);
        _animator.SetTrigger(AnimatorHashUtils.Purchase);
    }

    /// <summary>For a purchase that ended without changing the count.</summary>
    public void LeavePurchaseState()
    {
        // The loading display doubles as the purchase flag. Once other feedback has hidden it,
        // this does nothing and so can't cut that feedback short.
        if (_loadingDisplay.IsActive) PlayFeedback(AnimatorHashUtils.SetState);
    }

    public void TriggerUpdateAmount() => PlayFeedback(AnimatorHashUtils.UpdateAmount);

    public void ConfirmPurchase() => PlayFeedback(AnimatorHashUtils.PurchaseConfirmed);

    public void SetPickedState(bool picked) => _animator.SetBool(AnimatorHashUtils.Picked, picked);

    public void SetActiveState(bool active) => _animator.SetBool(AnimatorHashUtils.Active, active);

    public void SetOwnedAmount(int amount) => _ownedAmount.Text = $"{amount}";

    public void SetInteractiveAreaFor(bool expandedInventory)
    {
        var reach = expandedInventory ? 0 : CollapsedReach;
        _interactiveArea.AnchorMin = Vector2.Zero;
        _interactiveArea.AnchorMax = Vector2.One;
        // The anchors stretch the area over the tile and the size delta adds to its height. With a
        // centred pivot, a reach of 80 makes it 80 taller and moves it up by 40, so the bottom
        // edge stays in place.
        _interactiveArea.AnchoredPosition = new Vector2(0, reach / 2);
        _interactiveArea.SizeDelta = new Vector2(0, reach);
    }

    /// <summary>
    /// Also switches the active state off, so a caller that wants the tile active has to set that
    /// afterwards.
    /// </summary>
    public void UpdateOwnedState(int ownedCount)
    {
        ItemCount = ownedCount;
        SetActiveState(false);
        _animator.SetBool(_free, _isPracticeChallenge);
        _animator.SetBool(AnimatorHashUtils.Owned, IsOwned);
        _amountDisplay.SetActive(!_isPracticeChallenge);
        _valueOfStructureText.Owner.SetActive(!_isPracticeChallenge);
        _costButtonTextItem.Owner.SetActive(!_isPracticeChallenge);
        // The count and the animator flags are already updated here; only the texts are skipped,
        // in a practice challenge or without a cost.
        if (_isPracticeChallenge || _cost is not { } cost) return;

        // The currency picks the pair and ownership picks the icon within it: soft currency with a
        // count of 3 uses the light blue SC name, with 0 the default SC name. Any other currency
        // uses the HC pair.
        var icon = cost.ResourceRef == Balancing.Singleton<CurrenciesSingleton>().SoftCurrency
            ? IsOwned ? _lightBlueSCCurrencyIconName : _defaultSCCurrencyIconName
            : IsOwned ? _lightBlueHCCurrencyIconName : _defaultHCCurrencyIconName;
        SetOwnedAmount(ownedCount);
        _valueOfStructureText.SetItem(icon, cost.Quantity);
        _costButtonTextItem.SetItem(icon, cost.Quantity);
    }

    protected override void Initialize(StructureResourceBuildEntryConfig entryConfig)
    {
        // A failure stays within this tile: it is logged, and the base class still goes on to
        // attach the pointer handlers.
        try
        {
            Bind(entryConfig);
        }
        catch (Exception exception)
        {
            _logger.Error(exception, "Failed to initialize structure inventory list item");
        }
    }

    private void Bind(StructureResourceBuildEntryConfig entry)
    {
        var readers = DataReaders.Cache;
        // Read once for each bind; later calls of UpdateOwnedState rely on the stored value.
        _isPracticeChallenge = readers.Require<ITutorialDataReader>().IsFlagSet(TutorialBoolFlags.PracticeChallenge);
        OnPurchaseClicked += entry.OnPurchaseClicked;
        OnInitialize += entry.OnInitialize;
        // Handlers run before the inventory is read: Index and Resource are already those of the
        // new entry, ItemCount isn't yet.
        OnInitialize?.Invoke(this);
        PlayFeedback(AnimatorHashUtils.SetState);
        SetPickedState(false);
        ShowIcon(_icon, null);

        var structure = Resource.Get();
        _cost = structure.Cost;
        _structureName.Text = structure.GetLocalizedStructureName();
        // The name is set before this check, so a structure without a configuration is still
        // labelled.
        if (readers.Require<IConfigDataReader>().GetStructureConfig(Resource) is not { } config)
        {
            _logger.Error("StructureConfig for {0} {1} not found!", structure.Name, structure.Id);
            return;
        }

        LoadForResource<Sprite>(config.StructureIconAssetReference.RuntimeKey, sprite => ShowIcon(_icon, sprite));
        if (_cost is null)
        {
            _logger.Error("Cost for {0} {1} not found!", structure.Name, structure.Id);
            return;
        }

        UpdateOwnedState(readers.Require<IInventoryDataReader>().GetLocalItemCount(Resource));
        // Has to follow UpdateOwnedState, which has just switched the active state off.
        SetActiveState(entry.Active);
        // A tile rebound during a purchase shows the loading display again; placed before
        // PlayFeedback above, this would be undone.
        if (entry.Purchasing) SetPurchaseState();
    }

    /// <summary>Ends the purchase state. Triggers that are still pending would play on whatever the view shows next.</summary>
    private void PlayFeedback(int trigger)
    {
        _loadingDisplay.SetActive(false);
        _animator.ResetTrigger(AnimatorHashUtils.SetState);
        _animator.ResetTrigger(AnimatorHashUtils.Purchase);
        _animator.ResetTrigger(AnimatorHashUtils.UpdateAmount);
        _animator.ResetTrigger(AnimatorHashUtils.PurchaseConfirmed);
        _animator.SetTrigger(trigger);
    }
}
