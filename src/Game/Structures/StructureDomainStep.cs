/*
 * Wires the structure domain together during loading, in an order set by who needs whom. The view
 * and validator come first, then the reader that takes both, then the controller and the service,
 * which is bound and passed to the road and area services. Cleanup is registered along the way,
 * and the import runs last, when everything it may reach is in place.
 */
using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Core.Structures.Adapters;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Controllers;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Inventory.Services;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Sets up the structure domain and imports the structures of the loaded design.</summary>
public sealed class StructureDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(
        CoreSteps.Structure,
        [
            CoreSteps.WaitForAssetLoading, CoreSteps.CreateMapTerrain, CoreSteps.Road, CoreSteps.SideEffectsContainer, CoreSteps.AreaBounds,
            CoreSteps.AreaFlags, CoreSteps.PlacementSource, CoreSteps.ViewReferences, ApplicationSteps.AreaModel, CoreSteps.NatureBrush,
            CoreSteps.Camera,
        ],
        initParams)
{
    protected override void RunLogicInternal()
    {
        var services = InitParams.ServiceLocator;
        var map = InitParams.RuntimeDataCache.GetModel<CoreDataModel>().MapData;
        var persistent = map.PersistentModel.StructurePersistentModel;
        var transient = map.TransientModel.StructureTransientModel;

        var view = new EcsStructureAdapter(DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<StructuresGlobalConfig>());
        // Constructing the chain also constructs its rules, whose fields fetch their readers from
        // DataReaders.Cache, so those must be registered by now.
        var validator = new StructurePlacementValidator();
        var reader = new StructuresDataReader(persistent, transient, view, validator);
        // Closes the cycle between reader and validator. It must happen before the first
        // validation, since the collision rule reads StructuresDataReader, which throws while
        // unset.
        validator.SetDependencies(reader);
        DataReaders.Cache.Add<IStructuresDataReader>(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<IStructuresDataReader>);
        InitParams.RegisterResponse(view.Dispose);

        var controller = new StructureController(view, QuendelContainer.Get<IRoutineRunner>());
        InitParams.RegisterResponse(controller.Dispose);

        var service = new StructureService(services.Require<INatureBrushService>(), new StructuresDataWriter(persistent, transient), services);
        services.Bind<IStructureService>(service, Scope);
        ((RoadService)services.Require<IRoadService>()).InjectDependency(service, reader);
        ((AreaService)services.Require<IAreaService>()).InjectDependency(reader);

        // Registered ahead of the import, so copies already taken can still be returned if the
        // import throws halfway.
        ReturnCopiesOnExit(service);
        service.ImportAllStructures();
        OnSuccess();
    }

    // The next import takes the copies from the inventory again. Any still missing would turn structures not-owned.
    private void ReturnCopiesOnExit(StructureService service)
    {
        InitParams.RegisterResponse(InitParams.ServiceLocator.Require<IInventoryService>().ResetLocalDeltas);
        // Without a bootstrap runner there is no shutdown event to hook, and the inventory reset
        // above is the only response registered here.
        if (Find.First<IBootstrapRunner>() is not { } runner) return;
        runner.ShuttingDown += service.ReturnPlacedBuildingsToInventory;
        // Unsubscribing works because both delegates name the same method on the same service.
        // Left subscribed, the runner would keep this service alive and call it at shutdown after
        // its scenario has ended.
        InitParams.RegisterResponse(() => runner.ShuttingDown -= service.ReturnPlacedBuildingsToInventory);
    }
}
