namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>Base of the parameters that a screen is opened with.</summary>
public class UiPopulationParams;
