using System.Security.Cryptography;
using System.Text;
using Korvex.LocalServices.Http;
using Nimbral.Common.Exceptions;
using Vantor.Common.Store;

namespace Korvex.LocalServices.Shop;

/// <summary>
/// A stand-in for a platform's store: it charges nothing and issues signed receipts. Like a real store it has its own accounts and
/// no access to the game's players or inventories.
/// </summary>
internal sealed class TestStoreRoutes(StoreProductsResponse catalogue, StoreKey key) : IRoutes
{
    public const string Folder = "store/";

    public IEnumerable<Route> Routes =>
    [
        new("GET", Folder + StoreRoutes.Products, _ => catalogue) { AllowAnonymous = true },
        new("GET", Folder + StoreRoutes.Purchases, List) { AllowAnonymous = true },
        new("POST", Folder + StoreRoutes.Purchases, Buy) { AllowAnonymous = true, Writes = true },
        new("DELETE", Folder + StoreRoutes.Purchase, Consume) { AllowAnonymous = true, Writes = true },
    ];

    private static object? Consume(Call call) =>
        call.Database.Execute("DELETE FROM store_orders WHERE account = $1 AND id = $2", AccountOf(call), call.Values["orderId"]) > 0
            ? null
            : throw KnownErrors.General.NotFound;

    /// <summary>The account token is the buyer's only credential, so only its hash is stored.</summary>
    private static byte[] AccountOf(Call call) => call.StoreAccount is { Length: > 0 } token
        ? SHA256.HashData(Encoding.UTF8.GetBytes(token))
        : throw KnownErrors.General.Unauthorized("The store account is missing");

    private StorePurchasesResponse List(Call call) => new()
    {
        Purchases = call.Database.Query(
            "SELECT id, product FROM store_orders WHERE account = $1 ORDER BY rowid",
            row => PurchaseOf(row.GetString(0), row.GetString(1)), AccountOf(call)),
    };

    private StorePurchaseDto Buy(Call call)
    {
        var account = AccountOf(call);
        var productId = call.Body<StorePurchaseRequest>().ProductId;
        if (productId is null || catalogue.Products?.Exists(product => product.ProductId == productId) != true) throw KnownErrors.General.NotFound;

        var orderId = Guid.NewGuid().ToString();
        return call.Database.Execute("INSERT OR IGNORE INTO store_orders (id, account, product) VALUES ($1, $2, $3)", orderId, account, productId) > 0
            ? PurchaseOf(orderId, productId)
            : throw new NimbralException(1, 409, "The product is already owned");
    }

    private StorePurchaseDto PurchaseOf(string orderId, string productId) =>
        new() { OrderId = orderId, ProductId = productId, Receipt = key.Sign(orderId, productId) };
}
