/*
 * Runs the life cycle of a tabbed tag menu, while subclasses supply the tabs, templates and list
 * managers. InitializeController creates the pools and managers, subscribes to the filter
 * notifications, switches the default tab on and fills the list. After that, notifications go to
 * the manager of the list on display, and tab toggles change the active tab. Dispose takes all of
 * this down except the tab handlers, and the menu can be initialized again afterwards.
 */
using Korvex.Quendel.Core.Instantiation.Pooling;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.FilterMenu.DisplayElements;
using Korvex.Vantor.Core.FilterMenu.ListManagers;
using Korvex.Vantor.Core.Shared.DisplayElements;
using Korvex.Vantor.Core.Shared.ListManagers;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Notifications;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Tutorial;

namespace Korvex.Vantor.Core.FilterMenu.Controllers;

/// <summary>A menu of tabs, each with a list of tags, that follows the filtering service. <typeparamref name="T"/> names the tabs.</summary>
public abstract class FilterMenuControllerBase<T> : Component, IController
    where T : struct, Enum
{
    /// <summary>
    /// Also serves as the initialized flag: it is null before the bus subscriptions and after
    /// disposal.
    /// </summary>
    private Action? _unsubscribeAction;
    /// <summary>
    /// Stays true after Dispose, since the tab handlers are not removed there. A second
    /// initialization would otherwise add them again and handle each toggle twice.
    /// </summary>
    private bool _areTabsSubscribed;

    protected abstract T DefaultTab { get; }

    protected abstract IReadOnlyList<FilterTabToggleBase<T>> FilterTabToggles { get; }

    protected abstract IResourceListDisplay FilterSelectionDisplay { get; }

    protected abstract LabelFilterListItem LabelFilterTemplate { get; }

    protected abstract ColorFilterListItem ColorFilterTemplate { get; }

    protected SceneObjectPool LabelObjectPool { get; private set; } = null!;

    protected SceneObjectPool ColorObjectPool { get; private set; } = null!;

    [field: Inject] protected LocaDataReader LocaDataReader { get; private set; } = null!;

    [field: Inject] protected IFilteringService FilteringService { get; private set; } = null!;

    [field: Inject] protected FilteringDataReader FilteringDataReader { get; private set; } = null!;

    [field: Inject] protected ITutorialService TutorialService { get; private set; } = null!;

    /// <summary>
    /// The manager of the list on display. It is null when there is none, and the notification
    /// handlers then do nothing.
    /// </summary>
    protected ITagListManager? ActiveListManager { get; set; }

    protected T ActiveTab { get; private set; }

    /// <summary>False before initialization and after disposal; authored bindings may still fire then.</summary>
    protected bool IsInitialized => _unsubscribeAction is not null;

    public virtual void InitializeController(ServiceLocator services)
    {
        // Both pools must exist before InitializeListManagers, because subclasses hand them to
        // their managers' constructors.
        ColorObjectPool = new SceneObjectPool(ColorFilterTemplate.Owner, FilterSelectionDisplay.ContentParent);
        LabelObjectPool = new SceneObjectPool(LabelFilterTemplate.Owner, FilterSelectionDisplay.ContentParent);
        ActiveTab = DefaultTab;
        InitializeListManagers();

        var bus = NotificationBuses.Application;
        bus.Subscribe<TagAddedToFilterNotification>(OnTagAddedToFilter, ref _unsubscribeAction);
        bus.Subscribe<TagRemovedFromFilterNotification>(OnTagRemovedFromFilter, ref _unsubscribeAction);
        bus.Subscribe<FilterMaxLimitStateChangedNotification>(OnFilterLimitStateChanged, ref _unsubscribeAction);
        bus.Subscribe<ActiveFiltersResetNotification>(OnActiveFiltersReset, ref _unsubscribeAction);

        // The order matters: the bus subscriptions above make IsInitialized true, which
        // PopulateList requires, and the tabs are subscribed before the default one is switched on
        // so that its event is handled.
        SubscribeTabs();
        // If no toggle belongs to the default tab, nothing is switched on, but ActiveTab is
        // already set and the list is still filled.
        FilterTabToggles.FirstOrDefault(tab => tab.TargetFilterTab.Equals(ActiveTab))?.GetComponent<AnimatedToggle>()?.IsOn = true;
        PopulateList();
    }

    /// <summary>Shows the tags of the active tab.</summary>
    public virtual void PopulateList()
    {
        if (!IsInitialized) return;
        var manager = GetListManager(ActiveTab);
        // With a null manager the displayed list stays as it is, and ActiveListManager becomes
        // null below.
        manager?.HandlePopulate(FilterSelectionDisplay);
        // The cast lets null through but throws for a manager that does not implement
        // ITagListManager.
        ActiveListManager = (ITagListManager?)manager;
    }

    public virtual void Dispose()
    {
        if (!IsInitialized) return;
        // Taken down from the outside in: first the displayed items, then the managers, then the
        // pools they use. The flag behind IsInitialized goes last, and a second Dispose returns at
        // the check above.
        FilterSelectionDisplay.ClearList();
        ActiveListManager = null;
        DisposeListManagers();
        DisposeObjectPools();
        _unsubscribeAction?.Invoke();
        _unsubscribeAction = null;
        GC.SuppressFinalize(this);
    }

    protected abstract void InitializeListManagers();

    protected abstract void DisposeListManagers();

    protected abstract IResourceListManager? GetListManager(T tab);

    protected virtual void DisposeObjectPools()
    {
        LabelObjectPool.Dispose();
        ColorObjectPool.Dispose();
    }

    /// <summary>
    /// Only the list on display is updated. Other tabs need no update, because their items read the
    /// filter's state when they are initialized.
    /// </summary>
    protected virtual void OnTagAddedToFilter(TagAddedToFilterNotification notification) =>
        ActiveListManager?.SetTagItemToggle(notification.TagResourceRef, true);

    protected virtual void OnTagRemovedFromFilter(TagRemovedFromFilterNotification notification) =>
        ActiveListManager?.SetTagItemToggle(notification.TagResourceRef, false);

    /// <summary>
    /// At the limit this passes false, but items whose tag is active stay interactable through
    /// their own override.
    /// </summary>
    protected virtual void OnFilterLimitStateChanged() => ActiveListManager?.SetAllItemsInteractable(!FilteringDataReader.IsFilterLimitReached());

    protected virtual void OnActiveFiltersReset() => ActiveListManager?.SetAllItemToggles(false);

    protected virtual void OnFilterTabToggled(T tab, bool isOn)
    {
        // The event of the tab being switched off is ignored. When Color goes off and Material on,
        // the result is Material whichever event comes first.
        if (isOn) ActiveTab = tab;
    }

    private void SubscribeTabs()
    {
        if (_areTabsSubscribed) return;
        _areTabsSubscribed = true;
        foreach (var toggle in FilterTabToggles) toggle.OnToggled += OnFilterTabToggled;
    }
}
