/*
 * Loads one scene by name, adds the steps of the derived class and opens the DevelopmentUI state
 * last. CreateLoadingSteps is sealed, so a derived class extends the load through CreateSceneSteps
 * alone. The base class then runs the steps and reports the result.
 */
using Korvex.Library.Component.TaskDependency;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Data;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.AreaSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Base of the areas that open a single scene for developers, below the development screen.</summary>
public abstract class DevelopmentSceneContext(
    ILogger logger, string sceneName, RuntimeDataCache runtimeDataCache, ServiceLocator serviceLocator, IReadOnlyList<GameArea> contextHistory)
    : VantorGameAreaContext<SimpleSceneDataModel, SimpleSceneObjectDependencies>(logger, runtimeDataCache, serviceLocator, contextHistory)
{
    /// <summary>
    /// With this scope, FinishContextLoading also shows the loading notices for developer scenes.
    /// </summary>
    protected override ServiceScope ServiceScope => VantorServiceScope.Core;

    protected override CreateAreaModelStep<SimpleSceneDataModel> CreateAreaModelStep =>
        new CreateSimpleSceneModelStep(RuntimeDataCache, RegisterDispose, Logger, CompleteTask, GenericErrorCallback);

    protected sealed override IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps)
    {
        // An array, so that CreateSceneSteps runs once and the IDs below come from the very steps
        // that are returned.
        LoadingStep[] steps =
        [
            new LoadUiGameAreaStep(UiGameAreas.Development, LoadingStepParams),
            new LoadSceneStep(sceneName, LoadingStepParams),
            .. CreateSceneSteps(),
        ];
        // The screen waits for all other steps. In SimpleSceneContext that makes nine IDs: two
        // from here, five scene steps and two base steps.
        return
        [
            .. steps,
            new SwitchToUiStateStep<DevelopmentUI>(
                new DevelopmentUIPopulationParams(), Logger, CompleteTask, GenericErrorCallback,
                [.. steps.Select(static step => step.TaskId), .. baseSteps]),
        ];
    }

    /// <summary>Additional steps that the scene needs before the screen opens.</summary>
    protected virtual IEnumerable<LoadingStep> CreateSceneSteps() => [];
}
