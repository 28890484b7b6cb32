using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The player's messages, opened on top of other screens.</summary>
public sealed class MessageInbox : UiElement;
