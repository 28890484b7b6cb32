using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Club.Metadata;

/// <summary>Public progress of a club; a game extends it with a subclass. Not used by the game.</summary>
[ProtoContract]
[AutoGenerateSubTypes(100)]
public class PublicClubMetadata
{
    [ProtoMember(1)] public long Experience { get; set; }
    [ProtoMember(2)] public int Level { get; set; }
    [ProtoMember(3)] public int LevelProgression { get; set; }
    [ProtoMember(4)] public int Score { get; set; }
}
