/*
 * Turns both kinds of tag assignment into one value type, so that they can be compared and looked
 * up in the same set.
 */
using Vantor.Common.Balancing.Model.ChallengeRequirement;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.ChallengeRequirements.Data;

/// <summary>A tag in a group, or in any group when the group is empty. Compared by value.</summary>
public readonly record struct ComparableTagAssignment(ResourceRef<AbstractTagResource> Tag, ResourceRef<TagGroupResource> Group)
{
    public static implicit operator ComparableTagAssignment(ChallengeTagAssignment assignment) => CreateFrom(assignment);

    public static ComparableTagAssignment CreateFrom(TagAssignment assignment) => new(assignment.Tag, assignment.Group);

    public static ComparableTagAssignment CreateFrom(ChallengeTagAssignment assignment) => new(assignment.Tag, assignment.Group);

    /// <summary>
    /// Equality knows no wildcard: a lookup by tag alone succeeds only if the set also holds an
    /// entry with the default group.
    /// </summary>
    public static ComparableTagAssignment CreateTagOnlyFrom(TagAssignment assignment) => new(assignment.Tag, default);

    public static ComparableTagAssignment CreateWithGroup(TagAssignment assignment, ResourceRef<TagGroupResource> group) =>
        new(assignment.Tag, group);

    /// <summary>
    /// Uses the same two fields as the record's equality; the factor makes their order count, and
    /// overflow simply wraps.
    /// </summary>
    public override int GetHashCode() => unchecked(Tag.GetHashCode() * 397) ^ Group.GetHashCode();
}
