/*
 * Drives one player through the backend by way of a TestPlayer client. Create logs in, completes
 * the tutorials and votes once; PlayRound then collects what is due, votes until the entry is
 * affordable, buys, and submits a town. If the required buildings are out of reach, it moves the
 * clock on by a day and starts again. Decisions and public counts rest on _owned, a snapshot of
 * the inventory, so a request that changes the player's goods has to be followed by ReadInventory
 * before the next decision. The clock is shared with the caller and the server.
 */
using Korvex.Engine;
using Korvex.Testing.Game;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.Balancing.Model.Tutorial;
using Nimbral.Common.Inventory;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;
using Vantor.Common.Challenge.Model;

namespace Korvex.EconomySimulator;

/// <summary>Plays rounds with the requests that the game would send: votes, buys, submits, claims and levels up.</summary>
internal sealed class SimulatedPlayer
{
    private readonly TestPlayer _client;
    private readonly TestClock _clock;
    private readonly Habits _habits;
    /// <summary>
    /// The fixed seed keeps runs repeatable. The order of wishes and the choices in BuyVariety both
    /// draw from it, so an extra draw shifts the later ones.
    /// </summary>
    private readonly Random _random = new(7);
    private readonly ResourceRef<LevelableItemResource> _experience;
    private readonly List<ProgressionEntry> _levels;

    /// <summary>Everything for sale, from the cheapest to the dearest.</summary>
    private readonly List<StructureResource> _packs;

    /// <summary>What an ordinary town consists of: neither showpieces nor street furniture.</summary>
    private readonly List<StructureResource> _plainPacks;

    /// <summary>The dearest fifth, in the order in which the player wishes for them.</summary>
    private readonly List<StructureResource> _showpieces;

    /// <summary>
    /// Quantities by item id, replaced as a whole by ReadInventory. An item that is absent counts
    /// as 0.
    /// </summary>
    private Dictionary<Guid, int> _owned = [];

    private SimulatedPlayer(TestPlayer client, TestClock clock, Habits habits, List<AbstractResource> balancing)
    {
        _client = client;
        _clock = clock;
        _habits = habits;
        _experience = balancing.OfType<CurrenciesSingleton>().Single().UserProgression;
        _levels = balancing.OfType<ProgressionTableResource>().Single().ProgressionTable!;
        _packs = [.. balancing.OfType<StructureResource>().Where(pack => pack.Cost is not null).OrderBy(Price)];
        // Relies on the order by price: of 43 packs, the last 8 are taken and then shuffled. With
        // fewer than 5 packs there are none.
        _showpieces = [.. _packs[^(_packs.Count / 5)..].OrderBy(_ => _random.Next())];
        var decoration = balancing.OfType<NamedTagResource>().Single(tag => tag.Name == "Decoration").Id.Guid;
        // Except keeps the order of _packs, so this list also runs from cheap to dear.
        _plainPacks = [.. _packs.Except(_showpieces).Where(pack => CostsCoins(pack) && !pack.TagAssignments!.Exists(tag => tag.Tag.Guid == decoration))];
    }

    public int Coins => Count(Goods.Coins.Guid);

    public int Gems => Count(Goods.Gems.Guid);

    public int Tickets => Count(Goods.Tickets.Guid);

    /// <summary>
    /// Counts only structures with a price, since Stock is built from _packs.
    /// </summary>
    public int Buildings => Stock.Values.Sum();

    public int Level { get; private set; }

    public List<int> Ratings { get; } = [];

    public int VotingRounds { get; private set; }

    public int ShowpiecesBought { get; private set; }

    /// <summary>Days on which the player could not enter and waited for the next parcel.</summary>
    public int DaysWaited { get; private set; }

    /// <summary>
    /// Built anew on each access and without kinds of which the player has none, so its Count is
    /// the number of kinds owned. Loops that must not see changes, or that look up often, take a
    /// copy first.
    /// </summary>
    private Dictionary<StructureResource, int> Stock =>
        _packs.Where(structure => Count(structure.Id.Guid) > 0).ToDictionary(structure => structure, structure => Count(structure.Id.Guid));

    /// <summary>Creates a player that has just finished the tutorial.</summary>
    public static async Task<SimulatedPlayer> Create(TestPlayer client, TestClock clock, Habits habits)
    {
        // The id decides the simulated votes, so a fixed one makes the result repeatable.
        client.Id = new Guid(Array.IndexOf(Habits.All, habits), 0, 0, new byte[8]).ToString();
        await client.LogIn();
        var balancing = (await client.Balancing.GetBalancing()).Resources!;
        foreach (var tutorial in balancing.OfType<TutorialResource>())
        {
            foreach (var module in tutorial.Modules!)
                await client.Tutorial.MarkTutorialProgression(ResourceRef<TutorialResource>.Of(tutorial), module.Name!);
        }

        var player = new SimulatedPlayer(client, clock, habits, balancing);
        // Besides earning tickets, this reads the inventory for the first time; until then every
        // count would be 0.
        await player.Vote();
        return player;
    }

    /// <summary>Builds a town for the track's open run and submits it.</summary>
    public async Task PlayRound(string track)
    {
        // Each pass repeats all steps, because a day later other rewards may be due and another
        // run may be open. Votes and showpieces from a pass that failed are kept.
        while (true)
        {
            await Collect();
            var run = await _client.OpenRun(_clock, track);
            var challenge = await _client.Get<ChallengeResource>(TestPlayer.ChallengeOf(run).Guid);
            while (Tickets < challenge.EntryCost.Quantity) await Vote();
            // Comes before the required buildings on purpose: a player who saves holds back a
            // reserve for them, while one who does not can run short here and then has to wait.
            await BuyShowpieces(challenge);
            if (await BuyRequired(challenge))
            {
                // Runs last of the purchases, so it spends only what the requirements left over.
                await BuyVariety(SizeOf(challenge));
                var town = Design(challenge).Select(entry => ResourceRef<ItemResource>.Of(entry.Key.Id.Guid).Times(entry.Value));
                await _client.Submit(run, PictureFor(challenge), town);
                // The caller reads the counts right after the round, and they come from this
                // snapshot.
                await ReadInventory();
                return;
            }

            // The simulated clock jumps, so nothing really waits, and all later rounds of this
            // player move by a day too.
            DaysWaited++;
            _clock.Now += TimeSpan.FromDays(1);
        }
    }

    private static int Price(StructureResource pack) => pack.Cost!.Quantity;

    /// <summary>
    /// Any other currency is treated as gems by BuyShowpieces, so a pack priced in a third one
    /// would be compared with the wrong balance.
    /// </summary>
    private static bool CostsCoins(StructureResource pack) => pack.Cost!.ResourceRef == Goods.Coins;

    private int Count(Guid item) => _owned.GetValueOrDefault(item);

    /// <summary>Borrows the picture of a house player's town. The more a picture shows, the larger is its file.</summary>
    private byte[] PictureFor(ChallengeResource challenge)
    {
        var pictures = new DirectoryInfo(Path.Combine(DataFolders.FindContent(), "balancing", "pictures")).GetFiles($"{challenge.Name}*.jpg")
            .OrderBy(picture => picture.Length).ToList();
        // Planting 0 takes the smallest file and 1 the largest. With 10 pictures, 0.3 gives 2.7,
        // cut to index 2, the third smallest. At least one picture must match the challenge's
        // name.
        return File.ReadAllBytes(pictures[(int)(_habits.Planting * (pictures.Count - 1))].FullName);
    }

    /// <summary>
    /// A challenge without requirements counts as 0, which leaves just the extra buildings.
    /// </summary>
    private int SizeOf(ChallengeResource challenge) => (challenge.ChallengeRequirements?.MinTotalStructuresAmount ?? 0) + _habits.ExtraBuildings;

    /// <summary>Claims the day's parcel and the results of finished runs.</summary>
    private async Task Collect()
    {
        foreach (var parcel in (await _client.Rewards.CheckRewards()).Messages ?? [])
            await _client.Inbox.MarkAsClaimed(parcel.MessageId!);

        // Compares with the simulated time, so a run counts as finished as soon as the clock has
        // been moved to its end.
        var finished = (await _client.Runs(_clock, (run, now) => run.EndDate <= now)).Select(run => run.Id).ToHashSet();
        foreach (var design in (await _client.Challenges.ListUserSubmissions()).Entries ?? [])
        {
            // Designs whose run is still open are passed over and looked at again by a later call.
            if (design.SubmissionState != SubmissionState.Submitted || !finished.Contains(design.EventId.Id)) continue;
            var result = await _client.Challenges.RateSubmission(design.EventId, design.ChallengeId);
            // The message to claim is known only from the answer to the rating, so the rating has
            // to come first.
            await _client.Inbox.MarkAsClaimed(result.UpdatedInboxMessage!.MessageId!);
            Ratings.Add(result.Submission!.FinalRating);
        }

        await ReadInventory();
    }

    private async Task Vote()
    {
        await _client.Vote();
        await ReadInventory();
        VotingRounds++;
    }

    private async Task BuyShowpieces(ChallengeResource challenge)
    {
        // The reserve is worked out without the stock, unlike in BuyRequired, so it covers a
        // complete plain town even if the player already owns parts of one.
        var reserve = _habits.Saves ? ShoppingList.For(challenge, _plainPacks)!.Sum(Price) : 0;
        // Each purchase refreshes the balances, so the next choice sees what is left. A bought
        // pack moves to the end of the wishes, which lets the others have their turn before it
        // comes up again.
        while (NextShowpiece() is { } pack)
        {
            await Buy(pack);
            _showpieces.Remove(pack);
            _showpieces.Add(pack);
            ShowpiecesBought++;
        }

        // DistinctBy leaves the first wish in each currency. A saver therefore waits for that one
        // and does not skip to a cheaper wish behind it. Both branches give null when nothing is
        // affordable, which ends the loop.
        StructureResource? NextShowpiece() => _habits.Saves
            ? _showpieces.DistinctBy(CostsCoins).FirstOrDefault(IsAffordable)
            : _showpieces.Where(IsAffordable).MaxBy(Price);

        // With a reserve of 300, a showpiece for 500 needs 800 coins. Gems have no reserve, and
        // for players who do not save it is 0.
        bool IsAffordable(StructureResource pack) => CostsCoins(pack) ? Price(pack) + reserve <= Coins : Price(pack) <= Gems;
    }

    /// <summary>Buys what the requirements still need: houses if possible, otherwise the cheapest that counts.</summary>
    /// <returns>False if even that costs more than the player has.</returns>
    private async Task<bool> BuyRequired(ChallengeResource challenge)
    {
        var packs = ShoppingList.For(challenge, _plainPacks, Stock)!;
        // The second list may contain decoration and showpieces too, as long as they cost coins.
        if (packs.Sum(Price) > Coins) packs = ShoppingList.For(challenge, _packs.Where(CostsCoins), Stock)!;
        // Zero or less when the coins suffice. For a list of 900 with 700 coins, 200 are missing,
        // and 200 gems are exchanged for them one to one.
        var missing = packs.Sum(Price) - Coins;
        if (missing > Gems) return false;

        if (missing > 0) await _client.Inventory.ChangeQuantity(Goods.Change(Goods.Coins.Times(missing), Goods.Gems.Times(-missing)));
        // The list is empty when the stock already meets the requirements. After an exchange it
        // never is, so Buy also brings the snapshot up to date with the exchanged coins and gems.
        if (packs.Count > 0) await Buy(packs);
        return true;
    }

    private async Task BuyVariety(int size)
    {
        // Only kinds not yet owned are bought, so the loop also ends below the wanted size once
        // the player has every plain kind or cannot pay for the rest.
        while (Stock.Count < _habits.Kinds || Buildings < size)
        {
            var stock = Stock;
            var choices = _plainPacks.Where(pack => !stock.ContainsKey(pack) && Price(pack) <= Coins).ToList();
            if (choices.Count == 0) return;
            await Buy(choices[_random.Next(choices.Count)]);
        }
    }

    private async Task Buy(params IEnumerable<StructureResource> packs)
    {
        await _client.Buy(packs);
        await ReadInventory();
    }

    /// <summary>Chooses buildings from the stock: first for the requirements, then one of each kind in turn.</summary>
    private Dictionary<StructureResource, int> Design(ChallengeResource challenge)
    {
        var town = new Dictionary<StructureResource, int>();
        var stock = Stock;
        // The added last rule accepts every building and fills the town up to its size. Buildings
        // placed for one rule count for the following ones: after a rule for 3, a size of 8 adds 5
        // more.
        foreach (var (amount, counts) in ShoppingList.RulesOf(challenge.ChallengeRequirements).Append((SizeOf(challenge), _ => true)))
        {
            while (town.Sum(entry => counts(entry.Key) ? entry.Value : 0) < amount)
            {
                // Takes the kind that the town has least of and that is still in stock. With three
                // of A and one of B, a town of 3 gets two of A and one of B.
                var next = stock.Keys.Where(kind => counts(kind) && town.GetValueOrDefault(kind) < stock[kind]).MinBy(kind => town.GetValueOrDefault(kind));
                // Nothing suitable is left, so the town stays smaller than the rule asks.
                if (next is null) break;
                town[next] = town.GetValueOrDefault(next) + 1;
            }
        }

        return town;
    }

    /// <summary>Also claims the levels for which the experience suffices, as the game does.</summary>
    private async Task ReadInventory()
    {
        // Reads again after each upgrade, since the new level and the remaining goods decide
        // whether another one follows.
        while (true)
        {
            var items = (await _client.Inventory.ReadInventory()).Entities!;
            _owned = items.ToDictionary(item => item.ResourceRef.Guid, item => item.Quantity);
            // The experience item has to be in the inventory, as its level is the player's level.
            Level = items.Find(item => item.ResourceRef.Guid == _experience.Guid)!.Level;
            var next = _levels.Find(entry => entry.Level == Level + 1);
            // Stops at the highest level in the table, or when any one of the costs is not
            // covered.
            if (next is null || next.Costs!.Exists(cost => Count(cost.ResourceRef.Guid) < cost.Quantity)) return;
            await _client.Inventory.Upgrade(new UpgradeRequest { LevelableItem = _experience });
        }
    }
}
