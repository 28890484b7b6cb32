using Vantor.Common.Store;

namespace Korvex.Vantor.Global.Shops.Services.Stores.IapStoreWrappers;

/// <summary>The billing wrapper of the Android device profile: translates the billing plugin's events into store results.</summary>
public sealed class GoogleStoreWrapper(string storeKey, TestStorePlugin plugin) : IapStoreWrapper
{
    private static readonly ILogger _logger = LoggerProvider.Get<GoogleStoreWrapper>();

    public override void CheckBillingSupport() => plugin.Initialize(storeKey);

    public override void SubscribeCheckBillingSupportEvent(Action<StoreResult> callback)
    {
        UnsubscribeCheckBillingSupportEvent();
        base.SubscribeCheckBillingSupportEvent(callback);
        plugin.BillingSupported += BillingSupportedHandler;
        plugin.BillingNotSupported += BillingNotSupportedHandler;
    }

    public override void UnsubscribeCheckBillingSupportEvent()
    {
        base.UnsubscribeCheckBillingSupportEvent();
        plugin.BillingSupported -= BillingSupportedHandler;
        plugin.BillingNotSupported -= BillingNotSupportedHandler;
    }

    public override void QueryInventory(string[] ids) => plugin.QueryInventory(ids);

    public override void SubscribeQueryInventoryEvent(Action<StoreResult> callback)
    {
        UnsubscribeQueryInventoryEvent();
        base.SubscribeQueryInventoryEvent(callback);
        plugin.QueryInventorySucceeded += QueryInventorySucceededHandler;
        plugin.QueryInventoryFailed += QueryInventoryFailedHandler;
    }

    public override void UnsubscribeQueryInventoryEvent()
    {
        base.UnsubscribeQueryInventoryEvent();
        plugin.QueryInventorySucceeded -= QueryInventorySucceededHandler;
        plugin.QueryInventoryFailed -= QueryInventoryFailedHandler;
    }

    public override void PurchaseProduct(string id)
    {
        LastPurchase = id;
        plugin.PurchaseProduct(id);
    }

    public override void SubscribePurchaseEvent(Action<StoreResult> callback)
    {
        UnsubscribePurchaseEvent();
        base.SubscribePurchaseEvent(callback);
        plugin.PurchaseSucceeded += PurchaseSucceededHandler;
        plugin.PurchaseFailed += PurchaseFailedHandler;
    }

    public override void UnsubscribePurchaseEvent()
    {
        base.UnsubscribePurchaseEvent();
        plugin.PurchaseSucceeded -= PurchaseSucceededHandler;
        plugin.PurchaseFailed -= PurchaseFailedHandler;
    }

    public override void ConfirmLastPurchase()
    {
        if (LastPurchase is not null) ConfirmPurchase(LastPurchase);
        LastPurchase = null;
    }

    public override void ConfirmPurchase(string id) => plugin.ConsumeProduct(id);

    private static AppStoreProductData ToProductData(StoreProductDto product) => new(
        product.ProductId, product.Title, product.Description, product.Price, product.CurrencySymbol, product.CurrencyCode,
        product.CurrencySymbol + product.Price);

    private static StorePurchase ToPurchase(StorePurchaseDto purchase) => new(purchase.ProductId!, purchase.Receipt!);

    private void BillingSupportedHandler() => BillingSupportedCallback?.Invoke(new StoreResult(Success: true));

    private void BillingNotSupportedHandler(string error)
    {
        _logger.Error("BillingNotSupportedHandler: {0}", error);
        BillingSupportedCallback?.Invoke(new StoreResult(Success: false, error));
    }

    private void QueryInventorySucceededHandler(List<StorePurchaseDto> purchases, List<StoreProductDto> products)
    {
        foreach (var product in products) _logger.Info("QueryInventorySucceededHandler: {0}: {1}", product.ProductId, product.Price);
        QueryInventoryCallback?.Invoke(
            new StoreResult(Success: true, StoreKitProducts: products.ConvertAll(ToProductData), Purchases: purchases.ConvertAll(ToPurchase)));
    }

    private void QueryInventoryFailedHandler(string error)
    {
        _logger.Error("QueryInventoryFailedHandler: {0}", error);
        QueryInventoryCallback?.Invoke(new StoreResult(Success: false, error));
    }

    private void PurchaseSucceededHandler(StorePurchaseDto purchase)
    {
        _logger.Info("PurchaseSucceededHandler: {0}", purchase.ProductId);
        PurchaseCallback?.Invoke(new StoreResult(Success: true, Purchases: [ToPurchase(purchase)]));
    }

    private void PurchaseFailedHandler(string message, int response)
    {
        var isCancelled = response == TestStorePlugin.Cancelled;
        if (!isCancelled) _logger.Error("PurchaseFailedHandler: {0} - {1}", response, message);
        PurchaseCallback?.Invoke(new StoreResult(Success: false, $"Message: {message} - Response: {response}") { IsCancelled = isCancelled });
    }
}
