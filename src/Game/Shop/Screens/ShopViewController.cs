/*
 * Connects the shop's tabs to the main menu and to the purchase notifications. OnCreated indexes
 * the authored tabs by type, and InitializeController subscribes to the buses. When the menu is
 * about to switch to the shop, the currencies tab is opened; ShopViewClickableTab opens the others
 * through OpenShopTab. Purchase outcomes are routed to the tab that lists the offer's shop.
 */
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.Shops.DisplayElements;
using Korvex.Vantor.Global.Shops.Notifications;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.Global.Shops.Controllers;

/// <summary>Runs the shop screen in the main menu and in a scenario: opens its tabs and passes purchase outcomes to the tiles.</summary>
public sealed class ShopViewController : Component, IController
{
    public const string SHOP_SUBSTATE_NAME = "Shop";

    [Authored] private List<ShopViewTabView> _shopViewTabsList = [];

    /// <summary>
    /// Built from the list in OnCreated, where two tabs of the same type would make Add throw.
    /// </summary>
    private readonly Dictionary<ShopViewTabType, ShopViewTabView> _shopViewTabs = [];
    [Inject] private ShopDataReader _shopDataReader = null!;

    private Action? _unsubscribe;
    private int _shopSubstateIndex = -1;

    /// <summary>-1 while the main menu is not open.</summary>
    public int ShopSubstateIndex
    {
        get
        {
            // The index is kept once found. While it is -1, each read looks again, so reading it
            // before the menu opens does no harm.
            if (_shopSubstateIndex == -1 && QuendelContainer.Get<IUiDirector>().TryGetState<MainMenuState>(out var menu))
                _shopSubstateIndex = menu.Definition.Substates.FindIndex(static substate => substate.Name == SHOP_SUBSTATE_NAME);
            return _shopSubstateIndex;
        }
    }

    public void InitializeController(ServiceLocator services)
    {
        // The three subscriptions share one delegate, which Dispose invokes and clears. A second
        // Dispose, such as the one from OnDestroyed, therefore does nothing.
        NotificationBuses.Application.Subscribe<ShopPurchaseSuccessNotification>(success => ShowOutcome(success.ProductId, true), ref _unsubscribe);
        NotificationBuses.Application.Subscribe<ShopPurchaseFailureNotification>(failure => ShowOutcome(failure.ProductId, false), ref _unsubscribe);
        NotificationBuses.Meta.Subscribe<MainSubstateWillChangeNotification>(OnMainSubstateWillChange, ref _unsubscribe);
    }

    public void OpenShopTab(ShopViewTabType tabType)
    {
        var tab = _shopViewTabs[tabType];
        // Waits because the tab's list can't be filled before it is initialized. Destruction also
        // ends the wait, which is why Show checks IsDestroyed again.
        QuendelContainer.Get<IRoutineRunner>().InvokeWhen(() => IsDestroyed || tab.IsInitialized, () => Show(tab));
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    protected override void OnCreated()
    {
        foreach (var tab in _shopViewTabsList) _shopViewTabs.Add(tab.MyShopViewTabType, tab);
        ContextRegistry.Register(this);
    }

    protected override void OnDestroyed() => Dispose();

    private void Show(ShopViewTabView tab)
    {
        if (IsDestroyed) return;
        foreach (var other in _shopViewTabsList)
        {
            if (other != tab) other.Close();
        }

        tab.Open();
    }

    /// <summary>A third or later shop has no tab, so its outcomes are ignored.</summary>
    private void ShowOutcome(ProductId productId, bool isSuccess)
    {
        // The shop id's index doubles as the tab type. This holds only while ids number the shops
        // in the order by which ShopViewTabView.Open picks them.
        var tabType = (ShopViewTabType)_shopDataReader.GetShop(productId).Id.Index;
        _shopViewTabs.GetValueOrDefault(tabType)?.UpdatePurchasedDisplayElement(productId, isSuccess);
    }

    private void OnMainSubstateWillChange(MainSubstateWillChangeNotification change)
    {
        if (change.SubstateIndexToChangeTo == ShopSubstateIndex) OpenShopTab(ShopViewTabType.Currencies);
    }
}
