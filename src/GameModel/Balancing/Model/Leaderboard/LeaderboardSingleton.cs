using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Vantor.Common.Balancing.Model.Leaderboard;

/// <summary>Leaderboard page sizes. Names and lifetimes are backend-only and are not sent to the client.</summary>
[ProtoContract]
[ProtobufSubtype(1003)]
public sealed class LeaderboardSingleton : AbstractSingleton
{
    public string UserRatingLeaderboard { get; set; } = "UserRatingLeaderboard";
    public string UserValueLeaderboard { get; set; } = "UserValueLeaderboard";
    public TimeSpan PlayerLeaderboardExpireTime { get; set; } = TimeSpan.FromDays(7);
    public TimeSpan ChallengeLeaderboardExpireTime { get; set; } = TimeSpan.FromDays(20);
    [ProtoMember(1)] public int UserLeaderboardPageSize { get; set; } = 10;
    [ProtoMember(2)] public int ChallengePageSize { get; set; } = 10;
    [ProtoMember(3)] public int RecentChallenges { get; set; } = 5;
    [ProtoMember(4)] public int RecentEntriesPerChallenge { get; set; } = 3;
}
