using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Korvex.Vantor.System.Persistence.Model;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Global.Filtering.Data;

/// <summary>The filter of the build menu, and the structures that pass it.</summary>
public class FilteringModel : ISimpleTransientModel
{
    /// <summary>Maximum number of active tags.</summary>
    public int MaxActiveFilters { get; protected init; } = 6;

    /// <summary>In the order in which they were chosen.</summary>
    public List<ResourceRef<AbstractTagResource>> ActiveFilters { get; } = [];

    public List<ResourceRef<StructureResource>> FilteredStructures { get; set; } = [];

    /// <summary>Overrides the tags while set.</summary>
    public StructureFilterDefinition? CustomFilter { get; set; }

    public string? CustomFilterName { get; set; }

    public void Initialize()
    {
    }
}
