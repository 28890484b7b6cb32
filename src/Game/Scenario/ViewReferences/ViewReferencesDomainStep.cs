/*
 * Collects the loaded scene's references into a new container and binds it for the rest of the
 * game. It depends on the scene loading step, because it searches the scene for its bounds and
 * camera controller.
 */
using Korvex.Vantor.Core.Cameras;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Binds the loaded scene's cameras and areas as a global service, which the next area replaces.</summary>
public sealed class ViewReferencesDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.ViewReferences, [CoreSteps.LoadScene], initParams)
{
    protected override void RunLogicInternal()
    {
        // Without bounds in the scene a null adapter stands in, so the container still gets an
        // area.
        IAreaAdapter areas = Find.First<ScenarioBounds>() is { } bounds ? new SplineAreaAdapter(bounds) : new NullAreaAdapter();
        var roadsConfig = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<RoadsGlobalConfig>();
        var container = new ViewReferenceContainer(areas, new SceneEntityInstancer(roadsConfig));
        // Cameras are registered before the container is bound, so users of the service find them
        // set. A missing controller is only logged, and the step still succeeds.
        if (Find.First<CameraController>() is { } cameras) cameras.RegisterReferences(container);
        else Logger.Error("There's no camera controller in the scene. Expect broken stuff");
        GlobalServices.Bind<IViewReferenceContainer>(container);
        OnSuccess();
    }
}
