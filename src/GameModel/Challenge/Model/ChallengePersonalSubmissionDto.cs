using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;
using ProtoBuf;
using Vantor.Common.Balancing.Model.Challenge;

namespace Vantor.Common.Challenge.Model;

/// <summary>One of the player's own submissions. Ratings are in hundredths of a star.</summary>
[ProtoContract]
public sealed class ChallengePersonalSubmissionDto
{
    [ProtoMember(1)] public ScheduleEventId EventId { get; set; }
    [ProtoMember(2)] public ResourceRef<ChallengeResource> ChallengeId { get; set; }

    /// <summary>URL of the screenshot.</summary>
    [ProtoMember(3)] public string? Screenshot { get; set; }

    [ProtoMember(4)] public byte[]? ClientData { get; set; }
    [ProtoMember(5)] public int FinalRating { get; set; }
    [ProtoMember(6)] public int UserRatingBefore { get; set; }
    [ProtoMember(8)] public SubmissionState SubmissionState { get; set; }
}
