using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Global.Challenge.Data;

/// <summary>The player's own design in one challenge.</summary>
/// <param name="Rated">True once it has its final rating.</param>
/// <param name="UserRatingBefore">The player's rating before this challenge.</param>
public readonly record struct UserSubmissionData(
    ResourceRef<ChallengeResource> ChallengeResourceRef,
    ScheduleEventId ScheduleEventId,
    bool Rated,
    bool RewardClaimed,
    string? ScreenshotLocation,
    int FinalRating,
    int UserRatingBefore);
