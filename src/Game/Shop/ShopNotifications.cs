using Korvex.Vantor.Global.Shops.Data;

namespace Korvex.Vantor.Global.Shops.Notifications;

/// <summary>An offer was bought and the inventory is up to date. Published on the application bus.</summary>
public readonly record struct ShopPurchaseSuccessNotification(ProductId ProductId) : INotification;

/// <summary>The store or the backend refused a purchase. Published on the application bus.</summary>
public readonly record struct ShopPurchaseFailureNotification(ProductId ProductId) : INotification;
