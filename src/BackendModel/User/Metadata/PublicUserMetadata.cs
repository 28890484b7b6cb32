using Nimbral.Common.Club;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.User.Metadata;

/// <summary>Public data of a player; a game extends it with a subclass.</summary>
[ProtoContract]
[AutoGenerateSubTypes(100)]
public class PublicUserMetadata
{
    [ProtoMember(1)] public string? ClubId { get; set; }
    [ProtoMember(2)] public string? ClubName { get; set; }
    [ProtoMember(3)] public ClubRole ClubRole { get; set; }
    [ProtoMember(4)] public int Level { get; set; }
    [ProtoMember(5)] public int LevelProgression { get; set; }
}
