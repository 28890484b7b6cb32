using ProtoBuf;

namespace Vantor.Common.Leaderboard.Page;

/// <summary>A page of a player leaderboard, best first.</summary>
[ProtoContract]
public sealed class RankedUserLeaderboardPage
{
    [ProtoMember(1)] public List<RankedUserLeaderboardEntry>? Entries { get; set; }
}

/// <summary>A page of a design leaderboard, best first.</summary>
[ProtoContract]
public sealed class RankedChallengeLeaderboardPage
{
    [ProtoMember(1)] public List<RankedChallengeLeaderboardEntry>? Entries { get; set; }
}
