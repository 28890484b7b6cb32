using Korvex.Nimbral.Libs.Rest.Voting;
using Korvex.Vantor.Global.User.Data;
using Nimbral.Common.Scheduling.Model;

namespace Korvex.Vantor.Meta.MessageInbox.Data;

/// <summary>The kind of an inbox message, which selects its row and its view.</summary>
public enum MessageType
{
    /// <summary>Content of a type that this client does not support.</summary>
    Default = 0,
    ChallengeVoteResults = 1,
    DailyReward = 2,

    /// <summary>A local message whose texts are in its templates.</summary>
    LocalizedMessage = 3,
}

/// <summary>Whether a message is unread, read or claimed.</summary>
public enum InboxMessageState
{
    Created = 0,
    Read = 1,
    Claimed = 2,
}

/// <summary>What every row and view of the inbox shows: kind, date, state and rewards.</summary>
public class MessageInboxData(
    MessageId messageId, MessageType messageType, DateTime timeReceived, InboxMessageState state, IReadOnlyList<RewardData>? rewards)
{
    public MessageId MessageId { get; } = messageId;

    public MessageType MessageType { get; } = messageType;

    /// <summary>Local time for daily rewards, otherwise UTC; its <see cref="DateTime.Kind"/> distinguishes them.</summary>
    public DateTime TimeReceived { get; } = timeReceived;

    public InboxMessageState InboxMessageState { get; set; } = state;

    public bool IsCurrentlyOpen { get; set; }

    public IReadOnlyList<RewardData>? Rewards { get; } = rewards;
}

/// <summary>The result of one of the player's submissions.</summary>
public sealed class ChallengeResultMessageInboxData(
    MessageId messageId,
    MessageType messageType,
    DateTime timeReceived,
    InboxMessageState state,
    IReadOnlyList<RewardData>? rewards,
    ChallengeId challengeId,
    ScheduleEventId eventId) : MessageInboxData(messageId, messageType, timeReceived, state, rewards)
{
    public ChallengeId ChallengeId { get; } = challengeId;

    public ScheduleEventId EventId { get; } = eventId;
}
