/*
 * Connects the inbox list, the message views and the service. InitializeController has to run
 * first, as it hands the callbacks to the list and the views. OpenMessageInbox fills the list; an
 * opened message comes back through OpenMessageView, which records it as open and shows the view
 * for its type. Deletions from a row or a view meet in DeleteMessage, which claims outstanding
 * rewards first. Bus notifications rebuild the list only while the inbox is open.
 */
using Korvex.Engine.Animation;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Challenges.Notifications;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.Meta.MessageInbox.DisplayElements;
using Korvex.Vantor.Meta.MessageInbox.Notifications;
using Korvex.Vantor.Meta.MessageInbox.Services;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Scheduling.Model;

namespace Korvex.Vantor.Meta.MessageInbox;

/// <summary>The inbox screen: the list on the left, and the view of the open message on the right.</summary>
public sealed class MessageInboxController : Component, IController
{
    private const string Open = "Open";
    private const string MessageSelected = "MessageSelected";

    private static readonly ILogger _logger = LoggerProvider.Get<MessageInboxController>();

    /// <summary>
    /// Messages with a running deletion, so that a swipe and the message's view cannot start two
    /// for the same one. Both outcomes remove the id, which lets a failed deletion be tried again.
    /// </summary>
    private readonly HashSet<MessageId> _beingDeleted = [];

    [Authored] private Animator _animator = null!;
    [Authored] private Animator _messagePanelAnimator = null!;
    [Authored] private MessageInboxOptimizedScrollViewMultiTemplate _list = null!;
    [Authored] private ChallengeResultMessageView _challengeResultView = null!;
    [Authored] private DailyRewardMessageView _dailyRewardView = null!;
    [Authored] private LocalizedMessageView _localizedView = null!;

    [Inject] private IMessageInboxService _service = null!;
    [Inject] private IErrorsService _errors = null!;
    [Inject] private MessageInboxDataReader _reader = null!;
    [Inject] private LocaDataReader _texts = null!;

    private Action? _unsubscribe;
    /// <summary>
    /// Null when no message is open. Kept apart from the model's open state, because a refill can
    /// remove the message while its view is still shown.
    /// </summary>
    private MessageId? _openMessage;
    private bool _isOpen;

    /// <summary>The run whose result opens together with the inbox, as if its row had been clicked.</summary>
    public ScheduleEventId? ResultToOpen { get; set; }

    private MessageView[] Views => [_challengeResultView, _dailyRewardView, _localizedView];

    public void InitializeController(ServiceLocator services)
    {
        // Ends earlier subscriptions, so that initializing again does not rebuild the list twice
        // for each notification.
        Dispose();
        _list.Initialize(OpenMessageView, CloseMessageView, DeleteMessage);
        foreach (var view in Views) view.Initialize(DeleteMessage);

        var bus = NotificationBuses.Meta;
        bus.Subscribe<InboxFetchStateChangedNotification>(RefreshList, ref _unsubscribe);
        bus.Subscribe<NewMessageCreatedNotification>(RefreshList, ref _unsubscribe);
        // Result rows show the rating of the player's submission, which may change or arrive after
        // the message.
        bus.Subscribe<UserSubmissionsUpdatedNotification>(RefreshList, ref _unsubscribe);
    }

    public void OpenMessageInbox()
    {
        _isOpen = true;
        _animator.SetBool(Open, true);
        // The rows have to exist before the list can scroll to one of them.
        _list.PopulateMessages();
        _list.ScrollToFirstUnread();
        // A result that is missing or already read is not opened. The request is dropped either
        // way, so it does not come up at the next opening.
        if (ResultToOpen is { } run && _reader.FindUnreadResult(run) is { } id) _list.OpenMessage(id);
        ResultToOpen = null;
    }

    public void CloseMessageInbox()
    {
        if (!_isOpen) return;
        _isOpen = false;
        _list.ClearMessages();
        _animator.SetBool(Open, false);
        if (_openMessage is { } id) CloseMessageView(id);
    }

    public void OpenMessageView(MessageId id)
    {
        _openMessage = id;
        // The model has to hold the new state before RefreshRows copies it to the rows.
        _service.SetMessageOpenState(id, true);
        _list.RefreshRows();
        _animator.SetBool(MessageSelected, true);
        // The animator activates the panel, and a view can only start its routines once it is active.
        _animator.Update(0);
        _messagePanelAnimator.SetTrigger("Change");

        var type = _reader.GetMessageType(id);
        MessageView? shown = type switch
        {
            MessageType.ChallengeVoteResults => _challengeResultView,
            MessageType.DailyReward => _dailyRewardView,
            MessageType.LocalizedMessage => _localizedView,
            _ => null,
        };
        // Deactivating the shown view as well rewinds its animations.
        foreach (var view in Views) view.SetVisible(false);
        // A type without a view leaves the panel empty, but the message still counts as open.
        if (shown is null)
        {
            _logger.Error("Unknown message type {0}", type);
            return;
        }

        shown.SetVisible(true);
        shown.UpdateUi(id);
    }

    /// <summary>
    /// Hides the panel whichever message it shows; the id only selects whose open state is reset.
    /// Callers therefore make sure first that the id is that of the open message.
    /// </summary>
    public void CloseMessageView(MessageId id)
    {
        _openMessage = null;
        _animator.SetBool(MessageSelected, false);
        foreach (var view in Views) view.SetVisible(false);
        // After a deletion or a refill the message may be gone, and there is no state left to
        // reset.
        if (_reader.HasMessage(id)) _service.SetMessageOpenState(id, false);
    }

    public void DeleteMessage(MessageId id)
    {
        if (_beingDeleted.Add(id)) TaskRunner.Start(ClaimAndDelete(id), () => OnDeleted(id), exception => OnDeleteFailed(id, exception));
    }

    /// <summary>Bound to the button of the list's failed state.</summary>
    public void RetryFetch() => TaskRunner.Start(_service.GetMessageInboxList(needToCheckDailyRewards: false));

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    protected override void OnDestroyed() => Dispose();

    private void RefreshList()
    {
        if (!_isOpen) return;
        // A refill empties the model before it announces that it is loading, so the view of the
        // open message already closes at that notification.
        if (_openMessage is { } id && !_reader.HasMessage(id)) CloseMessageView(id);
        _list.PopulateMessages();
    }

    /// <summary>A row can be swiped away unopened, which must not cost the player its rewards.</summary>
    private async Task ClaimAndDelete(MessageId id)
    {
        // If the claim fails, its exception skips the deletion and leads to OnDeleteFailed, so the
        // message stays. A claim that is already running counts as claimed and is not repeated
        // here; the service's DeleteMessage waits for it.
        if (_reader.GetMessageRewards(id) is { Count: > 0 } && !_reader.AreRewardsForMessageClaimed(id)) await _service.ClaimMessageRewards(id);
        await _service.DeleteMessage(id);
    }

    private void OnDeleted(MessageId id)
    {
        _beingDeleted.Remove(id);
        _logger.Debug("Successfully deleted a message from the inbox, MessageId: {0}", id);
        // The screen may have been destroyed while the requests ran.
        if (IsDestroyed) return;
        _list.RemoveFromList(id);
        // The player may have opened another message meanwhile, and its view has to stay.
        if (_openMessage == id) CloseMessageView(id);
    }

    private void OnDeleteFailed(MessageId id, Exception exception)
    {
        _beingDeleted.Remove(id);
        _logger.Error("Failed to delete message inbox message: {0}", exception.ToShortText());
        if (IsDestroyed) return;
        // The claim before the deletion may have changed the read state, even though the message
        // is still there.
        _list.RefreshRows();
        _list.UndoSwipe(id);
        _errors.ShowToast(_texts.Tr("Inbox_DeleteFailed"));
    }
}
