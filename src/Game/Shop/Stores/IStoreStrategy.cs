using Nimbral.Common.Shop.Requests;

namespace Korvex.Vantor.Global.Shops.Services.Stores;

/// <summary>The platform's store, which takes real-money payments for the shop service.</summary>
public interface IStoreStrategy
{
    bool IsStoreProduct(string id);

    Task<StoreResult> CheckBillingSupportAsync();

    Task<StoreResult> RequestProductDataAsync(List<string> ids);

    Task<StoreResult> PurchaseProductAsync(string id);

    /// <summary>Consumes the last purchase, so that the product can be bought again.</summary>
    void ConfirmLastPurchase();

    /// <summary>Consumes an open purchase that the product query reported.</summary>
    void ConfirmPurchase(string id);
}

/// <summary>The outcome of a store operation; the default value is a failure.</summary>
/// <param name="Purchases">After a purchase, that one; after a product query, all that are not yet consumed.</param>
public readonly record struct StoreResult(
    bool Success, string? Error = null, List<AppStoreProductData>? StoreKitProducts = null, List<StorePurchase>? Purchases = null)
{
    /// <summary>The failure is the player's own choice, not an error.</summary>
    public bool IsCancelled { get; init; }
}

/// <summary>A paid product and the receipt that proves it to the backend.</summary>
public sealed record StorePurchase(string ProductIdentifier, StoreReceipt Receipt);

/// <summary>Name, price and currency of a paid offer as the platform's store reports them.</summary>
public readonly record struct AppStoreProductData(
    string? ProductIdentifier, string? Title, string? Description, string? Price, string? CurrencySymbol, string? CurrencyCode, string? FormattedPrice);
