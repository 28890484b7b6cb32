using Korvex.Engine.Assets;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Configs;

/// <summary>The large and the small icon of each currency.</summary>
public sealed class CurrenciesGlobalConfig : DataAsset
{
    private static readonly ILogger _logger = LoggerProvider.Get<CurrenciesGlobalConfig>();

    [Authored] private List<CurrencyImageData> _currenciesSpriteData = [];

    /// <summary>Logs an error and returns null when the item has no such icon.</summary>
    public Sprite? GetCurrencySprite(ResourceRef<ItemResource> item, bool isLargeIcon)
    {
        var key = item + (isLargeIcon ? "_Large" : "_Small");
        var sprite = _currenciesSpriteData.Find(entry => entry.ItemResourceGuid == key)?.CurrencySprite;
        if (sprite is null) _logger.Error("There was no image asset found for the currency commodity Id: {0}", key);
        return sprite;
    }
}

/// <summary>The icon of a currency in one of its two sizes.</summary>
public sealed class CurrencyImageData
{
    public Sprite? CurrencySprite { get; set; }

    /// <summary>The item's GUID followed by "_Large" or "_Small".</summary>
    public string ItemResourceGuid { get; set; } = "";
}
