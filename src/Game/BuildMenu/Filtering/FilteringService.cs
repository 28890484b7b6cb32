/*
 * Changes the build menu's filter through the writer, checks its state through the reader and
 * publishes the changes on the application bus. Adding, removing or resetting tags alters only the
 * selection; the result list stays as it is until UpdateFilteredStructures turns the tags into a
 * tree of filters. ApplyCustomStructureFilter skips that tree and rebuilds the list at once from
 * the given filter. Both paths end in the protected overload, which stores the new list and
 * announces it.
 */
using Korvex.Vantor.Core.ChallengeRequirements.Notifications;
using Korvex.Vantor.Core.ChallengeTags.Data;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Korvex.Vantor.Global.Filtering.Notifications;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Global.Filtering.Services;

/// <inheritdoc/>
public class FilteringService : IFilteringService
{
    private static readonly ILogger _logger = LoggerProvider.Get<FilteringService>();

    private readonly FilteringDataWriter _dataWriter;
    /// <summary>
    /// Field initializers run before the constructor body, so both readers have to be in the cache
    /// before the service is created.
    /// </summary>
    private readonly FilteringDataReader _dataReader = DataReaders.Cache.Require<FilteringDataReader>();
    private readonly TagsDataReader _tagDataReader = DataReaders.Cache.Require<TagsDataReader>();
    private readonly Action<TagAddedToFilterNotification> _tagAddedPublish;
    private readonly Action<TagRemovedFromFilterNotification> _tagRemovedPublish;
    private readonly Action _filterMaxLimitStateChangedPublish;
    private readonly Action _activeFiltersResetPublish;
    private readonly Action _filteredStructuresUpdatedPublish;
    private readonly Action<CustomFilterStatusChangedNotification> _customFilterStatusChanged;

    public FilteringService(FilteringDataWriter dataWriter)
    {
        _dataWriter = dataWriter;
        var bus = NotificationBuses.Application;
        _tagAddedPublish = bus.GetPublishDataAction<TagAddedToFilterNotification>();
        _tagRemovedPublish = bus.GetPublishDataAction<TagRemovedFromFilterNotification>();
        _filterMaxLimitStateChangedPublish = bus.GetPublishAction<FilterMaxLimitStateChangedNotification>();
        _activeFiltersResetPublish = bus.GetPublishAction<ActiveFiltersResetNotification>();
        _filteredStructuresUpdatedPublish = bus.GetPublishAction<FilteredStructuresUpdated>();
        _customFilterStatusChanged = bus.GetPublishDataAction<CustomFilterStatusChangedNotification>();
    }

    public void AddTagToActiveFilter<T>(ResourceRef<T> tagResourceRef)
        where T : AbstractTagResource
    {
        // The tag types share one active list, so the typed reference is first converted to the
        // abstract type by its Guid.
        var tag = ResourceRef<AbstractTagResource>.Of(tagResourceRef.Guid);
        if (_dataReader.IsTagInActiveFilter(tag))
        {
            _logger.Warn("Tag {0} was already in active filter!", tag.GetNull()?.Name);
            return;
        }

        if (_dataReader.IsFilterLimitReached())
        {
            _logger.Error("Trying to add an active filter beyond the max limit");
            return;
        }

        _logger.Info("Adding tag '{0}' from active filter", tag.GetNull()?.Name);
        _dataWriter.AddTagToActiveFilter(tag);
        _tagAddedPublish(new TagAddedToFilterNotification(tag));
        // The limit was not reached before the add, so reaching it now is a change. Without a
        // custom filter and with the default maximum of 6, only the sixth tag publishes this.
        if (_dataReader.IsFilterLimitReached()) _filterMaxLimitStateChangedPublish();
    }

    public void RemoveTagFromActiveFilter<T>(ResourceRef<T> tagResourceRef)
        where T : AbstractTagResource
    {
        var tag = ResourceRef<AbstractTagResource>.Of(tagResourceRef.Guid);
        // Removing an inactive tag does nothing and publishes nothing.
        if (!_dataReader.IsTagInActiveFilter(tag)) return;

        _logger.Info("Removing tag '{0}' from active filter", tag.GetNull()?.Name);
        // Has to be read before the removal, which lowers the count and would hide that the limit
        // had been reached.
        var wasLimitReached = _dataReader.IsFilterLimitReached();
        _dataWriter.RemoveTagFromActiveFilter(tag);
        _tagRemovedPublish(new TagRemovedFromFilterNotification(tag));
        if (wasLimitReached) _filterMaxLimitStateChangedPublish();
    }

    /// <summary>
    /// Leaves the custom filter and the result list untouched, and publishes the reset even when no
    /// tag was active.
    /// </summary>
    public void ResetFilters()
    {
        // Read before the clearing, for the same reason as in RemoveTagFromActiveFilter.
        var wasLimitReached = _dataReader.IsFilterLimitReached();
        _dataWriter.ResetActiveFilters();
        _activeFiltersResetPublish();
        if (wasLimitReached) _filterMaxLimitStateChangedPublish();
    }

    public void UpdateFilteredStructures()
    {
        if (_dataReader.IsCustomStructureFilterActive())
        {
            // Captured before ClearCustomFilter, which would otherwise erase the filter and the
            // name that subscribers are told about.
            var change = new CustomFilterStatusChangedNotification(_dataReader.CurrentCustomFilter, _dataReader.GetCustomFilterName(), true);
            _dataWriter.ClearCustomFilter();
            _customFilterStatusChanged(change);
        }

        // Runs after the custom filter is gone, so readers told about the new list see the tag
        // filter as the active one.
        UpdateFilteredStructures(BuildTagFilter());
    }

    public void ApplyCustomStructureFilter(StructureFilterDefinition filterDefinition, string name)
    {
        // Captured before the new filter overwrites the old one. The previous filter is null when
        // the tags were in use until now.
        var change = new CustomFilterStatusChangedNotification(_dataReader.CurrentCustomFilter, _dataReader.GetCustomFilterName(), false);
        _dataWriter.SetCustomFilter(filterDefinition, name);
        _customFilterStatusChanged(change);
        UpdateFilteredStructures(filterDefinition);
    }

    /// <summary>
    /// The service holds publish actions but no subscriptions, so there is nothing to detach.
    /// </summary>
    public virtual void Dispose() => GC.SuppressFinalize(this);

    protected virtual void UpdateFilteredStructures(StructureFilterDefinition filterDefinition)
    {
        // The pieces that a brush lays are structures too, but cannot be bought or placed by hand.
        var placeable = Balancing.GetAllRefs<StructureResource>().Where(static structure => structure.Get().Category != BalancingCategory.BRUSH);
        // The spread evaluates the query immediately into a new list, so later changes to the
        // filter do not alter stored results.
        _dataWriter.SetFilteredStructures([.. placeable.Where(filterDefinition.Matches)]);
        _filteredStructuresUpdatedPublish();
    }

    /// <summary>Tags under the same root group are combined with OR, different root groups with AND.</summary>
    private AndStructureFilterDefinition BuildTagFilter()
    {
        // Active tags A1 and A2 under root A and B1 under root B give (A1 or A2) and B1.
        var filter = new AndStructureFilterDefinition();
        var byRoot = new Dictionary<TagGroupResource, OrStructureFilterDefinition>();
        foreach (var tag in _dataReader.GetActiveFilters().Select(static tag => tag.Get()))
        {
            // Distinct keeps a tag with two groups under one root from being added twice. A tag
            // whose groups have different roots joins the OR of each, and a tag without groups
            // adds no condition.
            foreach (var root in (tag.TagGroups ?? []).Select(_tagDataReader.GetRootGroup).Distinct())
            {
                if (!byRoot.TryGetValue(root, out var anyOfThem))
                {
                    // Created only when a tag is about to go in, because an empty OR matches
                    // nothing and would make the whole AND fail.
                    byRoot.Add(root, anyOfThem = new OrStructureFilterDefinition());
                    filter.And(anyOfThem);
                }

                anyOfThem.Or(new TagStructureFilterDefinition(tag, _tagDataReader));
            }
        }

        // Without active tags this is an empty AND, which lets every placeable structure through.
        return filter;
    }
}
