/*
 * Describes how far one requirement has come, as an immutable value for the views to display. The
 * met state, the fraction and the texts are derived from the amounts and the type on each read, so
 * they agree within a snapshot; newer progress needs a new snapshot.
 */
using Korvex.Vantor.Global.Challenge.Utils;
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Korvex.Vantor.Global.Loca.Data;
using Vantor.Common.Balancing.Model.ChallengeRequirement;

namespace Korvex.Vantor.Core.ChallengeRequirements.Data;

/// <summary>The kinds of requirement that a challenge can have.</summary>
public enum ChallengeRequirementType
{
    MinTotalStructuresAmount = 0,
    Structures = 1,
    Tag = 2,
}

/// <summary>A snapshot of the progress towards one requirement. The minimum total has no requirement object.</summary>
public readonly record struct RequirementProgressInfo(
    ChallengeRequirementType ChallengeRequirementType,
    ChallengeRequirement? Requirement,
    int CurrentAmount,
    int TotalAmount,
    StructureFilterDefinition FilterDefinition)
{
    private static readonly ILogger _logger = LoggerProvider.Get<RequirementProgressInfo>();

    /// <summary>
    /// A total of 0 is met by a count of 0, so Fraction returns 1 there without dividing; 3 of 5
    /// gives 0.6.
    /// </summary>
    public bool ProgressMet => CurrentAmount >= TotalAmount;

    /// <summary>From 0 to 1; 1 when nothing is required.</summary>
    public float Fraction => ProgressMet ? 1 : (float)CurrentAmount / TotalAmount;

    /// <summary>"3/5"; never more than the total.</summary>
    public string AmountString => $"{Math.Max(0, Math.Min(CurrentAmount, TotalAmount))}/{TotalAmount}";

    /// <summary>
    /// The type decides the cast, so Requirement must be the matching subclass; another one throws
    /// InvalidCastException. The minimum total never touches Requirement, which is null there.
    /// </summary>
    public string GetLocalizedString(LocaDataReader locaDataReader)
    {
        switch (ChallengeRequirementType)
        {
            case ChallengeRequirementType.Tag:
                return ChallengeRequirementTextUtils.GetLocalizedTagRequirement((ChallengeTagRequirement)Requirement!, locaDataReader);
            case ChallengeRequirementType.Structures:
                return ChallengeRequirementTextUtils.GetLocalizedStructureRequirement((ChallengeStructureRequirement)Requirement!, locaDataReader);
            case ChallengeRequirementType.MinTotalStructuresAmount:
                return "Required Buildings";
            // An unknown type is logged and yields a marker text, so the caller gets a string
            // rather than an exception.
            default:
                _logger.Error("Unsupported Requirement Type {0}", ChallengeRequirementType);
                return "ERROR";
        }
    }
}
