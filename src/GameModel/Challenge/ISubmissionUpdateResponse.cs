using Vantor.Common.Challenge.Model;

namespace Vantor.Common.Challenge;

/// <summary>An answer that carries one of the player's submissions as it now stands.</summary>
public interface ISubmissionUpdateResponse
{
    ChallengePersonalSubmissionDto? Submission { get; }
}
