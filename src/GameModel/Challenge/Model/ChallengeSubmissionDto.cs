using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.User;
using ProtoBuf;
using Vantor.Common.Balancing.Model.Challenge;

namespace Vantor.Common.Challenge.Model;

/// <summary>A submitted design as other players see it. Ratings are in hundredths of a star.</summary>
[ProtoContract]
public sealed class ChallengeSubmissionDto
{
    [ProtoMember(1)] public UserId UserId { get; set; }
    [ProtoMember(2)] public string? UserName { get; set; }
    [ProtoMember(3)] public int UserRating { get; set; }
    [ProtoMember(4)] public ScheduleEventId EventId { get; set; }
    [ProtoMember(5)] public ResourceRef<ChallengeResource> ChallengeId { get; set; }

    /// <summary>URL of the screenshot.</summary>
    [ProtoMember(6)] public string? Screenshot { get; set; }

    [ProtoMember(7)] public byte[]? ClientData { get; set; }
    [ProtoMember(8)] public bool Hidden { get; set; }
    [ProtoMember(9)] public int FinalRating { get; set; }
    [ProtoMember(10)] public int UserLevel { get; set; }
}
