/*
 * Adds bounds, side effects, view references, camera and input to a developer scene, while the
 * base class loads the scene and opens the screen.
 */
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.SideEffectContainers;
using Korvex.Vantor.System.Startup.ScenarioSteps;
using LoadingStep = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Opens a developers' test scene, in which the camera can be moved.</summary>
public sealed class SimpleSceneContext(
    string sceneName, RuntimeDataCache runtimeDataCache, ServiceLocator serviceLocator, IReadOnlyList<GameArea> contextHistory)
    : DevelopmentSceneContext(LoggerProvider.Get<SimpleSceneContext>(), sceneName, runtimeDataCache, serviceLocator, contextHistory)
{
    /// <summary>
    /// The base class makes the screen depend on these five steps, so DevelopmentUI stays closed
    /// until each has completed.
    /// </summary>
    protected override IEnumerable<LoadingStep> CreateSceneSteps() =>
    [
        new AreaBoundsDomainStep(LoadingStepParams),
        new SetupSideEffectsContainerStep(new SideEffectsContainer(), LoadingStepParams),
        new ViewReferencesDomainStep(LoadingStepParams),
        new CameraDomainStep(LoadingStepParams),
        new SimpleInputDomainStep(LoadingStepParams),
    ];
}
