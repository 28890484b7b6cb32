using Korvex.Vantor.Meta.MainSidePanel;

namespace Korvex.Vantor.Meta.Council;

/// <summary>The council tab, which only shows a notice that the game has no councils.</summary>
public sealed class CouncilController : SidePanelEntryController
{
    protected override void InitializeSidePanelController(ServiceLocator services)
    {
    }
}
