using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.User;
using ProtoBuf;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge.Model;

namespace Vantor.Common.Challenge.Cheat;

/// <summary>A stored submission with all backend fields.</summary>
[ProtoContract]
public sealed class ChallengeDebugSubmissionDto
{
    [ProtoMember(1)] public UserId UserId { get; set; }
    [ProtoMember(2)] public ScheduleEventId EventId { get; set; }
    [ProtoMember(3)] public ResourceRef<ChallengeResource> ChallengeId { get; set; }
    [ProtoMember(4)] public string? UserName { get; set; }
    [ProtoMember(5), Range(0, 100)] public int UserRating { get; set; }
    [ProtoMember(6), Range(0, 100)] public int UserRatingAfter { get; set; }
    [ProtoMember(7)] public int UserLevel { get; set; }
    [ProtoMember(8)] public string? ScreenshotUri { get; set; }
    [ProtoMember(9)] public byte[]? ClientData { get; set; }
    [ProtoMember(10)] public int TimesSeen { get; set; }
    [ProtoMember(11)] public long LastTimeSeen { get; set; }
    [ProtoMember(12)] public int VotesFor { get; set; }
    [ProtoMember(13)] public int VotesAgainst { get; set; }
    [ProtoMember(14)] public bool Hidden { get; set; }
    [ProtoMember(15), Range(0, 100)] public int FinalRating { get; set; }
    [ProtoMember(16)] public SubmissionState State { get; set; }
}

/// <summary>The submissions of a run.</summary>
[ProtoContract]
public sealed class ChallengeDebugResponse
{
    [ProtoMember(1)] public List<ChallengeDebugSubmissionDto>? Entries { get; set; }
}
