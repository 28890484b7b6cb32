namespace Korvex.Vantor.Global.Challenge.Data;

/// <summary>The phases of a challenge, in reverse chronological order.</summary>
public enum ChallengePhase
{
    Archived = 0,
    FinishedNotVisible = 1,
    Finished = 2,
    Voting = 3,
    Submission = 4,
    Preview = 5,
    NotVisibleYet = 6,
}
