using Korvex.Vantor.System.Persistence.Model;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Voting.Data;

/// <summary>The challenge and the pairs that the player is voting on, and the choices so far.</summary>
public sealed class VotingTransientModel : ISimpleTransientModel
{
    public VotingState VotingState { get; set; }

    public bool VotingAnimationPlaying { get; set; }

    public ScheduleEventId? CurrentScheduleEventId { get; set; }

    public ResourceRef<ChallengeResource>? CurrentChallengeResourceRef { get; set; }

    /// <summary>Outlives the session.</summary>
    public ResourceRef<ChallengeResource>? LastVotedChallengeResourceRef { get; set; }

    public List<VotingChoiceData> Choices { get; set; } = [];

    public int CurrentChoiceIndex { get; set; }

    public void Initialize()
    {
    }
}
