using Korvex.Vantor.Global.Inventory.Services;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.ChallengeRequirement;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Testing.Game;

/// <summary>Finds the cheapest packs that a player must buy to meet a challenge's requirements.</summary>
public static class ShoppingList
{
    /// <param name="challenge">The challenge to enter.</param>
    /// <param name="offered">The structures to choose from. Their prices must be in one currency.</param>
    /// <param name="owned">How many of each structure the player has; null for none.</param>
    /// <returns>A structure for each pack; null if no purchase meets the requirements.</returns>
    public static List<StructureResource>? For(
        ChallengeResource challenge, IEnumerable<StructureResource> offered, IReadOnlyDictionary<StructureResource, int>? owned = null)
    {
        var rules = RulesOf(challenge.ChallengeRequirements).ToList();
        var missing = rules.ConvertAll(rule => Math.Max(0, rule.Amount - (owned?.Sum(entry => rule.Counts(entry.Key) ? entry.Value : 0) ?? 0)));

        // Structures that count for the same rules differ only in price.
        var packs = offered.GroupBy(structure => string.Concat(rules.Select(rule => rule.Counts(structure) ? '1' : '0')))
            .Select(group => group.MinBy(structure => structure.Cost!.Quantity)!).ToList();

        // A shortest path: each purchase leads to a state with fewer missing structures.
        var visited = new HashSet<string>();
        var queue = new PriorityQueue<(List<int> Missing, List<StructureResource> Bought), int>([((missing, []), 0)]);
        while (queue.TryDequeue(out var state, out var price))
        {
            if (state.Missing.TrueForAll(count => count == 0)) return state.Bought;
            if (!visited.Add(string.Join(' ', state.Missing))) continue;

            foreach (var pack in packs)
            {
                var left = rules.Zip(state.Missing, (rule, count) => rule.Counts(pack) ? Math.Max(0, count - InventoryService.PackSize) : count);
                queue.Enqueue((left.ToList(), [.. state.Bought, pack]), price + pack.Cost!.Quantity);
            }
        }

        return null;
    }

    /// <summary>The requirements as numbers of structures that meet a condition.</summary>
    public static IEnumerable<(int Amount, Func<StructureResource, bool> Counts)> RulesOf(ChallengeRequirementDefinition? requirements)
    {
        foreach (var rule in requirements?.ChallengeStructureRequirement ?? [])
            yield return (rule.Amount, structure => structure.Id.Guid == rule.StructureResource.Guid);
        foreach (var rule in requirements?.ChallengeTagRequirements ?? [])
            yield return (rule.Amount, structure => (rule.ChallengeTagAssignment ?? []).TrueForAll(wanted => HasTag(structure, wanted)));
        yield return (requirements?.MinTotalStructuresAmount ?? 0, _ => true);
    }

    private static bool HasTag(StructureResource structure, ChallengeTagAssignment wanted) => (structure.TagAssignments ?? []).Exists(
        assignment => assignment.Tag == wanted.Tag && (!wanted.Group.IsValid() || assignment.Group == wanted.Group));
}
