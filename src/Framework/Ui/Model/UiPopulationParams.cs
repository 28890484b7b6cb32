namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>Base of what a screen is opened with.</summary>
public class UiPopulationParams;
