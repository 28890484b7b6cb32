/*
 * Binds the scene manager globally and the services created earlier into the area's scope, then
 * reports success. It depends on the service scope step, which adds the scope that these bindings
 * go into.
 */
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.SceneManagement;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Binds the services that were created before the application itself.</summary>
public sealed class InitializeApplicationServicesStep(
    LoadingStepInitParams initParams, bool isDeveloperMode, IReadOnlyList<IService> preInitializedServices)
    : BaseLoadingStep(
        ApplicationSteps.Services, [ApplicationSteps.ServiceScope, ApplicationSteps.AreaModel, ApplicationSteps.Tivane], initParams)
{
    protected override void RunLogicInternal()
    {
        Environment.IsDeveloperMode = isDeveloperMode;
        GlobalServices.Bind<ISceneManager>(new SceneManager());
        foreach (var service in preInitializedServices)
        {
            // An area service is found by its interface, whichever class implements it; others are
            // bound under their concrete type.
            var type = service is IGameAreaService ? typeof(IGameAreaService) : service.GetType();
            InitParams.ServiceLocator.Bind(type, service, Scope);
        }

        OnSuccess();
    }
}
