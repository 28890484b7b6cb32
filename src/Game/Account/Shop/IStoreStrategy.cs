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
}

/// <summary>The outcome of a store operation; the default value is a failure.</summary>
public readonly record struct StoreResult(bool Success, string? Error = null, List<AppStoreProductData>? StoreKitProducts = null);

/// <summary>The store's details of one of its products.</summary>
public readonly record struct AppStoreProductData(
    string? ProductIdentifier, string? Title, string? Description, string? Price, string? CurrencySymbol, string? CurrencyCode, string? FormattedPrice);
