using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeTags.Data.Model;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.ChallengeTags.Data;

/// <summary>Looks up structure tags. Callers must not modify the returned collections.</summary>
public sealed class TagsDataReader(TagsTransientModel model) : IDataReader
{
    private static readonly HashSet<ComparableTagAssignment> _noAssignments = [];

    /// <summary>The group's own tags in sort order, excluding those of its subgroups.</summary>
    public IReadOnlyList<ResourceRef<AbstractTagResource>> GetTagGroupTags(ResourceRef<TagGroupResource> tagGroup) =>
        model.TagGroupTags.GetValueOrDefault(tagGroup) ?? [];

    public IReadOnlyList<ResourceRef<TTagResource>> ConvertTagGroupTags<TTagResource>(ResourceRef<TagGroupResource> tagGroup)
        where TTagResource : AbstractTagResource =>
        [.. GetTagGroupTags(tagGroup).Select(static tag => ResourceRef<TTagResource>.Of(tag.Guid))];

    /// <summary>The topmost group above this one, or the group itself.</summary>
    public TagGroupResource GetRootGroup(ResourceRef<TagGroupResource> childElement)
    {
        var group = model.IdToGroupDict[childElement.Guid];
        return model.TagGroupRootDict.GetValueOrDefault(group, group);
    }

    public HashSet<ResourceRef<AbstractTagResource>> GetStructureTags(ResourceRef<StructureResource> structureResource) =>
        model.StructureTags.GetValueOrDefault(structureResource) ?? [];

    /// <summary>Each tag with its group, and each tag alone.</summary>
    public HashSet<ComparableTagAssignment> GetComparableStructureTags(ResourceRef<StructureResource> structureResource) =>
        model.ComparableStructureTags.GetValueOrDefault(structureResource) ?? _noAssignments;
}
