/*
 * Puts together the loading steps that bring up the application-wide services, such as analytics,
 * shop, routing, tutorial and camera stack. The steps share the context's LoadingStepParams, and
 * two of them also take scene objects from ObjectDependencies, which must therefore be available
 * when the list is built. The alias LoadingStep keeps the library's Task apart from the threading
 * one.
 */
using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Library.Component.TaskDependency;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Startup.StartupSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>The game's application context.</summary>
public sealed class ApplicationContext(
    RuntimeDataCache runtimeDataCache,
    ServiceLocator serviceLocator,
    IReadOnlyList<GameArea> contextHistory,
    IReadOnlyList<IService> preInitializedServices)
    : ApplicationContextBase(runtimeDataCache, serviceLocator, contextHistory, preInitializedServices)
{
    /// <summary>
    /// The base class's steps follow the game's own and must stay in the list. A step that needs
    /// another names its id in its own constructor, as SetupRestServiceStep does with
    /// ApplicationSteps.Services.
    /// </summary>
    protected override IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps) =>
    [
        new FilteringDomainStep(LoadingStepParams),
        new TivaneStartupStep(LoadingStepParams, ObjectDependencies.StartupController),
        new AnalyticsStartupStep(LoadingStepParams),
        new MetricsStartupStep(LoadingStepParams),
        new SetupErrorsDomainStep(LoadingStepParams),
        new TextureCacheDomainStep(LoadingStepParams),
        new SetupRoutingDomainStep(LoadingStepParams),
        new ShopStartupStep(LoadingStepParams),
        new SetupLocalNotificationStep(LoadingStepParams),
        new SetupChallengeDomainStep(LoadingStepParams),
        new CustomerSupportStep(LoadingStepParams),
        new SetupMessageInboxDomainStep(LoadingStepParams),
        new SetupQualitySettingsDomainStep(LoadingStepParams),
        new SetupTutorialDomainStep(LoadingStepParams),
        new SetupCameraStackStartupStep(LoadingStepParams, ObjectDependencies.CameraStackComponents),
        .. base.CreateLoadingSteps(baseSteps),
    ];
}
