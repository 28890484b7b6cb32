/*
 * Combines child filters with a logical OR, asking them in the order in which they were added.
 */
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.Filtering.Data.FilterDefinition;

/// <summary>Matches when any child filter matches; an empty filter matches nothing.</summary>
public sealed class OrStructureFilterDefinition : StructureFilterDefinition
{
    private readonly List<StructureFilterDefinition> _toOrCheck = [];

    public void Or(StructureFilterDefinition definition) => _toOrCheck.Add(definition);

    public override bool Matches(ResourceRef<StructureResource> structureRef)
    {
        foreach (var definition in _toOrCheck)
        {
            // The first match decides, so later children are not asked.
            if (definition.Matches(structureRef)) return true;
        }

        // Also reached without children, so add one before putting this filter into an AND.
        return false;
    }
}
