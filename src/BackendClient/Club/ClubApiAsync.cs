/*
 * Maps club operations to HTTP calls on the shared async transport and holds no club state of its
 * own. Ids for lookups and deletions are built into the route, while changes to membership and
 * roles send a request body. The methods are async, so an exception raised while building a route
 * or sending reaches the caller when the task is awaited, not at the call.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Club;

namespace Nimbral.ClientAPI.Club;

/// <inheritdoc cref="IClubApiAsync"/>
public sealed class ClubApiAsync(IRestServiceAsync restService) : AbstractApiAsync(restService), IClubApiAsync
{
    public async Task<GetClubResponse> Get(string clubId) =>
        await RestService.Send<GetClubResponse>(HttpMethod.Get, Routes.Club.BuildGet(clubId));

    /// <summary>
    /// Uses a fixed route and sends no id, so the caller need not know which club it is in.
    /// </summary>
    public async Task<GetClubResponse> GetMyClub() =>
        await RestService.Send<GetClubResponse>(HttpMethod.Get, Routes.Club.GetMy);

    /// <summary>
    /// Uses the Send overload without a response type: completion of the task is the only sign of
    /// success.
    /// </summary>
    public async Task Delete(string clubId) =>
        await RestService.Send(HttpMethod.Delete, Routes.Club.BuildDelete(clubId));

    public async Task<CreateClubResponse> Create(CreateClubRequest createClubRequest) =>
        await RestService.Send<CreateClubResponse>(HttpMethod.Post, Routes.Club.Create, createClubRequest);

    public async Task<UpdateClubResponse> Update(UpdateClubRequest updateClubRequest) =>
        await RestService.Send<UpdateClubResponse>(HttpMethod.Put, Routes.Club.Update, updateClubRequest);

    public async Task<SearchClubResponse> Search(string searchString) =>
        await RestService.Send<SearchClubResponse>(HttpMethod.Get, Routes.Club.BuildSearch(searchString));

    /// <summary>
    /// The club id goes into the body here, not into the route as in Get, so it needs no route
    /// escaping.
    /// </summary>
    public async Task<TryJoinClubResponse> TryJoin(string clubId) =>
        await RestService.Send<TryJoinClubResponse>(
            HttpMethod.Post, Routes.Club.TryJoin, new TryJoinClubRequest { ClubId = clubId });

    public async Task<AcceptJoinClubResponse> AcceptJoin(AcceptJoinClubRequest acceptJoinClubRequest) =>
        await RestService.Send<AcceptJoinClubResponse>(HttpMethod.Post, Routes.Club.JoinAccept, acceptJoinClubRequest);

    /// <summary>
    /// Unlike AcceptJoin, this yields no data, so a caller that shows the open requests must fetch
    /// them again with GetRequests.
    /// </summary>
    public async Task DeclineJoin(DeclineJoinClubRequest declineJoinClubRequest) =>
        await RestService.Send(HttpMethod.Post, Routes.Club.JoinDeclined, declineJoinClubRequest);

    public async Task Leave(LeaveClubRequest leaveClubRequest) =>
        await RestService.Send(HttpMethod.Post, Routes.Club.Leave, leaveClubRequest);

    public async Task<InviteClubResponse> Invite(InviteClubRequest inviteClubRequest) =>
        await RestService.Send<InviteClubResponse>(HttpMethod.Put, Routes.Club.Invite, inviteClubRequest);

    public async Task<ClubRequestResponse> GetRequests(string clubId) =>
        await RestService.Send<ClubRequestResponse>(HttpMethod.Get, Routes.Club.BuildGetRequests(clubId));

    /// <summary>
    /// Takes a club id, not a request id, and returns the same type as GetRequests.
    /// </summary>
    public async Task<ClubRequestResponse> DeleteRequest(string clubId) =>
        await RestService.Send<ClubRequestResponse>(HttpMethod.Delete, Routes.Club.BuildDeleteRequest(clubId));

    /// <summary>
    /// Sent as POST, not DELETE, because the request is passed as a body.
    /// </summary>
    public async Task<RemoveMemberResponse> RemoveMember(RemoveMemberRequest removeMemberRequest) =>
        await RestService.Send<RemoveMemberResponse>(HttpMethod.Post, Routes.Club.Remove, removeMemberRequest);

    public async Task<ClubMemberData> ChangeClubMemberRole(ChangeRoleRequest request) =>
        await RestService.Send<ClubMemberData>(HttpMethod.Post, Routes.Club.ChangeRole, request);

    // A bare list is encoded as repeated field 1, exactly like a search response.
    public async Task<List<ClubSearchItemResponse>> RecommendedClubs() =>
        (await RestService.Send<SearchClubResponse>(HttpMethod.Get, Routes.Club.Recommended)).ClubSearchItemResponses ?? [];
}
