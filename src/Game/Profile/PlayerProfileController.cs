using Korvex.Vantor.Meta.MainSidePanel;

namespace Korvex.Vantor.Meta.PlayerProfile;

/// <summary>The profile's entry in the main menu. The overview and statistics controllers fill the page.</summary>
public sealed class PlayerProfileController : SidePanelEntryController
{
    protected override void InitializeSidePanelController(ServiceLocator services)
    {
    }
}
