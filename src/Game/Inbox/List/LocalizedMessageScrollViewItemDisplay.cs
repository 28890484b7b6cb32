namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>The row of the welcome message. Its title and preview are authored in the template.</summary>
public sealed class LocalizedMessageScrollViewItemDisplay : MessageInboxScrollViewItemDisplay;
