/*
 * Tests how the store front end waits for its platform wrapper and when it refuses billing. The
 * wrapper's callbacks are called by hand, or not at all, and the test host's clock drives the
 * timeouts. The billing test uses a local store plugin and a generated key instead.
 */
using Korvex.Engine;
using Korvex.Vantor.Global.Shops.Services.Stores;
using Korvex.Vantor.Global.Shops.Services.Stores.IapStoreWrappers;

namespace Korvex.Vantor.Tests.Shop;

public sealed class IapStoreTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_query_times_out_after_ten_seconds_but_a_purchase_waits_for_its_answer()
    {
        var wrapper = new AppleStoreWrapper();
        var store = new IapStore(wrapper);
        Assert.True(store.CheckBillingSupportAsync().IsCompletedSuccessfully);

        // The purchase starts before the query and stays open throughout, so the query's timeout
        // must not end it.
        var purchase = store.PurchaseProductAsync("a");
        var query = _host.Await(store.RequestProductDataAsync(["a"]));

        Assert.Equal(new StoreResult(Success: false, "QueryInventory took too long"), query);
        Assert.InRange(Time.ExactSeconds, 10, 10.5);
        // The callback is cleared on timeout, so a late answer finds nothing to call.
        Assert.Null(wrapper.QueryInventoryCallback);
        // The requested ids count as store products even though the query failed.
        Assert.True(store.IsStoreProduct("a"));

        // 100 frames of 0.3 s are 30 s, three times the limit for queries.
        _host.Run(frames: 100, seconds: 0.3f);
        wrapper.PurchaseCallback!(new StoreResult(Success: true));
        Assert.True(_host.Await(purchase).Success);
    }

    /// <summary>
    /// Each row has one fault: no address, a bad key with an https address, or plain http to
    /// another machine with a good key.
    /// </summary>
    [Theory]
    [InlineData(null, true, "No store is configured")]
    [InlineData("https://store.invalid/", false, "The store key is not an RSA public key")]
    [InlineData("http://store.invalid/", true, "The store's address must be https, or http on this machine")]
    public void Billing_needs_a_safe_address_and_a_valid_key(string? address, bool hasKey, string error)
    {
        using var rsa = global::System.Security.Cryptography.RSA.Create(1024);
        using var plugin = new TestStorePlugin(address, "secret", static _ => Task.FromResult(true));
        // "AAAA" is valid Base64, so decoding succeeds and the key itself is what gets rejected.
        var key = hasKey ? Convert.ToBase64String(rsa.ExportSubjectPublicKeyInfo()) : "AAAA";

        var result = _host.Await(new IapStore(new GoogleStoreWrapper(key, plugin)).CheckBillingSupportAsync());

        Assert.Equal(new StoreResult(Success: false, error), result);
    }
}
