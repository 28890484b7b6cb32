using Korvex.Vantor.Global.Shops.Services.Stores.IapStoreWrappers;

namespace Korvex.Vantor.Global.Shops.Services.Stores;

/// <summary>Turns the callbacks of a platform's billing wrapper into awaitable operations.</summary>
public sealed class IapStore(IapStoreWrapper wrapper) : IStoreStrategy
{
    public const int MILLISECONDS_PROGRESS_QUERY_DELAY = 200;
    public const double SECONDS_TIMEOUT = 10;

    private static readonly ILogger _logger = LoggerProvider.Get<ShopService>();

    private HashSet<string> _productIds = [];

    public bool IsStoreProduct(string id) => _productIds.Contains(id);

    public Task<StoreResult> CheckBillingSupportAsync() => WaitForAnswer(
        wrapper.SubscribeCheckBillingSupportEvent, wrapper.CheckBillingSupport, wrapper.UnsubscribeCheckBillingSupportEvent,
        "CheckBillingSupport took too long");

    public Task<StoreResult> RequestProductDataAsync(List<string> ids)
    {
        _productIds = [.. ids];
        return WaitForAnswer(
            wrapper.SubscribeQueryInventoryEvent, () => wrapper.QueryInventory([.. ids]), wrapper.UnsubscribeQueryInventoryEvent,
            "QueryInventory took too long");
    }

    /// <summary>Has no timeout: the player may take any time to decide.</summary>
    public Task<StoreResult> PurchaseProductAsync(string id) =>
        WaitForAnswer(wrapper.SubscribePurchaseEvent, () => wrapper.PurchaseProduct(id), wrapper.UnsubscribePurchaseEvent, timeoutText: null);

    public void ConfirmLastPurchase() => wrapper.ConfirmLastPurchase();

    public void ConfirmPurchase(string id) => wrapper.ConfirmPurchase(id);

    private static async Task<StoreResult> WaitForAnswer(Action<Action<StoreResult>> subscribe, Action start, Action unsubscribe, string? timeoutText)
    {
        var answer = new TaskCompletionSource<StoreResult>();
        subscribe(result => answer.TrySetResult(result));
        try
        {
            start();
            if (timeoutText is null) return await answer.Task;

            var startTime = Time.Provider.GetTimestamp();
            while (!answer.Task.IsCompleted)
            {
                if (Time.Provider.GetElapsedTime(startTime).TotalSeconds > SECONDS_TIMEOUT)
                {
                    _logger.Error(timeoutText);
                    return new StoreResult(Success: false, timeoutText);
                }

                // A response cancels the delay, or every start-up would wait for it.
                await Task.WhenAny(answer.Task, Task.Delay(TimeSpan.FromMilliseconds(MILLISECONDS_PROGRESS_QUERY_DELAY), Time.Provider));
            }

            return await answer.Task;
        }
        finally
        {
            unsubscribe();
        }
    }
}
