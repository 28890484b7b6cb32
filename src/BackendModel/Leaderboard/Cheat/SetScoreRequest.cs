using ProtoBuf;

namespace Nimbral.Common.Leaderboard.Cheat;

/// <summary>Developer request that sets an entity's score directly. Not used by the game.</summary>
[ProtoContract]
public sealed class SetScoreRequest
{
    [ProtoMember(1)] public string? EntryId { get; set; }
    [ProtoMember(2)] public int Score { get; set; }
    [ProtoMember(3)] public Dictionary<string, string>? Metadata { get; set; }
}
