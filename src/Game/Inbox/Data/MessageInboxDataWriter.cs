/*
 * Applies changes to the inbox model that the reader answers from. Messages, just-claimed rewards
 * and unconfirmed claims are three separate collections keyed by message id; clearing or deleting
 * messages leaves the two claim collections alone, so a pending claim survives a new fetch.
 * Methods that use Find log an unknown id and change nothing.
 */
namespace Korvex.Vantor.Meta.MessageInbox.Data;

/// <summary>Changes the inbox. The caller publishes the notifications.</summary>
public sealed class MessageInboxDataWriter(MessageInboxDataList model) : IDataWriter
{
    private static readonly ILogger _logger = LoggerProvider.Get<MessageInboxDataWriter>();

    public void SetFetchState(InboxFetchState state) => model.FetchState = state;

    /// <summary>Keeps the welcome message, which no fetch would bring back.</summary>
    public void ClearInboxMessage()
    {
        // Fetched before Clear, which would otherwise remove it. It returns as the first entry,
        // ahead of the messages added later.
        model.InboxMessages.TryGetValue(MessageId.Welcome, out var welcome);
        model.InboxMessages.Clear();
        if (welcome is not null) CreateInboxMessage(welcome);
    }

    /// <summary>A message with the same id is replaced in place.</summary>
    public void CreateInboxMessage(MessageInboxData data)
    {
        // Only the open flag carries over from the old message, so a fetch does not close what the
        // player is reading. Its read or claimed state comes from the new data.
        if (model.InboxMessages.TryGetValue(data.MessageId, out var known)) data.IsCurrentlyOpen = known.IsCurrentlyOpen;
        model.InboxMessages[data.MessageId] = data;
    }

    public void ReadMessage(MessageId id)
    {
        if (model.InboxMessages.TryGetValue(id, out var message)) message.InboxMessageState = InboxMessageState.Read;
    }

    public void ClaimMessageRewards(MessageId id)
    {
        if (Find(id, "claim message rewards") is not { } message) return;
        message.InboxMessageState = InboxMessageState.Claimed;
        // Queues the claim animation, which the reader reports until it is marked as finished.
        model.RewardsJustClaimedMessages.Add(id);
    }

    public void SetClaimUnconfirmed(MessageId id, bool isUnconfirmed)
    {
        if (isUnconfirmed) model.UnconfirmedClaims.Add(id);
        else model.UnconfirmedClaims.Remove(id);
    }

    /// <summary>Opening a message closes all others.</summary>
    public void SetMessageOpenState(MessageId id, bool isOpen)
    {
        // Returning here means that an unknown id does not close the message that is open now.
        if (Find(id, "SetMessageOpenState") is not { } message) return;
        // All messages are closed first, including this one, which the line below opens again.
        // Closing a message leaves the others as they are.
        if (isOpen)
            foreach (var other in model.InboxMessages.Values)
                other.IsCurrentlyOpen = false;
        message.IsCurrentlyOpen = isOpen;
    }

    public void SetRewardsClaimedAnimationFinished(MessageId id) => model.RewardsJustClaimedMessages.Remove(id);

    public void DeleteMessage(MessageId id)
    {
        if (Find(id, "delete a message") is not null) model.InboxMessages.Remove(id);
    }

    private MessageInboxData? Find(MessageId id, string purpose)
    {
        if (!model.InboxMessages.TryGetValue(id, out var message))
            _logger.Error("There was no message found in the inbox messages list with the id {0} when trying to {1}.", id, purpose);
        return message;
    }
}
