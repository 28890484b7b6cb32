/*
 * Keeps plain counters; a requirement's key is present from its registration, even at 0, and the
 * reader lists requirements by these keys.
 */
using Vantor.Common.Balancing.Model.ChallengeRequirement;

namespace Korvex.Vantor.Core.ChallengeRequirements.Data;

/// <summary>How many placed structures count for each requirement.</summary>
public sealed class ChallengeProgress
{
    public int TotalStructuresAmountProgress { get; set; }

    public Dictionary<ChallengeStructureRequirement, int> StructureRequirements { get; set; } = [];

    public Dictionary<ChallengeTagRequirement, int> TagRequirements { get; set; } = [];
}
