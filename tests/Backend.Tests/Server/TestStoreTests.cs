/*
 * Tests the local store, where an account buys a product and gets a signed receipt, together with
 * the game's shop, which exchanges that receipt for gems. Connect opens a store client for an
 * account, Buy creates an order, and Redeem passes its receipt to the shop as a player. StatusOf
 * turns the outcome of either into a number, so refusals can be compared like results. Store
 * accounts and game players are separate identities: a receipt bought by "buyer" can be presented
 * by any player.
 */
using System.Security.Cryptography;
using Korvex.LocalServices;
using Korvex.Testing.Game;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Http;
using Nimbral.ClientAPI.Serializer;
using Nimbral.Common.Shop.Requests;
using Vantor.Common.Store;

namespace Nimbral.Tests.Server;

public sealed class TestStoreTests
{
    private const string Small = "vantor.gems.small";

    /// <summary>How many gems <see cref="Small"/> grants.</summary>
    private static readonly int _smallPack = TestServer.OfferOf(new PurchaseRequest { ShopId = 2, SectionId = 1, OfferId = 1 }).Goods[0].Quantity;

    /// <summary>
    /// Follows one order from purchase to deletion. While it is open, the same product can't be
    /// bought again by that account; once deleted, a new purchase succeeds under a new order id.
    /// </summary>
    [Fact]
    public async Task An_order_stays_open_for_its_buyer_until_it_is_consumed()
    {
        await using var server = await TestServer.Start();
        using var buyer = Connect(server, "buyer");
        using var other = Connect(server, "other");
        using var nobody = Connect(server, null);

        var order = await Buy(buyer, Small);

        Assert.Equal([order.OrderId], await OpenOrders(buyer));
        Assert.Empty(await OpenOrders(other));
        Assert.Equal(409, await StatusOf(Buy(buyer, Small)));
        Assert.Equal(404, await StatusOf(Buy(buyer, "vantor.nothing")));
        Assert.Equal(401, await StatusOf(Buy(nobody, Small)));
        // Another account gets the same 404 as for an unknown order, and the order remains, since
        // its buyer can still delete it below.
        Assert.Equal(404, await StatusOf(other.MakeRequestWithoutData(StoreRoutes.BuildPurchase(order.OrderId!), HttpMethod.Delete)));

        await buyer.MakeRequestWithoutData(StoreRoutes.BuildPurchase(order.OrderId!), HttpMethod.Delete);

        Assert.Empty(await OpenOrders(buyer));
        Assert.NotEqual(order.OrderId, (await Buy(buyer, Small)).OrderId);
    }

    /// <summary>
    /// The refused attempts come first on purpose: the genuine receipt must still be redeemable
    /// after them.
    /// </summary>
    [Fact]
    public async Task A_receipt_pays_once_and_only_for_its_own_product()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        using var thief = await server.NewPlayer();
        using var store = Connect(server, "buyer");
        // Signs a well-formed receipt with a key that isn't the store's, so only the check of the
        // signature can refuse it.
        using var foreignKey = RSA.Create(1024);
        var receipt = (await Buy(store, Small)).Receipt!;
        // The data now names another product while the signature still belongs to the old text.
        var edited = new StoreReceipt { PurchaseData = receipt.PurchaseData!.Replace("small", "large"), Signature = receipt.Signature };

        Assert.Equal(400, await StatusOf(Redeem(player, offer: 3, receipt)));
        Assert.Equal(400, await StatusOf(Redeem(player, offer: 3, edited)));
        Assert.Equal(400, await StatusOf(Redeem(player, offer: 1, StoreSignature.Sign(foreignKey, "order", Small))));
        Assert.Equal(400, await StatusOf(Redeem(player, offer: 1, new StoreReceipt { PurchaseData = receipt.PurchaseData, Signature = "?" })));
        // WhenAll enumerates the query and so starts all four redemptions before awaiting them.
        // Which one wins is open, hence the sorted statuses below.
        var attempts = await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => StatusOf(Redeem(player, offer: 1, receipt))));

        Assert.Equal([200, 409, 409, 409], attempts.Order());
        Assert.Equal(409, await StatusOf(Redeem(thief, offer: 1, receipt)));
        // Both players began with 500 gems. Five redemptions of the genuine receipt for its own
        // offer add just one pack, and the second player gets nothing.
        Assert.Equal((500 + _smallPack, 500), (await player.Count(Goods.Gems), await thief.Count(Goods.Gems)));
    }

    /// <summary>
    /// Throws broken receipts, odd product ids and random bodies at the server, then shows that the
    /// one real order is still open and its receipt still pays.
    /// </summary>
    [Fact]
    public async Task Malformed_receipts_and_requests_are_refused_without_spending_anything()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        using var store = Connect(server, "buyer");
        var order = await Buy(store, Small);
        // The genuine parts are mixed with broken ones below. Cutting four characters removes one
        // whole Base64 group, so that text still decodes but is too short; a leading space or a
        // trailing line break alters the signed data by a single character.
        var (data, signature) = (order.Receipt!.PurchaseData!, order.Receipt.Signature!);
        (string? Data, string? Signature)[] forgeries =
        [
            (null, null), (data, null), (null, signature), ("", ""), (data, ""), (data, "AA=="), (data, signature[..^4]),
            (data, Convert.ToBase64String(new byte[256])), (data, new string('/', 40_000)), (" " + data, signature), (data + "\n", signature),
            (data.Replace(order.OrderId!, Guid.NewGuid().ToString()), signature),
        ];

        foreach (var forgery in forgeries)
            Assert.Equal(400, await StatusOf(Redeem(player, offer: 1, new StoreReceipt { PurchaseData = forgery.Data, Signature = forgery.Signature })));
        // Quotes, a wildcard and an overlong text must be treated as ordinary ids that don't
        // exist, both when buying and when deleting.
        foreach (var id in (string[])["' OR 1=1 --", "%", new('x', 2000)])
        {
            Assert.Equal(404, await StatusOf(Buy(store, id)));
            Assert.Equal(404, await StatusOf(store.MakeRequestWithoutData(StoreRoutes.BuildPurchase(id), HttpMethod.Delete)));
        }

        using var http = new HttpClient { BaseAddress = new Uri(server.Host.Settings.Values["store.address"]) };
        http.DefaultRequestHeaders.Add(StoreRoutes.AccountHeader, "buyer");
        // The fixed seed repeats the same bodies in each run, with lengths from 0 to 49 bytes.
        var random = new Random(5);
        for (var i = 0; i < 50; i++)
        {
            var body = new byte[i];
            random.NextBytes(body);
            using var response = await http.PostAsync(StoreRoutes.Purchases, new ByteArrayContent(body), TestContext.Current.CancellationToken);
            // Random bytes may happen to form a readable message, and in protobuf an empty body is
            // one with no fields set. Such a request can fail for its product instead of its
            // format, so both statuses are accepted.
            Assert.Contains((int)response.StatusCode, (int[])[400, 404]);
        }

        Assert.Equal([order.OrderId], await OpenOrders(store));
        await Redeem(player, offer: 1, order.Receipt);
        Assert.Equal(500 + _smallPack, await player.Count(Goods.Gems));
    }

    /// <summary>
    /// Tries to spend a receipt twice by changing everything around it: the order is deleted, the
    /// server restarted, the player another one and the signature text different.
    /// </summary>
    [Fact]
    public async Task A_used_receipt_stays_used_after_consuming_reencoding_and_a_restart()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        using var store = Connect(server, "buyer");
        var order = await Buy(store, Small);
        await Redeem(player, offer: 1, order.Receipt!);
        await store.MakeRequestWithoutData(StoreRoutes.BuildPurchase(order.OrderId!), HttpMethod.Delete);

        await server.Restart();
        // Created after the restart so that its client gets the new host's address.
        using var other = await server.NewPlayer();

        // Base64 ignores white space, so this signature is still valid.
        var reencoded = new StoreReceipt { PurchaseData = order.Receipt!.PurchaseData, Signature = order.Receipt.Signature + "\n" };
        // A 409 and not a 400 shows that the signature was accepted and the receipt recognised as
        // used, although its text differs.
        Assert.Equal(409, await StatusOf(Redeem(other, offer: 1, reencoded)));
    }

    [Fact]
    public async Task A_receipt_is_not_spent_when_its_goods_cannot_be_granted()
    {
        await using var server = await TestServer.Start(developerMode: true);
        using var player = await server.NewPlayer();
        using var store = Connect(server, "buyer");
        var receipt = (await Buy(store, Small)).Receipt!;
        // The player has 500 gems, so this fills the balance to exactly int.MaxValue and any
        // further gem would overflow it.
        await player.Inventory.ChangeQuantity(Goods.Change(Goods.Gems.Times(int.MaxValue - 500)));

        Assert.Equal(400, await StatusOf(Redeem(player, offer: 1, receipt)));

        // Makes room for exactly one pack, so the same receipt now fits and brings the balance
        // back to int.MaxValue.
        await player.Inventory.ChangeQuantity(Goods.Change(Goods.Gems.Times(-_smallPack)));
        Assert.Equal(200, await StatusOf(Redeem(player, offer: 1, receipt)));
    }

    [Fact]
    public async Task Concurrent_purchases_open_one_order_and_never_overspend()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        using var store = Connect(server, "buyer");
        var coins = new PurchaseRequest { ShopId = 2, SectionId = 2, OfferId = 1 };
        var offer = TestServer.OfferOf(coins);
        // Replaces the whole inventory, so the player has gems for exactly five purchases and no
        // coins. Of eight simultaneous attempts, three must fail.
        server.SetInventory(player, Goods.Gems.Times(5 * offer.Price!.Quantity));

        var orders = await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => StatusOf(Buy(store, Small))));
        var purchases = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => StatusOf(player.Shop.Purchase(coins))));

        Assert.Equal([200, 409, 409, 409], orders.Order());
        // Only successes are counted, so the status of the refused purchases isn't fixed here.
        Assert.Equal(5, purchases.Count(static status => status == 200));
        Assert.Equal((0, 5 * offer.Goods[0].Quantity), (await player.Count(Goods.Gems), await player.Count(Goods.Coins)));
    }

    [Fact]
    public async Task The_store_sells_every_paid_offer_of_the_shop()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        // Listing the products needs no account, unlike buying.
        using var store = Connect(server, null);

        var products = (await store.MakeRequestWithoutData<StoreProductsResponse>(StoreRoutes.Products, HttpMethod.Get)).Products!;

        var offers = (await player.Shop.GetAllShops()).Shops!.SelectMany(static shop => shop.Sections!).SelectMany(static section => section.Offers!);
        var paid = offers.Select(static offer => offer.PricePoint).OfType<Common.Shop.PricePoints.InAppPurchasePricePoint>();
        // Both lists are sorted but not made distinct, so a missing, surplus or repeated product
        // id fails the test.
        Assert.Equal(paid.Select(static price => price.PlatformPriceId).Order(), products.Select(static product => product.ProductId).Order());
    }

    [Fact]
    public async Task The_key_outlasts_a_restart_and_a_damaged_one_is_replaced()
    {
        await using var server = await TestServer.Start();
        // Without this, an error line in the log would fail the test when the server is disposed.
        server.ExpectsErrors = true;

        var key = await StartForKey();
        Assert.Equal(392, key.Length);
        Assert.Equal(key, await StartForKey());

        File.WriteAllText(Path.Combine(server.Folder, "store.key"), "damaged");
        Assert.NotEqual(key, await StartForKey());

        // Sets no StoreSigningKey, unlike TestServer, so the host depends on the store.key in the
        // folder. Each host is disposed before the next one starts, which makes the second call a
        // real reload.
        async Task<string> StartForKey()
        {
            await using var host = await LocalServicesHost.StartAsync(new LocalServicesOptions(server.Folder, TestServer.Content, false, server.Clock));
            return host.Settings.Values["store.publicKey"];
        }
    }

    /// <summary>
    /// Without an account no header is sent, and the store answers a purchase with 401.
    /// </summary>
    private static RestServiceAsync Connect(TestServer server, string? account)
    {
        var options = new RestOptions { BaseUri = server.Host.Settings.Values["store.address"] };
        if (account is not null) options.Headers[StoreRoutes.AccountHeader] = account;
        return new RestServiceAsync(options, new ProtobufRestSerializer(typeof(StoreRoutes).Assembly), null);
    }

    private static Task<StorePurchaseDto> Buy(RestServiceAsync store, string product) =>
        store.MakeRequest<StorePurchaseDto>(
            new Request { Path = StoreRoutes.Purchases, Method = HttpMethod.Post, Data = new StorePurchaseRequest { ProductId = product } });

    /// <summary>
    /// Protobuf writes nothing for an empty list, so a missing one is read as no orders.
    /// </summary>
    private static async Task<IEnumerable<string?>> OpenOrders(RestServiceAsync store) =>
        ((await store.MakeRequestWithoutData<StorePurchasesResponse>(StoreRoutes.Purchases, HttpMethod.Get)).Purchases ?? []).Select(static order => order.OrderId);

    private static Task Redeem(TestPlayer player, int offer, StoreReceipt receipt) =>
        player.Shop.Purchase(new PurchaseRequest { ShopId = 2, SectionId = 1, OfferId = offer, Receipt = receipt });

    /// <summary>
    /// A request that completes counts as 200; the status isn't read from the response. A refused
    /// one throws an Error, whose code is returned, for example 409. Any other exception type fails
    /// the test, so a broken connection can't pass as a refusal.
    /// </summary>
    private static async Task<long> StatusOf(Task request) =>
        await Record.ExceptionAsync(() => request) is { } exception ? Assert.IsType<Error>(exception).StatusCode : 200;
}
