using Korvex.Vantor.Meta.MainSidePanel;
using Korvex.Vantor.System.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The menu's tabs and its top bar.</summary>
public sealed class Main_SidePanel : ControllerElement<MainSidePanelController>;
