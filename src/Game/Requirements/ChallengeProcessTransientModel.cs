/*
 * Holds the state that ChallengeProgressDataReader reads and ChallengeProgressDataWriter changes.
 * The counts in Progress and the filter dictionaries use the same requirements as keys, so a tag
 * or structure requirement needs an entry in both before its progress can be read.
 */
using Korvex.Vantor.Core.ChallengeRequirements.Data.FilterDefinitions;
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Korvex.Vantor.System.Persistence.Model;
using Vantor.Common.Balancing.Model.ChallengeRequirement;

namespace Korvex.Vantor.Core.ChallengeRequirements.Data;

/// <summary>The current challenge's requirements and the design's progress towards them.</summary>
public sealed class ChallengeProcessTransientModel : ISimpleTransientModel
{
    /// <summary>Null when the challenge has no requirements.</summary>
    public ChallengeRequirementDefinition? Requirements { get; set; }

    public ChallengeProgress Progress { get; set; } = new();

    /// <summary>Set by the developer console.</summary>
    public bool ForceAllRequirementsMet { get; set; }

    public AnyStructureFilterDefinition TotalAmountStructureFilterDefinition { get; } = new();

    public Dictionary<ChallengeStructureRequirement, StructureIdFilterDefinition> StructureRequirementFilters { get; set; } = [];

    public Dictionary<ChallengeTagRequirement, StructureFilterDefinition> StructureTagRequirementFilters { get; set; } = [];

    public void Initialize()
    {
        // New objects take the place of the old ones, so a dictionary or ChallengeProgress fetched
        // earlier no longer follows the model.
        Progress = new ChallengeProgress();
        StructureRequirementFilters = [];
        StructureTagRequirementFilters = [];
    }
}
