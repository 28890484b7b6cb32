using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Meta.Voting.Data;

namespace Korvex.Vantor.Meta.Voting.Services;

/// <summary>Runs voting sessions. A call in the wrong <see cref="VotingState"/> is logged and ignored.</summary>
public interface IVotingService : IService
{
    /// <summary>Discards the current session and asks the backend for the challenge of the next one.</summary>
    Task RequestChallengeToVoteOn();

    /// <summary>Makes the next session vote on this run. A session that has begun on it continues.</summary>
    void SelectRunToVoteOn(ChallengeData run);

    /// <summary>Publishes a notification that the player has opened a session.</summary>
    void StartVoting();

    /// <summary>Fetches the designs and loads them pair by pair. Fails when the challenge request has failed.</summary>
    Task RequestVotingChoicesAsync();

    void SetVotingAnimationPlaying(bool isPlaying);

    /// <summary>Records the choice for the current pair.</summary>
    void Vote(VotingChoice choice);

    /// <summary>Advances by one pair; after the last one the session is complete.</summary>
    void AdvanceToNextChoice();

    /// <summary>Sends the votes and adds the reward to the inventory. Allowed from the last pair on.</summary>
    Task SendVoting();
}
