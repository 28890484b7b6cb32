/*
 * Describes how a test area is loaded: which model step it uses, which scope its services live in
 * and which steps build it. The scene named in the constructor is loaded along with the
 * development interface, bounds, camera and input, and a last step switches to the DevelopmentUI
 * state once the others are complete.
 */
using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Component.TaskDependency;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Data;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.SideEffectContainers;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.AreaSteps;
using Korvex.Vantor.System.Startup.ScenarioSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Opens a developers' test scene, in which the camera can be moved.</summary>
public sealed class SimpleSceneContext(
    string sceneName, RuntimeDataCache runtimeDataCache, ServiceLocator serviceLocator, IReadOnlyList<GameArea> contextHistory)
    : VantorGameAreaContext<SimpleSceneDataModel, SimpleSceneObjectDependencies>(
        LoggerProvider.Get<SimpleSceneContext>(), runtimeDataCache, serviceLocator, contextHistory)
{
    protected override ServiceScope ServiceScope => VantorServiceScope.Core;

    /// <summary>
    /// Each read creates a new step, so the result should be read once and kept.
    /// </summary>
    protected override CreateAreaModelStep<SimpleSceneDataModel> CreateAreaModelStep =>
        new CreateSimpleSceneModelStep(RuntimeDataCache, RegisterDispose, Logger, CompleteTask, GenericErrorCallback);

    protected override IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps)
    {
        // Held in an array because the steps are used twice below, as instances and for their ids;
        // a lazy sequence would create them twice.
        LoadingStep[] steps =
        [
            new LoadUiGameAreaStep(UiGameAreas.Development, LoadingStepParams),
            new LoadSceneStep(sceneName, LoadingStepParams),
            new AreaBoundsDomainStep(LoadingStepParams),
            new SetupSideEffectsContainerStep(new SideEffectsContainer(), LoadingStepParams),
            new ViewReferencesDomainStep(LoadingStepParams),
            new CameraDomainStep(LoadingStepParams),
            new SimpleInputDomainStep(LoadingStepParams),
        ];
        // The switch depends on the ids of all steps above and on baseSteps, so a step added to
        // the array is waited for without further changes.
        return
        [
            .. steps,
            new SwitchToUiStateStep<DevelopmentUI>(
                new DevelopmentUIPopulationParams(), Logger, CompleteTask, GenericErrorCallback,
                [.. steps.Select(static step => step.TaskId), .. baseSteps]),
        ];
    }
}
