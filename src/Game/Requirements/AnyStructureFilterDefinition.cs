/*
 * Gives the minimum total a filter like the other requirement types have, by ignoring the
 * reference it is asked about.
 */
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.ChallengeRequirements.Data.FilterDefinitions;

/// <summary>Matches every structure.</summary>
public sealed class AnyStructureFilterDefinition : StructureFilterDefinition
{
    public override bool Matches(ResourceRef<StructureResource> structureRef) => true;
}
