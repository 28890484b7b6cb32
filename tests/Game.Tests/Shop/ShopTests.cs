/*
 * Tests the shop service from loading the catalogue to purchases and currency exchange. The fake
 * store, the fake backend and the two bus subscriptions all write to one call list, so a test can
 * assert the order across them. Loading fills the transient model through the writer, and the
 * tests read it back through the reader. Products are addressed by their local index, so the
 * catalogue must be loaded before anything is bought.
 */
using Korvex.Testing.Game;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.Shops.MockShopApiAsync;
using Korvex.Vantor.Global.Shops.Notifications;
using Korvex.Vantor.Global.Shops.Services;
using Korvex.Vantor.Global.Shops.Services.Stores;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;
using Korvex.Vantor.Tests.Inventory;
using Nimbral.ClientAPI.Shop;
using Nimbral.Common.Inventory.DTO;
using Nimbral.Common.Shop.DTOs;
using Nimbral.Common.Shop.PricePoints;
using Nimbral.Common.Shop.Requests;
using Nimbral.Common.Shop.Responses;

namespace Korvex.Vantor.Tests.Shop;

public sealed class ShopTests : IDisposable
{
    private readonly InventoryFixture _inventory = new();
    private readonly List<string> _calls = [];
    private readonly FakeStore _store;
    private readonly ShopDataReader _reader;
    private readonly ShopDataWriter _writer;
    private readonly ShopService _service;
    private Action? _unsubscribe;

    public ShopTests()
    {
        var model = new ShopTransientModel();
        _reader = new ShopDataReader(model);
        _writer = new ShopDataWriter(model);
        _store = new FakeStore(_calls);
        // The service is handed the writer but not the reader, so the reader is put in the shared
        // cache before the service is built.
        DataReaders.Cache.Add(_reader);
        _service = new ShopService(_writer, _store, new FakeShopApi(_calls, _inventory), _inventory.Service);
        NotificationBuses.Application.Subscribe<ShopPurchaseSuccessNotification>(_ => _calls.Add("success"), ref _unsubscribe);
        NotificationBuses.Application.Subscribe<ShopPurchaseFailureNotification>(_ => _calls.Add("failure"), ref _unsubscribe);
    }

    public void Dispose() => _inventory.Dispose();

    /// <summary>
    /// Of the four fake offers, 2 has no price and 3 grants nothing, so both are dropped in each
    /// row. Offer 1 needs the store and disappears without billing, while offer 4 costs gems and
    /// stays.
    /// </summary>
    [Theory]
    [InlineData(true, new[] { 1, 4 })]
    [InlineData(false, new[] { 4 })]
    public async Task The_catalogue_leaves_out_offers_that_cannot_be_bought(bool hasBilling, int[] offers)
    {
        _store.Accepts = hasBilling;

        // The result reflects billing, yet the catalogue is filled even when it is false.
        Assert.Equal(hasBilling, await _service.TryProcessShopDataAsync());

        Assert.Equal([9, 2], _reader.GetAllShops().Select(static shop => shop.BackendShopId));
        // Local ids are positions, not backend ids: ShopId 1 is the second shop, backend id 2,
        // which has no sections.
        Assert.Empty(_reader.GetAllSections(new ShopId(1)));
        var products = _reader.GetAllProducts(new SectionId(0));
        Assert.Equal(offers, products.Select(static product => product.BackendOfferId));
        // Indexes are given out after filtering and have no gaps, so offer 4 is product 1 with
        // billing and product 0 without.
        Assert.Equal(Enumerable.Range(0, offers.Length), products.Select(static product => product.Id.Index));
        Assert.Equal((Goods.Gems, 10), (products[^1].ProductPriceData.ItemResource, products[^1].ProductPriceData.Amount));
        Assert.Equal([Goods.Coins, Goods.Tickets], products[^1].Commodities.Select(static commodity => commodity.CurrencyResource));
    }

    /// <summary>
    /// Product 1 is offer 4, paid in gems, and goes straight to the backend as shop 9, section 5,
    /// offer 4. Product 0 is offer 1 and passes through the store first. If the store refuses, the
    /// backend is not called. If the backend refuses, there is no "confirm", so the store purchase
    /// stays open.
    /// </summary>
    [Theory]
    [InlineData(1, true, true, "backend 9/5/4, success", 70)]
    [InlineData(0, true, true, "store gems.small, backend 9/5/1, success, confirm", 70)]
    [InlineData(0, false, true, "store gems.small, failure", 0)]
    [InlineData(0, true, false, "store gems.small, backend 9/5/1, failure", 0)]
    public async Task A_store_purchase_is_confirmed_only_after_the_backend_has_granted_it(
        int product, bool storeAccepts, bool backendAccepts, string calls, int coins)
    {
        // Loading comes before the switches are set. With the store already refusing, offer 1
        // would be missing and index 0 would mean offer 4.
        await _service.TryProcessShopDataAsync();
        _store.Accepts = storeAccepts;
        _inventory.IsRefusing = !backendAccepts;

        await _service.PurchaseProductAsync(new ProductId(product));

        Assert.Equal(calls, string.Join(", ", _calls));
        Assert.Equal(coins, _inventory.Reader.GetLocalItemCount(Goods.Coins));
    }

    /// <summary>
    /// The rate is the price in gems of one coin, and it counts as 1 when none is set. 3 coins at
    /// 1.5 cost 4.5, rounded up to 5, and 1 coin at 0.1 still costs a whole gem.
    /// </summary>
    [Theory]
    [InlineData(null, 10, "Gems -10, Coins +10")]
    [InlineData(1.5f, 3, "Gems -5, Coins +3")]
    [InlineData(0.1f, 1, "Gems -1, Coins +1")]
    public async Task An_exchange_is_one_request_at_the_rate_rounded_up(float? rate, int amount, string request)
    {
        if (rate is not null) _writer.SetExchangeRate(Goods.Coins, Goods.Gems, rate.Value);

        await _service.ExchangeAsync(amount, Goods.Coins, Goods.Gems);

        // Both sides of the exchange travel in one request, so one cannot be applied without the
        // other being sent.
        Assert.Equal([request], _inventory.Requests);
    }

    [Fact]
    public async Task The_offline_shop_has_its_own_catalogue_and_sets_counts_for_free()
    {
        var api = new MockShopApiAsync();
        var service = new ShopService(_writer, new NullStore(), api, _inventory.Service);
        await service.TryProcessShopDataAsync();
        var sections = _reader.GetAllShops().SelectMany(shop => _reader.GetAllSections(shop.Id));
        // The counts add up to 21 products with indexes 0 to 20. Index 5 is thus the one product
        // of the fourth section, and 20 is the last of the fifth.
        Assert.Equal([2, 1, 2, 1, 15], sections.Select(section => _reader.GetAllProducts(section.Id).Count));

        await service.PurchaseProductAsync(new ProductId(5));
        Assert.Equal(10001, _inventory.Reader.GetLocalItemCount(Goods.Coins));
        await service.PurchaseProductAsync(new ProductId(20));
        // The count falls from 10001 to 1000, which shows that a purchase here sets the amount and
        // does not add to it.
        Assert.Equal(1000, _inventory.Reader.GetLocalItemCount(Goods.Coins));

        Assert.Equal(["shop1_section0", "shop1_section2"], (await api.GetSections(1, [0, 2])).Shops!.Single().Sections!.Select(static section => section.LocaId));
        // An unknown shop gives an empty answer when queried but an exception when bought from.
        Assert.Null((await api.GetSections(7, [0])).Shops);
        await Assert.ThrowsAsync<ArgumentException>(() => api.Purchase(new PurchaseRequest { ShopId = 7 }));
    }

    /// <summary>
    /// A store whose one switch, Accepts, decides the billing check, the product query and the
    /// purchase alike.
    /// </summary>
    private sealed class FakeStore(List<string> calls) : IStoreStrategy
    {
        /// <summary>
        /// Empty until product data is requested, so before that no id counts as a store product.
        /// </summary>
        private List<string> _products = [];

        public bool Accepts { get; set; } = true;

        /// <summary>
        /// Evaluated on each call, so a test can change Accepts between loading and buying.
        /// </summary>
        private Task<StoreResult> Result => Task.FromResult(new StoreResult(Accepts, Accepts ? null : "refused"));

        public bool IsStoreProduct(string id) => _products.Contains(id);

        public Task<StoreResult> CheckBillingSupportAsync() => Result;

        public Task<StoreResult> RequestProductDataAsync(List<string> ids)
        {
            _products = ids;
            return Result;
        }

        public Task<StoreResult> PurchaseProductAsync(string id)
        {
            calls.Add($"store {id}");
            return Result;
        }

        /// <summary>
        /// Logs no id, unlike ConfirmPurchase, so the expected "confirm" also pins down which of
        /// the two methods the service uses.
        /// </summary>
        public void ConfirmLastPurchase() => calls.Add("confirm");

        public void ConfirmPurchase(string id) => calls.Add($"confirm {id}");
    }

    /// <summary>
    /// A backend with a fixed catalogue whose refusals follow the inventory fixture's switch.
    /// </summary>
    private sealed class FakeShopApi(List<string> calls, InventoryFixture inventory) : IShopApiAsync
    {
        public Task<GetShopsResponse> GetAllShops()
        {
            var coins = new CommodityDebitDTO { CommodityId = Goods.Coins.ToString(), Amount = 70 };
            var tickets = new CommodityDebitDTO { CommodityId = Goods.Tickets.ToString(), Amount = 1 };
            var tenGems = new InGamePurchasePricePoint { CommodityId = Goods.Gems.ToString(), Amount = 10 };
            List<ShopOfferDTO> offers =
            [
                new() { OfferId = 1, PricePoint = new InAppPurchasePricePoint { PlatformPriceId = "gems.small" }, Debit = coins },
                new() { OfferId = 2, Debit = coins },
                new() { OfferId = 3, PricePoint = tenGems },
                new() { OfferId = 4, PricePoint = tenGems, Debit = new BundleDebitDTO { Commodities = [coins, tickets] } },
            ];
            return Task.FromResult(new GetShopsResponse
            {
                Shops = [new() { ShopId = 9, Sections = [new() { SectionId = 5, Offers = offers }] }, new() { ShopId = 2 }],
            });
        }

        public Task<PurchaseResponse> Purchase(PurchaseRequest request)
        {
            // Logged before the refusal, so a failed backend call still appears in the list.
            calls.Add($"backend {request.ShopId}/{request.SectionId}/{request.OfferId}");
            if (inventory.IsRefusing) throw new IOException("refused");
            // The answer is 70 coins whichever offer is bought, which is why both successful rows
            // expect 70.
            var update = new InventoryUpdateDTO { InventoryVersion = 1, Updated = [new() { ResourceRef = Goods.Coins, Quantity = 70 }] };
            return Task.FromResult(new PurchaseResponse { InventoryUpdateDTO = update });
        }

        /// <summary>
        /// The catalogue comes from GetAllShops alone, so a call to any of these three fails the
        /// test at once.
        /// </summary>
        public Task<GetShopListResponse> GetShopList() => throw new NotSupportedException();

        public Task<GetShopsResponse> GetShopsById(int[] shopIds) => throw new NotSupportedException();

        public Task<GetShopsResponse> GetSections(int shopId, int[] sectionIds) => throw new NotSupportedException();
    }
}
