using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Global.Filtering.Services;

/// <summary>
/// Narrows the structures of the build menu, by tags or by one custom filter. Changes of the tags show only after
/// <see cref="UpdateFilteredStructures"/>.
/// </summary>
public interface IFilteringService : IService
{
    void AddTagToActiveFilter<T>(ResourceRef<T> tagResourceRef)
        where T : AbstractTagResource;

    void RemoveTagFromActiveFilter<T>(ResourceRef<T> tagResourceRef)
        where T : AbstractTagResource;

    void ResetFilters();

    /// <summary>Filters by the tags; a custom filter ends.</summary>
    void UpdateFilteredStructures();

    /// <param name="filterDefinition">Stands in for the tags, which stay chosen.</param>
    /// <param name="name">What players read.</param>
    void ApplyCustomStructureFilter(StructureFilterDefinition filterDefinition, string name);
}
