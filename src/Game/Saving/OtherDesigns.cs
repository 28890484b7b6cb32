/*
 * Tells which paid buildings the player's other saved designs contain. Read goes through the
 * challenges of the balancing data, takes just the structures out of each save on disk and has
 * CountPaid turn them into a count per kind. Nothing is cached, so each call opens the files
 * again.
 */
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Utilities.Constants;
using Korvex.Vantor.Utilities.Serialization;
using Newtonsoft.Json;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Data;

/// <summary>The paid buildings of a saved design, by kind.</summary>
public sealed record SavedBuildings(ChallengeResource Challenge, Dictionary<ResourceRef<StructureResource>, int> Counts);

/// <summary>Looks into the player's saved designs without opening them.</summary>
public static class OtherDesigns
{
    private static readonly ILogger _logger = LoggerProvider.Get(typeof(OtherDesigns));

    /// <summary>
    /// Reads the saves of all challenges but one, and but the practice, whose buildings are lent. A damaged save is skipped; opening it
    /// reports the damage.
    /// </summary>
    public static List<SavedBuildings> Read(ResourceRef<ChallengeResource> except)
    {
        var designs = new List<SavedBuildings>();
        foreach (var challenge in Balancing.GetAll<ChallengeResource>())
        {
            var reference = ResourceRef<ChallengeResource>.Of(challenge);
            var path = Machine.Folders.InPersistent(ProjectPaths.GetChallengeSavePath(reference));
            if (reference == except || reference == BalancingConstants.TutorialChallengeBalancingRef || !File.Exists(path)) continue;
            try
            {
                using var text = File.OpenText(path);
                // The search stops at the first member of this name, so the rest of the save is
                // not built into objects. The lookup follows the property's name: after a rename,
                // older saves would give null here and drop out without a warning.
                if (SerializationUtils.DeserializeMember<StructurePersistentModel>(text, nameof(PersistentMapDataModel.StructurePersistentModel)) is { } structures)
                    designs.Add(new SavedBuildings(challenge, CountPaid(structures)));
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
            {
                _logger.Warn("The saved design of {0} could not be read: {1}", challenge.Name, exception.Message);
            }
        }

        return designs;
    }

    /// <summary>
    /// Starts from the placement order, so a structure missing there is not counted, and an id
    /// without a structure is dropped before the indexer could throw. With the order a, b, c, d,
    /// where a and b are purchased and of kind K, c has another type and d has no structure, the
    /// result is K = 2.
    /// </summary>
    private static Dictionary<ResourceRef<StructureResource>, int> CountPaid(StructurePersistentModel structures) =>
        structures.UserStructurePlacementOrder
            .Where(structures.Structures.ContainsKey)
            .Select(id => structures.Structures[id])
            .Where(static structure => structure.StructureType == StructureType.PurchasedStructure)
            .CountBy(static structure => structure.ResourceRef)
            .ToDictionary();
}
