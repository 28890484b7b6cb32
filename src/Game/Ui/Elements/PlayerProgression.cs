using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>Lists the levels and their rewards.</summary>
public sealed class PlayerProgression : UiElement;
