using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>Shows a new level and its rewards.</summary>
public sealed class LevelUp : UiElement;
