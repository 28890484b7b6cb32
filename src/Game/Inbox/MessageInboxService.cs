/*
 * Sends inbox actions to the backend, records the results through the data writer and publishes
 * them on the buses. The model changes before its notification goes out, because subscribers read
 * it again when notified. Reading and deleting wait for the backend before they touch the model,
 * whereas a claim changes it first and is taken back on failure. Messages of the localized type
 * count as local and skip the claim and delete requests.
 */
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.Meta.MessageInbox.Notifications;
using Korvex.Vantor.System.LocalNotification;
using Nimbral.ClientAPI.InboxMessage;
using Nimbral.ClientAPI.RecurrentReward;
using Environment = Korvex.Vantor.System.Environment;
using InboxMessageDto = Nimbral.Common.InboxMessage.Entities.InboxMessageDto;

namespace Korvex.Vantor.Meta.MessageInbox.Services;

/// <inheritdoc cref="IMessageInboxService"/>
public sealed class MessageInboxService(
    MessageInboxDataWriter writer,
    MessageInboxDataReader reader,
    IInboxMessageApiAsync api,
    IRecurrentRewardApiAsync recurrentRewards,
    IInventoryService inventory,
    ILocalNotificationService reminders,
    IUserService users) : IMessageInboxService
{
    private const int PageSize = 100;

    private static readonly ILogger _logger = LoggerProvider.Get<MessageInboxService>();

    /// <summary>
    /// Claims that the backend has not answered yet. DeleteMessage awaits the same task that
    /// ClaimMessageRewards awaits, so both see its failure.
    /// </summary>
    private readonly Dictionary<MessageId, Task> _pendingClaims = [];
    private readonly Action _publishRead = NotificationBuses.Meta.GetPublishAction<ReadInboxMessageNotification>();
    private readonly Action _publishDeleted = NotificationBuses.Meta.GetPublishAction<InboxMessageDeletedNotification>();
    private readonly Action _publishFetchState = NotificationBuses.Meta.GetPublishAction<InboxFetchStateChangedNotification>();
    private readonly Action _publishDailyReward = NotificationBuses.Application.GetPublishAction<DailyRewardReceivedNotification>();
    private readonly Action _publishCreated = NotificationBuses.Meta.GetPublishAction<NewMessageCreatedNotification>();

    private readonly Action<RewardsClaimedMessageInboxNotification> _publishClaimed =
        NotificationBuses.Meta.GetPublishDataAction<RewardsClaimedMessageInboxNotification>();

    private readonly Action<RewardsClaimFailedNotification> _publishClaimFailed =
        NotificationBuses.Meta.GetPublishDataAction<RewardsClaimFailedNotification>();

    public async Task SetMessageRead(MessageId id)
    {
        // The backend does not know the welcome message, so having read it is stored as the player
        // no longer being new. The ids are compared without regard to case.
        var isWelcome = string.Equals(id.MessageIdString, MessageId.Welcome.MessageIdString, StringComparison.OrdinalIgnoreCase);
        if (isWelcome) users.SetAndPersistIsNewUser(false);
        else await api.MarkAsRead(id.ToString());
        // A failed request throws before this point, so the message stays unread and nothing is
        // published.
        writer.ReadMessage(id);
        _publishRead();
    }

    public async Task ClaimMessageRewards(MessageId id)
    {
        // Done before the request, so that the message can open as claimed without a wait.
        // ClaimOnBackend takes it back on failure.
        writer.ClaimMessageRewards(id);
        try
        {
            // The task is stored before it is awaited, so a deletion that starts in the meantime
            // finds it. A local message goes straight on to the notification.
            if (!IsLocal(id)) await (_pendingClaims[id] = ClaimOnBackend(id));
        }
        finally
        {
            // Has to run after a failure too: a failed task left here would make each later
            // deletion of the message fail.
            _pendingClaims.Remove(id);
        }

        _publishClaimed(new RewardsClaimedMessageInboxNotification(id));
    }

    public async Task DeleteMessage(MessageId id)
    {
        // The rewards would be lost if the deletion overtook a claim or followed a failed one.
        if (_pendingClaims.TryGetValue(id, out var claim)) await claim;

        if (!IsLocal(id)) await api.Delete(id.ToString());
        // Without this a welcome message that was deleted unread would return at every start.
        else if (id == MessageId.Welcome) users.SetAndPersistIsNewUser(false);
        // Comes last because IsLocal reads the message's type from the model, and because a failed
        // request has to leave the message in the inbox.
        writer.DeleteMessage(id);
        _publishDeleted();
    }

    public void CreateMessage(InboxMessageDto message)
    {
        _logger.Debug("Creating inbox message {0}", message.MessageId);
        // Skipping the message instead of throwing lets the rest of a fetched list still load.
        if (MessageInboxDtoDataMapper.CanConvert(message)) Add(MessageInboxDtoDataMapper.ConvertDtoToData(message));
        else _logger.Warn("Skipping inbox message {0}: its challenge is not in the balancing data", message.MessageId);
    }

    /// <summary>The message is never stored, so start-up creates it again until the player has read it.</summary>
    public void CreateWelcomeMessage() =>
        Add(new MessageInboxData(MessageId.Welcome, MessageType.LocalizedMessage, Time.UtcNow, InboxMessageState.Created, rewards: null));

    public async Task<long?> GetMessageInboxList(bool needToCheckDailyRewards)
    {
        // Has to come before the daily check: a refill clears the inbox, and would remove reward
        // messages that the check had just added. If it fails, the exception ends the method and
        // no check runs.
        await Refill();
        if (!needToCheckDailyRewards) return null;
        if (!Environment.IsOfflineMode) return await CheckDailyRewards();
        _logger.Info("Skipping the daily reward check in offline mode");
        return null;
    }

    public void SetRewardsClaimedAnimationFinished(MessageId id) => writer.SetRewardsClaimedAnimationFinished(id);

    public void SetMessageOpenState(MessageId id, bool isOpen) => writer.SetMessageOpenState(id, isOpen);

    private bool IsLocal(MessageId id) => reader.GetMessageType(id) == MessageType.LocalizedMessage;

    private void Add(MessageInboxData message)
    {
        writer.CreateInboxMessage(message);
        _publishCreated();
    }

    private async Task ClaimOnBackend(MessageId id)
    {
        // Marks the message while its request is under way; both outcomes clear the mark again.
        writer.SetClaimUnconfirmed(id, true);
        try
        {
            var response = await api.MarkAsClaimed(id.ToString());
            writer.SetClaimUnconfirmed(id, false);
            inventory.UpdateInventoryFromDto(response.InventoryUpdateDTO);
        }
        catch
        {
            writer.SetClaimUnconfirmed(id, false);
            // Moves the message from claimed back to read. The exception then goes on to
            // ClaimMessageRewards, and to a deletion that waits for this claim.
            writer.ReadMessage(id);
            writer.SetRewardsClaimedAnimationFinished(id);
            _publishClaimFailed(new RewardsClaimFailedNotification(id));
            throw;
        }
    }

    private async Task Refill()
    {
        writer.ClearInboxMessage();
        SetFetchState(InboxFetchState.Loading);
        // Failure is assumed until the messages have been added, so the finally block reports
        // Failed for an exception at any step before that. The exception still reaches the caller.
        var outcome = InboxFetchState.Failed;
        try
        {
            _logger.Debug("Requesting inbox messages");
            var response = await api.List(paginationToken: null, PageSize);
            // A response without a list counts as an empty inbox, and the fetch as loaded.
            response.Messages?.ForEach(CreateMessage);
            outcome = InboxFetchState.Loaded;
        }
        finally
        {
            SetFetchState(outcome);
        }
    }

    private void SetFetchState(InboxFetchState state)
    {
        writer.SetFetchState(state);
        _publishFetchState();
    }

    private async Task<long> CheckDailyRewards()
    {
        _logger.Debug("Requesting daily rewards");
        var response = await recurrentRewards.CheckRewards();
        // A null list and an empty one both mean that there is no new reward, so neither the
        // reminder nor the notification follows. The next check date is returned in either case.
        if (response.Messages is { Count: > 0 } messages)
        {
            _logger.Debug("Fetched daily rewards. Reward count {0}", messages.Count);
            // The messages are added before the notification below, so its subscribers already
            // find them in the inbox.
            messages.ForEach(CreateMessage);
            DailyRewardReminder.Schedule(reminders);
            _publishDailyReward();
        }
        else
        {
            _logger.Debug("No daily rewards is fetched");
        }

        return response.NextCheckDate;
    }
}
