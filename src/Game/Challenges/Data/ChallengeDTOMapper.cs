/*
 * Turns backend DTOs into the objects that the challenge model stores. ChallengesService calls one
 * overload for each challenge in a schedule event and the other for each submission it receives.
 */
using Korvex.Nimbral;
using Korvex.Vantor.Global.Challenge.Data;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge.Model;

namespace Korvex.Vantor.Global.Challenge.Services;

/// <summary>Converts the backend's schedule events and the player's own submissions to the client model.</summary>
public static class ChallengeDTOMapper
{
    /// <summary>The event must have a submission and a voting phase.</summary>
    public static ChallengeData Map(ChallengeResource resource, ScheduleEventDto scheduleEvent)
    {
        var starts = scheduleEvent.Phases?.Phases ?? [];
        // The cast relies on the index counting down like the enum. With two phases, the first one
        // running gives 2 - 0 + 2 = 4, Submission, and the second gives 2 - 1 + 2 = 3, Voting.
        return new ChallengeData
        {
            ResourceRef = ResourceRef<ChallengeResource>.Of(resource),
            ScheduleEventId = ScheduleEventId.Of(scheduleEvent),
            ChallengePhase = (ChallengePhase)scheduleEvent.ScheduleVisibilityIndex(),
            SubmissionTimeUtc = ToUtc(starts[0]),
            VotingTimeUtc = ToUtc(starts[1]),
            EndVotingTimeUtc = ToUtc(scheduleEvent.EndDate),
        };
    }

    /// <summary>
    /// Claimed counts as rated too, so a submission with RewardClaimed set also has Rated set.
    /// </summary>
    public static UserSubmissionData Map(ChallengePersonalSubmissionDto submission) => new(
        submission.ChallengeId,
        submission.EventId,
        Rated: submission.SubmissionState is SubmissionState.Rated or SubmissionState.Claimed,
        RewardClaimed: submission.SubmissionState is SubmissionState.Claimed,
        submission.Screenshot,
        submission.FinalRating,
        submission.UserRatingBefore);

    private static DateTime ToUtc(long unixMilliseconds) => DateTimeOffset.FromUnixTimeMilliseconds(unixMilliseconds).UtcDateTime;
}
