using Korvex.Vantor.Meta.Challenges.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The home tab of the main menu: the challenges.</summary>
public sealed class Main_Home : ControllerElement<HomeController>;
