/*
 * Assembles the road domain of a scenario on top of the map's stored and transient road models. It
 * builds one graph for built roads and one for the preview, and a single reader spans both. The
 * validator, service, fault marker and controller are then wired to these shared instances. Stored
 * roads are repaired before anything reads them, and the service is bound only once its
 * collaborators exist. Clean-up callbacks are registered along the way.
 */
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Controllers;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Graph;
using Korvex.Vantor.Core.Roads.Graph.Splines;
using Korvex.Vantor.Core.Roads.Graph.Validation;
using Korvex.Vantor.Core.Roads.HUD;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Creates the road graphs with their reader, service and controller.</summary>
public sealed class RoadDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    CoreSteps.Road, [ApplicationSteps.AreaModel, CoreSteps.AreaBounds, CoreSteps.ViewReferences, CoreSteps.PlacementSource], initParams)
{
    protected override void RunLogicInternal()
    {
        var map = InitParams.RuntimeDataCache.GetModel<CoreDataModel>().MapData;
        var stored = map.PersistentModel.RoadsPersistentModel;
        var transient = map.TransientModel.RoadTransientModel;
        // Must come first, because the graphs, the reader and the validator all work with road
        // types, and the validator throws for a segment whose type has no configuration.
        ReplaceUnknownRoadTypes(stored.Graphs[RoadGraphViewType.Default]);
        var routines = QuendelContainer.Get<IRoutineRunner>();
        var instancer = GlobalServices.Require<IViewReferenceContainer>().SceneEntityInstancer;
        var built = new SplineRoadGraph(RoadGraphViewType.Default, routines, instancer);
        var preview = new SplineRoadGraph(RoadGraphViewType.Preview, routines, instancer);

        var reader = new RoadGraphDataReader(stored, transient, new Dictionary<RoadGraphViewType, IReadableRoadGraph>
        {
            [RoadGraphViewType.Preview] = preview,
            [RoadGraphViewType.Default] = built,
        });
        DataReaders.Cache.Add(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<RoadGraphDataReader>);

        // The validator looks up the same config reader in the cache while it is constructed, so
        // that reader must be registered before this step runs.
        var config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<RoadsGlobalConfig>();
        var bounds = DataReaders.Cache.Require<AreaBoundsAdapter>();
        var validator = new RoadValidator(reader, config, bounds);
        var service = new RoadService(
            validator, new RoadGraphDataWriter(stored, transient), reader, bounds, NotificationBuses.Core, config, routines);
        // Takes the very validator that the service uses, since the fault position is kept on that
        // instance. A separate validator would not hold the results of the service's checks.
        InitParams.RegisterResponse(new RoadFaultMarker(validator, config, NotificationBuses.Core).Dispose);
        InitParams.RegisterResponse(new RoadController(preview, built, instancer, reader, routines).Dispose);
        InitParams.ServiceLocator.Bind<IRoadService>(service, Scope);
        OnSuccess();
    }

    /// <summary>
    /// A road whose type was removed from the balancing data would get no spline, and validating any stroke would then throw.
    /// </summary>
    private static void ReplaceUnknownRoadTypes(GraphData graph)
    {
        // The list is a snapshot, so the lazy filter is not still reading the segments while the
        // loop replaces entries under the same ids.
        foreach (var road in graph.Segments.Values.Where(static road => road.RoadResourceRef.GetNull() is null).ToList())
        {
            // A segment without a type warns and takes the default one.
            graph.Segments[road.Id] = new Segment(road.Id, road.PointIds, road.ControlPointPosition, default, road.IsValid);
        }
    }
}
