using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.UI;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model.Item;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.Shops.DisplayElements;

/// <summary>An additional commodity of a bundle on its tile: a building or a currency, with its amount.</summary>
public sealed class ShopBundleItemDisplay : Component
{
    [Authored] private Image _picture = null!;
    [Authored] private PlainLabel _name = null!;
    [Authored] private PlainLabel _amount = null!;

    private ProductCommodityData? _shown;

    /// <summary>Hides the view for null, and for an item that the balancing lacks.</summary>
    public void Show(ProductCommodityData? commodity)
    {
        _shown = commodity;
        var item = commodity?.CurrencyResource.GetNull();
        Owner.SetActive(item is not null);
        if (commodity is null || item is null) return;

        var texts = DataReaders.Cache.Require<LocaDataReader>();
        _amount.Text = "×" + texts.ThousandSeparator(commodity.Amount);
        if (item is not StructureResource structure)
        {
            _name.Text = item.Name ?? "";
            SetPicture(CurrencyIconProvider.GetCurrencySprite(commodity.CurrencyResource, isLargeImage: true));
            return;
        }

        _name.Text = structure.GetLocalizedStructureName(texts);
        SetPicture(null);
        var reference = ResourceRefUtils.Convert<ItemResource, StructureResource>(commodity.CurrencyResource);
        if (DataReaders.Cache.Require<IConfigDataReader>().GetStructureConfig(reference) is not { } config) return;
        Assets.LoadAsset<Sprite>(config.StructureIconAssetReference.RuntimeKey, sprite =>
        {
            // The tile may have been recycled for another offer meanwhile.
            if (!IsDestroyed && _shown == commodity) SetPicture(sprite);
        });
    }

    private void SetPicture(Sprite? sprite)
    {
        _picture.Sprite = sprite;
        _picture.Enabled = sprite is not null;
    }
}
