using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;

namespace Korvex.Vantor.Data;

/// <summary>
/// Saves the open design before the player leaves the challenge, closes the window or restarts the game. If that fails the player
/// decides whether to stay.
/// </summary>
/// <param name="saves">Saves the design.</param>
/// <param name="ask">Asks the player after a failure.</param>
public sealed class DesignGuard(ChallengeSaveGameService saves, Func<Exception, Task<SaveFailedAnswer>> ask) : IService
{
    private Task<bool>? _leaving;

    /// <summary>Guards the window and the soft reset, too, until the returned action is called.</summary>
    public Action Watch(IBootstrapRunner? runner)
    {
        App.CanClose = CanClose;
        runner?.CanReset = CanLeave;
        return () =>
        {
            App.CanClose = null;
            runner?.CanReset = null;
        };
    }

    /// <summary>False when the player stays. While a question is open, its answer counts for every way out.</summary>
    public Task<bool> CanLeave()
    {
        if (_leaving is not { IsCompleted: false }) _leaving = SaveOrAsk();
        return _leaving;
    }

    private async Task<bool> SaveOrAsk()
    {
        while (true)
        {
            try
            {
                saves.PersistUnfinishedDesign();
                return true;
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
                if (await ask(exception) is var answer and not SaveFailedAnswer.TryAgain) return answer == SaveFailedAnswer.LeaveWithoutSaving;
            }
        }
    }

    private bool CanClose()
    {
        var leaving = CanLeave();
        if (leaving.IsCompletedSuccessfully) return leaving.Result;
        TaskRunner.Start(leaving, static canLeave =>
        {
            if (canLeave) App.RequestQuit();
        });
        return false;
    }
}
