using Korvex.Vantor.Global.Shops.Services.Stores;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Shops.Data;

/// <summary>Reads the shop catalogue and the exchange rates. An id that is not from the catalogue throws.</summary>
public sealed class ShopDataReader(ShopTransientModel model) : IDataReader
{
    private static readonly ILogger _logger = LoggerProvider.Get<ShopDataReader>();

    public IReadOnlyCollection<ShopData> GetAllShops() => model.Shops.Values;

    public IReadOnlyList<SectionData> GetAllSections(ShopId shopId) => model.SectionsByShop[shopId];

    public IReadOnlyList<ProductData> GetAllProducts(SectionId sectionId)
    {
        if (model.ProductsBySection.TryGetValue(sectionId, out var products)) return products;
        _logger.Error("There were no products found for the sectionId: {0}", sectionId);
        return [];
    }

    public ShopData GetShop(ShopId shopId) => model.Shops[shopId];

    public ShopData GetShop(ProductId productId) => model.ShopByProduct[productId];

    public SectionData GetSection(SectionId sectionId) => model.Sections[sectionId];

    public SectionData GetSection(ProductId productId) => model.SectionByProduct[productId];

    public ProductData GetProduct(ProductId productId) => model.Products[productId];

    /// <summary>The default record when the store gave no details.</summary>
    public AppStoreProductData GetAppStoreProductData(string productIdentifier) => model.AppStoreProductData.GetValueOrDefault(productIdentifier);

    /// <summary>1 when no rate is stored.</summary>
    public float GetExchangeRate(ResourceRef<ItemResource> buyCurrency, ResourceRef<ItemResource> sellCurrency) =>
        model.ExchangeRates.GetValueOrDefault((buyCurrency, sellCurrency), 1);

    /// <summary>In the sold currency, rounded up.</summary>
    public int GetCurrencyNeededForExchange(int amountToBuy, ResourceRef<ItemResource> buyCurrency, ResourceRef<ItemResource> sellCurrency) =>
        (int)MathF.Ceiling(GetExchangeRate(buyCurrency, sellCurrency) * amountToBuy);
}
