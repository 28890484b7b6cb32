/*
 * Turns the backend's shops into products and carries out purchases. TryProcessShopDataAsync must
 * come first: it fills the shop data through the writer, and PurchaseProductAsync later finds
 * shop, section and product there through the reader. A real-money purchase passes the store and
 * then the backend; an in-game one needs only the backend. The outcome of a purchase is published
 * on the application's bus, not returned.
 */
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.Shops.Notifications;
using Korvex.Vantor.Global.Shops.Services.Stores;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;
using Nimbral.ClientAPI.Shop;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Shop.DTOs;
using Nimbral.Common.Shop.PricePoints;
using Nimbral.Common.Shop.Requests;

namespace Korvex.Vantor.Global.Shops.Services;

/// <inheritdoc/>
public sealed class ShopService(ShopDataWriter writer, IStoreStrategy store, IShopApiAsync api, IInventoryService inventory) : IShopService
{
    private static readonly ILogger _logger = LoggerProvider.Get<ShopService>();

    /// <summary>
    /// Fetched on construction, so the reader must be in the cache before this service is created.
    /// </summary>
    private readonly ShopDataReader _reader = DataReaders.Cache.Require<ShopDataReader>();

    private readonly Action<ShopPurchaseSuccessNotification> _publishSuccess =
        NotificationBuses.Application.GetPublishDataAction<ShopPurchaseSuccessNotification>();

    private readonly Action<ShopPurchaseFailureNotification> _publishFailure =
        NotificationBuses.Application.GetPublishDataAction<ShopPurchaseFailureNotification>();

    /// <summary>
    /// False means that billing or the store's product details failed. The shops have been added by
    /// then, so offers for in-game currency are there even after false.
    /// </summary>
    public async Task<bool> TryProcessShopDataAsync()
    {
        var billing = await store.CheckBillingSupportAsync();
        // No shop data counts as success, whatever the billing check said, since there is nothing
        // to ask the store about.
        if ((await api.GetAllShops()).Shops is not { } shops)
        {
            _logger.Warn("No shop data received from backend");
            return true;
        }

        var storeProductIds = new List<string>();
        // Runs before the billing result is judged, because offers for in-game currency do not
        // depend on the store. It also collects the ids for the request below.
        foreach (var shop in shops) AddShop(shop, billing.Success, storeProductIds);
        if (!billing.Success)
        {
            _logger.Error(billing.Error ?? "");
            return false;
        }

        var details = await store.RequestProductDataAsync(storeProductIds);
        // Comes before the success check, so details that arrive along with a failure are still
        // used.
        SetupAppStoreProductData(details.StoreKitProducts);
        if (!details.Success) _logger.Error(Newtonsoft.Json.JsonConvert.SerializeObject(details.Error));
        return details.Success;
    }

    public async Task PurchaseProductAsync(ProductId productId)
    {
        var product = _reader.GetProduct(productId);
        var isStoreProduct = store.IsStoreProduct(product.StoreId);
        // For an in-game product the && stops before the store is asked. When the store refuses,
        // the method ends here and the backend hears nothing of the purchase.
        if (isStoreProduct && await store.PurchaseProductAsync(product.StoreId) is { Success: false } refusal)
        {
            _logger.Error("The purchase product async was a failure: {0}", refusal.Error);
            _publishFailure(new ShopPurchaseFailureNotification(productId));
            return;
        }

        // The backend knows only its own ids, so the local ProductId is translated back into the
        // three that were stored with the shop, section and product.
        var request = new PurchaseRequest
        {
            ShopId = _reader.GetShop(productId).BackendShopId,
            SectionId = _reader.GetSection(productId).BackendSectionId,
            OfferId = product.BackendOfferId,
        };
        // A failing request becomes a failure notification, because StartPurchase hands the task
        // on and has no result to look at.
        try
        {
            inventory.UpdateInventoryFromDto((await api.Purchase(request)).InventoryUpdateDTO);
            _publishSuccess(new ShopPurchaseSuccessNotification(productId));
            // Consumed only after the backend has answered and the inventory is updated. If the
            // request throws, the store purchase stays unconfirmed.
            if (isStoreProduct) store.ConfirmLastPurchase();
        }
        catch (Exception exception)
        {
            _logger.Error(
                "Failed purchase | shop id: {0} - section id: {1} - offer id: {2} - Refs: {3} | {4}",
                request.ShopId, request.SectionId, request.OfferId, "", exception.Message);
            _publishFailure(new ShopPurchaseFailureNotification(productId));
        }
    }

    // One request: with two, the player would lose the price whenever the second failed.
    public Task ExchangeAsync(int amountToBuy, ResourceRef<ItemResource> buyCurrency, ResourceRef<ItemResource> sellCurrency) =>
        inventory.ApplyQuantityChangesAsync(
            new ResourceQuantity { ResourceRef = sellCurrency, Quantity = -_reader.GetCurrencyNeededForExchange(amountToBuy, buyCurrency, sellCurrency) },
            new ResourceQuantity { ResourceRef = buyCurrency, Quantity = amountToBuy });

    /// <summary>
    /// Null, as from a failed request, leaves the stored products as they are.
    /// </summary>
    public void SetupAppStoreProductData(List<AppStoreProductData>? products)
    {
        if (products is not null) writer.SetupStoreKitProducts(products);
    }

    public void Dispose()
    {
    }

    /// <summary>
    /// Null stands for an unknown kind of debit and makes ToProduct drop the offer. A bundle
    /// without commodities gives an empty list instead, and its offer is kept.
    /// </summary>
    private static List<ProductCommodityData>? CommoditiesOf(DebitDTO? debit) => debit switch
    {
        BundleDebitDTO bundle => [.. (bundle.Commodities ?? []).Select(ToCommodity)],
        CommodityDebitDTO commodity => [ToCommodity(commodity)],
        _ => null,
    };

    private static ProductCommodityData ToCommodity(CommodityDebitDTO commodity) =>
        new(commodity.CommodityId!, commodity.Amount, commodity.Order, commodity.Metadata);

    private void AddShop(ShopDTO shop, bool hasBilling, List<string> storeProductIds)
    {
        // Local ids identify shops and sections within the client; the backend's id is stored
        // beside each for the purchase request.
        var shopId = writer.CommitAndGetNextShopId();
        writer.AddShop(new ShopData(shopId, shop.ShopId));
        foreach (var section in shop.Sections ?? [])
        {
            var sectionId = writer.CommitAndGetNextSectionId();
            writer.AddSection(shopId, new SectionData(sectionId, section.SectionId));
            foreach (var offer in section.Offers ?? [])
            {
                // Skipped before ToProduct, so without billing these offers add no store id and
                // cause no error line.
                if (!hasBilling && offer.PricePoint is InAppPurchasePricePoint) continue;
                if (ToProduct(offer, storeProductIds) is { } product) writer.AddProduct(shopId, sectionId, product);
            }
        }
    }

    /// <summary>Null for an offer that cannot be understood; it uses up no product id.</summary>
    private ProductData? ToProduct(ShopOfferDTO offer, List<string> storeProductIds)
    {
        string storeId;
        ProductPriceData price;
        switch (offer.PricePoint)
        {
            // The pattern also demands an id: a real-money price point whose PlatformPriceId is
            // null falls through to the default case and is skipped.
            case InAppPurchasePricePoint { PlatformPriceId: { } sku }:
                storeId = sku;
                price = new ProductPriceData(sku);
                storeProductIds.Add(sku);
                break;
            case InGamePurchasePricePoint { CommodityId: { } currency } inGame:
                // Here the store id is the currency's id. PurchaseProductAsync later passes it to
                // IsStoreProduct to tell the two kinds of product apart.
                storeId = currency;
                price = new ProductPriceData(ResourceRef<ItemResource>.Of(currency), inGame.Amount);
                break;
            default:
                _logger.Error("ShopOfferDTO.PricePoint type unknown, skip it");
                return null;
        }

        // The product id is taken only after price and debit have been understood. Of three offers
        // with a bad one in the middle, two ids are used.
        if (CommoditiesOf(offer.Debit) is { } commodities)
            return new ProductData(writer.CommitAndGetNextProductId(), storeId, offer.OfferId, commodities, price, StartPurchase);
        _logger.Error("ShopOfferDTO.DebitDTO type unknown, skip it");
        return null;
    }

    /// <summary>
    /// Each product carries this as its purchase action. It returns without waiting for the
    /// purchase, whose result comes as a notification.
    /// </summary>
    private void StartPurchase(ProductId productId) => TaskRunner.Start(PurchaseProductAsync(productId));
}
