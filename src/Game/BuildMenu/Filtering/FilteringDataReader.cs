/*
 * Gives read access to the shared FilteringModel, which FilteringDataWriter changes. Nothing is
 * cached here, so an answer reflects the model at the time of the call. A custom filter takes
 * precedence over the tags in the filter count and in the limit check that builds on it.
 */
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Global.Filtering.Data;

/// <summary>Reads the build menu's active filter and its results.</summary>
public class FilteringDataReader(FilteringModel filteringModel) : IDataReader
{
    public StructureFilterDefinition? CurrentCustomFilter => filteringModel.CustomFilter;

    public bool IsTagInActiveFilter(ResourceRef<AbstractTagResource> tag) => filteringModel.ActiveFilters.Contains(tag);

    /// <summary>
    /// Converts the typed reference by its Guid, because the active list holds references to the
    /// abstract tag type.
    /// </summary>
    public bool IsTagInActiveFilter<T>(ResourceRef<T> tag)
        where T : AbstractTagResource =>
        IsTagInActiveFilter(ResourceRef<AbstractTagResource>.Of(tag.Guid));

    /// <summary>A custom filter counts as one.</summary>
    public int GetCurrentFilterCount() => IsCustomStructureFilterActive() ? 1 : filteringModel.ActiveFilters.Count;

    public bool IsCustomStructureFilterActive() => filteringModel.CustomFilter is not null;

    /// <summary>Compares by reference.</summary>
    public bool IsCustomStructureFilterActive(StructureFilterDefinition filter) => ReferenceEquals(filteringModel.CustomFilter, filter);

    public string? GetCustomFilterName() => filteringModel.CustomFilterName;

    public int GetMaxActiveFilters() => filteringModel.MaxActiveFilters;

    /// <summary>
    /// Without a custom filter and with the default maximum of 6, five tags give false and six give
    /// true.
    /// </summary>
    public bool IsFilterLimitReached() => GetCurrentFilterCount() >= filteringModel.MaxActiveFilters;

    /// <summary>
    /// This is the model's own list, so do not add or remove tags while enumerating it.
    /// </summary>
    public List<ResourceRef<AbstractTagResource>> GetActiveFilters() => filteringModel.ActiveFilters;

    public IReadOnlyList<ResourceRef<StructureResource>> GetFilteredStructures() => filteringModel.FilteredStructures;

    /// <summary>Counts only this group's tags, not those of its subgroups.</summary>
    public int GetCurrentFilterCountForTagGroup(ResourceRef<TagGroupResource> tagGroup)
    {
        var group = ResourceRef<TagGroupResource>.Of(tagGroup.Get());
        // A tag without any groups counts as outside the group.
        return filteringModel.ActiveFilters.Count(tag => tag.Get().TagGroups?.Contains(group) ?? false);
    }
}
