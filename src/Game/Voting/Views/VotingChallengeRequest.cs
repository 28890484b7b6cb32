using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.Meta.Voting.Services;

namespace Korvex.Vantor.Meta.Voting.Controllers;

/// <summary>Requests a challenge for the voting tab or the session screen, and repeats a failed request until it is disposed.</summary>
internal sealed class VotingChallengeRequest(
    IVotingService votingService, VotingDataReader reader, IRoutineRunner routineRunner, Action<Exception>? onFailed = null)
{
    private const float RetrySeconds = 10;

    private RoutineHandle? _retry;
    private bool _isDisposed;

    public void Start() => TaskRunner.Start(votingService.RequestChallengeToVoteOn(), onException: exception =>
    {
        if (_isDisposed) return;
        onFailed?.Invoke(exception);
        _retry = routineRunner.Invoke(Retry, RetrySeconds);
    });

    public void Dispose()
    {
        _isDisposed = true;
        if (_retry is not null) routineRunner.StopRoutine(_retry);
    }

    /// <summary>Meanwhile the player may have selected a run.</summary>
    private void Retry()
    {
        if (reader.GetVotingState() == VotingState.ChallengeRequestError) Start();
    }
}
