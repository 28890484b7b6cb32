namespace Korvex.Vantor.Global.Shops.Services.Stores;

/// <summary>The store of platforms without billing: it has no products and every operation succeeds.</summary>
public sealed class NullStore : IStoreStrategy
{
    private static readonly Task<StoreResult> _success = Task.FromResult(new StoreResult(Success: true));

    public bool IsStoreProduct(string id) => false;

    public Task<StoreResult> CheckBillingSupportAsync() => _success;

    public Task<StoreResult> RequestProductDataAsync(List<string> ids) => _success;

    public Task<StoreResult> PurchaseProductAsync(string id) => _success;

    public void ConfirmLastPurchase()
    {
    }

    public void ConfirmPurchase(string id)
    {
    }
}
