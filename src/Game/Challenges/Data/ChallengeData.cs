using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge;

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

    /// <summary>When the backend stops accepting designs: at the end of its grace period, or of the voting if that comes first.</summary>
    public DateTime LastSubmissionTimeUtc
    {
        get
        {
            var endOfGrace = VotingTimeUtc + SubmissionRules.GracePeriod;
            return endOfGrace < EndVotingTimeUtc ? endOfGrace : EndVotingTimeUtc;
        }
    }
}
