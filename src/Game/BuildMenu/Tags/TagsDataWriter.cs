/*
 * Puts finished lookup tables into the model that TagsDataReader reads. Each setter replaces a
 * whole dictionary by reference and merges nothing, so the caller has to hand over a complete
 * table and must not change it carelessly afterwards. The reader fetches the table from the model
 * at each call and therefore sees a replacement at once.
 */
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeTags.Data.Model;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.ChallengeTags.Data;

/// <summary>Replaces the lookup tables of the tags; only the service holds it.</summary>
public sealed class TagsDataWriter(TagsTransientModel model) : IDataWriter
{
    public void SetTagGroupRootDict(Dictionary<TagGroupResource, TagGroupResource> roots) => model.TagGroupRootDict = roots;

    public void SetTagGroupParentChildDict(Dictionary<TagGroupResource, List<TagGroupResource>> children) => model.TagGroupParentChild = children;

    public void SetIdToGroupDict(Dictionary<Guid, TagGroupResource> groups) => model.IdToGroupDict = groups;

    public void SetTagGroupTags(Dictionary<ResourceRef<TagGroupResource>, IReadOnlyList<ResourceRef<AbstractTagResource>>> tags) =>
        model.TagGroupTags = tags;

    public void SetStructureTags(Dictionary<ResourceRef<StructureResource>, HashSet<ResourceRef<AbstractTagResource>>> tags) =>
        model.StructureTags = tags;

    public void SetComparableStructureTags(Dictionary<ResourceRef<StructureResource>, HashSet<ComparableTagAssignment>> tags) =>
        model.ComparableStructureTags = tags;
}
