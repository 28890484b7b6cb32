/*
 * Shows the messages of the data reader as rows and passes clicks on to the callbacks given to
 * Initialize, which has to run before the list is populated. A click on a message whose rewards
 * count as claimed opens it at once. Otherwise ReadAndClaim marks it as read, starts the claim and
 * opens it if it is still the latest click. The read and open states live in the reader, and
 * RefreshRows copies them to the visible rows.
 */
using Korvex.Vantor.Global.UI;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.Meta.MessageInbox.DisplayElements;
using Korvex.Vantor.Meta.MessageInbox.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.MessageInbox;

/// <summary>The inbox list. Opening an unclaimed message marks it as read and claims its rewards.</summary>
public sealed class MessageInboxOptimizedScrollViewMultiTemplate : MultiTemplateOptimizedView<MessageInboxViewItemParams>, IController
{
    private static readonly ILogger _logger = LoggerProvider.Get<MessageInboxOptimizedScrollViewMultiTemplate>();

    /// <summary>
    /// Messages whose read request is running. A second click on one starts no second request, but
    /// makes it the latest click again, so it opens when the request ends.
    /// </summary>
    private readonly HashSet<MessageId> _beingRead = [];

    [Authored] private ListStatusView _status = null!;

    /// <summary>Texts that only make sense while there are rows.</summary>
    [Authored] private List<SceneObject> _hints = [];

    [Inject] private IMessageInboxService _service = null!;
    [Inject] private MessageInboxDataReader _reader = null!;

    private Action<MessageId> _open = null!;
    private Action<MessageId> _close = null!;
    private Action<MessageId> _delete = null!;

    /// <summary>The latest click. A slow response for an earlier one must not take over the view.</summary>
    private MessageId _clicked;

    /// <summary>
    /// Covers just the rows that have a view at the moment; the others read their state when
    /// OnUiUpdate fills them.
    /// </summary>
    private IEnumerable<MessageInboxScrollViewItemDisplay> Rows =>
        VisibleViews.Select(view => view.Root.GetComponent<MessageInboxScrollViewItemDisplay>()).OfType<MessageInboxScrollViewItemDisplay>();

    public void Initialize(Action<MessageId> open, Action<MessageId> close, Action<MessageId> delete)
    {
        _open = open;
        _close = close;
        _delete = delete;
    }

    /// <summary>Newest first: the model adds messages that arrive after a fetch at its end. Messages of unknown kinds are left out.</summary>
    public void PopulateMessages()
    {
        // Each item takes a copy of the delete callback here. The sort is stable, so messages
        // received at the same time keep the reader's order.
        SetItems([.. _reader.GetInboxMessageIds()
            .Where(id => _reader.GetMessageType(id) != MessageType.Default)
            .OrderByDescending(id => _reader.GetMessageReceivedTime(id).ToUniversalTime())
            .Select(id => new MessageInboxViewItemParams(id, _delete, OpenMessage, CloseMessage))]);
        ShowPlaceholders();
    }

    /// <summary>An older message that the player skipped may be further down than the list shows.</summary>
    public void ScrollToFirstUnread() => ScrollTo(Math.Max(0, FindIndex(item => !_reader.IsMessageRead(item.MessageId))), 0.5f, 0.5f);

    public void ClearMessages()
    {
        // Without this, a read request that is still running would open its message after the
        // inbox has closed.
        _clicked = default;
        Clear();
    }

    /// <summary>Does nothing if the list has been cleared meanwhile.</summary>
    public void RemoveFromList(MessageId id)
    {
        var index = FindIndex(item => item.MessageId == id);
        if (index < 0) return;
        Remove(index);
        // Removing the last row has to bring up the empty state and hide the hints.
        ShowPlaceholders();
    }

    public void UndoSwipe(MessageId id) => Rows.FirstOrDefault(row => row.MessageId == id)?.UndoSwipe();

    /// <summary>Shows the model's read and open states on the visible rows.</summary>
    public void RefreshRows()
    {
        // A deleted message leaves the model before its row leaves the list, so rows without a
        // message are skipped.
        foreach (var row in Rows.Where(row => _reader.HasMessage(row.MessageId)))
        {
            row.SetMessageRead(_reader.IsMessageRead(row.MessageId));
            row.SetMessageOpenState(_reader.IsCurrentlyOpen(row.MessageId));
        }
    }

    public override string SelectTemplate(MessageInboxViewItemParams item)
    {
        var type = _reader.GetMessageType(item.MessageId);
        var key = type switch
        {
            MessageType.ChallengeVoteResults => "MessageItem_SubmissionResult",
            MessageType.DailyReward => "MessageItem_DailyReward",
            MessageType.LocalizedMessage => "MessageItem_WelcomeMessage",
            _ => "",
        };
        // A missing template is only logged; the key is returned all the same.
        if (!Parameters.CachedTemplates.ContainsKey(key)) _logger.Error("The row template for messages of type {0} is missing", type);
        return key;
    }

    public void OpenMessage(MessageId id, MessageInboxScrollViewItemDisplay row) => OpenMessage(id);

    public void OpenMessage(MessageId id)
    {
        _clicked = id;
        // A message counts as claimed from the start of its claim, so it opens at once even while
        // the backend has not answered. After a failed claim it is unclaimed again, and the next
        // click goes through ReadAndClaim once more.
        if (_reader.AreRewardsForMessageClaimed(id)) _open(id);
        else if (_beingRead.Add(id)) TaskRunner.Start(ReadAndClaim(id));
    }

    public void CloseMessage(MessageId id) => _close(id);

    private async Task ReadAndClaim(MessageId id)
    {
        try
        {
            await _service.SetMessageRead(id);
            _logger.Debug("Successfully read a message from the inbox, MessageId: {0}", id);
        }
        catch (Exception exception)
        {
            // A failed read request does not end the method: the claim still starts and the
            // message still opens.
            _logger.Error("Error when trying to read a message: {0}", exception.ToShortText());
        }

        _beingRead.Remove(id);
        // The list may have been destroyed, or the message removed, while the request ran.
        if (IsDestroyed || !_reader.HasMessage(id)) return;
        // Not awaited: the service marks the message as claimed before its first wait, so the view
        // opens without waiting for the backend.
        TaskRunner.Start(
            _service.ClaimMessageRewards(id),
            () => _logger.Debug("Successfully claimed a messages rewards, MessageId: {0}", id),
            exception => _logger.Error("Error when trying to claim a messages rewards: {0}", exception.ToShortText()));
        // After quick clicks on A and then B, both are read and claimed, but only B opens; A's row
        // is just refreshed.
        if (id == _clicked) _open(id);
        else RefreshRows();
    }

    private void ShowPlaceholders()
    {
        // The fetch state outranks the row count: an inbox without rows shows as loading or failed
        // while that state lasts, and as empty only otherwise.
        _status.Show(_reader.FetchState switch
        {
            InboxFetchState.Loading => ListStatus.Loading,
            InboxFetchState.Failed => ListStatus.Failed,
            _ => Count == 0 ? ListStatus.Empty : ListStatus.None,
        });
        foreach (var hint in _hints) hint.SetActive(_status.Status == ListStatus.None);
    }
}
