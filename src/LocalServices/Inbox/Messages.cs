using Korvex.LocalServices.Balancing;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;
using Nimbral.Common.Exceptions;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.RecurrentReward.InboxContent;
using Nimbral.Common.Serialization;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge.InboxMessage;

namespace Korvex.LocalServices.Inbox;

/// <summary>Stores and finds the requesting player's inbox messages.</summary>
internal static class Messages
{
    private const string Query = "SELECT number, body, state FROM messages";

    public static InboxMessageDto Create(Call call, InboxMessageContent content, List<ResourceQuantity>? rewards, string? id = null) =>
        Store(call, new InboxMessageDto
        {
            UserId = call.PlayerId,
            MessageId = id ?? Guid.NewGuid().ToString(),
            CreationDate = call.Now.UtcTicks,
            Content = content,
            Rewards = rewards,
        });

    public static InboxMessageDto Store(Call call, InboxMessageDto message)
    {
        call.Database.Execute(
            "INSERT INTO messages (id, player, state, body) VALUES ($1, $2, $3, $4)",
            message.MessageId, call.Player, (int)message.State, ProtobufSerializer.Serialize(message));
        return message;
    }

    /// <summary>Also finds deleted messages. Another player's message is "not found".</summary>
    public static InboxMessageDto Find(Call call, string id) =>
        call.Database.QueryFirst($"{Query} WHERE id = $1 AND player = $2", row => Read(row).Message, id, call.Player) ?? throw KnownErrors.General.NotFound;

    /// <summary>Also true for a deleted message.</summary>
    public static bool Exists(Call call, string id) =>
        call.Database.QueryLong("SELECT EXISTS (SELECT 1 FROM messages WHERE player = $1 AND id = $2)", call.Player, id) > 0;

    /// <summary>The state only advances: a claimed message stays claimed when it is read again.</summary>
    public static void AdvanceState(Call call, InboxMessageDto message, InboxMessageState state)
    {
        if (message.State >= state) return;

        message.State = state;
        call.Database.Execute("UPDATE messages SET state = $3 WHERE player = $1 AND id = $2", call.Player, message.MessageId, (int)state);
    }

    /// <summary>
    /// Lists the unclaimed messages first, because the game reads only one page and no prize may be out of its reach. Each group is sorted
    /// from new to old. Messages with unknown resources take no place.
    /// </summary>
    /// <param name="token">From the page before; empty for the first one.</param>
    public static (List<InboxMessageDto> Messages, string? NextToken) Page(Call call, string token, int size)
    {
        // The token names the oldest claimed message listed so far, then every unclaimed one: a claim moves it to a later page.
        var listed = token.Split('.').Select(static part => long.TryParse(part, out var number) ? number : long.MaxValue).ToList();
        var numbers = call.Database.Query(
            $"""
            SELECT number FROM messages
            WHERE player = $1 AND deleted = 0 AND (state < {(int)InboxMessageState.Claimed} OR number < $2)
            ORDER BY state = {(int)InboxMessageState.Claimed}, number DESC
            """,
            static row => row.GetInt64(0), call.Player, listed[0]);
        var page = numbers.Except(listed.Skip(1))
            .SelectMany(number => call.Database.Query($"{Query} WHERE number = $1", Read, number))
            .Where(entry => HasKnownResources(call.Balancing, entry.Message))
            .Take(size + 1).ToList();
        var isLast = page.Count <= size;
        if (!isLast) page.RemoveAt(size);
        foreach (var (number, message) in page)
        {
            if (message.State == InboxMessageState.Claimed) listed[0] = number;
            else listed.Add(number);
        }

        return (page.ConvertAll(static entry => entry.Message), isLast ? null : string.Join('.', listed));
    }

    /// <summary>
    /// True if every resource that the message refers to exists. An unknown one would make the client drop the whole list.
    /// </summary>
    private static bool HasKnownResources(BalancingVersion balancing, InboxMessageDto message) =>
        (message.Rewards ?? []).TrueForAll(reward => balancing.Find<ItemResource>(reward.ResourceRef.Guid) is not null)
        && message.Content switch
        {
            ChallengeInboxMessageContent content =>
                Guid.TryParse(content.ChallengeId, out var id) && balancing.Find<ChallengeResource>(id) is not null,
            RecurrentTimeInboxMessageContent content => balancing.Find<RecurrentRewardResource>(content.RecurrentTimeResource.Guid) is not null,
            _ => true,
        };

    private static (long Number, InboxMessageDto Message) Read(SqliteDataReader row)
    {
        var message = ProtobufSerializer.Deserialize<InboxMessageDto>((byte[])row[1]);
        message.State = (InboxMessageState)row.GetInt32(2);
        return (row.GetInt64(0), message);
    }
}
