namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>The welcome message. Its texts are authored in the template.</summary>
public sealed class LocalizedMessageView : MessageView
{
    public override void UpdateUi()
    {
    }
}
