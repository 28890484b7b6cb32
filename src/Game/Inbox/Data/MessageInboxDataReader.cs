/*
 * Answers questions about the inbox from the model that the writer changes, without storing
 * anything itself. Lookups of a single message mostly go through Find, which logs a missing id and
 * returns null, or through FindResult, which also requires a challenge result. The public members
 * then turn that null into false, null or a default value. Checks for mere presence, in the
 * messages or in the two claim collections, bypass Find and log nothing.
 */
using Korvex.Nimbral.Libs.Rest.Voting;
using Korvex.Vantor.Global.User.Data;
using Nimbral.Common.Scheduling.Model;

namespace Korvex.Vantor.Meta.MessageInbox.Data;

/// <summary>Reads the inbox. Asking about an unknown message logs an error and returns a default.</summary>
public sealed class MessageInboxDataReader(MessageInboxDataList model) : IDataReader
{
    /// <summary>
    /// The placeholder takes the purpose of the lookup, not the message id.
    /// </summary>
    private const string NotPresent = "The message was not present in the message inbox data when trying to {0}.";

    private static readonly ILogger _logger = LoggerProvider.Get<MessageInboxDataReader>();

    public InboxFetchState FetchState => model.FetchState;

    /// <summary>
    /// A copy in insertion order, so callers can change the inbox while they go through the ids.
    /// </summary>
    public List<MessageId> GetInboxMessageIds() => [.. model.InboxMessages.Keys];

    public bool HasMessage(MessageId id) => model.InboxMessages.ContainsKey(id);

    public MessageType GetMessageType(MessageId id)
    {
        if (model.InboxMessages.TryGetValue(id, out var message)) return message.MessageType;
        _logger.Error("We were not able to get the message type for the message id: {0}, as it was not found in the inbox messages dictionary.", id);
        return MessageType.Default;
    }

    /// <summary>Leaves out messages of unknown kinds: they are not listed, so the player could never read them.</summary>
    public int GetUnreadMessageCount() =>
        model.InboxMessages.Values.Count(message => message is { InboxMessageState: InboxMessageState.Created, MessageType: not MessageType.Default });

    public bool HasUnreadResult(ScheduleEventId run) => FindUnreadResult(run) is not null;

    /// <summary>
    /// Returns the first match in insertion order. Results that are read or claimed are skipped,
    /// and null means that no unread result belongs to the run.
    /// </summary>
    public MessageId? FindUnreadResult(ScheduleEventId run)
    {
        foreach (var (id, message) in model.InboxMessages)
        {
            if (message is ChallengeResultMessageInboxData { InboxMessageState: InboxMessageState.Created } result && result.EventId == run) return id;
        }

        return null;
    }

    public int GetMessageCount() => model.InboxMessages.Count;

    public ChallengeId GetChallengeIdForChallengeResultMessage(MessageId id) =>
        FindResult(id, "GetChallengeIdForChallengeResult", "challenge id")?.ChallengeId ?? default;

    public ScheduleEventId GetEventIdIdForChallengeResultMessage(MessageId id) =>
        FindResult(id, "GetEventIdForChallengeResult", "event id")?.EventId ?? default;

    /// <summary>
    /// Null has two meanings here: the message is missing, which is logged, or it has no reward
    /// list.
    /// </summary>
    public IReadOnlyList<RewardData>? GetMessageRewards(MessageId id) => Find(id, "GetMessageRewards")?.Rewards;

    /// <summary>
    /// A missing message gives the default DateTime, which is the earliest possible date, so it
    /// sorts before real messages.
    /// </summary>
    public DateTime GetMessageReceivedTime(MessageId id) => Find(id, "get the MessageReceivedTime")?.TimeReceived ?? default;

    /// <summary>
    /// A claimed message counts as read. For a missing one the state is null, which matches neither
    /// value, so the result is false.
    /// </summary>
    public bool IsMessageRead(MessageId id) =>
        Find(id, "check IsMessageRead")?.InboxMessageState is InboxMessageState.Read or InboxMessageState.Claimed;

    public bool AreRewardsForMessageClaimed(MessageId id) =>
        Find(id, "check AreRewardsForMessageClaimed")?.InboxMessageState is InboxMessageState.Claimed;

    /// <summary>True from the start of a claim until the backend has accepted or refused it.</summary>
    public bool IsClaimUnconfirmed(MessageId id) => model.UnconfirmedClaims.Contains(id);

    public bool IsCurrentlyOpen(MessageId id) => Find(id, "check if a message IsCurrentlyOpen")?.IsCurrentlyOpen ?? false;

    /// <summary>
    /// Stays true from the claim until the writer's SetRewardsClaimedAnimationFinished removes the
    /// id.
    /// </summary>
    public bool ShouldShowClaimRewardsAnimation(MessageId id) => model.RewardsJustClaimedMessages.Contains(id);

    private MessageInboxData? Find(MessageId id, string purpose)
    {
        if (!model.InboxMessages.TryGetValue(id, out var message)) _logger.Error(NotPresent, purpose);
        return message;
    }

    private ChallengeResultMessageInboxData? FindResult(MessageId id, string purpose, string field)
    {
        var message = Find(id, purpose);
        // A null has already been logged by Find, so this reports only messages that exist but are
        // of another kind. The cast below gives null in both cases.
        if (message is not (null or ChallengeResultMessageInboxData))
            _logger.Error("Was not able to cast to ChallengeResultMessageInboxData type when retrieving the {0} for the message {1}", field, id);
        return message as ChallengeResultMessageInboxData;
    }
}
