using Korvex.Engine.Assets;

namespace Korvex.Vantor.Global.Configs;

/// <summary>The pictures of the shop's currency offers. Both look-ups log an error and return null when there is none.</summary>
public sealed class ShopCurrencyArtworkGlobalConfig : DataAsset
{
    private static readonly ILogger _logger = LoggerProvider.Get<ShopCurrencyArtworkGlobalConfig>();

    [Authored] private List<ShopCurrencyOfferArtworkData> _currenciesSpriteData = [];

    public Sprite? GetCurrencySprite(string artworkId) =>
        SpriteOf(_currenciesSpriteData.Find(entry => entry.ArtworkId == artworkId), artworkId);

    public Sprite? GetCurrencySpriteAtIndex(int artworkIndex) => SpriteOf(_currenciesSpriteData.ElementAtOrDefault(artworkIndex), artworkIndex);

    private static Sprite? SpriteOf(ShopCurrencyOfferArtworkData? entry, object key)
    {
        if (entry is null) _logger.Error("There was no image asset found for the currency commodity Id: {0}", key);
        return entry?.CurrencySprite;
    }
}

/// <summary>The picture of one currency offer.</summary>
public sealed class ShopCurrencyOfferArtworkData
{
    public Sprite? CurrencySprite { get; set; }

    public string ArtworkId { get; set; } = "";
}
