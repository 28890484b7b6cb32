using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Global.Challenge.Data;

/// <summary>One scheduled challenge. The instance is shared, and its phase is updated in place.</summary>
public sealed class ChallengeData
{
    public ResourceRef<ChallengeResource> ResourceRef { get; set; }

    /// <summary>-1 for a debug challenge.</summary>
    public ScheduleEventId ScheduleEventId { get; set; }

    public ChallengePhase ChallengePhase { get; set; }

    public DateTime SubmissionTimeUtc { get; set; }

    public DateTime VotingTimeUtc { get; set; }

    public DateTime EndVotingTimeUtc { get; set; }
}
