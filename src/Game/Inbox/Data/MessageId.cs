namespace Korvex.Vantor.Meta.MessageInbox.Data;

/// <summary>Identifies an inbox message: the backend's id, or that of the local welcome message.</summary>
public readonly record struct MessageId(string? MessageIdString)
{
    public static MessageId Welcome { get; } = new("welcome_message_id");

    public override string ToString() => MessageIdString ?? "";
}
