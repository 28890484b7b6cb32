/*
 * Maps each challenge operation to one HTTP request on the task-based REST service and returns the
 * typed response. Event and challenge go into the route, and only submitting, voting and the debug
 * put also send a body. The class keeps no state besides the service, so the calls depend on each
 * other only through the backend. Routes are built inside the async methods, so an exception from
 * a route builder faults the returned task.
 */
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Http;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge;
using Vantor.Common.Challenge.Cheat;

namespace Vantor.ClientAPI.Challenge;

/// <inheritdoc/>
public sealed class ChallengeApiAsync(IRestServiceAsync restService) : IChallengeApiAsync
{
    /// <summary>
    /// PUT carries the entry as the body, while the route names the event and challenge it belongs
    /// to. No user is passed, unlike in DebugPutEntry.
    /// </summary>
    public async Task<ChallengeSubmissionResponse> SubmitEntry(
        ScheduleEventId scheduleEventDto,
        ResourceRef<ChallengeResource> challengeResource,
        ChallengeSubmissionRequest request) =>
        await restService.Send<ChallengeSubmissionResponse>(
            HttpMethod.Put, Routes.Challenge.BuildSubmitEntry(scheduleEventDto, challengeResource), request);

    /// <summary>
    /// The previous challenge is optional; null goes to the route builder, which has to cope with
    /// it.
    /// </summary>
    public async Task<ChallengePickEventResponse> PickEventToVote(ResourceRef<ChallengeResource>? previousChallenge) =>
        await restService.Send<ChallengePickEventResponse>(
            HttpMethod.Get, Routes.Challenge.BuildPickEventToVote(previousChallenge));

    public async Task<ChallengeVoteOptionsResponse> VoteOptions(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        await restService.Send<ChallengeVoteOptionsResponse>(
            HttpMethod.Get, Routes.Challenge.BuildVoteOptions(scheduleEventDto, challengeResource));

    /// <summary>
    /// The only operation here whose event may be null, so its route builder must accept a
    /// challenge without an event.
    /// </summary>
    public async Task<ChallengeVoteResponse> Vote(
        ScheduleEventId? scheduleEventDto, ResourceRef<ChallengeResource> challenge, ChallengeVoteRequest request) =>
        await restService.Send<ChallengeVoteResponse>(
            HttpMethod.Post, Routes.Challenge.BuildVote(scheduleEventDto, challenge), request);

    /// <summary>
    /// Sends no body and takes no rating value; the debug variant is the one that passes a rating.
    /// </summary>
    public async Task<ChallengeRateResponse> RateSubmission(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        await restService.Send<ChallengeRateResponse>(
            HttpMethod.Post, Routes.Challenge.BuildRate(scheduleEventDto, challengeResource));

    public async Task<ChallengeClaimResponse> ClaimReward(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        await restService.Send<ChallengeClaimResponse>(
            HttpMethod.Post, Routes.Challenge.BuildClaim(scheduleEventDto, challengeResource));

    /// <summary>
    /// Takes no arguments because the route is fixed, so whose submissions are returned is not
    /// decided here.
    /// </summary>
    public async Task<ChallengePersonalListResponse> ListUserSubmissions() =>
        await restService.Send<ChallengePersonalListResponse>(HttpMethod.Get, Routes.Challenge.UserSubmissions);

    public async Task<ChallengeListResponse> ListTopSubmissions(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        await restService.Send<ChallengeListResponse>(
            HttpMethod.Get, Routes.Challenge.BuildTop(scheduleEventDto, challengeResource));

    /// <summary>
    /// The user id goes into the route, so the entry can be stored for a user named by the caller.
    /// </summary>
    public async Task<ChallengeDebugSubmissionDto> DebugPutEntry(
        ScheduleEventId scheduleEventDto,
        ResourceRef<ChallengeResource> challengeResource,
        string userId,
        ChallengeDebugPutSubmissionRequest request) =>
        await restService.Send<ChallengeDebugSubmissionDto>(
            HttpMethod.Put, Routes.Challenge.BuildDebugPut(scheduleEventDto, challengeResource, userId), request);

    public async Task<ChallengeDebugResponse> DebugListEventSubmissions(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        await restService.Send<ChallengeDebugResponse>(
            HttpMethod.Get, Routes.Challenge.BuildDebugEventSubmissions(scheduleEventDto, challengeResource));

    /// <summary>
    /// Expects the same response type as DebugListEventSubmissions, though it sends DELETE to a
    /// route of its own.
    /// </summary>
    public async Task<ChallengeDebugResponse> DebugEventDelete(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource) =>
        await restService.Send<ChallengeDebugResponse>(
            HttpMethod.Delete, Routes.Challenge.BuildDebugEventDelete(scheduleEventDto, challengeResource));

    /// <summary>
    /// The rating is part of the route and is not range-checked here. The response has the same
    /// type as that of RateSubmission.
    /// </summary>
    public async Task<ChallengeRateResponse> DebugRateSubmission(
        ScheduleEventId scheduleEventDto, ResourceRef<ChallengeResource> challengeResource, int rating) =>
        await restService.Send<ChallengeRateResponse>(
            HttpMethod.Post, Routes.Challenge.BuildDebugRate(scheduleEventDto, challengeResource, rating));
}
