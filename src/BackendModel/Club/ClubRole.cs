using ProtoBuf;

namespace Nimbral.Common.Club;

/// <summary>A player's role in a club. Note that 0 is the leader, not "no role".</summary>
[ProtoContract]
public enum ClubRole : byte
{
    Leader = 0,
    CoLeader = 1,
    Officer = 2,
    Member = 3,
    None = 4,
}
