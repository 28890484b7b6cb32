namespace Korvex.Vantor.Meta.Voting.Data;

/// <summary>
/// How far a voting session has come. Each call of <see cref="Services.IVotingService"/> is allowed in some of these states only.
/// </summary>
public enum VotingState
{
    None = 0,
    ChallengeRequested = 1,
    ChallengeRequestError = 2,
    ChallengeReceived = 3,
    ChoicesRequested = 4,
    ChoicesRequestError = 5,
    ChoicesReceived = 6,
    ChoiceDataLoading = 7,
    ChoiceDataLoadedWaitingForChoice = 8,
    VotingComplete = 9,
    VotesSubmitting = 10,
    VotesSubmitted = 11,
    VotesSubmissionError = 12,
}
