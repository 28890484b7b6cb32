using Korvex.Vantor.Meta.MessageInbox.Data;
using Nimbral.Common.InboxMessage.Entities;

namespace Korvex.Vantor.Meta.MessageInbox.Services;

/// <summary>
/// Keeps the inbox in sync with the backend and publishes changes on the Meta bus. A failed request fails its task.
/// </summary>
public interface IMessageInboxService : IService, IDisposable
{
    Task SetMessageRead(MessageId id);

    /// <summary>The message counts as claimed at once, and goes back to read if the request fails.</summary>
    Task ClaimMessageRewards(MessageId id);

    /// <summary>Waits for a pending claim of the message, and fails if that fails.</summary>
    Task DeleteMessage(MessageId id);

    /// <summary>Adds a backend message, or replaces the one with its id.</summary>
    void CreateMessage(InboxMessageDto message);

    /// <summary>Refills the inbox.</summary>
    /// <returns>When to check for daily rewards next, in Unix milliseconds; null when no check ran.</returns>
    Task<long?> GetMessageInboxList(bool needToCheckDailyRewards);

    void SetRewardsClaimedAnimationFinished(MessageId id);

    void SetMessageOpenState(MessageId id, bool isOpen);
}
