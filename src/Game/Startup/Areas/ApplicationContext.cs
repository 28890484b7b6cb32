using Korvex.Library.Component.TaskDependency;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Startup.StartupSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Starts the game: lists the steps that build what every area needs, from the login to the tutorial.</summary>
public sealed class ApplicationContext(
    RuntimeDataCache runtimeDataCache,
    ServiceLocator serviceLocator,
    IReadOnlyList<GameArea> contextHistory,
    IReadOnlyList<IService> preInitializedServices)
    : ApplicationContextBase(runtimeDataCache, serviceLocator, contextHistory, preInitializedServices)
{
    protected override IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps) =>
    [
        new MetricsStartupStep(LoadingStepParams),
        new FilteringDomainStep(LoadingStepParams),
        new SetupChallengeDomainStep(LoadingStepParams),
        new SetupMessageInboxDomainStep(LoadingStepParams),
        new TivaneStartupStep(LoadingStepParams, ObjectDependencies.StartupController),
        new AnalyticsStartupStep(LoadingStepParams),
        new SetupErrorsDomainStep(LoadingStepParams),
        new SetupRoutingDomainStep(LoadingStepParams),
        new TextureCacheDomainStep(LoadingStepParams),
        new SetupLocalNotificationStep(LoadingStepParams),
        new ShopStartupStep(LoadingStepParams),
        new CustomerSupportStep(LoadingStepParams),
        new SetupTutorialDomainStep(LoadingStepParams),
        new SetupQualitySettingsDomainStep(LoadingStepParams),
        new SetupCameraStackStartupStep(LoadingStepParams, ObjectDependencies.CameraStackComponents),
        .. base.CreateLoadingSteps(baseSteps),
    ];
}
