using Korvex.Vantor.Meta.MessageInbox;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The player's messages, opened on top of other screens.</summary>
public sealed class MessageInbox : ControllerElement<MessageInboxController>
{
    public override void PreShow() => Controller?.OpenMessageInbox();

    public override void PostHide() => Controller?.CloseMessageInbox();
}
