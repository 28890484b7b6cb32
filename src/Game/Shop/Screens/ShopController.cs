using Korvex.Vantor.Meta.MainSidePanel;

namespace Korvex.Vantor.Global.Shops.Controllers;

/// <summary>The shop's entry in the main menu. The offers are shown by <see cref="ShopViewController"/>.</summary>
public sealed class ShopController : SidePanelEntryController
{
    protected override void InitializeSidePanelController(ServiceLocator services)
    {
    }
}
