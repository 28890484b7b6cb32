/*
 * Plays one session against a live server: buying structures, submitting, voting, being rated,
 * claiming and shopping, then a restart. The test carries the expected coins and tickets along in
 * local variables, so each step builds on the balances left by the step before and the order can't
 * be changed freely. Snapshot turns the visible state into one string, which a single equality
 * check compares across the restart. The internal helpers can also be called from other test
 * classes.
 */
using Korvex.Testing.Game;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.Shop.Requests;
using Nimbral.Common.User;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Challenge;
using Vantor.Common.Challenge.InboxMessage;
using Vantor.Common.Challenge.Model;

namespace Nimbral.Tests.Server;

public sealed class ScriptedPlayerTests
{
    [Fact]
    public async Task A_player_submits_votes_is_rated_claims_and_buys_and_all_of_it_survives_a_restart()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        var picture = TestPicture.Jpeg();

        await BuyCottages(player);

        // Submit: costs tickets and the structures, grants coins and the experience.
        var coins = await player.Count(Goods.Coins);
        var run = await player.OpenRun(server.Clock);
        var challenge = TestPlayer.ChallengeOf(run);
        var rules = await player.Get<ChallengeResource>(challenge.Guid);
        var submitted = await player.Submit(run, Goods.Cottage.Times(10));
        coins += rules.SubmissionReward.Quantity;
        // NewPlayer hands out exactly 200 tickets. The cost comes from the challenge itself, so a
        // change of content doesn't break the sum.
        var tickets = 200 - rules.EntryCost.Quantity;
        // No cottages are left, because the five of a new player and the pack of five are the ten
        // just submitted.
        Assert.Equal((coins, tickets, 0), (await player.Count(Goods.Coins), await player.Count(Goods.Tickets), await player.Count(Goods.Cottage)));
        Assert.Equal(SubmissionState.Submitted, submitted.Submission!.SubmissionState);

        // Vote.
        var pick = await player.Challenges.PickEventToVote(null);
        var options = (await player.Challenges.VoteOptions(pick.EventId!.Value, pick.ChallengeId)).Entries!;
        // Duplicates collapse before the count, so ten different screenshots must be on offer and
        // not merely ten entries.
        Assert.Equal(10, options.Select(option => option.Screenshot).Distinct().Count());
        var vote = new ChallengeVoteRequest { VotesFor = [options[0].UserId], VotesAgainst = [options[1].UserId] };
        await player.Challenges.Vote(pick.EventId, pick.ChallengeId, vote);
        Assert.True(await player.Count(Goods.Tickets) > tickets);

        // Be rated and claim.
        server.Clock.Now = DateTimeOffset.FromUnixTimeMilliseconds(run.EndDate);
        // The server runs on the test's clock, which now stands at the run's end date, so no real
        // waiting is needed.
        var rated = await player.Challenges.RateSubmission(ScheduleEventId.Of(run), challenge);
        var claimed = await player.Inbox.MarkAsClaimed(rated.UpdatedInboxMessage!.MessageId!);
        Assert.InRange(rated.Submission!.FinalRating, 100, 500);
        Assert.Equal(InboxMessageState.Claimed, claimed.UpdatedInboxMessage!.State);
        // Adds up each coin entry among the rewards. With none the sum is 0 and the balance must
        // stay as it was.
        coins += rated.UpdatedInboxMessage.Rewards!.Where(prize => prize.ResourceRef == Goods.Coins).Sum(prize => prize.Quantity);
        Assert.Equal(coins, await player.Count(Goods.Coins));

        // Buy. A good rating has also granted gems.
        var gems = await player.Count(Goods.Gems);
        // This offer takes gems and gives coins. Its amounts are read from the authored shop file,
        // not written down here.
        var purchase = new PurchaseRequest { ShopId = 2, SectionId = 2, OfferId = 1 };
        var offer = TestServer.OfferOf(purchase);
        await player.Shop.Purchase(purchase);
        Assert.Equal(
            (coins + offer.Goods[0].Quantity, gems - offer.Price!.Quantity), (await player.Count(Goods.Coins), await player.Count(Goods.Gems)));

        var before = await Snapshot(player);
        await server.Restart();
        // The new host may listen at another address, so the client is rebuilt with it and logs in
        // again before the second snapshot.
        await player.Restart(server.Host.Settings.BackendAddress);

        Assert.Equal(before, await Snapshot(player));
        // A plain client without the player's session fetches the screenshot, and the stored bytes
        // must equal the JPEG exactly.
        using var http = new HttpClient();
        var own = Assert.Single((await player.Challenges.ListUserSubmissions()).Entries!);
        Assert.Equal(SubmissionState.Claimed, own.SubmissionState);
        Assert.Equal(picture, await http.GetByteArrayAsync(own.Screenshot, TestContext.Current.CancellationToken));
    }

    /// <summary>The shortest track; its challenge requires any ten structures.</summary>
    internal static bool IsSprint(ScheduleEventDto run) => run.Name.StartsWith("Sprint", StringComparison.Ordinal);

    /// <summary>Buys one pack, which makes ten with the five of a new player.</summary>
    internal static async Task BuyCottages(TestPlayer player) => await player.Buy(await player.Get<StructureResource>(Goods.Cottage.Guid));

    /// <summary>A snapshot of all state that the player can see.</summary>
    private static async Task<string> Snapshot(TestPlayer player)
    {
        var items = (await player.Inventory.ReadInventory()).Entities!.Select(entry => $"{entry.ResourceRef} {entry.Quantity} {entry.Level}");
        // The type assertion makes the snapshot itself fail if the inbox holds another kind of
        // message.
        var inbox = (await player.Inbox.List(null, 20)).Messages!.Select(
            message => $"{message.MessageId} {message.State} {Assert.IsType<ChallengeInboxMessageContent>(message.Content).EventId}");
        var user = await player.Users.FindUser(UserId.Of(player.Id));
        // Entries keep the order in which the server returned them, so a changed order after the
        // restart counts as a difference too.
        return string.Join('\n', [user.UserName!, .. items, .. inbox]);
    }
}
