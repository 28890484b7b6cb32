using Korvex.Vantor.Global.Challenge.Data;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge;

namespace Korvex.Vantor.Global.Challenge.Services;

/// <summary>
/// All backend traffic about challenges. Fetched data is read through <see cref="ChallengesDataReader"/>. A failed request fails
/// its task and leaves the model unchanged.
/// </summary>
public interface IChallengesService : IService, IDisposable
{
    Task RequestViewableChallenges();

    Task RequestUserSubmissions();

    Task GetTopSubmissionsForChallenge(ScheduleEventId scheduleEventId, ResourceRef<ChallengeResource> challengeResource);

    /// <summary>
    /// Requests the rating of the player's unrated submissions to the finished ones among these challenges, unless a request is
    /// already in flight. Each rating adds a result message to the inbox.
    /// </summary>
    Task RateUnratedChallenges(IList<ChallengeData> challenges);

    Task ClaimRewardsForUserSubmission(UserSubmissionData userSubmission);

    void SetCurrentChallenge(ChallengeData challenge);

    /// <summary>Advances the phases of the viewable challenges by the clock. Publishes no notification.</summary>
    void UpdateChallengePhases();

    /// <summary>The caller applies the response; the model receives the submission with the next fetch.</summary>
    Task<ChallengeSubmissionResponse> SubmitEntry(
        ScheduleEventId scheduleEventId, ResourceRef<ChallengeResource> challengeResource, ChallengeSubmissionRequest request);

    Task<ChallengeVoteOptionsResponse> VoteOptions(ScheduleEventId scheduleEventId, ResourceRef<ChallengeResource> challengeResource);

    Task<ChallengeVoteResponse> Vote(ScheduleEventId? scheduleEventId, ResourceRef<ChallengeResource> challenge, ChallengeVoteRequest request);

    Task<ChallengePickEventResponse> PickEventToVote(ResourceRef<ChallengeResource>? previousChallenge);

    void SetHideDebugChallenges(bool value);
}
