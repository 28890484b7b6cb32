/*
 * Loads the application-wide services before any area and decides who ends the start-up
 * afterwards. CreateLoadingSteps passes scene objects from ObjectDependencies and the shared
 * LoadingStepParams to the steps, and the base class runs them. Once they are done,
 * OnAllStepsCompleted either returns, leaving the start-up screen to the next area, or subscribes
 * to that area's notification and then calls OnStartupFinished. Dispose ends a wait that is still
 * open and clears the static container and reader cache.
 */
using Korvex.Library.Component.TaskDependency;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.Data;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.StartupSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>
/// Creates the application-wide services before the first area loads. These are the steps that the game and the scenario editor
/// have in common.
/// </summary>
public abstract class ApplicationContextBase : VantorGameAreaContext<ApplicationDataModel, ApplicationObjectDependencies>
{
    private const int NeverSleep = -1;

    /// <summary>
    /// Services that exist before any step runs; InitializeApplicationServicesStep receives them
    /// when the steps are created.
    /// </summary>
    private readonly IReadOnlyList<IService> _preInitializedServices;
    /// <summary>
    /// Ends the subscription to the first area's notification. Null whenever nothing is awaited:
    /// before the steps complete, after a plain start and once the first area has loaded.
    /// </summary>
    private Action? _stopWaitingForFirstArea;

    protected ApplicationContextBase(
        RuntimeDataCache runtimeDataCache,
        ServiceLocator serviceLocator,
        IReadOnlyList<GameArea> contextHistory,
        IReadOnlyList<IService> preInitializedServices)
        : base(LoggerProvider.Get<ApplicationContextBase>(), runtimeDataCache, serviceLocator, contextHistory)
    {
        _preInitializedServices = preInitializedServices;
        Machine.Device.SleepTimeout = NeverSleep;
    }

    protected override ServiceScope ServiceScope => VantorServiceScope.Application;

    protected override CreateAreaModelStep<ApplicationDataModel> CreateAreaModelStep =>
        new CreateApplicationModelStep(RuntimeDataCache, RegisterDispose, Logger, CompleteTask, GenericErrorCallback);

    public override void Dispose()
    {
        // If this context goes away before the first area has loaded, a later notification must
        // not reach OnFirstAreaLoaded.
        _stopWaitingForFirstArea?.Invoke();
        base.Dispose();
        // The container and the reader cache are static, so their contents would otherwise outlive
        // this context.
        QuendelContainer.ClearBindings();
        DataReaders.Cache.Dispose();
        GC.SuppressFinalize(this);
    }

    protected override IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps)
    {
        var warning = ObjectDependencies.SoftResetWarning;
        ObjectDependencies.InternetConnectivityListener.Initialize(warning);
        // Must be set before the steps are constructed below, because they take these params in
        // their constructors.
        LoadingStepParams.SoftResetWarning = warning;
        SoftResetWarning.TemporaryInstance = warning;

        // The resolver iterates in reverse, so this order decides which of several ready steps starts first.
        return
        [
            new LoadStartupLocaStep(LoadingStepParams),
            new InitializeApplicationServicesStep(LoadingStepParams, ObjectDependencies.DeveloperMode, _preInitializedServices),
            new AudioDomainStep(LoadingStepParams, ObjectDependencies.AudioManagerInitializer),
            new SetupQuendelStep(LoadingStepParams),
            new SetupUiSystemStep(LoadingStepParams, ObjectDependencies.UiCamera, ObjectDependencies.UiRoot),
            new CreateDataRelatedCachesStep(LoadingStepParams),
            new SetupLoggerStep(LoadingStepParams),
            new SetupCheatConsoleStep(LoadingStepParams),
            new SetupRestServiceStep(LoadingStepParams),
            new SetupUserDomainStep(LoadingStepParams),
            new SetupInventoryDomainStep(LoadingStepParams),
            new SetAllStructureToOwnedStep(LoadingStepParams),
            new SetupBalancingDomainStep(LoadingStepParams),
            new PreLoadBalancingConfigsStep(LoadingStepParams),
            new SetupNotificationHandlerStep(LoadingStepParams),
            new LoginStartupStep(LoadingStepParams),
            new SetupEditorServiceLocatorStep(LoadingStepParams),
            new TagsDomainStep(LoadingStepParams),
            new UserSettingsDomainStep(LoadingStepParams),
            new LoadingProgressStep(LoadingStepParams),
            new AssetManagementDomainStep(LoadingStepParams),
        ];
    }

    /// <summary>
    /// The base call must come before the subscription, because it starts FinishContextLoading,
    /// which publishes this context's own notification. An override of LoadUIState that really
    /// waits would delay that notification past the subscription, and it would be taken for the
    /// first area's. Example: with a Challenge set, the method subscribes; with neither override
    /// outside the scenario editor, it returns.
    /// </summary>
    protected override void OnAllStepsCompleted()
    {
        base.OnAllStepsCompleted();
        EngineObject.Destroy(ObjectDependencies.InternetConnectivityListener.Owner);

        // The fork leads to areas that hide the start-up screen themselves.
        if (StartSettings.Area is null && StartSettings.Challenge is null && !Environment.IsScenarioEditor) return;

        // This context has already published its notification, so the next one comes from the first visible area.
        NotificationBuses.Application
            .Subscribe<ContextFinishedLoadingNotification>(OnFirstAreaLoaded, ref _stopWaitingForFirstArea);
    }

    private void OnFirstAreaLoaded()
    {
        // Unsubscribes first, so that areas loaded later do not finish the start-up again.
        _stopWaitingForFirstArea?.Invoke();
        _stopWaitingForFirstArea = null;
        ObjectDependencies.StartupController.OnStartupFinished();
    }
}
