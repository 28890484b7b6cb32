namespace Korvex.Vantor.Global.Challenge.Data;

/// <summary>The life of a challenge, last stage first.</summary>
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
