using Korvex.Vantor.Core.Submissions.Data;
using Korvex.Vantor.Global.Challenge.Data;

namespace Korvex.Vantor.Core.Submissions.Services;

/// <summary>Enters the player's design in a challenge.</summary>
public interface ISubmissionService : IService
{
    /// <summary>
    /// Buys the structures that are not owned yet, uploads the design and deletes its save. When the task fails, the save is
    /// kept and the submission state is left to the caller. The practice challenge sends nothing.
    /// </summary>
    Task SubmitChallenge(ChallengeData challenge, byte[] screenshotByteArray);

    void SetSubmissionState(SubmissionState state);
}
