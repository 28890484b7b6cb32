using Nimbral.Common.User.Metadata;
using ProtoBuf;

namespace Nimbral.Common.Club;

/// <summary>A join request or an invitation. Dates are Unix milliseconds. Not used by the game.</summary>
[ProtoContract]
public sealed class ClubRequestData
{
    [ProtoMember(1)] public string? UserId { get; set; }
    [ProtoMember(2)] public ClubRequestType Type { get; set; }
    [ProtoMember(3)] public ClubRequestState State { get; set; }
    [ProtoMember(4)] public long DateInMilliseconds { get; set; }
    [ProtoMember(5)] public string? ClubId { get; set; }
    [ProtoMember(6)] public PublicUserMetadata? Metadata { get; set; }
    [ProtoMember(7)] public string? UserName { get; set; }
    [ProtoMember(8)] public long UserCreationDateInMilliseconds { get; set; }
}

/// <summary>Who started a request: the user (join) or the club (invite). Not used by the game.</summary>
[ProtoContract]
public enum ClubRequestType : byte
{
    Join = 0,
    Invite = 1,
}

/// <summary>Whether a request has been answered, and how. Not used by the game.</summary>
[ProtoContract]
public enum ClubRequestState : byte
{
    Open = 0,
    Accepted = 1,
    Declined = 2,
}
