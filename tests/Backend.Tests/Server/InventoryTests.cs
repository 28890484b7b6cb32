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

namespace Nimbral.Tests.Server;

public sealed class InventoryTests
{
    [Theory]
    [InlineData(5, -20, 0, true)]      // a pack at its price
    [InlineData(15, -60, 0, true)]
    [InlineData(5, -10, 0, false)]     // half its price
    [InlineData(4, -16, 0, false)]     // not a whole pack
    [InlineData(5, 0, -20, false)]     // another currency
    [InlineData(5, 0, 0, false)]       // without payment
    [InlineData(0, 30, -30, true)]     // an exchange
    [InlineData(0, 31, -30, false)]
    [InlineData(0, -30, 30, false)]    // the other way round
    [InlineData(0, 501, -501, false)]  // more than the player owns
    [InlineData(255, -1020, 0, false)]
    public async Task Players_can_only_request_packs_and_exchanges(int cottages, int coins, int gems, bool isAllowed)
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        var change = new[] { Goods.Cottage.Times(cottages), Goods.Coins.Times(coins), Goods.Gems.Times(gems) }.Where(entry => entry.Quantity != 0);

        var changing = player.Inventory.ChangeQuantity(Goods.Change([.. change]));

        if (isAllowed)
            await changing;
        else
            Assert.Equal((400, 102), CodesOf(await Assert.ThrowsAsync<Error>(() => changing)));
        var factor = isAllowed ? 1 : 0;
        Assert.Equal(
            (5 + factor * cottages, 1000 + factor * coins, 500 + factor * gems),
            (await player.Count(Goods.Cottage), await player.Count(Goods.Coins), await player.Count(Goods.Gems)));
    }

    [Fact]
    public async Task Entries_that_sum_to_zero_neither_pay_nor_count()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        var experience = await Goods.Experience(player);

        await Assert.ThrowsAsync<Error>(() => player.Inventory.ChangeQuantity(Goods.Change(Goods.Cottage.Times(1_000_000), Goods.Gems.Times(0))));
        await player.Inventory.ChangeQuantity(Goods.Change(
            Goods.Cottage.Times(5), Goods.Coins.Times(-20), experience.Times(2_000_000_000), experience.Times(-2_000_000_000)));

        Assert.Equal((10, 0), (await player.Count(Goods.Cottage), server.Query("SELECT value FROM players WHERE hash IS NOT NULL")));
    }

    [Fact]
    public async Task The_next_response_makes_up_for_a_lost_one()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        await player.Inventory.ReadInventory();
        server.Host.Faults.Cut("POST", "inventory/changequantity");

        await Assert.ThrowsAsync<Error>(() => player.Inventory.ChangeQuantity(Goods.Change(Goods.Cottage.Times(5), Goods.Coins.Times(-20))));
        var next = await player.Inventory.ChangeQuantity(Goods.Change(Goods.Tickets.Times(2), Goods.Gems.Times(-2)));

        var told = next.InventoryUpdateDTO!.Updated!.ToDictionary(entry => entry.ResourceRef, entry => entry.Quantity);
        Assert.Equal(new() { [Goods.Cottage] = 10, [Goods.Coins] = 980, [Goods.Tickets] = 202, [Goods.Gems] = 498 }, told);
    }

    [Fact]
    public async Task Concurrent_purchases_through_two_servers_never_overspend()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        await using var second = await LocalServicesHost.StartAsync(new LocalServicesOptions(server.Folder, TestServer.Content, false, server.Clock));
        using var other = player.At(second.Settings.BackendAddress);
        await other.LogIn();

        // 500 gems pay for five of these ten.
        var purchases = Enumerable.Range(0, 10).Select(async i => await Record.ExceptionAsync(
            () => (i % 2 == 0 ? player : other).Shop.Purchase(new PurchaseRequest { ShopId = 2, SectionId = 2, OfferId = 1 })));

        Assert.Equal(5, (await Task.WhenAll(purchases)).Count(error => error is null));
        Assert.Equal((0, 1600), (await player.Count(Goods.Gems), await player.Count(Goods.Coins)));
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

        Assert.Equal((400, 105), CodesOf(await Assert.ThrowsAsync<Error>(() => player.Inventory.Upgrade(request))));
        await player.Inventory.ChangeQuantity(Goods.Change(ResourceRef<ItemResource>.Of(progression.Guid).Times(160)));
        await player.Inventory.Upgrade(request);

        var entry = (await player.Inventory.ReadInventory()).Entities!.Single(entry => entry.ResourceRef.Guid == progression.Guid);
        Assert.Equal((2, 110), (entry.Level, entry.Quantity));
        Assert.Equal((1050, 230), (await player.Count(Goods.Coins), await player.Count(Goods.Tickets)));
    }

    private static (long, int) CodesOf(Error error) => (error.StatusCode, Assert.IsType<ExceptionDTO>(error.ExceptionDTO).Code);
}
