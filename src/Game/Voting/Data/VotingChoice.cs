namespace Korvex.Vantor.Meta.Voting.Data;

/// <summary>Which of two designs the player prefers.</summary>
public enum VotingChoice
{
    /// <summary>Not voted yet.</summary>
    None = 0,

    Left = 1,
    Equal = 2,
    Right = 3,
}
