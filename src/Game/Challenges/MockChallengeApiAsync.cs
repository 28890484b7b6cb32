/*
 * Stands in for the backend by answering each call with a task that has already completed, so
 * awaiting code carries on without a delay. It keeps no state: a submitted entry does not show up
 * in the next list, and repeated calls get equal answers. Where a caller needs real content, the
 * method fills in the default challenge, and the remaining methods share Empty.
 */
using Korvex.Vantor.Global.Inventory.Services;
using Nimbral.Common.Inventory.DTO;
using Nimbral.Common.Scheduling.Model;
using Vantor.ClientAPI.Challenge;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge;
using Vantor.Common.Challenge.Cheat;
using Vantor.Common.Challenge.Model;

namespace Korvex.Nimbral.Libs.Rest.Challenge;

/// <summary>The challenge API in offline mode: the player has one submission to the sandbox, and there is nothing to vote on.</summary>
public sealed class MockChallengeApiAsync : IChallengeApiAsync
{
    /// <summary>
    /// Both parts are present but blank, so a caller that applies the submission and the inventory
    /// update finds objects and not null. The request is not looked at.
    /// </summary>
    public Task<ChallengeSubmissionResponse> SubmitEntry(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource, ChallengeSubmissionRequest request) =>
        Task.FromResult(new ChallengeSubmissionResponse
        {
            Submission = new ChallengePersonalSubmissionDto(),
            InventoryUpdateDTO = new InventoryUpdateDTO(),
        });

    public Task<ChallengePickEventResponse> PickEventToVote(ResourceRef<ChallengeResource>? previousChallenge) =>
        Task.FromResult(new ChallengePickEventResponse { ChallengeId = BalancingConstants.DefaultChallengeBalancingRef });

    /// <summary>
    /// Submitted is neither Rated nor Claimed, so ChallengeDTOMapper turns this entry into a
    /// submission with both flags false. No event id is set here, so the entry does not belong to a
    /// particular scheduled event.
    /// </summary>
    public Task<ChallengePersonalListResponse> ListUserSubmissions() => Task.FromResult(new ChallengePersonalListResponse
    {
        Entries = [new() { ChallengeId = BalancingConstants.DefaultChallengeBalancingRef, SubmissionState = SubmissionState.Submitted }],
    });

    public Task<ChallengeVoteOptionsResponse> VoteOptions(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        Empty<ChallengeVoteOptionsResponse>();

    public Task<ChallengeVoteResponse> Vote(
        ScheduleEventId? scheduleEventDto, ResourceRef<ChallengeResource> challenge, ChallengeVoteRequest request) =>
        Empty<ChallengeVoteResponse>();

    /// <summary>
    /// No rating is filled in. ApplyRating copes with missing parts, and still publishes its
    /// notification afterwards.
    /// </summary>
    public Task<ChallengeRateResponse> RateSubmission(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        Empty<ChallengeRateResponse>();

    public Task<ChallengeClaimResponse> ClaimReward(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        Empty<ChallengeClaimResponse>();

    /// <summary>
    /// If the response has no entries, GetTopSubmissionsForChallenge stores an empty list, so the
    /// challenge counts as fetched.
    /// </summary>
    public Task<ChallengeListResponse> ListTopSubmissions(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        Empty<ChallengeListResponse>();

    public Task<ChallengeDebugSubmissionDto> DebugPutEntry(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource, string userId,
        ChallengeDebugPutSubmissionRequest request) =>
        Empty<ChallengeDebugSubmissionDto>();

    public Task<ChallengeDebugResponse> DebugListEventSubmissions(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        Empty<ChallengeDebugResponse>();

    public Task<ChallengeDebugResponse> DebugEventDelete(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        Empty<ChallengeDebugResponse>();

    public Task<ChallengeRateResponse> DebugRateSubmission(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource, int rating) =>
        Empty<ChallengeRateResponse>();

    /// <summary>
    /// Creates a new response per call, so a caller that changes one does not affect the next. Its
    /// properties keep the defaults of their type, and callers must be ready for null ones.
    /// </summary>
    private static Task<T> Empty<T>()
        where T : new() => Task.FromResult(new T());
}
