/*
 * Takes the building area from loading to the moment the player can start. CreateLoadingSteps
 * supplies the steps that load the scene and create the services, and CreateAreaModelStep the one
 * that provides the design's data. LoadUIState waits for a first picture, opens the scenario
 * screen and the tutorial overlay, and takes a practice challenge straight to the build view. It
 * relies on services that the loading steps bind, such as the camera service from
 * CameraDomainStep.
 */
using Korvex.Library.Component.TaskDependency;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Quality.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Metrics;
using Korvex.Vantor.System.Metrics.Services;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.SceneManagement;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.SideEffectContainers;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.AreaSteps;
using Korvex.Vantor.System.Startup.ScenarioSteps;
using Korvex.Vantor.System.Startup.StartupSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;
using Task = global::System.Threading.Tasks.Task;

namespace Korvex.Vantor.Core;

/// <summary>The building area: loads a challenge's scenario, tools and screens.</summary>
public sealed class CoreContext(RuntimeDataCache runtimeDataCache, ServiceLocator serviceLocator, IReadOnlyList<GameArea> contextHistory)
    : VantorGameAreaContext<CoreDataModel, CoreObjectDependencies>(
        LoggerProvider.Get<CoreContext>(), runtimeDataCache, serviceLocator, contextHistory)
{
    private const float SecondsToSettle = 0.5f;

    /// <summary>A minimized window draws no picture.</summary>
    private const float MaxSecondsToDraw = 5;

    private const int SystemSleepTimeout = -2;

    /// <summary>
    /// One container shared by two loading steps: SetupSideEffectsContainerStep and
    /// PlacementDomainStep receive the same instance.
    /// </summary>
    private readonly SideEffectsContainer _sideEffects = new();

    protected override ServiceScope ServiceScope => VantorServiceScope.Core;

    /// <summary>
    /// The step reports its outcome through the two callbacks, and gets RegisterDispose so that its
    /// cleanup can be tied to this area.
    /// </summary>
    protected override CreateAreaModelStep<CoreDataModel> CreateAreaModelStep =>
        new CreateGameCoreModelStep(RuntimeDataCache, RegisterDispose, Logger, CompleteTask, GenericErrorCallback);

    /// <summary>
    /// The position in this list does not express what a step depends on; steps name their
    /// prerequisites by id. CoreInputDomainStep, for example, stands before the view reference and
    /// build tool steps but names both as prerequisites. A new step therefore has to declare what
    /// it needs, wherever it is put.
    /// </summary>
    protected override IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps) =>
    [
        new LoadUiGameAreaStep(UiGameAreas.Scenario, LoadingStepParams),
        new WaitForAssetLoadingStep(LoadingStepParams),
        new LoadSceneStep(nameof(VantorScenes.Scenario), LoadingStepParams),
        new SetupSideEffectsContainerStep(_sideEffects, LoadingStepParams, waitsForUi: true),
        new AreaBoundsDomainStep(LoadingStepParams),
        new BuildableAreaCreationStep(LoadingStepParams),
        new EnvironmentSetupStep(LoadingStepParams),
        new AreaFlagsDomainStep(LoadingStepParams),
        new PlacementDomainStep(_sideEffects, LoadingStepParams),
        new CreateMapTerrainDomainStep(LoadingStepParams),
        new SpawnScenarioAssetsStep(LoadingStepParams),
        new RoadDomainStep(LoadingStepParams),
        new ChallengeRequirementDomainStep(LoadingStepParams),
        new StructureDomainStep(LoadingStepParams),
        new NatureBrushDomainStep(LoadingStepParams),
        new StructureBrushDomainStep(LoadingStepParams),
        new ScenarioSubmissionDomainStep(LoadingStepParams),
        new CameraDomainStep(LoadingStepParams),
        new CoreInputDomainStep(LoadingStepParams),
        new ViewReferencesDomainStep(LoadingStepParams),
        new SetupBuildToolsDomainStep(LoadingStepParams),
        new BulldozingDomainStep(LoadingStepParams),
        new PlacementSourceStartupStep(LoadingStepParams),
        new SetupCameraStackCoreStep(LoadingStepParams),
        new SetupChallengePersistenceStep(LoadingStepParams),
    ];

    protected override async Task LoadUIState()
    {
        await SecondsToSettle;
        // Counted from the end of the pause, so if no picture comes the two waits together take
        // about 0.5 + 5 = 5.5 seconds.
        var deadline = Time.ExactSeconds + MaxSecondsToDraw;
        await new Func<bool>(() => Camera.HasFirstPicture || Time.ExactSeconds > deadline);
        // The area can be stopped during the waits; nothing below may then open screens or change
        // device settings for it.
        if (IsStopped) return;
        Machine.Device.SleepTimeout = SystemSleepTimeout;

        // A scenario opens on its diorama without a change of view, which is what normally selects the quality.
        ServiceLocator.Get<IQualitySettingsService>()?.SetHighestQualityLevel();
        var director = QuendelContainer.Get<IUiDirector>();
        // With a state already active, the scenario state replaces all states; otherwise it is
        // added. This has to be complete before the view mode is set below, since the camera
        // service changes the substate only if a ScenarioState exists.
        await (director.TryGetCurrentActiveState(out _)
            ? director.SwitchAllStates<ScenarioState>(new ScenarioStatePopulationParams())
            : director.AddState<ScenarioState>(new ScenarioStatePopulationParams()));

        var tutorial = ServiceLocator.Require<ITutorialService>();
        await tutorial.EnsureTutorialOverlayAsync();
        // Checked again, because the area can also be stopped while the screen and the overlay are
        // being opened.
        if (IsStopped) return;
        if (DataReaders.Cache.Require<ITutorialDataReader>().IsFlagSet(TutorialBoolFlags.PracticeChallenge))
        {
            // Now that the screen exists, this call also switches the substate and replaces the
            // highest quality level set above with the one for the device.
            ServiceLocator.Require<ICameraService>().SetViewMode(CameraViewMode.Build, isChangeSmooth: false);
            Find.First<StartupController>()?.OnStartupFinished();
        }

        tutorial.FireTutorialEvent(TutorialEvent.FinishedLoadingCore);
        // Probing is optional. The early return skips nothing else as long as this stays last, and
        // the stop is registered only once tracking has started.
        if (ServiceLocator.Get<IMetricsProbeService>() is not { } probes) return;
        probes.StartTracking();
        RegisterDispose(probes.StopTracking);
    }

    /// <summary>
    /// Sends the startup time only when the practice flag is set; for an ordinary challenge it
    /// returns without sending.
    /// </summary>
    protected override void SendContextSpecificMetrics(IMetricsService metrics)
    {
        if (!DataReaders.Cache.Require<ITutorialDataReader>().IsFlagSet(TutorialBoolFlags.PracticeChallenge)) return;
        var seconds = ContextMetrics.SecondsSinceStartup;
        Logger.Debug("Sending startup duration with tutorial: {0}", seconds);
        ContextMetrics.SendStartupTime(metrics, MetricMeasurement.StartupTimeWithTutorial, seconds);
    }
}
