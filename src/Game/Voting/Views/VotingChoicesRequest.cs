/*
 * Runs the service's request for designs as a task and turns a failure into a toast whose text
 * depends on the type of the exception. A caller can pass a follow-up for success.
 */
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Voting.Services;
using Nimbral.ClientAPI;

namespace Korvex.Vantor.Meta.Voting.Controllers;

/// <summary>Requests a session's designs for the voting tab or the session screen, and reports a failure with a toast.</summary>
internal sealed class VotingChoicesRequest(IVotingService votingService, IErrorsService errorsService, LocaDataReader loca)
{
    private static readonly ILogger _logger = LoggerProvider.Get<VotingChoicesRequest>();

    public void Start(Action? onSuccess = null) => TaskRunner.Start(votingService.RequestVotingChoicesAsync(), onSuccess, OnFailed);

    /// <summary>
    /// Also used by the session screen, when the challenge it waits for cannot be fetched.
    /// </summary>
    public void ShowOfflineToast() => errorsService.ShowToast(loca.Tr("Voting_Offline", "Could not get voting data. Are you connected to the internet?"));

    private void OnFailed(Exception exception)
    {
        _logger.Error(exception, "Failed to receive voting choices");
        // Only an Error is put down to the connection; other exceptions get the general text.
        if (exception is Error) ShowOfflineToast();
        else errorsService.ShowToast(loca.Tr("Voting_ChoicesFailed", "Could not build up voting choices."));
    }
}
