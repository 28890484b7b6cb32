using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.User;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Global.Challenge.Data;

/// <summary>Another player's design among the best of a challenge.</summary>
public readonly record struct TopSubmissionData(
    UserId UserId,
    string? UserName,
    int UserRating,
    ScheduleEventId EventId,
    ResourceRef<ChallengeResource> ChallengeId,
    string? Screenshot,
    int FinalRating,
    int UserLevel);
