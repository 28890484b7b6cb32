/*
 * Contract for a player's part in design challenges, from submission through voting to rating and
 * reward, plus debug calls that read or change submissions directly. A run is addressed by a
 * schedule event id together with a challenge reference, since neither parameter alone is
 * accepted. PickEventToVote and ListUserSubmissions take no such pair, so they can be called
 * before a run is known.
 */
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge;
using Vantor.Common.Challenge.Cheat;

namespace Vantor.ClientAPI.Challenge;

/// <summary>Challenges: submitting a design, voting on other players' designs, ratings and rewards.</summary>
public interface IChallengeApiAsync
{
    /// <summary>
    /// The design travels in the request, while the first two arguments only say which run it
    /// enters.
    /// </summary>
    Task<ChallengeSubmissionResponse> SubmitEntry(
        ScheduleEventId scheduleEventDto,
        ResourceRef<ChallengeResource> challengeResource,
        ChallengeSubmissionRequest request);

    /// <summary>Picks the next challenge to vote on, preferably not the previous one.</summary>
    Task<ChallengePickEventResponse> PickEventToVote(ResourceRef<ChallengeResource>? previousChallenge);

    Task<ChallengeVoteOptionsResponse> VoteOptions(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource);

    /// <summary>
    /// The event id may be null here, unlike in VoteOptions, so implementations must handle a vote
    /// that names only the challenge.
    /// </summary>
    Task<ChallengeVoteResponse> Vote(
        ScheduleEventId? scheduleEventDto, ResourceRef<ChallengeResource> challenge, ChallengeVoteRequest request);

    /// <summary>The final rating of the player's design in a run that is over.</summary>
    Task<ChallengeRateResponse> RateSubmission(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource);

    Task<ChallengeClaimResponse> ClaimReward(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource);

    /// <summary>
    /// Takes no run or user, so the result is not limited to one challenge by the caller.
    /// </summary>
    Task<ChallengePersonalListResponse> ListUserSubmissions();

    Task<ChallengeListResponse> ListTopSubmissions(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource);

    /// <summary>
    /// Names the user explicitly, so an entry can be put in for someone other than the caller.
    /// </summary>
    Task<ChallengeDebugSubmissionDto> DebugPutEntry(
        ScheduleEventId scheduleEventDto,
        ResourceRef<ChallengeResource> challengeResource,
        string userId,
        ChallengeDebugPutSubmissionRequest request);

    Task<ChallengeDebugResponse> DebugListEventSubmissions(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource);

    Task<ChallengeDebugResponse> DebugEventDelete(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource);

    /// <summary>
    /// Returns the same response type as RateSubmission, but the caller supplies the rating.
    /// </summary>
    Task<ChallengeRateResponse> DebugRateSubmission(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource, int rating);
}
