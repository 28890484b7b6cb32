using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The card that asks the player to update the game.</summary>
public sealed class NewClientVersionPopup : UiElement;
