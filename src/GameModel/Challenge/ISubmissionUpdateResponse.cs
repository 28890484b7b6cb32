using Vantor.Common.Challenge.Model;

namespace Vantor.Common.Challenge;

/// <summary>A response that carries one of the player's submissions in its current state.</summary>
public interface ISubmissionUpdateResponse
{
    ChallengePersonalSubmissionDto? Submission { get; }
}
