using Korvex.Vantor.Core.ChallengeTags.Data;
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.ChallengeRequirements.Data.FilterDefinitions;

/// <summary>Matches structures that carry a tag in the given group, or in any group when the group is empty.</summary>
public sealed class TagRequirementFilterDefinition(ComparableTagAssignment assignment, TagsDataReader tagsDataReader) : StructureFilterDefinition
{
    public override bool Matches(ResourceRef<StructureResource> structureRef) =>
        tagsDataReader.GetComparableStructureTags(structureRef).Contains(assignment);
}
