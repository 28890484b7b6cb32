/*
 * Compares a candidate's structure reference with the one given at construction;
 * ChallengeRequirementService builds one such filter for each structure requirement of a
 * challenge.
 */
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.ChallengeRequirements.Data.FilterDefinitions;

/// <summary>Matches one kind of structure.</summary>
public sealed class StructureIdFilterDefinition(ResourceRef<StructureResource> structureRef) : StructureFilterDefinition
{
    private readonly ResourceRef<StructureResource> _structureRef = structureRef;

    public override bool Matches(ResourceRef<StructureResource> structureRef) => structureRef == _structureRef;
}
