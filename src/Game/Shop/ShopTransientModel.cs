using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Shops.Services.Stores;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Shops.Data;

/// <summary>The cached shop catalogue. Built once at start-up; shops, sections and offers keep the backend's order.</summary>
public sealed class ShopTransientModel : IDataModel
{
    public int LastShopId { get; set; } = -1;

    public int LastSectionId { get; set; } = -1;

    public int LastProductId { get; set; } = -1;

    public OrderedDictionary<ShopId, ShopData> Shops { get; } = [];

    public Dictionary<ProductId, ShopData> ShopByProduct { get; } = [];

    public Dictionary<ShopId, List<SectionData>> SectionsByShop { get; } = [];

    public Dictionary<SectionId, SectionData> Sections { get; } = [];

    public Dictionary<ProductId, SectionData> SectionByProduct { get; } = [];

    public Dictionary<ShopId, List<ProductData>> ProductsByShop { get; } = [];

    public Dictionary<SectionId, List<ProductData>> ProductsBySection { get; } = [];

    public Dictionary<ProductId, ProductData> Products { get; } = [];

    public Dictionary<ShopId, int> ShopToCurrentSectionScrollIndex { get; } = [];

    /// <summary>By the store's product id.</summary>
    public Dictionary<string, AppStoreProductData> AppStoreProductData { get; } = [];

    /// <summary>The price of one unit of the bought currency, in the sold one.</summary>
    public Dictionary<(ResourceRef<ItemResource> Buy, ResourceRef<ItemResource> Sell), float> ExchangeRates { get; } = [];
}
