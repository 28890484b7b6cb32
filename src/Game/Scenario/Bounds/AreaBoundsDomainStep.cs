/*
 * Connects the scene's areas to the game at startup: one adapter instance backs both the writer
 * inside the service and the cached reader, so both act on the same areas, and it can be fetched
 * only after the scene and its view references are ready.
 */
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Creates the area bounds service and its reader.</summary>
public class AreaBoundsDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.AreaBounds, [CoreSteps.LoadScene, CoreSteps.ViewReferences], initParams)
{
    protected override void RunLogicInternal()
    {
        var areas = GlobalServices.Require<IViewReferenceContainer>().AreaBounds;
        var service = new AreaBoundsService(new AreaBoundsWriter(areas));
        Configure(service);
        InitParams.ServiceLocator.Bind<IAreaBoundsService>(service, Scope);
        DataReaders.Cache.Add(new AreaBoundsAdapter(areas));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<AreaBoundsAdapter>);
        OnSuccess();
    }

    /// <summary>
    /// Runs before the service is bound, so an override can adjust it before the locator hands it
    /// out.
    /// </summary>
    protected virtual void Configure(IAreaBoundsService service)
    {
    }
}
