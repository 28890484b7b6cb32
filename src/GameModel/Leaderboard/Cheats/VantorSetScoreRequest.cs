using Nimbral.Common.User;
using ProtoBuf;

namespace Vantor.Common.Leaderboard.Cheats;

/// <summary>Sets a player's score on a leaderboard.</summary>
[ProtoContract]
public sealed class VantorSetScoreRequest
{
    [ProtoMember(1)] public UserId UserId { get; set; }
    [ProtoMember(2)] public long Score { get; set; }
}
