namespace Korvex.Vantor.Global.Shops.Services.Stores.IapStoreWrappers;

/// <summary>Base of the adapters over a platform's billing. Each operation has one callback, so one of each can run at a time.</summary>
public abstract class IapStoreWrapper
{
    public Action<StoreResult>? BillingSupportedCallback { get; private set; }

    public Action<StoreResult>? QueryInventoryCallback { get; private set; }

    public Action<StoreResult>? PurchaseCallback { get; private set; }

    /// <summary>The product of the purchase that was started last, until it is confirmed.</summary>
    public string? LastPurchase { get; protected set; }

    public abstract void CheckBillingSupport();

    public virtual void SubscribeCheckBillingSupportEvent(Action<StoreResult> callback) => BillingSupportedCallback = callback;

    public virtual void UnsubscribeCheckBillingSupportEvent() => BillingSupportedCallback = null;

    public abstract void QueryInventory(string[] ids);

    public virtual void SubscribeQueryInventoryEvent(Action<StoreResult> callback) => QueryInventoryCallback = callback;

    public virtual void UnsubscribeQueryInventoryEvent() => QueryInventoryCallback = null;

    public abstract void PurchaseProduct(string id);

    public virtual void SubscribePurchaseEvent(Action<StoreResult> callback) => PurchaseCallback = callback;

    public virtual void UnsubscribePurchaseEvent() => PurchaseCallback = null;

    public abstract void ConfirmLastPurchase();

    /// <summary>Consumes an open purchase that the product query reported.</summary>
    public abstract void ConfirmPurchase(string id);
}
