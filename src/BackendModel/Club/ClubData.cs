using Nimbral.Common.Club.Metadata;
using ProtoBuf;

namespace Nimbral.Common.Club;

/// <summary>A club with its members. Not used by the game.</summary>
[ProtoContract]
public sealed class ClubData
{
    [ProtoMember(1)] public string? Id { get; set; }
    [ProtoMember(2)] public string? Name { get; set; }
    [ProtoMember(3)] public string? Description { get; set; }
    [ProtoMember(4)] public string? Icon { get; set; }
    [ProtoMember(5)] public ClubAccessLevel ClubAccessLevel { get; set; }
    [ProtoMember(6)] public int MemberCapacity { get; set; }
    [ProtoMember(7)] public int ClubLevel { get; set; }
    [ProtoMember(8)] public int AverageMemberLevel { get; set; }
    [ProtoMember(9)] public DateTime CreatedAt { get; set; }
    [ProtoMember(10)] public string? Locale { get; set; }
    [ProtoMember(11)] public List<ClubMemberData>? Members { get; set; }
    [ProtoMember(12)] public PublicClubMetadata? MetaData { get; set; }
}

/// <summary>Whether a club is public or private. Not used by the game.</summary>
[ProtoContract]
public enum ClubAccessLevel : byte
{
    Public = 0,
    Private = 1,
}
