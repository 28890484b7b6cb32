using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Shops.Data;

/// <summary>A shop of the catalogue and its id on the backend.</summary>
public readonly record struct ShopData(ShopId Id, int BackendShopId);

/// <summary>A section of a shop and its id on the backend.</summary>
public readonly record struct SectionData(SectionId Id, int BackendSectionId);

/// <summary>An offer. Its store id is the store's product id for a real-money price, otherwise the id of the paying currency.</summary>
public readonly record struct ProductData(
    ProductId Id,
    string StoreId,
    int BackendOfferId,
    IReadOnlyList<ProductCommodityData> Commodities,
    ProductPriceData ProductPriceData,
    Action<ProductId> PurchaseProductCallback);

/// <summary>One item that a purchase grants.</summary>
public sealed class ProductCommodityData(string commodityId, int amount, int order, byte[]? metadata)
{
    public ResourceRef<ItemResource> CurrencyResource { get; } = ResourceRef<ItemResource>.Of(commodityId);

    public int Amount { get; } = amount;

    public int Order { get; } = order;

    public byte[]? Metadata { get; } = metadata;
}

/// <summary>The price of an offer: an amount of an in-game currency, or a product of the platform's store.</summary>
public sealed class ProductPriceData
{
    public ProductPriceData(ResourceRef<ItemResource> itemResource, int amount)
    {
        ItemResource = itemResource;
        Amount = amount;
    }

    public ProductPriceData(string storeSkuProductIdentifier) => StoreSkuProductIdentifier = storeSkuProductIdentifier;

    public bool IsInAppPurchase => StoreSkuProductIdentifier is not null;

    public ResourceRef<ItemResource> ItemResource { get; }

    public string? StoreSkuProductIdentifier { get; }

    public int Amount { get; }
}
