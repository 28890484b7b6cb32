using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Global.Filtering.Services;

/// <summary>
/// Filters the build menu's structures by tags or by one custom filter. Tag changes take effect only after
/// <see cref="UpdateFilteredStructures"/>.
/// </summary>
public interface IFilteringService : IService
{
    void AddTagToActiveFilter<T>(ResourceRef<T> tagResourceRef)
        where T : AbstractTagResource;

    void RemoveTagFromActiveFilter<T>(ResourceRef<T> tagResourceRef)
        where T : AbstractTagResource;

    void ResetFilters();

    /// <summary>Filters by the tags and clears any custom filter.</summary>
    void UpdateFilteredStructures();

    /// <param name="filterDefinition">Overrides the tags, which stay selected.</param>
    /// <param name="name">The display name.</param>
    void ApplyCustomStructureFilter(StructureFilterDefinition filterDefinition, string name);
}
