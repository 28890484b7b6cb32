/*
 * Draws what inbox rows share: the received time, a day label, the read and open states and the
 * swipe area. OnUiUpdate stores the item before all else, because MessageId reads it, and then
 * fills the row from the data reader. OnCreated connects the swipe and the toggle to handlers that
 * hand the message id to the item's callbacks, so the row itself changes no message.
 */
using System.Globalization;
using Korvex.Engine.Animation;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.Meta.MessageInbox.Data;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>A row of the inbox list. A click opens or closes its message, and a swipe deletes it.</summary>
public class MessageInboxScrollViewItemDisplay : MultiTemplateListItem<MessageInboxViewItemParams>
{
    private const int SwipedAway = 0;
    private const int AtRest = 1;

    private static readonly ILogger _logger = LoggerProvider.Get<MessageInboxScrollViewItemDisplay>();

    [Authored] private Animator _animator = null!;
    [Authored] private SnappingScrollRect _swipe = null!;
    [Authored] private AnimatedToggle _toggle = null!;
    [Authored] private Label _time = null!;
    [Authored] private Label _day = null!;

    /// <summary>
    /// Null until the first OnUiUpdate, so MessageId and the click handlers depend on that call.
    /// </summary>
    private MessageInboxViewItemParams _item = null!;
    private bool _handlesToggleEvent = true;

    public MessageId MessageId => _item.MessageId;

    protected static MessageInboxDataReader Inbox => DataReaders.Cache.Require<MessageInboxDataReader>();

    protected static LocaDataReader Texts => DataReaders.Cache.Require<LocaDataReader>();

    public override void OnUiUpdate(MessageInboxViewItemParams item)
    {
        _item = item;
        _swipe.InitializeSnappingScrollRect();
        // A reused row may still be swiped aside from its previous message.
        _swipe.SetTo(AtRest);

        var received = Inbox.GetMessageReceivedTime(MessageId).ToLocalTime();
        _time.Text = received.ToString("HH:mm", CultureInfo.InvariantCulture);
        // Counts calendar days in local time, not spans of 24 hours: at 00:10 a message from 23:50
        // is one day old and reads as yesterday. A date ahead of the local clock gives a negative
        // count and reads as today.
        _day.Text = (Time.UtcNow.ToLocalTime().Date - received.Date).Days switch
        {
            <= 0 => Texts.Tr("Inbox_Today"),
            1 => Texts.Tr("Inbox_Yesterday"),
            _ => received.ToString("MMM d", Texts.CurrentCulture),
        };
        SetMessageRead(Inbox.IsMessageRead(MessageId));
        SetMessageOpenState(Inbox.IsCurrentlyOpen(MessageId));
    }

    public void SetMessageRead(bool isRead)
    {
        _animator.SetBool("Read", isRead);
        if (isRead) _animator.SetTrigger("UpdateState");
    }

    public void SetMessageOpenState(bool isOpen)
    {
        _animator.SetBool("Active", isOpen);
        _animator.SetTrigger(isOpen ? "SetActive" : "SetInactive");
        // The toggle's listener cannot tell code from a click. Without the flag, showing a row as
        // open could call the open callback again, which refreshes the rows in turn.
        _handlesToggleEvent = false;
        _toggle.IsOn = isOpen;
        _handlesToggleEvent = true;
    }

    public void OpenMessageClicked()
    {
        if (_handlesToggleEvent) _item.OpenMessageCallback(MessageId, this);
    }

    public void CloseMessageClicked()
    {
        // While the read request runs, a second click switches the toggle off although the message
        // is not open yet. Without the check, that would close whichever message is being shown.
        if (_handlesToggleEvent && Inbox.IsCurrentlyOpen(MessageId)) _item.CloseMessageCallback(MessageId);
    }

    /// <summary>Called with the element on which a swipe came to rest.</summary>
    public void DeleteMessage(int element)
    {
        if (element != SwipedAway) return;
        _logger.Debug("Just deleted a message with the Message Id : {0}", MessageId);
        // The row stays swiped aside until the list removes it, or until UndoSwipe brings it back
        // after a failed deletion.
        _item.DeleteMessageCallback(MessageId);
    }

    public void UndoSwipe() => _swipe.GoTo(AtRest);

    /// <summary>Whether the row shows a rating in place of its preview once the message has been read.</summary>
    protected void SetHasRating(bool hasRating) => _animator.SetBool("HasRating", hasRating);

    protected override void OnCreated()
    {
        _swipe.OnScrollFinished.AddListener(DeleteMessage);
        _toggle.OnValueChanged.AddListener(isOn =>
        {
            if (isOn) OpenMessageClicked();
            else CloseMessageClicked();
        });
    }
}
