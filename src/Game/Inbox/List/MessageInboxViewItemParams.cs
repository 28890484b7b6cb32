using Korvex.Vantor.Meta.MessageInbox.Data;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>An item of the inbox list: a message and its row's callbacks.</summary>
public sealed record MessageInboxViewItemParams(
    MessageId MessageId,
    Action<MessageId> DeleteMessageCallback,
    Action<MessageId, MessageInboxScrollViewItemDisplay> OpenMessageCallback,
    Action<MessageId> CloseMessageCallback);
