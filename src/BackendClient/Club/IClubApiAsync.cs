/*
 * Contract for club management, from creating and searching clubs to joining, leaving and member
 * roles. Methods that return a plain Task report success by completing and failure by faulting.
 */
using Nimbral.Common.Club;

namespace Nimbral.ClientAPI.Club;

/// <summary>Clubs: founding and finding them, join requests, invitations and roles. Not used by the game.</summary>
public interface IClubApiAsync
{
    Task<GetClubResponse> Get(string clubId);

    Task<GetClubResponse> GetMyClub();

    Task Delete(string clubId);

    Task<CreateClubResponse> Create(CreateClubRequest createClubRequest);

    Task<UpdateClubResponse> Update(UpdateClubRequest updateClubRequest);

    Task<SearchClubResponse> Search(string searchString);

    /// <summary>
    /// The outcome is in the response, so a completed task alone does not show that the player
    /// joined.
    /// </summary>
    Task<TryJoinClubResponse> TryJoin(string clubId);

    Task<AcceptJoinClubResponse> AcceptJoin(AcceptJoinClubRequest acceptJoinClubRequest);

    Task DeclineJoin(DeclineJoinClubRequest declineJoinClubRequest);

    Task Leave(LeaveClubRequest leaveClubRequest);

    Task<InviteClubResponse> Invite(InviteClubRequest inviteClubRequest);

    Task<ClubRequestResponse> GetRequests(string clubId);

    /// <summary>
    /// Selects the request by club id; there is no separate request id to pass.
    /// </summary>
    Task<ClubRequestResponse> DeleteRequest(string clubId);

    Task<RemoveMemberResponse> RemoveMember(RemoveMemberRequest removeMemberRequest);

    Task<ClubMemberData> ChangeClubMemberRole(ChangeRoleRequest request);

    /// <summary>
    /// The list may be empty; the implementation replaces a missing list with an empty one.
    /// </summary>
    Task<List<ClubSearchItemResponse>> RecommendedClubs();
}
