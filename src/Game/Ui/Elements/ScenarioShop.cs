using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The shop inside a scenario.</summary>
public sealed class ScenarioShop : UiElement;
