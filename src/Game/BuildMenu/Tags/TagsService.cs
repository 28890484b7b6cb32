/*
 * Turns the tag groups, tags and structures of the balancing data into the tables that the tags
 * reader serves. Initialize works through independent parts: the group tree, the sorted tags of
 * each group, and the tags of each structure with and without their groups. Each dictionary is
 * built locally and goes to the writer when it is complete.
 */
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeTags.Data;
using Korvex.Vantor.Utilities.Comparers;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.ChallengeTags.Services;

/// <inheritdoc/>
public sealed class TagsService(TagsDataWriter writer) : ITagsService
{
    /// <summary>Builds the lookup tables from the balancing data, once.</summary>
    public void Initialize()
    {
        BuildGroupTree();
        writer.SetTagGroupTags(CollectGroupTags());
        // Structures without assignments get no entry, which is what makes the null-forgiving
        // accesses below valid; the reader answers for them with an empty set.
        var tagged = Balancing.GetAll<StructureResource>().Where(static structure => structure.TagAssignments is not null).ToArray();
        writer.SetStructureTags(tagged.ToDictionary(
            ResourceRef<StructureResource>.Of,
            static structure => structure.TagAssignments!.Select(static assignment => assignment.Tag).ToHashSet()));
        writer.SetComparableStructureTags(tagged.ToDictionary(ResourceRef<StructureResource>.Of, CollectAssignments));
    }

    private void BuildGroupTree()
    {
        var groups = Balancing.GetAll<TagGroupResource>();
        var byId = groups.ToDictionary(static group => group.Id.Guid);
        var children = new Dictionary<TagGroupResource, List<TagGroupResource>>();
        var roots = new Dictionary<TagGroupResource, TagGroupResource>();
        foreach (var group in groups)
        {
            if (!group.Parent.IsValid()) continue;
            // A parent id that belongs to no group throws here.
            var parent = byId[group.Parent.Guid];
            if (!children.TryGetValue(parent, out var siblings)) children.Add(parent, siblings = []);
            siblings.Add(group);
        }

        foreach (var group in groups)
        {
            // Needs the complete children lists, since a child may come before its parent in the
            // data. If A contains B and B contains C, this enters B with root A and C with root A,
            // but not A itself.
            if (!group.Parent.IsValid()) EnterRoot(group, group);
        }

        writer.SetIdToGroupDict(byId);
        writer.SetTagGroupParentChildDict(children);
        writer.SetTagGroupRootDict(roots);

        // A group has one parent, so the walk down from the parentless groups reaches it at most
        // once and Add meets no key twice.
        void EnterRoot(TagGroupResource above, TagGroupResource root)
        {
            foreach (var group in children.GetValueOrDefault(above) ?? [])
            {
                roots.Add(group, root);
                EnterRoot(group, root);
            }
        }
    }

    /// <summary>A single pass over the tags; searching per group would be O(groups * tags).</summary>
    private static Dictionary<ResourceRef<TagGroupResource>, IReadOnlyList<ResourceRef<AbstractTagResource>>> CollectGroupTags()
    {
        // Starting from the groups gives those without tags an empty list.
        var tags = Balancing.GetAllRefs<TagGroupResource>()
            .ToDictionary(static group => group, static _ => new List<AbstractTagResource>());
        foreach (var tag in Balancing.GetAll<NamedTagResource>().Concat<AbstractTagResource>(Balancing.GetAll<ColorTagResource>()))
        {
            // Distinct keeps a tag that names a group twice from being listed twice; a group
            // missing from the table is skipped.
            foreach (var group in (tag.TagGroups ?? []).Distinct()) tags.GetValueOrDefault(group)?.Add(tag);
        }

        return tags.ToDictionary(
            static entry => entry.Key,
            static IReadOnlyList<ResourceRef<AbstractTagResource>> (entry) =>
                [.. entry.Value.Order(new AbstractTagResourceOrderComparer()).Select(ResourceRef<AbstractTagResource>.Of)]);
    }

    private static HashSet<ComparableTagAssignment> CollectAssignments(StructureResource structure)
    {
        var assignments = new HashSet<ComparableTagAssignment>();
        foreach (var assignment in structure.TagAssignments!)
        {
            // A tag T in groups G and H yields (T, G), (T, H) and one (T, default), as the set
            // drops the repeat.
            assignments.Add(ComparableTagAssignment.CreateFrom(assignment));
            assignments.Add(ComparableTagAssignment.CreateTagOnlyFrom(assignment));
        }

        return assignments;
    }
}
