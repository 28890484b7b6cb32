/*
 * Shows the unread count from the data reader and hides its owner at zero. Notifications about
 * messages, claims and fetches run UpdateUI, which reads the count anew instead of adding to the
 * old one. InitializeController subscribes and draws once, and Dispose, which also runs on
 * destruction, ends the subscriptions.
 */
using System.Globalization;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.Meta.MessageInbox.Notifications;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>The number of unread messages on the inbox button; hidden when there are none.</summary>
public sealed class MessageInboxAlertDisplayElement : Component, IController
{
    [Authored] private Label _count = null!;

    [Inject] private MessageInboxDataReader _reader = null!;

    /// <summary>
    /// Collects the subscriptions, so that one call ends them together; null when there are none.
    /// </summary>
    private Action? _unsubscribe;

    public void InitializeController(ServiceLocator services)
    {
        // Drops earlier subscriptions, so that initializing again does not double each update.
        Dispose();
        var bus = NotificationBuses.Meta;
        bus.Subscribe<ReadInboxMessageNotification>(UpdateUI, ref _unsubscribe);
        bus.Subscribe<NewMessageCreatedNotification>(UpdateUI, ref _unsubscribe);
        bus.Subscribe<InboxMessageDeletedNotification>(UpdateUI, ref _unsubscribe);
        bus.Subscribe<InboxFetchStateChangedNotification>(UpdateUI, ref _unsubscribe);
        // A claim also ends the unread state when the read request before it has failed.
        bus.Subscribe<RewardsClaimedMessageInboxNotification>(_ => UpdateUI(), ref _unsubscribe);
        bus.Subscribe<RewardsClaimFailedNotification>(_ => UpdateUI(), ref _unsubscribe);
        UpdateUI();
    }

    public void UpdateUI()
    {
        var unread = _reader.GetUnreadMessageCount();
        _count.Text = unread.ToString(CultureInfo.InvariantCulture);
        // Hiding the owner leaves the subscriptions in place, so a later message can bring it
        // back.
        Owner.SetActive(unread > 0);
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    protected override void OnDestroyed() => Dispose();
}
