/*
 * Sells the structures that a design uses but the player does not own, one kind at a time or all
 * missing packs together. The controller calls Initialize first and then Populate with the first
 * unowned structure, which sets the kind on sale and rebuilds the bill for the second button. Both
 * buttons check what can be paid, then leave the purchase to RunPurchase in the base class. A
 * success makes the controller show itself again, so the next unowned structure or the ticket
 * popup follows until nothing is missing.
 */
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Submissions.Controllers;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Submissions.DisplayElements;

/// <summary>The popup that offers to buy a structure which the player has placed without owning it.</summary>
public sealed class UnboughtStructuresDisplayElement : SubmissionFeedbackPopup
{
    private static readonly ILogger _logger = LoggerProvider.Get<UnboughtStructuresDisplayElement>();

    /// <summary>The height of the button for all packs, with the gap below it.</summary>
    private const float BuyAllHeight = 96;

    [Authored] private RectTransform _card = null!;
    [Authored] private Image _structureIcon = null!;
    [Authored] private Label _structureNameLabel = null!;
    [Authored] private TextItemDisplay _structureBuyAmountLabel = null!;
    [Authored] private AnimatedButton _buyAllButton = null!;
    [Authored] private Label _buyAllLabel = null!;

    /// <summary>What all missing packs cost, by currency.</summary>
    private readonly OrderedDictionary<ResourceRef<ItemResource>, int> _bill = [];

    private IInventoryService _inventoryService = null!;
    private IStructuresDataReader _structuresDataReader = null!;
    private IConfigDataReader _configDataReader = null!;
    private ResourceRef<StructureResource> _structureToPurchaseRef;
    /// <summary>
    /// The height before ShowBill changes it; null until Initialize.
    /// </summary>
    private float? _cardHeight;

    public void Initialize(SubmissionValidationFeedbackController feedbackController, IInventoryService inventoryService, IErrorsService errorsService)
    {
        InitializePopup(feedbackController, errorsService);
        _inventoryService = inventoryService;
        // Taken once, because a later call could find the card already enlarged, and the extra
        // height would add up.
        _cardHeight ??= _card.SizeDelta.Y;
        _structuresDataReader = DataReaders.Cache.Require<IStructuresDataReader>();
        _configDataReader = DataReaders.Cache.Require<IConfigDataReader>();
    }

    public void Populate(StructureId structureId)
    {
        // The local copy lets the icon callback below tell whether another structure has been
        // chosen since.
        var reference = _structureToPurchaseRef = _structuresDataReader.GetStructure(structureId).ResourceRef;
        var resource = reference.Get();
        _structureNameLabel.Text = resource.GetLocalizedStructureName(Texts);
        // A structure without a cost shows 0 with the hard currency icon, to which IconOf falls
        // back for null.
        _structureBuyAmountLabel.SetItem(IconOf(resource.Cost?.ResourceRef), resource.Cost?.Quantity ?? 0);
        ShowBill();
        // Hidden until the new sprite arrives, so the last structure's icon does not stand beside
        // this name, even when the config is missing.
        _structureIcon.Enabled = false;
        if (_configDataReader.GetStructureConfig(reference) is not { } config)
        {
            _logger.Error("Could not find structure config for structure '{0}'", resource.Name);
            return;
        }

        Assets.LoadAsset<Sprite>(config.StructureIconAssetReference.RuntimeKey, sprite =>
        {
            if (IsDestroyed || _structureToPurchaseRef != reference) return;
            _structureIcon.Sprite = sprite;
            _structureIcon.Enabled = sprite is not null;
        });
    }

    /// <summary>Called by the buy button.</summary>
    public void PurchaseStructureButtonHandler()
    {
        if (IsPurchasing) return;

        // A purchase that lost its response has arrived since.
        if (Inventory.GetLocalItemCount(_structureToPurchaseRef) > 0)
        {
            // Showing the controller again runs UseCopiesInStock, which pays for the placed
            // structure with this copy.
            OnPurchased();
            return;
        }

        // Without a cost there is nothing to check. Otherwise AttemptPurchase goes along as the
        // callback for an exchange, and runs directly from here when the price can be paid
        // already.
        if (_structureToPurchaseRef.Get().Cost is not { } cost || CanPay(cost.ResourceRef, cost.Quantity, AttemptPurchase)) AttemptPurchase();
    }

    public void AttemptPurchase()
    {
        // Kept for the log lines, as Populate may change the field before the purchase ends.
        var structure = _structureToPurchaseRef;
        RunPurchase(
            _inventoryService.PurchaseStructureAsync(structure),
            () => _logger.Info("Structure purchase successful: {0}", structure),
            error => _logger.Error("Purchase failed: {0} with {1}", structure, error.Message));
    }

    /// <summary>Called by the close button and the area around the card.</summary>
    public void CloseButtonHandler() => HideFullPopup();

    /// <summary>Called by the button for all missing packs.</summary>
    public void PurchaseAllButtonHandler()
    {
        // CanPayBill passes this handler on as the exchange callback, so both checks run again
        // from the start after an exchange.
        if (IsPurchasing || !CanPayBill()) return;

        RunPurchase(
            _inventoryService.PurchaseStructureAsync(onlyRequiredAmountOfPurchases: true, FindMissing()),
            static () => _logger.Info("Purchase of all missing structures successful"),
            static error => _logger.Error("Purchase of all missing structures failed: {0}", error.Message));
    }

    protected override void OnPurchased() => FeedbackController.Show(true);

    private static string IconOf(ResourceRef<ItemResource>? currency) =>
        currency == Balancing.Singleton<CurrenciesSingleton>().SoftCurrency ? "Currency_Soft_Default" : "Currency_Hard_Default";

    private bool CanPay(ResourceRef<ItemResource> currency, int price, Action onExchanged) =>
        Inventory.CanPay(currency, price, UiDirector, onExchanged);

    private bool CanPayBill()
    {
        var currencies = Balancing.Singleton<CurrenciesSingleton>();
        var (coins, gems) = (currencies.SoftCurrency, currencies.HardCurrency);
        var priceInCoins = _bill.GetValueOrDefault(coins);
        var priceInGems = _bill.GetValueOrDefault(gems);

        // Otherwise the exchange for missing coins could take the gems that other packs cost.
        var missingCoins = priceInCoins - Inventory.GetLocalItemCount(coins);
        // Say the bill is 50 gems and 300 coins, and the player has 200 coins. If 100 coins cost
        // 10 gems, the gem check asks for 60. With no gems on the bill nothing is added, and the
        // exchange is left to the coin check.
        if (priceInGems > 0 && missingCoins > 0)
            priceInGems += DataReaders.Cache.Require<ShopDataReader>().GetCurrencyNeededForExchange(missingCoins, coins, gems);
        // Gems come first, and coins are not checked until the gems suffice.
        return CanPay(gems, priceInGems, PurchaseAllButtonHandler) && CanPay(coins, priceInCoins, PurchaseAllButtonHandler);
    }

    /// <summary>
    /// Counts structures and not packs: two unowned houses and a bridge give (house, 2) and
    /// (bridge, 1).
    /// </summary>
    private (ResourceRef<StructureResource> Kind, int Count)[] FindMissing() =>
    [
        .. _structuresDataReader.GetNotOwnedStructures()
            .CountBy(id => _structuresDataReader.GetStructure(id).ResourceRef)
            .Select(static kind => (kind.Key, kind.Value)),
    ];

    /// <summary>Offers all packs that the design still lacks at once, unless it is only one.</summary>
    private void ShowBill()
    {
        var packs = 0;
        _bill.Clear();
        foreach (var (kind, count) in FindMissing())
        {
            // Kinds without a cost count neither as packs nor on the bill.
            if (kind.Get().Cost is not { } cost) continue;
            // Rounds up to whole packs: if PackSize were 5, 6 missing copies would need (6 + 4) /
            // 5 = 2.
            var packsOfKind = (count + InventoryService.PackSize - 1) / InventoryService.PackSize;
            packs += packsOfKind;
            _bill[cost.ResourceRef] = _bill.GetValueOrDefault(cost.ResourceRef) + packsOfKind * cost.Quantity;
        }

        _buyAllButton.Owner.SetActive(packs > 1);
        // Starts from the stored height, so repeated calls do not make the card grow further.
        _card.SetHeight((_cardHeight ?? 0) + (packs > 1 ? BuyAllHeight : 0));
        _buyAllLabel.Text = Texts.Tr("Submission_BuyAll", new Dictionary<string, object> { ["packs"] = packs }) +
                            string.Concat(_bill.Select(price => $"  <sprite name=\"{IconOf(price.Key)}\"> {Texts.ThousandSeparator(price.Value)}"));
    }
}
