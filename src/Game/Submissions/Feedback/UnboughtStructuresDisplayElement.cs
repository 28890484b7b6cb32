using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Submissions.Controllers;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Submissions.DisplayElements;

/// <summary>The popup that offers to buy a structure which the player has placed without owning it.</summary>
public sealed class UnboughtStructuresDisplayElement : SubmissionFeedbackPopup
{
    private static readonly ILogger _logger = LoggerProvider.Get<UnboughtStructuresDisplayElement>();

    [Authored] private Image _structureIcon = null!;
    [Authored] private Label _structureNameLabel = null!;
    [Authored] private Label _messageLabel = null!;
    [Authored] private TextItemDisplay _structureBuyAmountLabel = null!;

    private IInventoryService _inventoryService = null!;
    private IStructuresDataReader _structuresDataReader = null!;
    private IConfigDataReader _configDataReader = null!;
    private ResourceRef<StructureResource> _structureToPurchaseRef;

    public void Initialize(SubmissionValidationFeedbackController feedbackController, IInventoryService inventoryService, IErrorsService errorsService)
    {
        InitializePopup(feedbackController, errorsService);
        _inventoryService = inventoryService;
        _structuresDataReader = DataReaders.Cache.Require<IStructuresDataReader>();
        _configDataReader = DataReaders.Cache.Require<IConfigDataReader>();
    }

    public void Populate(StructureId structureId)
    {
        var reference = _structureToPurchaseRef = _structuresDataReader.GetStructure(structureId).ResourceRef;
        var resource = reference.Get();
        _structureNameLabel.Text = resource.GetLocalizedStructureName(Texts);
        _structureBuyAmountLabel.SetItem(resource.CostsSoftCurrency() ? "Currency_Soft_Default" : "Currency_Hard_Default", resource.Cost?.Quantity ?? 0);
        _messageLabel.Text = Texts.Tr("Submission_Unbought_Text") + DescribeBill();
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
            OnPurchased();
            return;
        }

        var resource = _structureToPurchaseRef.Get();
        var missing = resource.Cost is { } cost ? cost.Quantity - Inventory.GetLocalItemCount(cost.ResourceRef) : 0;
        if (missing <= 0)
            AttemptPurchase();
        else if (resource.CostsSoftCurrency())
            TaskRunner.Start(UiDirector.AddState<NotEnoughSCState>(new NotEnoughSCStatePopulationParams(missing, AttemptPurchase)));
        else
            TaskRunner.Start(UiDirector.AddState<NotEnoughHCAmountState>(new NotEnoughHCAmountStatePopulationParams(missing)));
    }

    public void AttemptPurchase()
    {
        var structure = _structureToPurchaseRef;
        RunPurchase(
            _inventoryService.PurchaseStructureAsync(structure),
            () => _logger.Info("Structure purchase successful: {0}", structure),
            error => _logger.Error("Purchase failed: {0} with {1}", structure, error.Message));
    }

    /// <summary>Called by the close button and the area around the card.</summary>
    public void CloseButtonHandler() => HideFullPopup();

    protected override void OnPurchased() => FeedbackController.Show(true);

    /// <summary>
    /// A line with the price of all packs that the design still lacks, each of which is bought in a popup of its own. Empty if it is only
    /// this one.
    /// </summary>
    private string DescribeBill()
    {
        var (packs, coins, gems) = (0, 0, 0);
        foreach (var (kind, count) in _structuresDataReader.GetNotOwnedStructures().CountBy(id => _structuresDataReader.GetStructure(id).ResourceRef))
        {
            var packsOfKind = (count + InventoryService.PackSize - 1) / InventoryService.PackSize;
            var price = packsOfKind * (kind.Get().Cost?.Quantity ?? 0);
            packs += packsOfKind;
            if (kind.Get().CostsSoftCurrency()) coins += price;
            else gems += price;
        }

        if (packs < 2) return "";
        var priceId = (coins, gems) switch
        {
            (_, 0) => "Submission_Unbought_Coins",
            (0, _) => "Submission_Unbought_Gems",
            _ => "Submission_Unbought_CoinsAndGems",
        };
        return "\n" + Texts.Tr(priceId, new Dictionary<string, object>
        {
            ["packs"] = packs,
            ["coins"] = Texts.ThousandSeparator(coins),
            ["gems"] = Texts.ThousandSeparator(gems),
        });
    }
}
