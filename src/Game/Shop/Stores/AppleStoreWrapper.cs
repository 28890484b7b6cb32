namespace Korvex.Vantor.Global.Shops.Services.Stores.IapStoreWrappers;

/// <summary>
/// A no-op wrapper for the iPhone store. It has no billing behind it and answers neither queries nor purchases.
/// </summary>
public sealed class AppleStoreWrapper : IapStoreWrapper
{
    private static readonly ILogger _logger = LoggerProvider.Get<AppleStoreWrapper>();

    public AppleStoreWrapper() => _logger.Error("Reached the apple store connect constructor");

    public override void CheckBillingSupport() => BillingSupportedCallback?.Invoke(new StoreResult(Success: true));

    public override void QueryInventory(string[] ids)
    {
    }

    public override void SubscribeQueryInventoryEvent(Action<StoreResult> callback)
    {
        _logger.Error("Subscribing to query events");
        base.SubscribeQueryInventoryEvent(callback);
    }

    public override void UnsubscribeQueryInventoryEvent()
    {
        _logger.Error("Un-subscribing from query events");
        base.UnsubscribeQueryInventoryEvent();
    }

    public override void PurchaseProduct(string id)
    {
    }

    public override void ConfirmLastPurchase() => LastPurchase = null;

    public override void ConfirmPurchase(string id)
    {
    }
}
