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

    /// <summary>A page, newest first, of the messages before the given number.</summary>
    public static List<(long Number, InboxMessageDto Message)> Page(Call call, long before, int size) =>
        call.Database.Query(
            $"{Query} WHERE player = $1 AND deleted = 0 AND number < $2 ORDER BY number DESC LIMIT $3", Read, call.Player, before, size);

    /// <summary>
    /// True if every resource that the message refers to exists. An unknown one would make the client drop the whole list.
    /// </summary>
    public static bool HasKnownResources(BalancingVersion balancing, InboxMessageDto message) =>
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
