namespace Vantor.Common.Challenge;

/// <summary>Submission rules that the backend enforces and the game displays.</summary>
public static class SubmissionRules
{
    /// <summary>Lets a player who started shortly before the deadline still submit, at most until the voting ends.</summary>
    public static readonly TimeSpan GracePeriod = TimeSpan.FromMinutes(30);
}
