using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The player's settings, opened on top of other screens.</summary>
public sealed class Settings : UiElement;
