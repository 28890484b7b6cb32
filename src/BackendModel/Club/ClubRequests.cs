using Nimbral.Common.Club.Metadata;
using ProtoBuf;

namespace Nimbral.Common.Club;

/// <summary>Founds a club. Not used by the game.</summary>
[ProtoContract]
public sealed class CreateClubRequest
{
    [ProtoMember(1)] public string? Name { get; set; }
    [ProtoMember(2)] public string? Description { get; set; }
    [ProtoMember(3)] public string? Icon { get; set; }
    [ProtoMember(4)] public ClubAccessLevel ClubAccessLevel { get; set; }
    [ProtoMember(5)] public string? Locale { get; set; }
    [ProtoMember(6)] public PublicClubMetadata? MetaData { get; set; }
}

/// <summary>Changes a club's settings. Not used by the game.</summary>
[ProtoContract]
public sealed class UpdateClubRequest
{
    [ProtoMember(1)] public string? Id { get; set; }
    [ProtoMember(2)] public string? Name { get; set; }
    [ProtoMember(3)] public string? Description { get; set; }
    [ProtoMember(4)] public string? Icon { get; set; }
    [ProtoMember(5)] public ClubAccessLevel ClubAccessLevel { get; set; }
}

/// <summary>Asks to join a club. Not used by the game.</summary>
[ProtoContract]
public sealed class TryJoinClubRequest
{
    [ProtoMember(1)] public string? ClubId { get; set; }
}

/// <summary>Accepts a user's join request. Not used by the game.</summary>
[ProtoContract]
public sealed class AcceptJoinClubRequest
{
    [ProtoMember(1)] public string? ClubId { get; set; }
    [ProtoMember(2)] public string? UserId { get; set; }
}

/// <summary>Declines a user's join request. Not used by the game.</summary>
[ProtoContract]
public sealed class DeclineJoinClubRequest
{
    [ProtoMember(1)] public string? ClubId { get; set; }
    [ProtoMember(2)] public string? UserId { get; set; }
}

/// <summary>Invites a user to a club. Not used by the game.</summary>
[ProtoContract]
public sealed class InviteClubRequest
{
    [ProtoMember(1)] public string? ClubId { get; set; }
    [ProtoMember(2)] public string? UserId { get; set; }
}

/// <summary>Leaves a club. A leader who leaves names a successor. Not used by the game.</summary>
[ProtoContract]
public sealed class LeaveClubRequest
{
    [ProtoMember(1)] public string? ClubId { get; set; }
    [ProtoMember(2)] public string? NewLeaderId { get; set; }
}

/// <summary>Removes a member from a club. Not used by the game.</summary>
[ProtoContract]
public sealed class RemoveMemberRequest
{
    [ProtoMember(1)] public string? ClubId { get; set; }
    [ProtoMember(2)] public string? UserId { get; set; }
}

/// <summary>Gives a member another role. Not used by the game.</summary>
[ProtoContract]
public sealed class ChangeRoleRequest
{
    [ProtoMember(1)] public string? ClubId { get; set; }
    [ProtoMember(2)] public string? UserId { get; set; }
    [ProtoMember(3)] public ClubRole RoleId { get; set; }
}
