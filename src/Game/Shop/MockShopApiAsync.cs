/*
 * Answers shop requests from a catalogue held in memory, without a backend. The helpers at the end
 * build that catalogue when the object is created, and the constructor adds a long section of
 * dummy offers to the second shop. The query methods filter this one catalogue and return
 * completed tasks. A purchase looks its offer up there and answers with an inventory update, but
 * changes neither the catalogue nor the inventory itself.
 */
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.UI;
using Nimbral.ClientAPI.Shop;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Inventory.DTO;
using Nimbral.Common.Shop.DTOs;
using Nimbral.Common.Shop.PricePoints;
using Nimbral.Common.Shop.Requests;
using Nimbral.Common.Shop.Responses;

namespace Korvex.Vantor.Global.Shops.MockShopApiAsync;

/// <summary>The shop of offline mode, with a built-in catalogue. A purchase costs nothing and sets each count to the offer's amount.</summary>
public sealed class MockShopApiAsync : IShopApiAsync
{
    private const string ItemC = "cb8ed9c3-c345-a6e7-76b2-21a5c489c96e";
    private const string Item7 = "792537aa-ae81-30d4-b274-1a4c98b56571";

    private static readonly string _soft = CurrencyIconProvider.SoftCurrencyGuid.ToString();
    private static readonly string _hard = CurrencyIconProvider.HardCurrencyGuid.ToString();

    /// <summary>
    /// Required during construction, so the inventory reader must be in the cache before this
    /// object is created.
    /// </summary>
    private readonly IInventoryDataReader _inventory = DataReaders.Cache.Require<IInventoryDataReader>();

    private readonly GetShopsResponse _response = new()
    {
        Shops =
        [
            Shop(0,
                [Offer(200, Commodity(_soft, 1, 0)), Offer(500, Bundle(Commodity(ItemC, 1, 0), Commodity(_soft, 1, 1)))],
                [Offer(120, Commodity(Item7, 1, 1))]),
            Shop(1,
                [Offer(100, Commodity(ItemC, 1011, 0)), Offer(250, Bundle(Commodity(_soft, 1, 0), Commodity(ItemC, 123, 1)))],
                [Offer(200, Commodity(_soft, 10001, 1))]),
        ],
    };

    /// <summary>
    /// The field initializers have run by now, so the shop with index 1 exists. It has sections 0
    /// and 1, and the new one continues with 2.
    /// </summary>
    public MockShopApiAsync() => Shops[1].Sections!.Add(
        new ShopSectionDTO { SectionId = 2, Order = 2, LocaId = "shop1_section2", Offers = GetListOfShopOffers(orderStart: 0, count: 15) });

    private List<ShopDTO> Shops => _response.Shops!;

    /// <summary>
    /// Hands out the catalogue itself and not a copy, so a caller that changes the response changes
    /// later answers too.
    /// </summary>
    public Task<GetShopsResponse> GetAllShops() => Task.FromResult(_response);

    public Task<GetShopListResponse> GetShopList() => Task.FromResult(new GetShopListResponse { ShopIds = Shops.ConvertAll(static shop => shop.ShopId) });

    /// <summary>
    /// Unknown ids are skipped: asking for 1 and 7 returns only shop 1.
    /// </summary>
    public Task<GetShopsResponse> GetShopsById(int[] shopIds) =>
        Task.FromResult(new GetShopsResponse { Shops = Shops.FindAll(shop => shopIds.Contains(shop.ShopId)) });

    public Task<GetShopsResponse> GetSections(int shopId, int[] sectionIds)
    {
        if (Shops.Find(shop => shop.ShopId == shopId) is not { } shop) return Task.FromResult(new GetShopsResponse());
        // The filtered section list goes into a new shop object, because assigning it to the found
        // shop would remove the other sections from the catalogue. The sections inside are still
        // the shared ones.
        var copy = new ShopDTO
        {
            ShopId = shop.ShopId,
            LocaId = shop.LocaId,
            Schedule = shop.Schedule,
            Order = shop.Order,
            Metadata = shop.Metadata,
            Sections = shop.Sections!.FindAll(section => sectionIds.Contains(section.SectionId)),
        };
        return Task.FromResult(new GetShopsResponse { Shops = [copy] });
    }

    public Task<PurchaseResponse> Purchase(PurchaseRequest purchaseRequest)
    {
        // All three ids are needed, since section ids restart in each shop and offer ids in each
        // section. A miss at any level makes the offer null.
        var offer = Shops.Find(shop => shop.ShopId == purchaseRequest.ShopId)
            ?.Sections!.Find(section => section.SectionId == purchaseRequest.SectionId)
            ?.Offers!.Find(offer => offer.OfferId == purchaseRequest.OfferId);
        // Brings a single commodity and a bundle into the same list form. A missing offer or
        // another kind of debit gives null and is refused below.
        var goods = offer?.Debit switch
        {
            CommodityDebitDTO commodity => [commodity],
            BundleDebitDTO bundle => bundle.Commodities,
            _ => null,
        };
        // The error is returned as a failed task, so it surfaces where the caller awaits the
        // purchase.
        if (goods is null) return Task.FromException<PurchaseResponse>(new ArgumentException("There is no such offer", nameof(purchaseRequest)));

        // The version is one above the reader's current one, and the price is not looked at. Offer
        // 1 in section 0 of shop 1 yields two entries, with the quantities 1 and 123; at version 7
        // the update carries version 8.
        var update = new InventoryUpdateDTO
        {
            InventoryVersion = _inventory.GetInventoryVersion() + 1,
            Updated = goods.ConvertAll(static good =>
                new InventoryEntityDTO { ResourceRef = ResourceRef<ItemResource>.Of(good.CommodityId!), Quantity = good.Amount }),
        };
        return Task.FromResult(new PurchaseResponse { InventoryUpdateDTO = update });
    }

    /// <summary>Dummy offers for testing the list. All have the offer id 0, so each of them buys the first.</summary>
    private static List<ShopOfferDTO> GetListOfShopOffers(int orderStart, int count) =>
    [
        .. Enumerable.Range(0, count).Select(i => new ShopOfferDTO
        {
            Order = orderStart + i,
            LocaId = $"shop1_section1_offer{i}",
            PricePoint = new InGamePurchasePricePoint { CommodityId = _soft, Amount = 1200 + i },
            Debit = Commodity(_soft, 1000 + i, i),
        }),
    ];

    /// <summary>Numbers and names the sections and offers by their positions.</summary>
    private static ShopDTO Shop(int id, params List<ShopOfferDTO>[] sections)
    {
        var shop = new ShopDTO { ShopId = id, Order = id, LocaId = $"shop{id}", Sections = [] };
        foreach (var (sectionId, offers) in sections.Index())
        {
            var section = new ShopSectionDTO { SectionId = sectionId, Order = sectionId, LocaId = $"{shop.LocaId}_section{sectionId}", Offers = offers };
            foreach (var (offerId, offer) in offers.Index())
            {
                // The position serves as both id and order, starting at 0 in each section. The
                // second offer in the first section of shop 1 gets id 1 and the text key
                // shop1_section0_offer1.
                offer.OfferId = offer.Order = offerId;
                offer.LocaId = $"{section.LocaId}_offer{offerId}";
            }

            shop.Sections.Add(section);
        }

        return shop;
    }

    /// <summary>
    /// Leaves the id, order and text key unset; Shop fills them in once the offer's position is
    /// known.
    /// </summary>
    private static ShopOfferDTO Offer(int hardPrice, DebitDTO debit) =>
        new() { PricePoint = new InGamePurchasePricePoint { CommodityId = _hard, Amount = hardPrice }, Debit = debit };

    private static CommodityDebitDTO Commodity(string id, int amount, int order) => new() { CommodityId = id, Amount = amount, Order = order };

    private static BundleDebitDTO Bundle(params List<CommodityDebitDTO> commodities) => new() { Commodities = commodities };
}
