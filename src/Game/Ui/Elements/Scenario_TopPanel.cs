using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The way back and the change between looking and building.</summary>
public sealed class Scenario_TopPanel : UiElement;
