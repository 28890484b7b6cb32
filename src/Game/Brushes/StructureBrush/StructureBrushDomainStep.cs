/*
 * Wires up the structure brush once the steps it depends on have run. One transient model is
 * shared by a reader, which is published in the cache, and a writer, which is handed to the
 * service. The service is bound for other code to use, and the controller that shows the disc is
 * registered last.
 */
using Korvex.Vantor.Core.Brushing.StructureBrush.Config;
using Korvex.Vantor.Core.Brushing.StructureBrush.Controllers;
using Korvex.Vantor.Core.Brushing.StructureBrush.Data;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Core.Structures.Snapping;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Creates the structure brush, with a snapping evaluator of its own.</summary>
public sealed class StructureBrushDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(
        CoreSteps.StructureBrush, [ApplicationSteps.AreaModel, CoreSteps.AreaFlags, CoreSteps.PlacementSource, CoreSteps.Structure], initParams)
{
    protected override void RunLogicInternal()
    {
        var readers = DataReaders.Cache;
        var model = new StructureBrushTransientModel();
        readers.Add(new StructureBrushDataReader(model));
        // Pairs the adding of the reader with its removal, so that the cache need not keep a
        // reader of this model.
        InitParams.RegisterResponse(readers.Remove<StructureBrushDataReader>);

        var configs = readers.Require<IConfigDataReader>();
        var structures = readers.Require<IStructuresDataReader>();
        // Uses the brush's own snapping config, so tuning it leaves the snapping for dragging
        // unchanged.
        var evaluator = new StructureSnappingEvaluator(
            configs.GetGlobalConfig<StructureBrushSnapGlobalConfig>(), structures, configs, readers.Require<RoadGraphDataReader>());
        var service = new StructureBrushService(
            readers.Require<PlacementSourceDataReader>(), InitParams.ServiceLocator.Require<IStructureService>(),
            new StructureBrushDataWriter(model), new StructureBrushPropPlacer(structures, evaluator));
        InitParams.ServiceLocator.Bind<IStructureBrushService>(service, Scope);
        // Must come after the reader is added, because the controller requires it from the cache
        // while it is being constructed.
        ContextRegistry.Register(new StructureBrushController());
        OnSuccess();
    }
}
