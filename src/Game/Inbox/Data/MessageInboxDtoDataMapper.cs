/*
 * Builds the client's inbox messages from the backend's, choosing the message type by the class of
 * the content. Callers need CanConvert before ConvertDtoToData, because converting a result looks
 * up its challenge and throws when the balancing data lacks it. Daily rewards and unknown content
 * need no such lookup.
 */
using Korvex.Nimbral.Libs.Rest.Voting;
using Korvex.Vantor.Global.User.Data;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.RecurrentReward.InboxContent;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge.InboxMessage;
using BackendState = Nimbral.Common.InboxMessage.Entities.InboxMessageState;

namespace Korvex.Vantor.Meta.MessageInbox.Data;

/// <summary>Converts the backend's inbox messages to the client model.</summary>
public static class MessageInboxDtoDataMapper
{
    /// <summary>
    /// A static class cannot be a type argument, hence the overload that takes a Type.
    /// </summary>
    private static readonly ILogger _logger = LoggerProvider.Get(typeof(MessageInboxDtoDataMapper));

    /// <summary>False for a result whose challenge is not in the balancing data.</summary>
    public static bool CanConvert(InboxMessageDto dto) =>
        dto.Content is not ChallengeInboxMessageContent result
        || (Guid.TryParse(result.ChallengeId, out var id) && ResourceRef<ChallengeResource>.Of(id).GetNull() is not null);

    public static MessageInboxData ConvertDtoToData(InboxMessageDto dto)
    {
        var id = new MessageId(dto.MessageId);
        var state = MapInboxMessageState(dto.State);
        switch (dto.Content)
        {
            case ChallengeInboxMessageContent result:
                var challengeId = new ChallengeId(result.ChallengeId ?? "");
                var challenge = challengeId.GetResource();
                // Each reward also gets the rating that the challenge demands for it, which the
                // backend's message does not supply here.
                var rewards = dto.Rewards?.ConvertAll(reward => new RewardData(reward.ResourceRef, reward.Quantity, RequirementOf(reward, challenge)));
                // A result without rewards gets an empty list, while the other kinds keep null.
                return new ChallengeResultMessageInboxData(
                    id, MessageType.ChallengeVoteResults, CreationTime(dto), state, rewards ?? [], challengeId, new ScheduleEventId(result.EventId));
            case RecurrentTimeInboxMessageContent daily:
                // LastDate counts milliseconds since 1970, unlike CreationDate, which is in ticks.
                // LocalDateTime gives the value the local kind by which it is told apart from UTC
                // dates.
                var granted = DateTimeOffset.FromUnixTimeMilliseconds(daily.LastDate).LocalDateTime;
                return new MessageInboxData(id, MessageType.DailyReward, granted, state, PlainRewards(dto));
            // Also reached when the content is null. The message is kept with the Default type
            // instead of being dropped.
            default:
                _logger.Error("Unknown message type for messageId {0}", id);
                return new MessageInboxData(id, MessageType.Default, CreationTime(dto), state, PlainRewards(dto));
        }
    }

    /// <summary>
    /// Converts by number, so the members of both enums have to keep equal values: a backend state
    /// of 1 becomes Read. A number that the backend's enum does not define is logged and treated as
    /// unread.
    /// </summary>
    public static InboxMessageState MapInboxMessageState(BackendState state)
    {
        if (Enum.IsDefined(state)) return (InboxMessageState)state;
        _logger.Error("The backend's inbox message state {0} is not mapped; using {1}", state, InboxMessageState.Created);
        return InboxMessageState.Created;
    }

    /// <summary>Throws when the challenge is not in the balancing data.</summary>
    public static ChallengeResource GetResource(this ChallengeId id) => ResourceRef<ChallengeResource>.Of(id.Id).Get();

    private static DateTime CreationTime(InboxMessageDto dto) => new(dto.CreationDate, DateTimeKind.Utc);

    private static List<RewardData>? PlainRewards(InboxMessageDto dto) =>
        dto.Rewards?.ConvertAll(reward => new RewardData(reward.ResourceRef, reward.Quantity));

    /// <summary>
    /// The cast to a nullable int makes a reward without an entry give null instead of a
    /// requirement of 0. If several entries grant the same resource, the last one counts: with
    /// requirements 2 and then 4, the result is 4.
    /// </summary>
    private static int? RequirementOf(ResourceQuantity reward, ChallengeResource challenge) => challenge.ChallengeRewards?
        .Where(entry => entry.Reward?.ResourceRef == reward.ResourceRef)
        .Select(entry => (int?)entry.RatingRequirement)
        .LastOrDefault();
}
