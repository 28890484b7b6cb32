/*
 * Combines the model's counts, target amounts and filters into RequirementProgressInfo values on
 * demand. Tag and structure requirements are found through the keys of the progress dictionaries,
 * while the minimum total comes from the definition itself. An info is a snapshot, so whoever
 * keeps one passes it to UpdateProgress to get the present count.
 */
using Vantor.Common.Balancing.Model.ChallengeRequirement;

namespace Korvex.Vantor.Core.ChallengeRequirements.Data;

/// <summary>Reads the progress towards the challenge's requirements. The list queries reuse one list: copy what you keep.</summary>
public sealed class ChallengeProgressDataReader(ChallengeProcessTransientModel model) : IDataReader
{
    private readonly List<RequirementProgressInfo> _progress = [];

    /// <summary>The minimum total first, then the tag requirements, then the structure requirements.</summary>
    public IReadOnlyList<RequirementProgressInfo> GetRequirementProgress()
    {
        _progress.Clear();
        Collect(ChallengeRequirementType.MinTotalStructuresAmount);
        Collect(ChallengeRequirementType.Tag);
        Collect(ChallengeRequirementType.Structures);
        return _progress;
    }

    /// <summary>
    /// A type that Collect does not handle gives an empty list, whereas UpdateProgress throws for
    /// it.
    /// </summary>
    public IReadOnlyList<RequirementProgressInfo> GetRequirementProgress(ChallengeRequirementType type)
    {
        _progress.Clear();
        Collect(type);
        return _progress;
    }

    /// <summary>Null when the challenge has no minimum.</summary>
    public RequirementProgressInfo? GetTotalStructuresAmountProgress() => model.Requirements?.MinTotalStructuresAmount is { } minimum
        ? new RequirementProgressInfo(
            ChallengeRequirementType.MinTotalStructuresAmount, null, model.Progress.TotalStructuresAmountProgress, minimum,
            model.TotalAmountStructureFilterDefinition)
        : null;

    /// <summary>
    /// The requirement must have both a count and a filter in the model; if either entry is
    /// missing, the lookup throws KeyNotFoundException. GetStructureProgress has the same
    /// precondition.
    /// </summary>
    public RequirementProgressInfo GetTagProgress(ChallengeTagRequirement requirement) => new(
        ChallengeRequirementType.Tag, requirement, model.Progress.TagRequirements[requirement], requirement.Amount,
        model.StructureTagRequirementFilters[requirement]);

    public RequirementProgressInfo GetStructureProgress(ChallengeStructureRequirement requirement) => new(
        ChallengeRequirementType.Structures, requirement, model.Progress.StructureRequirements[requirement], requirement.Amount,
        model.StructureRequirementFilters[requirement]);

    /// <summary>The current state of the requirement that an older snapshot describes.</summary>
    public RequirementProgressInfo? UpdateProgress(RequirementProgressInfo old) => old.ChallengeRequirementType switch
    {
        ChallengeRequirementType.Tag => GetTagProgress((ChallengeTagRequirement)old.Requirement!),
        ChallengeRequirementType.Structures => GetStructureProgress((ChallengeStructureRequirement)old.Requirement!),
        ChallengeRequirementType.MinTotalStructuresAmount => GetTotalStructuresAmountProgress(),
        var other => throw new NotSupportedException(other.ToString()),
    };

    /// <summary>
    /// Without the forced flag this refills the shared list, so a list that a caller still holds
    /// from an earlier query changes under it. A challenge without requirements counts as met,
    /// because All is true for an empty list.
    /// </summary>
    public bool AllRequirementsMet() => model.ForceAllRequirementsMet || GetRequirementProgress().All(static info => info.ProgressMet);

    /// <summary>
    /// Tests for keys, not for progress: a tag requirement at 0 gives true, while a challenge that
    /// asks only for a minimum total gives false.
    /// </summary>
    public bool HasStructureOrTagRequirements() => model.Progress.TagRequirements.Count > 0 || model.Progress.StructureRequirements.Count > 0;

    /// <summary>
    /// Appends without clearing, which lets the full query join three types in one list; the public
    /// methods clear it first.
    /// </summary>
    private void Collect(ChallengeRequirementType type)
    {
        switch (type)
        {
            case ChallengeRequirementType.MinTotalStructuresAmount:
                if (GetTotalStructuresAmountProgress() is { } total) _progress.Add(total);
                break;
            case ChallengeRequirementType.Tag:
                foreach (var requirement in model.Progress.TagRequirements.Keys) _progress.Add(GetTagProgress(requirement));
                break;
            case ChallengeRequirementType.Structures:
                foreach (var requirement in model.Progress.StructureRequirements.Keys) _progress.Add(GetStructureProgress(requirement));
                break;
        }
    }
}
