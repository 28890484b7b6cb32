namespace Korvex.Vantor.Meta.Voting.Data;

/// <summary>The state of a voting session.</summary>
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
