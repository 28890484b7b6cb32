/*
 * Combines child filters with a logical AND, asking them in the order in which they were added.
 */
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.Filtering.Data.FilterDefinition;

/// <summary>Matches when all child filters match; an empty filter matches everything.</summary>
public sealed class AndStructureFilterDefinition : StructureFilterDefinition
{
    private readonly List<StructureFilterDefinition> _toAndCheck = [];

    public void And(StructureFilterDefinition definition) => _toAndCheck.Add(definition);

    public override bool Matches(ResourceRef<StructureResource> structureRef)
    {
        foreach (var definition in _toAndCheck)
        {
            // The first rejection decides, so later children are not asked.
            if (!definition.Matches(structureRef)) return false;
        }

        // Also reached without children, which is how a menu without active tags shows all
        // placeable structures.
        return true;
    }
}
