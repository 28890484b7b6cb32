/*
 * Writes the requirements, their filters and the counts into the model that
 * ChallengeProgressDataReader reads. SetRequirements creates the count entries, the two filter
 * setters decide which structures belong to which requirement, and the update methods then apply a
 * delta. Requirements and filters must therefore be in place before structures are counted against
 * them.
 */
using Korvex.Vantor.Core.ChallengeRequirements.Data.FilterDefinitions;
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Vantor.Common.Balancing.Model.ChallengeRequirement;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.ChallengeRequirements.Data;

/// <summary>Changes the requirement progress; no count falls below 0. Only the requirement service holds it.</summary>
public sealed class ChallengeProgressDataWriter(ChallengeProcessTransientModel model) : IDataWriter
{
    /// <summary>New requirements start at 0; existing counts stay.</summary>
    public void SetRequirements(ChallengeRequirementDefinition requirements)
    {
        model.Requirements = requirements;
        // A definition may leave either list null, which adds no entries.
        foreach (var requirement in requirements.ChallengeStructureRequirement ?? []) model.Progress.StructureRequirements.TryAdd(requirement, 0);
        foreach (var requirement in requirements.ChallengeTagRequirements ?? []) model.Progress.TagRequirements.TryAdd(requirement, 0);
    }

    public void SetStructureRequirementFilters(Dictionary<ChallengeStructureRequirement, StructureIdFilterDefinition> filters) =>
        model.StructureRequirementFilters = filters;

    public void SetStructureTagRequirementFilters(Dictionary<ChallengeTagRequirement, StructureFilterDefinition> filters) =>
        model.StructureTagRequirementFilters = filters;

    /// <summary>
    /// A count of 2 with a delta of -3 becomes 0, and the excess is forgotten, so a following +1
    /// gives 1.
    /// </summary>
    public void UpdateTotalStructureProgress(int delta) =>
        model.Progress.TotalStructuresAmountProgress = Math.Max(0, model.Progress.TotalStructuresAmountProgress + delta);

    public void UpdateStructureRequirements(ResourceRef<StructureResource> structureRef, int delta) =>
        UpdateMatching(model.StructureRequirementFilters, model.Progress.StructureRequirements, structureRef, delta);

    public void UpdateTagRequirements(ResourceRef<StructureResource> structureRef, int delta) =>
        UpdateMatching(model.StructureTagRequirementFilters, model.Progress.TagRequirements, structureRef, delta);

    public void ForceRequirementsMet(bool force) => model.ForceAllRequirementsMet = force;

    /// <summary>
    /// One structure may match several filters and then changes the count of each match. A filter
    /// whose requirement has no count entry throws KeyNotFoundException as soon as it matches.
    /// </summary>
    private static void UpdateMatching<TRequirement, TFilter>(
        Dictionary<TRequirement, TFilter> filters, Dictionary<TRequirement, int> counts, ResourceRef<StructureResource> structureRef, int delta)
        where TRequirement : ChallengeRequirement
        where TFilter : StructureFilterDefinition
    {
        foreach (var (requirement, filter) in filters)
        {
            if (filter.Matches(structureRef)) counts[requirement] = Math.Max(0, counts[requirement] + delta);
        }
    }
}
