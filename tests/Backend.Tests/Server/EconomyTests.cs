/*
 * Checks the authored schedule, shop and balancing content against economic rules, so a change to
 * a content file can fail here with no code touched. Two tests start a server: one plays through
 * the schedule with penniless players, the other values each gem offer by the structure prices the
 * server sends. The remaining test only does arithmetic on the schedule. EnterWithNothing carries
 * a player from the first parcel to a submitted town and stops with a readable message at the
 * first shortfall.
 */
using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Challenges;
using Korvex.LocalServices.Shop;
using Korvex.Testing.Game;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Structure;

namespace Nimbral.Tests.Server;

/// <summary>Rules for prices and rewards that any content must keep.</summary>
public sealed class EconomyTests
{
    private static readonly string _balancing = Path.Combine(TestServer.Content, "balancing");

    [Fact]
    public async Task A_parcel_and_a_round_of_votes_let_a_player_without_any_possessions_enter_each_challenge()
    {
        var schedule = Path.Combine(_balancing, "Schedule.yaml");
        // The server gets the same schedule that the loop below reads; with another one, the track
        // names and periods would not match its runs.
        await using var server = await TestServer.Start(
            content: folder => File.Copy(schedule, Path.Combine(folder, "balancing", "Schedule.yaml"), overwrite: true));
        foreach (var track in ContentFile.Read<ScheduleFile>(schedule).Tracks)
        {
            // The challenge itself is not used: the list only sets how many periods are visited,
            // one for each entry, and the clock moves on by a period after each visit.
            foreach (var _ in track.Challenges)
            {
                // A new player for each run has not yet collected a parcel or voted.
                using var player = await server.NewPlayer();
                // Without entries this empties the inventory, including the coins and tickets a
                // new player starts with.
                server.SetInventory(player);
                await EnterWithNothing(player, await player.OpenRun(server.Clock, track.Name));
                server.Clock.Now += TimeSpan.FromMinutes(track.PeriodInMinutes);
            }
        }
    }

    /// <summary>The worst choice is the run that would have stayed open longest.</summary>
    [Fact]
    public void A_player_who_submits_every_eight_minutes_for_two_hours_always_finds_a_run_to_enter()
    {
        var schedule = ContentFile.Read<ScheduleFile>(Path.Combine(_balancing, "Schedule.yaml"));
        // A DateTime of unspecified kind would be read as local time, which would make the result
        // depend on the machine's time zone.
        var anchor = new DateTimeOffset(DateTime.SpecifyKind(schedule.Anchor, DateTimeKind.Utc));
        for (var start = anchor; start < anchor.AddDays(1); start = start.AddMinutes(1))
        {
            var entered = new HashSet<string>();
            // Both ends count, so 120 minutes in steps of 8 give 16 submissions, and the last one
            // must find a run outside the 15 already entered.
            for (var time = start; time <= start.AddHours(2); time = time.AddMinutes(8))
            {
                var open = schedule.Tracks.ConvertAll(track => track.RunOf(anchor, track.Current(anchor, time))).FindAll(run => !entered.Contains(run.Name));
                Assert.True(open.Count > 0, $"After {entered.Count} towns since {start:t} no run is open at {time:t}");
                entered.Add(open.MaxBy(run => run.Voting)!.Name);
            }
        }
    }

    [Fact]
    public async Task Every_offer_for_gems_is_worth_more_than_its_price_and_larger_ones_of_a_kind_are_worth_more_per_gem()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        var packs = (await player.Balancing.GetBalancing()).Resources!.OfType<StructureResource>().ToDictionary(pack => pack.Id.Guid, pack => pack.Cost);
        // Sorting by price here matters for the second assertion: GroupBy keeps this order, so
        // each group runs from the cheapest offer to the dearest. Offers without a Price are left
        // out, as there is nothing to divide by.
        var offers = ContentFile.Read<ShopFile>(Path.Combine(_balancing, "Shops.yaml")).Shops.SelectMany(shop => shop.Sections)
            .SelectMany(section => section.Offers).Where(offer => offer.Price is not null).OrderBy(offer => offer.Price!.Quantity).ToList();

        Assert.All(offers, offer => Assert.True(ValuePerGem(offer) > 1, $"{offer.Price!.Quantity} gems buy goods worth {ValuePerGem(offer)} each"));
        // Removing duplicates and sorting changes nothing only if the values already rise
        // strictly. Values of 1.2, 1.5 and 1.5 fail, because two remain of three. Offers with
        // several goods are not compared, since they have no single kind.
        Assert.All(
            offers.Where(offer => offer.Goods.Count == 1).GroupBy(offer => offer.Goods[0].ResourceRef),
            sizes => Assert.Equal(sizes.Select(ValuePerGem).Distinct().Order(), sizes.Select(ValuePerGem)));

        // A gem is worth one coin or one ticket, and a structure's price buys a pack of five.
        double ValuePerGem(AuthoredOffer offer) =>
            offer.Goods.Sum(item => item.Quantity * (packs.GetValueOrDefault(item.ResourceRef.Guid)?.Quantity / 5.0 ?? 1)) / offer.Price!.Quantity;
    }

    /// <summary>
    /// Uses only what the parcel and the votes bring. Prices are checked before anything is bought,
    /// so a failure names the challenge and the missing amount instead of a refused request.
    /// </summary>
    private static async Task EnterWithNothing(TestPlayer player, ScheduleEventDto run)
    {
        // A parcel adds its contents to the inventory only when it is claimed.
        foreach (var parcel in (await player.Rewards.CheckRewards()).Messages!)
            await player.Inbox.MarkAsClaimed(parcel.MessageId!);
        await player.Vote();

        var challenge = await player.Get<ChallengeResource>(TestPlayer.ChallengeOf(run).Guid);
        // Structures sold for another currency, or without a cost, are out of reach for this
        // player.
        var offered = (await player.Balancing.GetBalancing()).Resources!.OfType<StructureResource>().Where(pack => pack.Cost?.ResourceRef == Goods.Coins);
        var packs = ShoppingList.For(challenge, offered);
        Assert.True(packs is not null, $"{challenge.Name} asks for buildings that coins do not buy");

        // A pack that is needed twice is in the list twice, so its price counts twice.
        var (price, coins) = (packs.Sum(pack => pack.Cost!.Quantity), await player.Count(Goods.Coins));
        Assert.True(price <= coins, $"The cheapest town for {challenge.Name} costs {price} coins, but a parcel brings {coins}");
        var (fee, tickets) = (challenge.EntryCost.Quantity, await player.Count(Goods.Tickets));
        Assert.True(fee <= tickets, $"{challenge.Name} costs {fee} tickets, but parcel and votes bring {tickets}");

        await player.Buy(packs);
        // The submission counts buildings, not packs: a pack listed twice becomes one entry of 10.
        await player.Submit(run, packs.GroupBy(pack => pack.Id.Guid).Select(pack => ResourceRef<ItemResource>.Of(pack.Key).Times(5 * pack.Count())));
    }
}
