/*
 * Decides whether the structures used in a design satisfy the rules of its challenge, and throws
 * if they do not. Submissions are checked here before anything is charged or stored.
 */
using Korvex.LocalServices.Balancing;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.ChallengeRequirement;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.LocalServices.Challenges;

/// <summary>Checks that a design meets its challenge's requirements.</summary>
internal static class Requirements
{
    public static void Check(BalancingVersion balancing, ChallengeResource challenge, Dictionary<Guid, int> structures)
    {
        if (challenge.ChallengeRequirements is not { } rules) return;

        // Counts are added as long, so large quantities do not overflow. A missing minimum counts
        // as 0 and a missing list as met. A tag rule adds up all matching structures: 3 of one and
        // 2 of another meet an amount of 5.
        var isMet = structures.Values.Sum(count => (long)count) >= (rules.MinTotalStructuresAmount ?? 0)
            && (rules.ChallengeStructureRequirement ?? []).TrueForAll(
                rule => structures.GetValueOrDefault(rule.StructureResource.Guid) >= rule.Amount)
            && (rules.ChallengeTagRequirements ?? []).TrueForAll(
                rule => structures.Sum(entry => HasAll(balancing.Get<StructureResource>(entry.Key), rule) ? entry.Value : 0L) >= rule.Amount);
        if (!isMet) throw KnownErrors.General.InvalidInput("The design does not meet the challenge's requirements");
    }

    /// <summary>
    /// One structure must carry all the wanted tags itself. A wanted tag without a valid group
    /// matches in any group.
    /// </summary>
    private static bool HasAll(StructureResource structure, ChallengeTagRequirement rule) =>
        (rule.ChallengeTagAssignment ?? []).TrueForAll(wanted => (structure.TagAssignments ?? []).Exists(
            tag => tag.Tag == wanted.Tag && (!wanted.Group.IsValid() || tag.Group == wanted.Group)));
}
