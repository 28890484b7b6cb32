using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Voting.Data;

/// <summary>Tells the voting screens and the tutorial how far the session has come.</summary>
public sealed class VotingDataReader(VotingTransientModel model) : IDataReader
{
    public VotingState GetVotingState() => model.VotingState;

    public bool IsVotingAnimationPlaying() => model.VotingAnimationPlaying;

    public ScheduleEventId? GetCurrentScheduleEventId() => model.CurrentScheduleEventId;

    public ResourceRef<ChallengeResource>? GetCurrentChallengeResourceRef() => model.CurrentChallengeResourceRef;

    public ResourceRef<ChallengeResource>? GetLastVotedChallengeResourceRef() => model.LastVotedChallengeResourceRef;

    public List<VotingChoiceData> GetChoices() => model.Choices;

    public int GetCurrentChoiceIndex() => model.CurrentChoiceIndex;

    /// <summary>Null before the pairs are built and after the last one.</summary>
    public VotingChoiceData? GetCurrentChoice() => model.Choices.ElementAtOrDefault(model.CurrentChoiceIndex);

    /// <summary>The number of pairs that were built, which is 0 when designs are lacking.</summary>
    public int GetNeededChoiceCount() => model.Choices.Count;
}
