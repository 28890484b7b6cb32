/*
 * Performs the plain writes to the FilteringModel that FilteringDataReader reads from. It checks
 * nothing and notifies nobody; FilteringService does both around these calls.
 */
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Global.Filtering.Data;

/// <summary>Changes the filter; only the service holds it.</summary>
public class FilteringDataWriter(FilteringModel filteringModel) : IDataWriter
{
    /// <summary>
    /// Accepts duplicates and ignores the limit, so the caller has to check both first.
    /// </summary>
    public void AddTagToActiveFilter(ResourceRef<AbstractTagResource> tag) => filteringModel.ActiveFilters.Add(tag);

    public void RemoveTagFromActiveFilter(ResourceRef<AbstractTagResource> tag) => filteringModel.ActiveFilters.Remove(tag);

    public void ResetActiveFilters() => filteringModel.ActiveFilters.Clear();

    /// <summary>
    /// Replaces the list instance, so a reference taken earlier keeps the older results.
    /// </summary>
    public void SetFilteredStructures(List<ResourceRef<StructureResource>> structures) => filteringModel.FilteredStructures = structures;

    /// <summary>
    /// Filter and name are set together, so that the name belongs to the filter in place.
    /// </summary>
    public void SetCustomFilter(StructureFilterDefinition filter, string name) =>
        (filteringModel.CustomFilter, filteringModel.CustomFilterName) = (filter, name);

    /// <summary>Also clears the result list, for callers that still reference it.</summary>
    public void ClearCustomFilter()
    {
        filteringModel.FilteredStructures.Clear();
        (filteringModel.CustomFilter, filteringModel.CustomFilterName) = (null, "");
    }
}
