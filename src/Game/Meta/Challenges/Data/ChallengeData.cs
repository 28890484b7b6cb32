using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Global.Challenge.Data;

/// <summary>One scheduled challenge. All who show it share the object, whose phase changes in place.</summary>
public sealed class ChallengeData
{
    public ResourceRef<ChallengeResource> ResourceRef { get; set; }

    /// <summary>-1 for a challenge of the makers.</summary>
    public ScheduleEventId ScheduleEventId { get; set; }

    public ChallengePhase ChallengePhase { get; set; }

    public DateTime SubmissionTimeUtc { get; set; }

    public DateTime VotingTimeUtc { get; set; }

    public DateTime EndVotingTimeUtc { get; set; }
}
