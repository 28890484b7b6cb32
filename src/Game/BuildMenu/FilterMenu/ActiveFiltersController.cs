/*
 * Mirrors the active filters in a fixed row of badges. Clicks and the reset button only call the
 * filtering service; the badges change when its notifications arrive on the Application bus. The
 * tag array runs parallel to the badge list, with null where a badge shows no tag, and a custom
 * filter uses the first badge without an entry there. InitializeController sizes that array and
 * subscribes, and Dispose ends the subscriptions.
 */
using Korvex.Engine.Animation;
using Korvex.Vantor.Core.ChallengeRequirements.Notifications;
using Korvex.Vantor.Core.FilterMenu.DisplayElements;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Notifications;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.FilterMenu.Controllers;

/// <summary>The bar of active filters: one removable badge per tag or one for the custom filter, the count and the reset button.</summary>
public sealed class ActiveFiltersController : Component, IController
{
    private const int MinFiltersForResetButton = 2;

    [Authored] private List<ActiveFilterDisplay> _activeFilterDisplays = [];
    [Authored] private Label _activeFilterLimitText = null!;
    [Authored] private Animator _resetFiltersAnimator = null!;
    [Inject] private FilteringDataReader _filteringDataReader = null!;
    /// <summary>
    /// May be null; resetting and removing then change nothing.
    /// </summary>
    [Inject] private IFilteringService? _filteringService;

    /// <summary>The tag that each display shows.</summary>
    private ResourceRef<AbstractTagResource>?[] _filterTags = [];

    private Action? _unsubscribeAction;
    private bool _isResetButtonVisible;

    public void InitializeController(ServiceLocator services)
    {
        _filterTags = new ResourceRef<AbstractTagResource>?[_activeFilterDisplays.Count];
        // Runs before the subscriptions below, so the badges are cleared by a direct call to the
        // handler and not through the bus.
        ResetAllFilters();
        OnActiveFiltersReset();

        var bus = NotificationBuses.Application;
        bus.Subscribe<TagAddedToFilterNotification>(OnTagAddedToFilter, ref _unsubscribeAction);
        bus.Subscribe<TagRemovedFromFilterNotification>(OnTagRemovedFromFilter, ref _unsubscribeAction);
        bus.Subscribe<ActiveFiltersResetNotification>(OnActiveFiltersReset, ref _unsubscribeAction);
        bus.Subscribe<CustomFilterStatusChangedNotification>(OnCustomFilterChanged, ref _unsubscribeAction);
    }

    /// <summary>Bound to the reset button. It also clears a custom filter.</summary>
    public void ResetAllFilters()
    {
        _filteringService?.ResetFilters();
        _filteringService?.UpdateFilteredStructures();
    }

    public void Dispose()
    {
        _unsubscribeAction?.Invoke();
        _unsubscribeAction = null;
    }

    private void OnTagAddedToFilter(TagAddedToFilterNotification notification)
    {
        // Takes the first free badge: with tags A, null, C the new one gets index 1. When all
        // badges are taken the result is -1, and only the count is updated.
        var slot = Array.IndexOf(_filterTags, null);
        if (slot >= 0)
        {
            // The first badge may still show the custom filter, whose handler removes all filters.
            var display = _activeFilterDisplays[slot];
            display.DropHandlers();
            display.OnFilterClicked += RemoveTag;
            display.Show(notification.TagResourceRef);
            _filterTags[slot] = notification.TagResourceRef;
        }

        UpdateCount();
    }

    private void OnTagRemovedFromFilter(TagRemovedFromFilterNotification notification)
    {
        var slot = Array.IndexOf(_filterTags, notification.TagResourceRef);
        if (slot >= 0)
        {
            _activeFilterDisplays[slot].Hide();
            // Leaves a gap that the next added tag fills; the other tags keep their index, which
            // must stay equal to that of their badge.
            _filterTags[slot] = null;
        }

        UpdateCount();
    }

    private void OnActiveFiltersReset()
    {
        // Hiding a badge that is not shown triggers no animation, so the whole row can be passed
        // through.
        foreach (var display in _activeFilterDisplays) display.Hide();
        Array.Clear(_filterTags);
        UpdateCount();
    }

    private void OnCustomFilterChanged(CustomFilterStatusChangedNotification notification)
    {
        UpdateCount();
        // Without any authored badge there is nothing more to show, but the count above is already
        // up to date.
        if (_activeFilterDisplays is not [var first, ..]) return;
        if (notification.CustomFilterWasCleared)
        {
            // A tag may have taken the first badge meanwhile, and then the badge must stay.
            if (_filterTags[0] is null) first.Hide();
            return;
        }

        // The custom filter replaces all tag badges. This has to come before the subscription
        // below, because Hide drops the handlers.
        OnActiveFiltersReset();
        // The tag passed by the click is ignored, since ShowText sets none for a custom filter.
        first.OnFilterClicked += _ => ResetAllFilters();
        first.ShowText(_filteringDataReader.GetCustomFilterName() ?? "");
    }

    private void RemoveTag(ResourceRef<AbstractTagResource> tag)
    {
        // The badge is not touched here; OnTagRemovedFromFilter hides it.
        _filteringService?.RemoveTagFromActiveFilter(tag);
        _filteringService?.UpdateFilteredStructures();
    }

    private void UpdateCount()
    {
        var count = _filteringDataReader.GetCurrentFilterCount();
        _activeFilterLimitText.Text = $"{count}/{_filteringDataReader.GetMaxActiveFilters()}";
        var showReset = count >= MinFiltersForResetButton;
        // The animator is triggered only when the limit is crossed: going from 1 to 2 filters
        // shows the button, 2 to 3 does nothing, and 2 to 1 hides it.
        if (showReset == _isResetButtonVisible) return;
        _isResetButtonVisible = showReset;
        _resetFiltersAnimator.TriggerShown(showReset);
    }
}
