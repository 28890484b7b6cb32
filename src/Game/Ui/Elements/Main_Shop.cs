using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The shop tab of the main menu.</summary>
public sealed class Main_Shop : UiElement;
