using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.Filtering.Data.FilterDefinition;

/// <summary>Selects which structures a list shows or a requirement counts.</summary>
public abstract class StructureFilterDefinition
{
    public abstract bool Matches(ResourceRef<StructureResource> structureRef);
}
