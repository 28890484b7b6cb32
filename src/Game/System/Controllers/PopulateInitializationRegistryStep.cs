using Korvex.Library.Component.TaskDependency;
using Korvex.Quendel.Core.Utilities;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>The last step of an area: initializes the registered scene objects once all services are bound.</summary>
public sealed class PopulateInitializationRegistryStep(
    ILogger logger, Library.Component.TaskDependency.Task.SuccessCallback? onSuccess, IReadOnlyList<TaskID> prerequisites)
    : BaseLoadingStep(logger, onSuccess, null, ApplicationSteps.InitializationRegistry, prerequisites)
{
    protected override void RunLogicInternal()
    {
        Logger.Info("Searching for initializables in all scenes");
        var components = SceneExtensions.FindObjectsOfTypeInScenes<Component>(includeChildren: true, includePersistent: true);
        foreach (var component in components)
        {
            if (component is IInitializable initializable) ContextRegistry.Register(initializable);
        }

        foreach (var component in components)
        {
            // Some controllers register themselves when they are created.
            if (component is IController controller) ContextRegistry.EnsureRegistered(controller);
        }

        ContextRegistry.CompleteInitialization();
        OnSuccess();
    }
}
