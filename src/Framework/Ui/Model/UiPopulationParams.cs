namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>Base of the values that a screen needs when it is opened, such as a missing amount.</summary>
public class UiPopulationParams;
