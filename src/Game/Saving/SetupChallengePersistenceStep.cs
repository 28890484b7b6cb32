/*
 * Creates the save service of the open design and connects it to the occasions on which it must
 * save. The area notification arms the service, which saves nothing before that; then the guard,
 * the runner's shutdown event and a timed routine all call the same instance. Each hook is paired
 * with a registered response that undoes it.
 */
using System.Collections;
using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;
using Korvex.Quendel.Core;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Sets up saving of the player's design: every minute, on leaving the area, on quit and on soft reset.</summary>
public sealed class SetupChallengePersistenceStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.SetupChallengePersistence, [ApplicationSteps.ServiceScope], initParams)
{
    private const float SecondsBetweenSaves = 60;
    private const float ToastSeconds = 10;

    protected override void RunLogicInternal()
    {
        // From here on the timed saves may replace the file that was sent. A note left in place
        // could later make SentDesigns.Settle delete that newer save.
        if (DataReaders.Cache.Find<ChallengesDataReader>()?.GetCurrentChallenge() is { } challenge) SentDesigns.Remove(challenge.ResourceRef);
        // Share this one instance: it holds the last settled design, and it notes the reset count
        // now, so that an account reset from here on stops PersistUnfinishedDesign from writing
        // the old design back.
        var saves = new ChallengeSaveGameService(InitParams.RuntimeDataCache);
        InitParams.ServiceLocator.Bind<IChallengeSaveGameService>(saves, Scope);
        Action? unsubscribe = null;
        NotificationBuses.Application.Subscribe<ContextFinishedLoadingNotification>(saves.OnAreaLoaded, ref unsubscribe);
        InitParams.RegisterResponse(() => unsubscribe?.Invoke());
        var guard = new DesignGuard(saves, SaveFailedPrompt.Ask);
        InitParams.ServiceLocator.Bind(guard, Scope);
        var runner = Find.First<IBootstrapRunner>();
        // Watch sets its hooks at once and accepts a missing runner; what gets registered is the
        // action that it returns.
        InitParams.RegisterResponse(guard.Watch(runner));
        if (runner is not null)
        {
            // A termination signal does not wait for the guard.
            runner.ShuttingDown += saves.PersistUnfinishedDesign;
            InitParams.RegisterResponse(() => runner.ShuttingDown -= saves.PersistUnfinishedDesign);
        }

        var routines = QuendelContainer.Get<IRoutineRunner>();
        var saving = routines.StartRoutine(SaveRegularly(saves, InitParams.ServiceLocator.Get<IErrorsService>()));
        InitParams.RegisterResponse(() => routines.StopRoutine(saving));
        OnSuccess();
    }

    /// <summary>
    /// Bounds what a crash or a logout loses. The player hears of the first failure in a row, because a logout asks nothing.
    /// </summary>
    private static IEnumerator SaveRegularly(ChallengeSaveGameService saves, IErrorsService? errors)
    {
        var hasFailed = false;
        while (true)
        {
            // The wait stands outside the try because C# forbids yield return in a try block with
            // a catch clause.
            yield return Wait.Seconds(SecondsBetweenSaves);
            try
            {
                saves.PersistUnfinishedDesign();
                hasFailed = false;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                EngineLog.Warning($"The design could not be saved: {exception.Message}");
                if (!hasFailed) errors?.ShowToast(SaveFailedPrompt.Title, SaveFailedPrompt.Explain(exception), showDuration: ToastSeconds);
                // A failed save leaves the design unsettled, so the next round tries again. For
                // fail, fail, success, fail the toast appears at the first and the fourth round.
                hasFailed = true;
            }
        }
    }
}
