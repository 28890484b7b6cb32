/*
 * Tests which inventory changes the server accepts and what they leave behind: direct quantity
 * changes, shop purchases and level upgrades. Most tests set or rely on a known starting stock,
 * send a request, and then compare both the error codes and the remaining quantities, so that a
 * refused request is also shown to have no partial effect. A new player's stock appears as plain
 * numbers in the assertions: 5 cottages, 1000 coins, 200 tickets and 500 gems.
 */
using Korvex.LocalServices;
using Korvex.Testing.Game;
using Nimbral.ClientAPI;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Inventory;
using Nimbral.Common.Shop.Requests;
using Vantor.Common.Balancing.Model.Structure;

namespace Nimbral.Tests.Server;

public sealed class InventoryTests
{
    /// <summary>
    /// Coins and gems are given as multiples of the price of one pack of five cottages. The player
    /// owns four such prices of each currency, so a payment of 5 exceeds the stock, while 15
    /// cottages for 3 are three whole packs. Four cottages for 0.8 are in proportion but still
    /// refused.
    /// </summary>
    [Theory]
    [InlineData(5, -1, 0, true)]        // a pack at its price
    [InlineData(15, -3, 0, true)]
    [InlineData(5, -0.5, 0, false)]
    [InlineData(4, -0.8, 0, false)]     // not a whole pack
    [InlineData(5, 0, -1, false)]       // another currency
    [InlineData(5, 0, 0, false)]        // without payment
    [InlineData(0, 1, -1, true)]        // an exchange
    [InlineData(0, 1.2, -1, true)]      // at the shop's rate
    [InlineData(0, 1.3, -1, false)]
    [InlineData(0, 1, -1.2, false)]
    [InlineData(0, -1, 1, false)]       // the other way round
    [InlineData(0, 5, -5, false)]       // more than the player owns
    [InlineData(25, -5, 0, false)]
    public async Task Players_can_only_request_packs_and_exchanges(int cottages, double coinPrices, double gemPrices, bool isAllowed)
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        var price = (await player.Get<StructureResource>(Goods.Cottage.Guid)).Cost!.Quantity;
        var (coins, gems) = ((int)(coinPrices * price), (int)(gemPrices * price));
        // Replaces the whole inventory, so the cottages a new player starts with are gone and the
        // counts below begin at 0.
        server.SetInventory(player, Goods.Coins.Times(4 * price), Goods.Gems.Times(4 * price));
        // Entries of zero are dropped, so a row without payment sends the cottages alone.
        var change = new[] { Goods.Cottage.Times(cottages), Goods.Coins.Times(coins), Goods.Gems.Times(gems) }.Where(entry => entry.Quantity != 0);

        // Not awaited yet: the two branches below await the same request, one for success and one
        // for its error.
        var changing = player.Inventory.ChangeQuantity(Goods.Change([.. change]));

        if (isAllowed)
            await changing;
        else
            Assert.Equal((400, 102), CodesOf(await Assert.ThrowsAsync<Error>(() => changing)));
        // A refused request must leave the stock as it was, so with a factor of 0 only the
        // starting amounts remain.
        var factor = isAllowed ? 1 : 0;
        Assert.Equal(
            (factor * cottages, 4 * price + factor * coins, 4 * price + factor * gems),
            (await player.Count(Goods.Cottage), await player.Count(Goods.Coins), await player.Count(Goods.Gems)));
    }

    [Fact]
    public async Task Entries_that_sum_to_zero_neither_pay_nor_count()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        var experience = await Goods.Experience(player);
        var price = (await player.Get<StructureResource>(Goods.Cottage.Guid)).Cost!.Quantity;

        // A gem entry of zero must not pass as a payment.
        await Assert.ThrowsAsync<Error>(() => player.Inventory.ChangeQuantity(Goods.Change(Goods.Cottage.Times(1_000_000), Goods.Gems.Times(0))));
        // The two experience entries cancel out, though each is close to the largest int. The
        // purchase beside them is valid and must still go through.
        await player.Inventory.ChangeQuantity(Goods.Change(
            Goods.Cottage.Times(5), Goods.Coins.Times(-price), experience.Times(2_000_000_000), experience.Times(-2_000_000_000)));

        // Five cottages from the start and five bought make 10, and the player's stored value is
        // not raised by the experience that was cancelled.
        Assert.Equal((10, 0), (await player.Count(Goods.Cottage), server.Query("SELECT value FROM players WHERE hash IS NOT NULL")));
    }

    [Fact]
    public async Task The_next_response_makes_up_for_a_lost_one()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        // Tells the client its full stock first, so that later updates need only contain what has
        // changed since.
        await player.Inventory.ReadInventory();
        server.Host.Faults.Cut("POST", "inventory/changequantity");

        // The server carries out the purchase, but its answer does not arrive, so the client sees
        // an error.
        await Assert.ThrowsAsync<Error>(() => ScriptedPlayerTests.BuyCottages(player));
        var next = await player.Inventory.ChangeQuantity(Goods.Change(Goods.Tickets.Times(2), Goods.Gems.Times(-2)));

        var told = next.InventoryUpdateDTO!.Updated!.ToDictionary(entry => entry.ResourceRef, entry => entry.Quantity);
        // The exchange itself touches only tickets (200 + 2) and gems (500 - 2). The cottages and
        // coins belong to the purchase whose answer was lost and must be reported now.
        Assert.Equal(new() { [Goods.Cottage] = 10, [Goods.Coins] = await player.Count(Goods.Coins), [Goods.Tickets] = 202, [Goods.Gems] = 498 }, told);
    }

    [Fact]
    public async Task Concurrent_purchases_through_two_servers_never_overspend()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        // The second host works on the same folder and clock, so both servers share one database,
        // and a lock inside one host would not be enough.
        await using var second = await LocalServicesHost.StartAsync(new LocalServicesOptions(server.Folder, TestServer.Content, false, server.Clock));
        using var other = player.At(second.Settings.BackendAddress);
        await other.LogIn();

        var request = new PurchaseRequest { ShopId = 2, SectionId = 2, OfferId = 1 };
        var offer = TestServer.OfferOf(request);
        // The gems pay for exactly five of the ten purchases.
        server.SetInventory(player, Goods.Gems.Times(5 * offer.Price!.Quantity));

        // Record turns a failure into a value, so WhenAll does not throw for the refused
        // purchases. The query is lazy: the requests start when WhenAll enumerates it, which must
        // happen only once.
        var purchases = Enumerable.Range(0, 10).Select(async i => await Record.ExceptionAsync(
            () => (i % 2 == 0 ? player : other).Shop.Purchase(request)));

        Assert.Equal(5, (await Task.WhenAll(purchases)).Count(error => error is null));
        // Five payments and five deliveries: a purchase that paid without delivering, or the
        // reverse, would show here.
        Assert.Equal((0, 5 * offer.Goods[0].Quantity), (await player.Count(Goods.Gems), await player.Count(Goods.Coins)));
    }

    [Theory]
    [InlineData(2, 1, 1)]    // real money, but no receipt
    [InlineData(9, 1, 1)]    // no such shop
    public async Task Unknown_or_unpaid_offers_are_rejected(int shop, int section, int offer)
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();

        var error = await Assert.ThrowsAsync<Error>(
            () => player.Shop.Purchase(new PurchaseRequest { ShopId = shop, SectionId = section, OfferId = offer }));

        Assert.Equal((400, 104), CodesOf(error));
        Assert.Equal(500, await player.Count(Goods.Gems));
    }

    [Fact]
    public async Task A_level_costs_experience_and_grants_its_rewards()
    {
        await using var server = await TestServer.Start(developerMode: true);
        using var player = await server.NewPlayer();
        var balancing = (await player.Balancing.GetBalancing()).Resources!;
        var progression = balancing.OfType<CurrenciesSingleton>().Single().UserProgression;
        var request = new UpgradeRequest { LevelableItem = ResourceRef<LevelableItemResource>.Of(progression.Guid) };

        // The new player has too little experience, so the first attempt must fail before any is
        // added.
        Assert.Equal((400, 105), CodesOf(await Assert.ThrowsAsync<Error>(() => player.Inventory.Upgrade(request))));
        var level = balancing.OfType<ProgressionTableResource>().Single().ProgressionTable!.MinBy(entry => entry.Level)!;
        // The 110 points beyond the cost must be left over after the upgrade.
        await player.Inventory.ChangeQuantity(Goods.Change(ResourceRef<ItemResource>.Of(progression.Guid).Times(level.Costs![0].Quantity + 110)));
        await player.Inventory.Upgrade(request);

        var entry = (await player.Inventory.ReadInventory()).Entities!.Single(entry => entry.ResourceRef.Guid == progression.Guid);
        Assert.Equal((level.Level, 110), (entry.Level, entry.Quantity));
        Assert.Equal(
            (1000 + Granted(Goods.Coins), 200 + Granted(Goods.Tickets)), (await player.Count(Goods.Coins), await player.Count(Goods.Tickets)));

        // Adds up the rewards of the level for one item; an item the level does not grant gives 0,
        // which keeps the sums above valid.
        int Granted(ResourceRef<ItemResource> item) => level.Rewards!.Where(reward => reward.ResourceRef == item).Sum(reward => reward.Quantity);
    }

    /// <summary>
    /// Pairs the HTTP status with the service's own code, as several kinds of refusal share status
    /// 400. Fails the test if the error carries no ExceptionDTO.
    /// </summary>
    private static (long, int) CodesOf(Error error) => (error.StatusCode, Assert.IsType<ExceptionDTO>(error.ExceptionDTO).Code);
}
