using Korvex.Vantor.Global.Shops.Services.Stores;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Shops.Data;

/// <summary>Fills the shop catalogue. Only the shop service holds it.</summary>
public sealed class ShopDataWriter(ShopTransientModel model) : IDataWriter
{
    public ShopId CommitAndGetNextShopId() => new(++model.LastShopId);

    public SectionId CommitAndGetNextSectionId() => new(++model.LastSectionId);

    public ProductId CommitAndGetNextProductId() => new(++model.LastProductId);

    public void AddShop(ShopData shop)
    {
        model.Shops[shop.Id] = shop;

        // A shop without sections must still be readable.
        model.SectionsByShop.TryAdd(shop.Id, []);
    }

    public void AddSection(ShopId shopId, SectionData section)
    {
        Append(model.SectionsByShop, shopId, section);
        model.Sections[section.Id] = section;
    }

    /// <summary>The shop and the section must have been added.</summary>
    public void AddProduct(ShopId shopId, SectionId sectionId, ProductData product)
    {
        model.ShopByProduct[product.Id] = model.Shops[shopId];
        model.SectionByProduct[product.Id] = model.Sections[sectionId];
        model.Products[product.Id] = product;
        Append(model.ProductsByShop, shopId, product);
        Append(model.ProductsBySection, sectionId, product);
    }

    public void SetupStoreKitProducts(IEnumerable<AppStoreProductData> products)
    {
        foreach (var product in products) model.AppStoreProductData.Add(product.ProductIdentifier!, product);
    }

    /// <summary>Has no effect: scroll positions are kept for the whole run.</summary>
    public void ResetAllShopScrollIndexes()
    {
    }

    /// <summary>Sets the index, or steps the stored one when <paramref name="setIndex"/> is -1.</summary>
    public void UpdateShopSectionScrollIndex(ShopId shopId, bool isIncrement, int setIndex)
    {
        var indices = model.ShopToCurrentSectionScrollIndex;
        indices[shopId] = setIndex == -1 ? indices[shopId] + (isIncrement ? 1 : -1) : setIndex;
    }

    public void SetExchangeRate(ResourceRef<ItemResource> currency, ResourceRef<ItemResource> forCurrency, float rate) =>
        model.ExchangeRates[(currency, forCurrency)] = rate;

    private static void Append<TKey, TValue>(Dictionary<TKey, List<TValue>> lists, TKey key, TValue value)
        where TKey : notnull
    {
        if (lists.TryGetValue(key, out var list)) list.Add(value);
        else lists.Add(key, [value]);
    }
}
