using ProtoBuf;
using Vantor.Common.Challenge.Model;

namespace Vantor.Common.Challenge.Cheat;

/// <summary>Creates or updates a player's submission; null fields are left unchanged.</summary>
[ProtoContract]
public sealed class ChallengeDebugPutSubmissionRequest
{
    [ProtoMember(1)] public string? UserName { get; set; }
    [ProtoMember(2)] public int? UserRating { get; set; }
    [ProtoMember(3)] public int? UserRatingAfter { get; set; }
    [ProtoMember(4)] public int? UserLevel { get; set; }
    [ProtoMember(5)] public byte[]? Screenshot { get; set; }
    [ProtoMember(6)] public int? TimesSeen { get; set; }
    [ProtoMember(7)] public long? LastTimeSeen { get; set; }
    [ProtoMember(8)] public int? VotesFor { get; set; }
    [ProtoMember(9)] public int? VotesAgainst { get; set; }
    [ProtoMember(10)] public bool? Hidden { get; set; }
    [ProtoMember(11)] public int? FinalRating { get; set; }
    [ProtoMember(12)] public SubmissionState? State { get; set; } = SubmissionState.Submitted;
}
