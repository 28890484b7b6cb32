using Korvex.Vantor.Meta.Council;
using Korvex.Vantor.System.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The council tab of the main menu.</summary>
public sealed class Main_Council : ControllerElement<CouncilController>;
