using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The scenario while the player only looks at it.</summary>
public sealed class Scenario_DioramaView : UiElement;
