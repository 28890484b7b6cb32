using Korvex.Library.Component.TaskDependency;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.RoutingData.Data;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Metrics;
using Korvex.Vantor.System.Metrics.Services;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.AreaSteps;
using Korvex.Vantor.System.Startup.StartupSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;
using Task = global::System.Threading.Tasks.Task;

namespace Korvex.Vantor.Meta;

/// <summary>Loads the main menu and everything that is only needed there.</summary>
public sealed class MetaContext(RuntimeDataCache runtimeDataCache, ServiceLocator serviceLocator, IReadOnlyList<GameArea> contextHistory)
    : VantorGameAreaContext<MetaDataModel, MetaObjectDependencies>(
        LoggerProvider.Get<MetaContext>(), runtimeDataCache, serviceLocator, contextHistory)
{
    private readonly ITutorialService _tutorialService = serviceLocator.Require<ITutorialService>();
    private readonly IRoutingService _routingService = serviceLocator.Require<IRoutingService>();
    private readonly ITutorialDataReader _tutorialDataReader = DataReaders.Cache.Require<ITutorialDataReader>();

    protected override ServiceScope ServiceScope => VantorServiceScope.Meta;

    protected override CreateAreaModelStep<MetaDataModel> CreateAreaModelStep =>
        new CreateMetaModelStep(RuntimeDataCache, RegisterDispose, Logger, CompleteTask, GenericErrorCallback);

    protected override IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps) =>
    [
        new LoadUiGameAreaStep(UiGameAreas.Meta, LoadingStepParams),
        new SetupVotingDomainStep(LoadingStepParams),
        new SetupChallengeDataStep(LoadingStepParams),
        new SetupMessageInboxDataStep(LoadingStepParams),
        new ClaimLevelsStep(LoadingStepParams),
        new SetupCameraStackMetaStep(LoadingStepParams),
        new LeaderboardsDomainStep(LoadingStepParams),
        new EnableScreenDimmingStep(LoadingStepParams),
    ];

    // The menu works without the responses to these requests; its lists show their own failed states.
    protected override void ShowSoftResetWarning(TaskID failedStep, TaskExecutionError taskExecutionError)
    {
        if (failedStep != MetaSteps.RequestChallengesStep && failedStep != MetaSteps.RequestMessageInboxStep && failedStep != MetaSteps.ClaimLevels)
            base.ShowSoftResetWarning(failedStep, taskExecutionError);
    }

    protected override void SendContextSpecificMetrics(IMetricsService metrics)
    {
        if (ContextHistory is not [GameArea.TutorialFork, GameArea.Meta]) return;
        var seconds = ContextMetrics.SecondsSinceStartup;
        Logger.Debug("Sending startup duration without tutorial: {0}", seconds);
        ContextMetrics.SendStartupTime(metrics, MetricMeasurement.StartupTimeWithoutTutorial, seconds);
    }

    protected override async Task LoadUIState()
    {
        SoftResetWarning.TemporaryInstance = null;
        await _tutorialService.EnsureTutorialOverlayAsync();
        if (IsStopped) return;
        if (_tutorialDataReader.IsFlagSet(TutorialBoolFlags.GotoVoting))
            _routingService.SetAutoNavigation<MainMenuState>(MainMenuState.Substates.Voting_Tutorial);
        if (_tutorialDataReader.IsFlagSet(TutorialBoolFlags.GotoHome))
            _routingService.SetAutoNavigation<MainMenuState>(MainMenuState.Substates.Home_Tutorial);

        // Opening the tab at once avoids a glimpse of the home tab.
        var tab = DataReaders.Cache.Require<RoutingDataReader>().TryGetPendingAutoNavigation<MainMenuState>(out var target)
            ? target
            : MainMenuState.Substates.Home;
        var director = QuendelContainer.Get<IUiDirector>();
        await (director.TryGetCurrentActiveState(out _)
            ? director.SwitchActiveState<MainMenuState>(new MainMenuStatePopulationParams(), tab)
            : director.AddState<MainMenuState>(new MainMenuStatePopulationParams(), tab));
        if (IsStopped) return;

        _tutorialService.FireTutorialEvent(TutorialEvent.FinishedLoadingMeta);
        if (Find.First<StartupController>() is { } startup) startup.OnStartupFinished();
        else Logger.Error("Could not find StartupController in Root scene.");
    }
}
