using ProtoBuf;
using Vantor.Common.Leaderboard.Entities;

namespace Vantor.Common.Leaderboard;

/// <summary>A player's place on a leaderboard.</summary>
[ProtoContract]
public sealed class RankedUserLeaderboardEntry
{
    [ProtoMember(1)] public int Rank { get; set; }

    /// <summary>The player's user id.</summary>
    [ProtoMember(2)] public string EntityId { get; set; } = "";

    /// <summary>Hundredths of a star on the rating board, the creation value on the other.</summary>
    [ProtoMember(3)] public double Score { get; set; }

    [ProtoMember(4)] public UserLeaderboardEntry? LeaderboardEntry { get; set; }
}

/// <summary>A design's place on a leaderboard.</summary>
[ProtoContract]
public sealed class RankedChallengeLeaderboardEntry
{
    [ProtoMember(1)] public int Rank { get; set; }

    /// <summary>The author's user id.</summary>
    [ProtoMember(2)] public string EntityId { get; set; } = "";

    /// <summary>Hundredths of a star.</summary>
    [ProtoMember(3)] public double Score { get; set; }

    [ProtoMember(4)] public ChallengeLeaderboardEntry? LeaderboardEntry { get; set; }
}
