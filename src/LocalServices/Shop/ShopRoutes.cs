using Korvex.LocalServices.Http;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Shop.DTOs;
using Nimbral.Common.Shop.PricePoints;
using Nimbral.Common.Shop.Requests;
using Nimbral.Common.Shop.Responses;
using Vantor.Common.Store;
using GameErrors = Vantor.Common.Exceptions.KnownErrors;
using Paths = Nimbral.Common.Routes.Shop;

namespace Korvex.LocalServices.Shop;

/// <summary>Lists the catalogue and sells its offers at the catalogue's prices.</summary>
internal sealed class ShopRoutes(ShopFile catalogue, string storeKey) : IRoutes
{
    private readonly GetShopsResponse _shops = new() { Shops = [.. catalogue.Shops.Select(ShopOf)] };

    public IEnumerable<Route> Routes =>
    [
        new("GET", Paths.GetAllShops, _ => _shops),
        new("POST", Paths.PurchaseOffer, Purchase) { Writes = true },
    ];

    private object Purchase(Call call)
    {
        var request = call.Body<PurchaseRequest>();
        var offer = catalogue.Shops.Find(shop => shop.ShopId == request.ShopId)
            ?.Sections.Find(section => section.SectionId == request.SectionId)
            ?.Offers.Find(offer => offer.OfferId == request.OfferId)
            ?? throw KnownErrors.Transaction.InvalidResource("There is no such offer");

        var change = call.ChangeInventory();
        if (offer.Price is { } price) change.Add(price.ResourceRef.Guid, -price.Quantity);
        else Redeem(call, request.Receipt, offer);
        change.Add(offer.Goods);
        return new PurchaseResponse { InventoryUpdateDTO = change.Save(call.Session.InventorySeen) };
    }

    /// <summary>Shares the transaction with the goods, so a receipt is never spent without them.</summary>
    private void Redeem(Call call, StoreReceipt? receipt, AuthoredOffer offer)
    {
        if (StoreSignature.Verify(storeKey, receipt) is not { } order || order.ProductId != offer.Product)
            throw KnownErrors.Transaction.InvalidResource("The receipt is missing or not valid");
        if (call.Database.Execute("INSERT OR IGNORE INTO used_receipts (order_id) VALUES ($1)", order.OrderId) == 0)
            throw GameErrors.Shop.ReceiptAlreadyUsed;
    }

    private static ShopDTO ShopOf(AuthoredShop shop, int order) => new()
    {
        ShopId = shop.ShopId,
        Order = order,
        Sections = [.. shop.Sections.Select(SectionOf)],
    };

    private static ShopSectionDTO SectionOf(AuthoredSection section, int order) => new()
    {
        SectionId = section.SectionId,
        Order = order,
        Offers = [.. section.Offers.Select(OfferOf)],
    };

    private static ShopOfferDTO OfferOf(AuthoredOffer offer, int order)
    {
        var goods = offer.Goods.Select((entry, index) => new CommodityDebitDTO
        {
            CommodityId = entry.ResourceRef.ToNimbralString(),
            Amount = entry.Quantity,
            Order = index,
        }).ToList();
        return new ShopOfferDTO
        {
            OfferId = offer.OfferId,
            Order = order,
            PricePoint = offer.Price is { } price
                ? new InGamePurchasePricePoint { CommodityId = price.ResourceRef.ToNimbralString(), Amount = price.Quantity }
                : new InAppPurchasePricePoint { PlatformPriceId = offer.Product },
            Debit = goods.Count == 1 ? goods[0] : new BundleDebitDTO { Commodities = goods },
        };
    }
}
