using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Meta.PlayerRewards.RewardLists.Items;

/// <summary>Shows one reward of a level or a challenge. A template may leave out any label that its category does not need.</summary>
public sealed class RewardListItem : MultiTemplateListItem<RewardData>
{
    private static readonly ILogger _logger = LoggerProvider.Get<RewardListItem>();

    [Authored] private Label? _name;
    [Authored] private Image _image = null!;
    [Authored] private TextFormatHandler? _structureValue;
    [Authored] private Label? _amount;
    [Authored] private Sprite? _hardCurrencySprite;
    [Authored] private Sprite? _softCurrencySprite;
    [Authored] private Sprite? _ticketsSprite;
    [Authored] private Label? _requiredRating;

    private ResourceRef<ItemResource> _shownItem;

    public override void OnUiUpdate(RewardData item) => DisplayReward(item);

    public void DisplayReward(RewardData item)
    {
        var texts = DataReaders.Cache.Require<LocaDataReader>();
        var resource = item.ResourceRef.Get();
        _shownItem = item.ResourceRef;
        _amount?.Text = "x" + texts.ThousandSeparator(item.Quantity);
        switch (resource.Category)
        {
            case "Structure":
                ShowStructure(ResourceRefUtils.Convert<ItemResource, StructureResource>(item.ResourceRef), texts);
                break;
            case "currency":
                var currencies = Balancing.Singleton<CurrenciesSingleton>();
                _name?.Text = resource.Name ?? "";
                if (item.ResourceRef == currencies.HardCurrency) _image.Sprite = _hardCurrencySprite;
                else if (item.ResourceRef == currencies.SoftCurrency) _image.Sprite = _softCurrencySprite;
                break;
            case "Ticket":
                _name?.Text = resource.Name ?? "";
                _image.Sprite = _ticketsSprite;
                break;
        }

        if (item.RewardRatingRequirement is { } rating)
            _requiredRating?.Text = texts.FixedPoint(RatingUtils.ConvertStarRating(rating), Precision.OneDecimalDigit);
    }

    private void ShowStructure(ResourceRef<StructureResource> reference, LocaDataReader texts)
    {
        var structure = reference.Get();
        _name?.Text = structure.GetLocalizedStructureName(texts);
        _structureValue?.SetFormattedText(texts.ThousandSeparator(structure.PlacementExperience));
        if (DataReaders.Cache.Require<IConfigDataReader>().GetStructureConfig(reference) is not { } config)
        {
            _logger.Error("StructureConfig for {0} {1} not found!", structure.Name, reference.Guid);
            Owner.SetActive(false);
            return;
        }

        var requested = _shownItem;
        _image.Enabled = false;
        Assets.LoadAsset<Sprite>(config.StructureIconAssetReference.RuntimeKey, sprite =>
        {
            // The view may have been recycled for another reward meanwhile.
            if (IsDestroyed || _shownItem != requested) return;
            _image.Sprite = sprite;
            _image.Enabled = sprite is not null;
        });
    }
}
