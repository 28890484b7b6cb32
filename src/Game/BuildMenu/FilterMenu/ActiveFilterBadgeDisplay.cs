using Korvex.Vantor.Core.ChallengeRequirements.Notifications;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Notifications;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.Core.FilterMenu.DisplayElements;

/// <summary>The number of active filters on the filter button; hidden when there are none.</summary>
public sealed class ActiveFilterBadgeDisplay : Component, IInitializable
{
    [Authored] private Label _counter = null!;
    private FilteringDataReader _filteringDataReader = null!;
    private Action? _unsubscribeAction;

    public void Initialize()
    {
        // A cached screen is initialized again by every area that shows it.
        Unsubscribe();
        _filteringDataReader = DataReaders.Cache.Require<FilteringDataReader>();
        var bus = NotificationBuses.Application;
        bus.Subscribe<TagAddedToFilterNotification>(_ => UpdateCounter(), ref _unsubscribeAction);
        bus.Subscribe<TagRemovedFromFilterNotification>(_ => UpdateCounter(), ref _unsubscribeAction);
        bus.Subscribe<ActiveFiltersResetNotification>(UpdateCounter, ref _unsubscribeAction);
        bus.Subscribe<CustomFilterStatusChangedNotification>(_ => UpdateCounter(), ref _unsubscribeAction);
        UpdateCounter();
    }

    protected override void OnDestroyed() => Unsubscribe();

    private void Unsubscribe()
    {
        _unsubscribeAction?.Invoke();
        _unsubscribeAction = null;
    }

    private void UpdateCounter()
    {
        // An object that was never active gets no destruction callback.
        if (IsDestroyed)
        {
            Unsubscribe();
            return;
        }

        var count = _filteringDataReader.GetCurrentFilterCount();
        Owner.SetActive(count > 0);
        _counter.Text = $"{count}";
    }
}
