using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The building tools over the scenario.</summary>
public sealed class Scenario_BuildMode : UiElement;
