/*
 * Sets up the loading of the scenario editor area by supplying its model step and the steps that
 * load the scene and build the domains in it. The steps do not call one another here. A step such
 * as ScenarioEditorCreateMapTerrainDomainStep passes its own task id and the ids it depends on to
 * its base class. A new step therefore needs an entry in the list and the right ids in its own
 * constructor.
 */
using Korvex.Library.Component.TaskDependency;
using Korvex.Vantor.Core;
using Korvex.Vantor.Data;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.SceneManagement;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.SideEffectContainers;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.AreaSteps;
using Korvex.Vantor.System.Startup.ScenarioSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.ScenarioEditor.Startup;

/// <summary>The area in which a maker edits a whole map with the game's building tools. It is reloaded for each challenge.</summary>
public sealed class ScenarioEditorContext(RuntimeDataCache runtimeDataCache, ServiceLocator serviceLocator, IReadOnlyList<GameArea> contextHistory)
    : VantorGameAreaContext<CoreDataModel, CoreObjectDependencies>(
        LoggerProvider.Get<ScenarioEditorContext>(), runtimeDataCache, serviceLocator, contextHistory)
{
    /// <summary>
    /// SetupSideEffectsContainerStep and PlacementDomainStep must get this same instance, or
    /// placement would work with a container that the setup step never received.
    /// </summary>
    private readonly SideEffectsContainer _sideEffects = new();

    // The building tools look for their services and their bus in this scope.
    protected override ServiceScope ServiceScope => VantorServiceScope.Core;

    /// <summary>
    /// Each read builds a new step, which gets the context's dispose registration and its
    /// completion and error callbacks.
    /// </summary>
    protected override CreateAreaModelStep<CoreDataModel> CreateAreaModelStep =>
        new CreateScenarioEditorModelStep(RuntimeDataCache, RegisterDispose, Logger, CompleteTask, GenericErrorCallback);

    /// <summary>
    /// Each call creates new step objects, while _sideEffects stays the same for the life of this
    /// context.
    /// </summary>
    protected override IEnumerable<LoadingStep> CreateLoadingSteps(IReadOnlyList<TaskID> baseSteps) =>
    [
        new LoadSceneStep(nameof(VantorScenes.Scenario), LoadingStepParams),
        new WaitForAssetLoadingStep(LoadingStepParams),
        new SetupSideEffectsContainerStep(_sideEffects, LoadingStepParams),
        new ScenarioEditorAreaBoundsDomainStep(LoadingStepParams),
        new ScenarioEditorBuildableAreaCreationStep(LoadingStepParams),
        new ScenarioEditorAreaFlagsDomainStep(LoadingStepParams),
        new PlacementDomainStep(_sideEffects, LoadingStepParams),
        new ScenarioEditorCreateMapTerrainDomainStep(LoadingStepParams),
        new ScenarioEditorEnvironmentSetupStep(LoadingStepParams),
        new ScenarioEditorPreloadPropConfigsStep(LoadingStepParams),
        new RoadDomainStep(LoadingStepParams),
        new StructureDomainStep(LoadingStepParams),
        new NatureBrushDomainStep(LoadingStepParams),
        new StructureBrushDomainStep(LoadingStepParams),
        new ScenarioEditorCameraDomainStep(LoadingStepParams),
        new ScenarioEditorInputDomainStep(LoadingStepParams),
        new ViewReferencesDomainStep(LoadingStepParams),
        new SetupBuildToolsDomainStep(LoadingStepParams),
        new BulldozingDomainStep(LoadingStepParams),
        new PlacementSourceStartupStep(LoadingStepParams),
        new SetupCameraStackScenarioEditorStep(LoadingStepParams),
    ];
}
