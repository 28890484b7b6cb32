using ProtoBuf;

namespace Nimbral.Common.Club;

/// <summary>The requested club. Not used by the game.</summary>
[ProtoContract]
public sealed class GetClubResponse
{
    [ProtoMember(1)] public ClubData? ClubData { get; set; }
}

/// <summary>The new club. Not used by the game.</summary>
[ProtoContract]
public sealed class CreateClubResponse
{
    [ProtoMember(1)] public ClubData? ClubData { get; set; }
}

/// <summary>The club after the change. Not used by the game.</summary>
[ProtoContract]
public sealed class UpdateClubResponse
{
    [ProtoMember(1)] public ClubData? ClubData { get; set; }
}

/// <summary>The club without the removed member. Not used by the game.</summary>
[ProtoContract]
public sealed class RemoveMemberResponse
{
    [ProtoMember(1)] public ClubData? ClubData { get; set; }
}

/// <summary>The resulting join request. Not used by the game.</summary>
[ProtoContract]
public sealed class TryJoinClubResponse
{
    [ProtoMember(1)] public ClubRequestData? ClubRequest { get; set; }
}

/// <summary>The new member. Not used by the game.</summary>
[ProtoContract]
public sealed class AcceptJoinClubResponse
{
    [ProtoMember(1)] public ClubMemberData? ClubMemberData { get; set; }
}

/// <summary>The invitation. Not used by the game.</summary>
[ProtoContract]
public sealed class InviteClubResponse
{
    [ProtoMember(1)] public ClubRequestData? ClubRequestData { get; set; }
}

/// <summary>A club's join requests and invitations. Not used by the game.</summary>
[ProtoContract]
public sealed class ClubRequestResponse
{
    [ProtoMember(1)] public List<ClubRequestData>? ClubRequests { get; set; }
}

/// <summary>The clubs that match a search. Not used by the game.</summary>
[ProtoContract]
public sealed class SearchClubResponse
{
    [ProtoMember(1)] public List<ClubSearchItemResponse>? ClubSearchItemResponses { get; set; }
}

/// <summary>Summary of a found or recommended club. Not used by the game.</summary>
[ProtoContract]
public sealed class ClubSearchItemResponse
{
    [ProtoMember(1)] public string? ClubName { get; set; }
    [ProtoMember(2)] public string? ClubId { get; set; }
    [ProtoMember(3)] public int ClubCapacity { get; set; }
    [ProtoMember(4)] public int ClubMembersCount { get; set; }
    [ProtoMember(5)] public bool ClubJoinable { get; set; }
}
