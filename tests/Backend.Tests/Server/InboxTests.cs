using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.RecurrentReward.InboxContent;

namespace Nimbral.Tests.Server;

public sealed class InboxTests
{
    [Fact]
    public async Task A_parcel_comes_once_a_day_and_missed_ones_stay_away()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();

        var first = await player.Rewards.CheckRewards();
        var again = await player.Rewards.CheckRewards();
        server.Clock.Now += TimeSpan.FromDays(3);
        var later = await player.Rewards.CheckRewards();

        Assert.Equal(new DateTimeOffset(2026, 5, 5, 0, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds(), first.NextCheckDate);
        Assert.IsType<RecurrentTimeInboxMessageContent>(Assert.Single(first.Messages!).Content);
        Assert.Empty(again.Messages ?? []);
        Assert.Single(later.Messages!);
        Assert.Equal(new DateTime(2026, 5, 4, 9, 30, 0).Ticks, first.Messages![0].CreationDate);
    }

    [Fact]
    public async Task Messages_come_in_pages_and_keep_their_state()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        for (var day = 0; day < 3; day++)
        {
            await player.Rewards.CheckRewards();
            server.Clock.Now += TimeSpan.FromDays(1);
        }

        var newest = await player.Inbox.List(null, 2);
        var oldest = await player.Inbox.List(newest.PaginationToken, 2);
        var parcel = Assert.Single(oldest.Messages!);
        await player.Inbox.MarkAsClaimed(parcel.MessageId!);
        await player.Inbox.MarkAsClaimed(parcel.MessageId!);
        await player.Inbox.MarkAsRead(parcel.MessageId!);
        await player.Inbox.Delete(newest.Messages![0].MessageId!);
        await player.Inbox.Delete(newest.Messages[0].MessageId!);

        Assert.Null(oldest.PaginationToken);
        Assert.Equal(1100, await player.Count(Goods.Coins));
        Assert.Equal(
            [(newest.Messages[1].MessageId, InboxMessageState.Created), (parcel.MessageId, InboxMessageState.Claimed)],
            (await player.Inbox.List(null, 10)).Messages!.Select(message => (message.MessageId, message.State)));
    }
}
