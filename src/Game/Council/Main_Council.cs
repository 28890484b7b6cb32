using Korvex.Vantor.Meta.Council;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The council tab of the main menu.</summary>
public sealed class Main_Council : ControllerElement<CouncilController>;
