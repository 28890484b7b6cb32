/*
 * Puts together what the editor needs at application level: a data model of its own and a list of
 * loading steps added to those of the base class. The steps run by the dependencies they declare.
 * The screen step, for instance, names the setup data, UI system and filtering steps as its
 * prerequisites.
 */
using Korvex.Library.Component.TaskDependency;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.StartupSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.ScenarioEditor.Startup;

/// <summary>The application context of the scenario editor: the game's base services without anything online.</summary>
public sealed class ScenarioEditorApplicationContext(
    RuntimeDataCache runtimeDataCache,
    ServiceLocator serviceLocator,
    IReadOnlyList<GameArea> contextHistory,
    IReadOnlyList<IService> preInitializedServices)
    : ApplicationContextBase(runtimeDataCache, serviceLocator, contextHistory, preInitializedServices)
{
    /// <summary>
    /// Each read creates a new step, which reports its result through the callbacks passed here.
    /// </summary>
    protected override CreateAreaModelStep<ApplicationDataModel> CreateAreaModelStep =>
        new ScenarioEditorCreateApplicationModelStep(RuntimeDataCache, RegisterDispose, Logger, CompleteTask, GenericErrorCallback);

    /// <summary>
    /// NullChallengeDomainStep does no work but succeeds under the ID of the challenge step, so
    /// steps that depend on that ID can still run. Removing it would leave them without their
    /// prerequisite.
    /// </summary>
    protected override IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps) =>
    [
        .. base.CreateLoadingSteps(baseSteps),
        new ScenarioEditorFilteringDomainStep(LoadingStepParams),
        new SetupScenarioEditorDataStep(LoadingStepParams),
        new NullTivaneStartupStep(LoadingStepParams),
        new NullTutorialDomainStep(LoadingStepParams),
        new NullChallengeDomainStep(LoadingStepParams),
        new ScenarioEditorScreenStep(LoadingStepParams, ObjectDependencies.UiRoot),
    ];
}

/// <summary>Creates the application data model with the editor's filter in place of the game's.</summary>
public sealed class ScenarioEditorCreateApplicationModelStep(
    RuntimeDataCache runtimeDataCache,
    Action<Action> registerDispose,
    ILogger logger,
    LoadingStep.SuccessCallback? onSuccess,
    LoadingStep.ErrorCallback? onError)
    : CreateAreaModelStep<ApplicationDataModel>(runtimeDataCache, registerDispose, logger, onSuccess, onError)
{
    /// <summary>
    /// The models start out empty and are added to the cache together, as one object.
    /// </summary>
    protected override void LoadModel(RuntimeDataCache runtimeDataCache) => runtimeDataCache.Add(new ApplicationDataModel
    {
        ScenarioEditorFilteringModel = new(),
        ChallengesModel = new(),
        TagsModel = new(),
        ErrorsModel = new(),
    });
}
