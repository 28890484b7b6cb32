/*
 * Chooses the area that follows start-up, without loading content of its own. After the common
 * steps, OnAllStepsCompleted reads the practice flag: if it is set, the tutorial challenge becomes
 * current and Core follows, otherwise Meta. A routine then requests that area through
 * IGameAreaService one frame later.
 */
using System.Collections;
using Korvex.Library.Component.TaskDependency;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.AreaSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>The first area. It shows nothing and sends the player to the practice challenge or to the main menu.</summary>
public sealed class TutorialForkContext(RuntimeDataCache runtimeDataCache, ServiceLocator serviceLocator, IReadOnlyList<GameArea> contextHistory)
    : VantorGameAreaContext<SimpleSceneDataModel, TutorialForkObjectDependencies>(
        LoggerProvider.Get<TutorialForkContext>(), runtimeDataCache, serviceLocator, contextHistory)
{
    /// <summary>
    /// Field initializers run before the base constructor, so the application context must have
    /// bound these services and readers before this object is created.
    /// </summary>
    private readonly IGameAreaService _gameAreaService = serviceLocator.Require<IGameAreaService>();
    private readonly IChallengesService _challengeService = serviceLocator.Require<IChallengesService>();
    private readonly ITutorialDataReader _tutorialDataReader = DataReaders.Cache.Require<ITutorialDataReader>();

    protected override ServiceScope ServiceScope => VantorServiceScope.TutorialFork;

    protected override CreateAreaModelStep<SimpleSceneDataModel> CreateAreaModelStep =>
        new CreateSimpleSceneModelStep(RuntimeDataCache, RegisterDispose, Logger, CompleteTask, GenericErrorCallback);

    protected override IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps) => [];

    // Without the base call: the player never sees this area, so it has no screen, metric or notification.
    protected override void OnAllStepsCompleted()
    {
        // Set by hand because the base method is skipped. From here on, ShowSoftResetWarning
        // ignores late step errors.
        IsExecutionCompleted = true;
        var isPractice = _tutorialDataReader.IsFlagSet(TutorialBoolFlags.PracticeChallenge);
        if (isPractice) _challengeService.SetCurrentChallenge(new ChallengeData { ResourceRef = BalancingConstants.TutorialChallengeBalancingRef });
        QuendelContainer.Get<IRoutineRunner>().StartRoutine(LoadNextFrame(isPractice ? GameArea.Core : GameArea.Meta));
    }

    /// <summary>
    /// Waits a frame, so that the next load is not requested from inside this context's own
    /// completion call. The routine belongs to a shared runner and may outlast this context, hence
    /// the check of IsStopped after the wait.
    /// </summary>
    private IEnumerator LoadNextFrame(GameArea area)
    {
        yield return null;
        if (!IsStopped) TaskRunner.Start(_gameAreaService.LoadContext(area, ""));
    }
}
