using Korvex.Vantor.Meta.Council;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The main menu's council tab, which only explains that there are no councils.</summary>
public sealed class Main_Council : ControllerElement<CouncilController>;
