using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Meta.MainSidePanel;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The menu's tabs and its top bar.</summary>
public sealed class Main_SidePanel : ControllerElement<MainSidePanelController>
{
    /// <summary>The panel outlives the menu state and still shows the tab that the player left. Populate is too early to know the new one.</summary>
    public override void PreShow()
    {
        if (QuendelContainer.Get<IUiDirector>().TryGetState<MainMenuState>(out var menu)) Controller?.ResetMenuToggles(menu.CurrentSubstateIndex);
    }
}
