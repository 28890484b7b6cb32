/*
 * Creates the input routers for roads, structures, brushes and bulldozing from the services they
 * work on. The ids passed to the base step name the steps that must come first, and
 * GetInputListeners relies on what those have bound. If a router comes to need another service,
 * the step that binds it belongs in that list too.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.Shared.InputHandling;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.Bulldozing.InputHandling;
using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.InputHandling;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.InputHandling;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Gives each of the four build tools its input router.</summary>
public class CoreInputDomainStep(LoadingStepInitParams initParams)
    : InputDomainStep(
        initParams,
        [
            CoreSteps.Camera, CoreSteps.Structure, CoreSteps.ViewReferences, CoreSteps.NatureBrush, CoreSteps.StructureBrush,
            CoreSteps.Placement, CoreSteps.Road, CoreSteps.Bulldozing, CoreSteps.BuildTools,
        ])
{
    protected override List<IInputListener> GetInputListeners(ServiceLocator serviceLocator)
    {
        // The structure, brush and bulldozing routers share this container; the road router takes
        // its dependencies from the service locator.
        var views = GlobalServices.Require<IViewReferenceContainer>();
        var config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<StructuresGlobalConfig>();
        // One brush router serves both the nature and the structure brush, so four routers cover
        // five services' worth of steps.
        return
        [
            new RoadInputRouter(RoadToolDependencies.From(serviceLocator)),
            new StructurePlacementInputRouter(
                serviceLocator.Require<IStructureService>(), DataReaders.Cache.Require<IStructuresDataReader>(), views, config),
            new BrushInputRouter(serviceLocator.Require<INatureBrushService>(), serviceLocator.Require<IStructureBrushService>(), views),
            new BulldozingInputRouter(serviceLocator.Require<IBulldozingService>(), views),
        ];
    }
}
