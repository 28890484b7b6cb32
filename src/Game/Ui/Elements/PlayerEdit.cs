using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The card of the name editor.</summary>
public sealed class PlayerEdit : UiElement;
