/*
 * Turns placed and destroyed structures into requirement progress, which it stores through
 * ChallengeProgressDataWriter. Initialize hands the writer one filter per structure or tag
 * requirement, and ImportStructures adds what already stands. The two notification handlers then
 * add or subtract one for each structure that passes Counts. These changes meet in UpdateProgress,
 * which publishes ChallengeRequirementsUpdatedNotification so that views can read the new numbers.
 */
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Data.FilterDefinitions;
using Korvex.Vantor.Core.ChallengeRequirements.Notifications;
using Korvex.Vantor.Core.ChallengeTags.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Requirements.Services;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Korvex.Vantor.Utilities.Constants;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.ChallengeRequirement;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.ChallengeRequirements.Services;

/// <inheritdoc/>
public sealed class ChallengeRequirementService : IChallengeRequirementService
{
    private static readonly ILogger _logger = LoggerProvider.Get<ChallengeRequirementService>();

    private readonly ChallengeProgressDataWriter _dataWriter;
    private readonly TagsDataReader _tagsDataReader = DataReaders.Cache.Require<TagsDataReader>();
    private readonly IStructuresDataReader _structuresDataReader = DataReaders.Cache.Require<IStructuresDataReader>();
    private readonly Action _challengeRequirementsUpdated;
    private Action? _unregisterNotification;

    public ChallengeRequirementService(ChallengeProgressDataWriter dataWriter)
    {
        _dataWriter = dataWriter;
        var bus = NotificationBuses.Core;
        _challengeRequirementsUpdated = bus.GetPublishAction<ChallengeRequirementsUpdatedNotification>();
        // Both subscriptions are collected in one field, so the single call in Dispose ends both.
        bus.Subscribe<StructurePlacedNotification>(OnStructurePlaced, ref _unregisterNotification);
        bus.Subscribe<StructureDestroyedNotification>(OnStructureDestroyed, ref _unregisterNotification);
        GlobalServices.Get<IDevConsoleService>()?.RegisterObject(this);
    }

    public void Initialize(ResourceRef<ChallengeResource> challenge)
    {
        // Without requirements the writer is left untouched and keeps whatever filters and
        // requirements it had before.
        if (challenge.Get().ChallengeRequirements is not { } requirements)
        {
            _logger.Warn("Challenge Requirements are not set");
            return;
        }

        // A missing list becomes an empty dictionary. The requirement itself is the key, and
        // ToDictionary throws when two keys are equal, so a challenge must not list the same
        // requirement twice.
        _dataWriter.SetStructureRequirementFilters((requirements.ChallengeStructureRequirement ?? []).ToDictionary(
            static requirement => requirement, static requirement => new StructureIdFilterDefinition(requirement.StructureResource)));
        _dataWriter.SetStructureTagRequirementFilters((requirements.ChallengeTagRequirements ?? []).ToDictionary(
            static requirement => requirement, CreateTagFilter));
        _dataWriter.SetRequirements(requirements);
    }

    /// <summary>
    /// Skips the Counts test, so an outside caller must decide whether the structure is eligible.
    /// </summary>
    public void IncrementRequirements(ResourceRef<StructureResource> structureRef) => UpdateProgress(structureRef, 1);

    public void DecrementRequirements(ResourceRef<StructureResource> structureRef) => UpdateProgress(structureRef, -1);

    /// <summary>
    /// Adds to the current counts without resetting them, so a second call would count each
    /// structure twice. Every counted structure publishes its own notification: 40 structures
    /// refresh the listeners 40 times.
    /// </summary>
    public void ImportStructures()
    {
        foreach (var structure in _structuresDataReader.GetAllStructuresData())
        {
            if (Counts(structure)) IncrementRequirements(structure.ResourceRef);
        }
    }

    /// <summary>
    /// Publishes on its own because it bypasses UpdateProgress; otherwise listeners would keep
    /// showing the old state.
    /// </summary>
    [CheatCommand("ForceRequirementMet", "Force challenge to be submittable", CheatCategories.SCENARIO, GameArea.Global)]
    public void ForceRequirementsMet(bool force)
    {
        _dataWriter.ForceRequirementsMet(force);
        _challengeRequirementsUpdated();
    }

    public void Dispose()
    {
        _unregisterNotification?.Invoke();
        _unregisterNotification = null;
    }

    /// <summary>Only what the player placed by hand counts, whether it is paid for yet or not.</summary>
    private static bool Counts(StructureData structure) =>
        structure.Id.PlacementSource == PlacementSource.UserSpace && structure.StructureType != StructureType.BrushedStructure;

    /// <summary>
    /// Joins the tag assignments with And, so a structure must satisfy each of them to count.
    /// </summary>
    private StructureFilterDefinition CreateTagFilter(ChallengeTagRequirement requirement)
    {
        var filter = new AndStructureFilterDefinition();
        foreach (var assignment in requirement.ChallengeTagAssignment ?? []) filter.And(new TagRequirementFilterDefinition(assignment, _tagsDataReader));
        return filter;
    }

    private void OnStructurePlaced(StructurePlacedNotification placed)
    {
        // A moved structure was counted when it was first placed; counting it again would turn 5
        // into 6 with nothing new built.
        if (placed.WasMovingStructure) return;
        var structure = _structuresDataReader.GetStructure(placed.StructureId);
        if (Counts(structure)) IncrementRequirements(structure.ResourceRef);
    }

    private void OnStructureDestroyed(StructureDestroyedNotification destroyed)
    {
        if (Counts(destroyed.StructureData)) DecrementRequirements(destroyed.StructureData.ResourceRef);
    }

    /// <summary>
    /// Publishes last, so that a listener reading on the notification finds total, structure and
    /// tag progress already changed by the same delta, 1 or -1.
    /// </summary>
    private void UpdateProgress(ResourceRef<StructureResource> structureRef, int delta)
    {
        _dataWriter.UpdateTotalStructureProgress(delta);
        _dataWriter.UpdateStructureRequirements(structureRef, delta);
        _dataWriter.UpdateTagRequirements(structureRef, delta);
        _challengeRequirementsUpdated();
    }
}
