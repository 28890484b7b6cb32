/*
 * Wires up the nature brush while a scenario loads: it takes both models from the map data, builds
 * the reader, controller, writer and service around them, and hands the service and reader to the
 * road service. The reader has to be cached before the service is built, because the service and
 * its placer fetch it from that cache as they are constructed.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Adapters;
using Korvex.Vantor.Core.Brushing.NatureBrush.Controllers;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Data;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Creates the nature brush and imports the design's props.</summary>
public sealed class NatureBrushDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(
        CoreSteps.NatureBrush,
        [ApplicationSteps.AreaModel, CoreSteps.AreaFlags, CoreSteps.PlacementSource, CoreSteps.ViewReferences, CoreSteps.CreateMapTerrain],
        initParams)
{
    protected override void RunLogicInternal()
    {
        var map = InitParams.RuntimeDataCache.GetModel<CoreDataModel>().MapData;
        // Reader and writer share these two instances, so the reader sees at once what the service
        // writes.
        var persistent = map.PersistentModel.NaturePersistentBrushModel;
        var transient = map.TransientModel.NatureTransientModel;
        var viewAdapter = new EcsNatureBrushViewAdapter();
        var reader = new NatureBrushDataReader(viewAdapter, persistent, transient);
        DataReaders.Cache.Add(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<NatureBrushDataReader>);

        // The controller comes first, so that it receives the notifications of the service's import.
        ContextRegistry.Register(new NatureBrushController(viewAdapter));
        var services = InitParams.ServiceLocator;
        var service = new NatureBrushService(services.Require<IAreaService>(), new NatureBrushDataWriter(persistent, transient));
        services.Bind<INatureBrushService>(service, Scope);
        ((RoadService)services.Require<IRoadService>()).InjectDependency(service, reader);
        // Success does not wait for the import: prop configs may still be loading, and their area
        // flags follow later.
        OnSuccess();
    }
}
