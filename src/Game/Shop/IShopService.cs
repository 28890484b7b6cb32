using Korvex.Vantor.Global.Shops.Data;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.Shops.Services;

/// <summary>Builds the shop catalogue, buys its offers and exchanges currencies.</summary>
public interface IShopService : IService
{
    /// <summary>Builds the catalogue. False when the store has no billing or gave no product details.</summary>
    Task<bool> TryProcessShopDataAsync();

    /// <summary>The outcome is published as a success or a failure notification.</summary>
    Task PurchaseProductAsync(ProductId productId);

    /// <summary>Callers check the balance first; a refusal by the backend fails the task and changes nothing.</summary>
    Task ExchangeAsync(int amountToBuy, ResourceRef<ItemResource> buyCurrency, ResourceRef<ItemResource> sellCurrency);
}
