using ProtoBuf;

namespace Vantor.Common.Leaderboard.Entities;

/// <summary>What a leaderboard shows about one player or design.</summary>
[ProtoContract]
[ProtoInclude(100, typeof(ChallengeLeaderboardEntry))]
[ProtoInclude(101, typeof(UserLeaderboardEntry))]
public class LeaderboardEntry
{
    /// <summary>Unix time in milliseconds.</summary>
    [ProtoMember(1)] public long ExpireDate { get; set; } = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
}

/// <summary>A player's name, level, rating and avatar, for a row of the player rankings.</summary>
[ProtoContract]
public sealed class UserLeaderboardEntry : LeaderboardEntry
{
    [ProtoMember(2)] public string? UserName { get; set; }
    [ProtoMember(3)] public int UserLevel { get; set; }
    [ProtoMember(4)] public int UserRating { get; set; }
    [ProtoMember(5)] public string? UserAvatar { get; set; }
}

/// <summary>A design's picture, rating and author for a row of the top designs.</summary>
[ProtoContract]
public sealed class ChallengeLeaderboardEntry : LeaderboardEntry
{
    /// <summary>URL of the design's screenshot.</summary>
    [ProtoMember(1)] public string? Diorama { get; set; }

    [ProtoMember(2)] public UserLeaderboardEntry? UserLeaderboardEntry { get; set; }
    [ProtoMember(3)] public int EventId { get; set; }

    /// <summary>The challenge's GUID as a string.</summary>
    [ProtoMember(4)] public string? ChallengeId { get; set; }
}
