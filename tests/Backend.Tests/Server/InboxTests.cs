/*
 * Drives the daily reward and the inbox through a player's client while the test moves the
 * server's clock by hand. CheckRewards puts at most one parcel a day into the inbox; the other
 * tests list, claim, read and delete such parcels or create messages directly. The clock stands
 * still between steps, so a second parcel needs an explicit move to another day. Page tokens tie
 * the calls together: each List call after the first depends on the token from the page before.
 */
using Korvex.Testing.Game;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.RecurrentReward.InboxContent;
using Vantor.Common.Challenge.InboxMessage;

namespace Nimbral.Tests.Server;

public sealed class InboxTests
{
    [Fact]
    public async Task The_daily_reward_comes_once_a_day_and_missed_days_are_not_paid()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();

        var first = await player.Rewards.CheckRewards();
        var again = await player.Rewards.CheckRewards();
        // Three days pass at once, yet the check after them brings one parcel and not three.
        server.Clock.Now += TimeSpan.FromDays(3);
        var later = await player.Rewards.CheckRewards();

        // The next check is due at the first UTC midnight after the clock's start at 9:30 on 4
        // May.
        Assert.Equal(new DateTimeOffset(2026, 5, 5, 0, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds(), first.NextCheckDate);
        Assert.IsType<RecurrentTimeInboxMessageContent>(Assert.Single(first.Messages!).Content);
        Assert.Empty(again.Messages ?? []);
        Assert.Single(later.Messages!);
        // CreationDate counts .NET ticks, whereas NextCheckDate above counts Unix milliseconds.
        Assert.Equal(new DateTime(2026, 5, 4, 9, 30, 0).Ticks, first.Messages![0].CreationDate);
    }

    /// <summary>
    /// Each row pairs the day offsets of successive checks with the parcels they bring. In the
    /// second row the clock begins a day ahead: day 1 pays, going back to day 0 still pays that
    /// day's own parcel, repeats of both pay nothing, and day 2 pays again. A rule that only
    /// compared with the latest paid day would lose the parcel of day 0.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0, 1, 0, 1, 0, 1, 2 }, new[] { 1, 1, 0, 0, 0, 0, 1 })]
    [InlineData(new[] { 1, 0, 0, 1, 2 }, new[] { 1, 1, 0, 0, 1 })]
    public async Task A_clock_that_was_a_day_ahead_gives_each_days_parcel_once(int[] days, int[] expected)
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        // Kept once, so that the offsets count from the same day and do not add up.
        var today = server.Clock.Now;

        var parcels = new List<int>();
        foreach (var day in days)
        {
            server.Clock.Now = today.AddDays(day);
            parcels.Add((await player.Rewards.CheckRewards()).Messages?.Count ?? 0);
        }

        Assert.Equal(expected, parcels);
    }

    [Fact]
    public async Task Messages_that_refer_to_unknown_resources_are_not_listed()
    {
        await using var server = await TestServer.Start(developerMode: true);
        using var player = await server.NewPlayer();
        var known = new ChallengeInboxMessageContent { ChallengeId = "e004a14b-f231-4394-8ced-3dedf8bb1d5a" };

        // The second message with the same id replaces the first, so one message remains, in the
        // state Read.
        await player.Inbox.Create(new InboxMessageDto { MessageId = "a", Content = known });
        await player.Inbox.Create(new InboxMessageDto { MessageId = "a", Content = known, State = InboxMessageState.Read });
        // One message names an unknown challenge, the next a known challenge but an unknown
        // reward; either is enough to hide a message.
        await player.Inbox.Create(new InboxMessageDto { Content = new ChallengeInboxMessageContent { ChallengeId = Guid.NewGuid().ToString() } });
        await player.Inbox.Create(new InboxMessageDto { Content = known, Rewards = [ResourceRef<ItemResource>.Of(Guid.NewGuid()).Times(1)] });

        // Ids are unique for each player only: the same id in another inbox must not change the
        // message of the first player.
        using var other = await server.NewPlayer();
        await other.Inbox.Create(new InboxMessageDto { MessageId = "a", Content = known });

        var shown = Assert.Single((await player.Inbox.List(null, 9)).Messages!);
        Assert.Equal(("a", InboxMessageState.Read), (shown.MessageId, shown.State));
        // With a page size of 1, hidden messages must not use up the page, or it would come back
        // empty although a visible message exists.
        Assert.Equal("a", Assert.Single((await player.Inbox.List(null, 1)).Messages!).MessageId);
    }

    [Fact]
    public async Task Messages_are_paginated_and_keep_their_state()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        for (var day = 0; day < 3; day++)
        {
            await player.Rewards.CheckRewards();
            server.Clock.Now += TimeSpan.FromDays(1);
        }

        // Three parcels at two a page leave one on the second page, which therefore carries no
        // further token.
        var newest = await player.Inbox.List(null, 2);
        var oldest = await player.Inbox.List(newest.PaginationToken, 2);
        var parcel = Assert.Single(oldest.Messages!);
        // The second claim must not pay again, and reading a claimed message must not turn its
        // state back to Read.
        await player.Inbox.MarkAsClaimed(parcel.MessageId!);
        await player.Inbox.MarkAsClaimed(parcel.MessageId!);
        await player.Inbox.MarkAsRead(parcel.MessageId!);
        await player.Inbox.Delete(newest.Messages![0].MessageId!);
        // Deleting a message that is already gone is no error.
        await player.Inbox.Delete(newest.Messages[0].MessageId!);

        Assert.Null(oldest.PaginationToken);
        // A new player starts with 1000 coins, so the parcel's coins were added exactly once.
        Assert.Equal(1000 + parcel.Rewards!.Single(reward => reward.ResourceRef == Goods.Coins).Quantity, await player.Count(Goods.Coins));
        Assert.Equal(
            [(newest.Messages[1].MessageId, InboxMessageState.Created), (parcel.MessageId, InboxMessageState.Claimed)],
            (await player.Inbox.List(null, 10)).Messages!.Select(message => (message.MessageId, message.State)));
    }

    [Fact]
    public async Task Unclaimed_messages_are_listed_first_and_a_claim_between_two_pages_repeats_none()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        var parcels = new List<string>();
        // The clock moves with the loop counter, since a day brings only one parcel; the index in
        // the list is thus the day of the parcel.
        for (var day = 0; day < 7; day++, server.Clock.Now += TimeSpan.FromDays(1))
            parcels.Add((await player.Rewards.CheckRewards()).Messages!.Single().MessageId!);
        await Claim(6, 5, 2);

        var first = await player.Inbox.List(null, 2);
        // Parcel 4 was on the first page and parcel 0 is still to come. Parcel 4 must not return
        // among the claimed ones, and parcel 0 must move behind them without getting lost.
        await Claim(4, 0);
        var second = await player.Inbox.List(first.PaginationToken, 2);
        var last = await player.Inbox.List(second.PaginationToken, 3);

        var listed = new[] { first, second, last }.SelectMany(page => page.Messages!);
        // The pages hold 4 and 3, then 1 and 6, then 5, 2 and 0: unclaimed parcels from new to
        // old, followed by claimed ones from new to old.
        Assert.Equal([4, 3, 1, 6, 5, 2, 0], listed.Select(message => parcels.IndexOf(message.MessageId!)));
        Assert.Null(last.PaginationToken);

        async Task Claim(params int[] days)
        {
            foreach (var day in days) await player.Inbox.MarkAsClaimed(parcels[day]);
        }
    }
}
