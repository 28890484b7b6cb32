namespace Korvex.Vantor.Meta.Voting.Data;

/// <summary>Two designs side by side, and the player's choice.</summary>
public sealed class VotingChoiceData
{
    public VotingChoice VotingChoice { get; set; }

    public VotingSubmissionData? LeftSubmissionData { get; set; }

    public VotingSubmissionData? RightSubmissionData { get; set; }
}
