using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.System.Persistence.Model;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.ChallengeTags.Data.Model;

/// <summary>The lookup tables between structures, tags and tag groups, built once from the balancing data.</summary>
public sealed class TagsTransientModel : ISimpleTransientModel
{
    /// <summary>Holds only groups that have a parent.</summary>
    public Dictionary<TagGroupResource, TagGroupResource> TagGroupRootDict { get; set; } = [];

    /// <summary>Holds only groups that have children.</summary>
    public Dictionary<TagGroupResource, List<TagGroupResource>> TagGroupParentChild { get; set; } = [];

    public Dictionary<Guid, TagGroupResource> IdToGroupDict { get; set; } = [];

    /// <summary>Sorted by the tags' order.</summary>
    public Dictionary<ResourceRef<TagGroupResource>, IReadOnlyList<ResourceRef<AbstractTagResource>>> TagGroupTags { get; set; } = [];

    public Dictionary<ResourceRef<StructureResource>, HashSet<ResourceRef<AbstractTagResource>>> StructureTags { get; set; } = [];

    public Dictionary<ResourceRef<StructureResource>, HashSet<ComparableTagAssignment>> ComparableStructureTags { get; set; } = [];

    public void Initialize()
    {
    }
}
