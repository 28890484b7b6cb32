/*
 * Holds what the inbox views share: the current message id, the delete callback and the claim
 * subscriptions. InitializeController subscribes and Initialize supplies the callback;
 * UpdateUi(MessageId) then selects a message and lets the subclass draw it. The notification
 * handlers do nothing here, so a subclass overrides only those it needs.
 */
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.Meta.MessageInbox.Notifications;
using Korvex.Vantor.Meta.MessageInbox.Services;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>Shows one kind of message in the inbox's message panel.</summary>
public abstract class MessageView : Component, IController
{
    private Action<MessageId>? _delete;
    private Action? _unsubscribe;

    public MessageId CurrentMessageId { get; private set; }

    [field: Inject] protected MessageInboxDataReader MessageInboxDataReader { get; private set; } = null!;

    [field: Inject] protected LocaDataReader LocaDataReader { get; private set; } = null!;

    [field: Inject] protected IMessageInboxService MessageInboxService { get; private set; } = null!;

    public virtual void InitializeController(ServiceLocator services)
    {
        // Drops earlier subscriptions first, so that a repeated call does not deliver each
        // notification twice.
        Dispose();
        NotificationBuses.Meta.Subscribe<RewardsClaimedMessageInboxNotification>(RewardsClaimedNotificationReceived, ref _unsubscribe);
        NotificationBuses.Meta.Subscribe<RewardsClaimFailedNotification>(RewardsClaimFailedNotificationReceived, ref _unsubscribe);
    }

    public virtual void Initialize(Action<MessageId> delete) => _delete = delete;

    public void SetVisible(bool isVisible) => Owner.SetActive(isVisible);

    public void UpdateUi(MessageId id)
    {
        // Set before drawing, because the subclasses read CurrentMessageId in their UpdateUi.
        CurrentMessageId = id;
        UpdateUi();
    }

    public abstract void UpdateUi();

    public void DeleteMessageButtonClicked() => _delete?.Invoke(CurrentMessageId);

    /// <summary>
    /// May run more than once: the field is cleared after the call, so a second Dispose finds
    /// nothing to end.
    /// </summary>
    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    /// <summary>
    /// Guards handlers and late callbacks, which can arrive after the panel was closed or moved to
    /// another message.
    /// </summary>
    protected bool IsShowing(MessageId id) => IsActiveAndEnabled && id == CurrentMessageId;

    protected virtual void RewardsClaimedNotificationReceived(RewardsClaimedMessageInboxNotification notification)
    {
    }

    protected virtual void RewardsClaimFailedNotificationReceived(RewardsClaimFailedNotification notification)
    {
    }

    protected override void OnDestroyed() => Dispose();
}
