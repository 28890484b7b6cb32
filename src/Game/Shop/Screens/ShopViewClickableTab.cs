using Korvex.Vantor.Global.Shops.Controllers;

namespace Korvex.Vantor.Global.Shops.DisplayElements;

/// <summary>The button that opens one tab of the shop screen.</summary>
public sealed class ShopViewClickableTab : Component
{
    [Authored] private ShopViewController _shopViewController = null!;
    [Authored] private ShopViewTabType _shopViewTabType = ShopViewTabType.Structures;

    public void OpenTab() => _shopViewController.OpenShopTab(_shopViewTabType);
}
