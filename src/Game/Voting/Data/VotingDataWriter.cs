/*
 * Writes single fields of the session model it is given, without checking the session's state or
 * raising a notification. The order of the writes and their validity are therefore up to the
 * caller.
 */
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Voting.Data;

/// <summary>Updates the voting session. The service publishes the notifications.</summary>
public sealed class VotingDataWriter(VotingTransientModel model) : IDataWriter
{
    public void SetVotingState(VotingState state) => model.VotingState = state;

    public void SetVotingAnimationPlaying(bool isPlaying) => model.VotingAnimationPlaying = isPlaying;

    public void SetCurrentScheduleEventId(ScheduleEventId? eventId) => model.CurrentScheduleEventId = eventId;

    public void SetCurrentChallengeResourceRef(ResourceRef<ChallengeResource>? challenge) => model.CurrentChallengeResourceRef = challenge;

    public void SetLastVotedChallengeResourceRef(ResourceRef<ChallengeResource>? challenge) => model.LastVotedChallengeResourceRef = challenge;

    /// <summary>
    /// Leaves the current index as it is, so a new list needs SetCurrentChoiceIndex as well.
    /// </summary>
    public void SetVotingChoices(List<VotingChoiceData> choices) => model.Choices = choices;

    /// <summary>
    /// Changes the pair in place; an index outside the list throws.
    /// </summary>
    public void SetChoice(int index, VotingChoice choice) => model.Choices[index].VotingChoice = choice;

    public void SetCurrentChoiceIndex(int index) => model.CurrentChoiceIndex = index;
}
