namespace Korvex.LocalServices.Shop;

/// <summary>
/// The prices at which currencies may be exchanged directly. A player who is a few coins short must not pay more than in the shop, so an
/// exchange costs as much as the dearest offer of that currency alone, or one to one if that is less.
/// </summary>
internal sealed class ExchangeRates(ShopFile catalogue)
{
    private readonly ILookup<(Guid Bought, Guid Sold), (long Price, long Amount)> _offers = catalogue.Shops
        .SelectMany(shop => shop.Sections).SelectMany(section => section.Offers).Where(offer => offer is { Price: not null, Goods.Count: 1 })
        .ToLookup(
            offer => (offer.Goods[0].ResourceRef.Guid, offer.Price!.ResourceRef.Guid),
            offer => ((long)offer.Price!.Quantity, (long)offer.Goods[0].Quantity));

    /// <summary>One to one is always accepted: a client without the catalogue knows no other rate.</summary>
    public bool Allows(Guid bought, long amount, Guid sold, long price)
    {
        if (price >= amount) return price == amount;
        var offers = _offers[(bought, sold)];
        return offers.Any() && offers.All(offer => price * offer.Amount >= amount * offer.Price);
    }
}
