using ProtoBuf;

namespace Nimbral.Common.Leaderboard;

/// <summary>Entries of a platform leaderboard, in the backend's order. Not used by the game.</summary>
[ProtoContract]
public sealed class LeaderboardResponse
{
    [ProtoMember(1)] public List<LeaderboardEntryDTO>? Leaderboard { get; set; }
}

/// <summary>One ranked entity of a platform leaderboard. Not used by the game.</summary>
[ProtoContract]
public sealed class LeaderboardEntryDTO
{
    [ProtoMember(1)] public int Rank { get; set; }
    [ProtoMember(2)] public string EntityId { get; set; } = "";
    [ProtoMember(3)] public double Score { get; set; }
    [ProtoMember(4)] public Dictionary<string, string> Data { get; set; } = [];
}
