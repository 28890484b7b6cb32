/*
 * Loads the shop catalogue from the backend and carries out purchases and currency exchanges.
 * TryProcessShopDataAsync must run first: it fills the catalogue through the writer, asks the
 * store for product details and then finishes purchases left open earlier. A purchase paid in game
 * currency goes directly to Deliver, while a store purchase is paid, delivered and then confirmed
 * with the store. Confirmation comes last, so a paid order that was not delivered stays open and
 * can be tried again. Outcomes reach the screens as notifications.
 */
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.Shops.Notifications;
using Korvex.Vantor.Global.Shops.Services.Stores;
using Korvex.Vantor.Utilities.Serialization;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Shop;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Shop.DTOs;
using Nimbral.Common.Shop.PricePoints;
using Nimbral.Common.Shop.Requests;
using Vantor.Common.Exceptions;

namespace Korvex.Vantor.Global.Shops.Services;

/// <inheritdoc/>
public sealed class ShopService(ShopDataWriter writer, IStoreStrategy store, IShopApiAsync api, IInventoryService inventory) : IShopService
{
    private static readonly ILogger _logger = LoggerProvider.Get<ShopService>();

    private readonly ShopDataReader _reader = DataReaders.Cache.Require<ShopDataReader>();

    private readonly Action<ShopPurchaseSuccessNotification> _publishSuccess =
        NotificationBuses.Application.GetPublishDataAction<ShopPurchaseSuccessNotification>();

    private readonly Action<ShopPurchaseFailureNotification> _publishFailure =
        NotificationBuses.Application.GetPublishDataAction<ShopPurchaseFailureNotification>();

    /// <summary>
    /// Matches open store purchases to offers at start-up. If several offers share a store id, the
    /// first one in the catalogue is kept.
    /// </summary>
    private readonly Dictionary<string, ProductData> _productByStoreId = [];

    /// <summary>
    /// The highest rate seen so far for each pair of currencies, needed only while the catalogue is
    /// loaded.
    /// </summary>
    private readonly Dictionary<(ResourceRef<ItemResource> Bought, ResourceRef<ItemResource> Sold), float> _dearestOffers = [];

    /// <summary>Store ids of open purchases whose delivery got no response, and so may have succeeded.</summary>
    private readonly HashSet<string> _unansweredPurchases = [];

    /// <summary>
    /// Covers store purchases only; offers for game currency may be bought meanwhile.
    /// </summary>
    private bool _isStoreBusy;

    private enum Delivery
    {
        Delivered,
        ReceiptAlreadyUsed,
        Failed,

        /// <summary>The backend may or may not have delivered.</summary>
        Unanswered,
    }

    public async Task<bool> TryProcessShopDataAsync()
    {
        // Asked before the catalogue is built, because AddShop leaves out real-money offers when
        // billing is unavailable.
        var billing = await store.CheckBillingSupportAsync();
        if ((await api.GetAllShops()).Shops is not { } shops)
        {
            _logger.Warn("No shop data received from backend");
            return true;
        }

        var storeProductIds = new List<string>();
        foreach (var shop in shops) AddShop(shop, billing.Success, storeProductIds);
        // The shops are already added at this point, so offers for game currency can be bought
        // even though the result is false.
        if (!billing.Success)
        {
            _logger.Error(billing.Error ?? "");
            return false;
        }

        var details = await store.RequestProductDataAsync(storeProductIds);
        SetupAppStoreProductData(details.StoreKitProducts);
        if (!details.Success) _logger.Error(SerializationUtils.SerializeToLogText(details.Error));
        // Runs after the catalogue is filled, since each purchase is looked up by store id and
        // delivered with its offer's backend ids.
        foreach (var purchase in details.Purchases ?? []) await FinishOpenPurchase(purchase);
        return details.Success;
    }

    public async Task PurchaseProductAsync(ProductId productId)
    {
        var product = _reader.GetProduct(productId);
        var isBought = store.IsStoreProduct(product.StoreId)
            ? await PurchaseFromStore(product)
            : await Deliver(product, receipt: null) == Delivery.Delivered;
        // Failures are published only here, so an open purchase that can't be finished at start-up
        // sends no failure notification. Success is published where the delivery is established.
        if (!isBought) _publishFailure(new ShopPurchaseFailureNotification(productId));
    }

    // One request: with two, the player would lose the price whenever the second failed.
    public Task ExchangeAsync(int amountToBuy, ResourceRef<ItemResource> buyCurrency, ResourceRef<ItemResource> sellCurrency) =>
        inventory.ApplyQuantityChangesAsync(
            new ResourceQuantity { ResourceRef = sellCurrency, Quantity = -_reader.GetCurrencyNeededForExchange(amountToBuy, buyCurrency, sellCurrency) },
            new ResourceQuantity { ResourceRef = buyCurrency, Quantity = amountToBuy });

    public void SetupAppStoreProductData(List<AppStoreProductData>? products)
    {
        if (products is not null) writer.SetupStoreKitProducts(products);
    }

    /// <summary>
    /// Null marks an unknown kind of debit, and the offer is dropped. An empty bundle gives an
    /// empty list instead: that offer enters the catalogue, but the scroll view leaves it out.
    /// </summary>
    private static List<ProductCommodityData>? CommoditiesOf(DebitDTO? debit) => debit switch
    {
        BundleDebitDTO bundle => [.. (bundle.Commodities ?? []).Select(ToCommodity)],
        CommodityDebitDTO commodity => [ToCommodity(commodity)],
        _ => null,
    };

    private static ProductCommodityData ToCommodity(CommodityDebitDTO commodity) =>
        new(commodity.CommodityId!, commodity.Amount, commodity.Order, commodity.Metadata);

    /// <summary>One at a time, until it is confirmed: the store remembers only the last purchase.</summary>
    private async Task<bool> PurchaseFromStore(ProductData product)
    {
        // Nothing is awaited between this check and setting the flag, so a second call on the same
        // thread can't slip in between. The refused call returns false and is reported as a failed
        // purchase.
        if (_isStoreBusy)
        {
            _logger.Warn("Purchase of {0} refused: another store purchase is in progress", product.StoreId);
            return false;
        }

        _isStoreBusy = true;
        try
        {
            var delivery = await PayAndDeliver(product);

            // The store offered an earlier order that was delivered but never consumed. Now that it is, the player can buy.
            if (delivery == Delivery.ReceiptAlreadyUsed) delivery = await PayAndDeliver(product);
            // The payment is repeated once at most; a second used receipt counts as a failure.
            return delivery == Delivery.Delivered;
        }
        finally
        {
            // Also reached when the store call throws; otherwise every later store purchase would
            // be refused.
            _isStoreBusy = false;
        }
    }

    private async Task<Delivery> PayAndDeliver(ProductData product)
    {
        var payment = await store.PurchaseProductAsync(product.StoreId);
        if (!payment.Success)
        {
            if (payment.IsCancelled) _logger.Info("The purchase of {0} was cancelled", product.StoreId);
            else _logger.Error("The purchase product async was a failure: {0}", payment.Error);
            // A cancelled payment ends as a failure too, so that the tile is told the purchase is
            // over.
            return Delivery.Failed;
        }

        var receipt = payment.Purchases?.FirstOrDefault()?.Receipt;
        var delivery = await Deliver(product, receipt);
        if (delivery == Delivery.Unanswered)
        {
            // Safe to repeat: a receipt is honoured once.
            _unansweredPurchases.Add(product.StoreId);
            delivery = await Deliver(product, receipt);
        }

        // Left unconfirmed, the order stays open at the store and FinishOpenPurchase can deliver
        // it at a later start. The store id also stays in the set if the backend gave no answer.
        if (delivery is Delivery.Failed or Delivery.Unanswered) return delivery;

        store.ConfirmLastPurchase();
        // Removed whatever the outcome, so that an old entry can't turn a later used receipt into
        // a success.
        var wasUnanswered = _unansweredPurchases.Remove(product.StoreId);
        // If the first request times out and the repeat reports a used receipt, the first one did
        // deliver, and the code goes on to report success. Without a timeout, a used receipt
        // belongs to an earlier order and is returned, which makes PurchaseFromStore pay again.
        if (delivery == Delivery.Delivered || !wasUnanswered) return delivery;

        // The response that carried the goods was lost.
        TaskRunner.Start(inventory.RefreshAsync());
        // Deliver publishes success only when it gets the response itself, so this outcome has to
        // be announced here.
        _publishSuccess(new ShopPurchaseSuccessNotification(product.Id));
        return Delivery.Delivered;
    }

    /// <summary>A used receipt is consumed too, or its product could never be bought again. Any other failure waits for the next start.</summary>
    private async Task FinishOpenPurchase(StorePurchase purchase)
    {
        // Without an offer there are no backend ids to send, so the purchase is left unconfirmed.
        if (!_productByStoreId.TryGetValue(purchase.ProductIdentifier, out var product))
            _logger.Warn("The open purchase of {0} matches no offer", purchase.ProductIdentifier);
        else if (await Deliver(product, purchase.Receipt) is Delivery.Delivered or Delivery.ReceiptAlreadyUsed)
            store.ConfirmPurchase(purchase.ProductIdentifier);
    }

    private async Task<Delivery> Deliver(ProductData product, StoreReceipt? receipt)
    {
        // The ids in the catalogue are numbered by the client, so they are translated to the
        // backend's own ids.
        var request = new PurchaseRequest
        {
            ShopId = _reader.GetShop(product.Id).BackendShopId,
            SectionId = _reader.GetSection(product.Id).BackendSectionId,
            OfferId = product.BackendOfferId,
            Receipt = receipt,
        };
        try
        {
            // The inventory is updated before success is published, so listeners already read the
            // new amounts.
            inventory.UpdateInventoryFromDto((await api.Purchase(request)).InventoryUpdateDTO);
            _publishSuccess(new ShopPurchaseSuccessNotification(product.Id));
            return Delivery.Delivered;
        }
        catch (Exception exception)
        {
            _logger.Error(
                "Failed purchase | shop id: {0} - section id: {1} - offer id: {2} - Refs: {3} | {4}",
                request.ShopId, request.SectionId, request.OfferId, "", exception.Message);
            // A timeout says nothing about what the backend did, so it is kept apart from a
            // refusal. An exception of another type has no error code and ends as Failed.
            if (exception is Error { IsTimeout: true }) return Delivery.Unanswered;
            var isUsed = (exception as Error)?.ExceptionDTO?.Code == KnownErrors.Shop.ReceiptAlreadyUsed.ErrorCode;
            return isUsed ? Delivery.ReceiptAlreadyUsed : Delivery.Failed;
        }
    }

    private void AddShop(ShopDTO shop, bool hasBilling, List<string> storeProductIds)
    {
        // The order matters: AddProduct looks up both the shop and the section, so they must be in
        // the catalogue before their offers.
        var shopId = writer.CommitAndGetNextShopId();
        writer.AddShop(new ShopData(shopId, shop.ShopId));
        foreach (var section in shop.Sections ?? [])
        {
            var sectionId = writer.CommitAndGetNextSectionId();
            writer.AddSection(shopId, new SectionData(sectionId, section.SectionId));
            foreach (var offer in section.Offers ?? [])
            {
                // Skipped before ToProduct, so the offer takes no product id and its store id
                // isn't requested.
                if (!hasBilling && offer.PricePoint is InAppPurchasePricePoint) continue;
                if (ToProduct(offer, storeProductIds) is not { } product) continue;
                writer.AddProduct(shopId, sectionId, product);
                SetExchangeRate(product);
                if (product.ProductPriceData.IsInAppPurchase) _productByStoreId.TryAdd(product.StoreId, product);
            }
        }
    }

    /// <summary>
    /// A direct exchange costs as much as the dearest offer of that currency alone, or one to one if that is less. The backend accepts
    /// nothing cheaper.
    /// </summary>
    private void SetExchangeRate(ProductData product)
    {
        // Only an offer of exactly one commodity for game currency gives a clear rate. The
        // positive amount also rules out a division by zero below.
        if (product.ProductPriceData.IsInAppPurchase || product.Commodities is not [{ Amount: > 0 } bought]) return;
        var pair = (Bought: bought.CurrencyResource, Sold: product.ProductPriceData.ItemResource);
        // An offer of 100 for 50 gives 0.5, one of 10 for 8 gives 0.8, and one of 10 for 30 gives
        // 3, which is capped at 1. With the first two offers 0.8 is stored, so buying 7 costs 5.6,
        // rounded up to 6.
        var rate = MathF.Min(1, product.ProductPriceData.Amount / (float)bought.Amount);
        if (!_dearestOffers.TryGetValue(pair, out var dearest) || rate > dearest)
        {
            _dearestOffers[pair] = rate;
            writer.SetExchangeRate(pair.Bought, pair.Sold, rate);
        }
    }

    /// <summary>Null for an offer that is invalid; it consumes no product id.</summary>
    private ProductData? ToProduct(ShopOfferDTO offer, List<string> storeProductIds)
    {
        string storeId;
        ProductPriceData price;
        // The patterns also require an id, so a known kind of price without one falls through to
        // the default and is skipped.
        switch (offer.PricePoint)
        {
            case InAppPurchasePricePoint { PlatformPriceId: { } sku }:
                storeId = sku;
                price = new ProductPriceData(sku);
                storeProductIds.Add(sku);
                break;
            case InGamePurchasePricePoint { CommodityId: { } currency } inGame:
                storeId = currency;
                price = new ProductPriceData(ResourceRef<ItemResource>.Of(currency), inGame.Amount);
                break;
            default:
                _logger.Error("ShopOfferDTO.PricePoint type unknown, skip it");
                return null;
        }

        // The product id is taken last, once price and goods are both valid.
        if (CommoditiesOf(offer.Debit) is { } commodities)
            return new ProductData(writer.CommitAndGetNextProductId(), storeId, offer.OfferId, commodities, price, StartPurchase);
        _logger.Error("ShopOfferDTO.DebitDTO type unknown, skip it");
        return null;
    }

    /// <summary>
    /// The callback can't be awaited, so the purchase runs on its own and the caller learns the
    /// outcome from the notifications.
    /// </summary>
    private void StartPurchase(ProductId productId) => TaskRunner.Start(PurchaseProductAsync(productId));
}
