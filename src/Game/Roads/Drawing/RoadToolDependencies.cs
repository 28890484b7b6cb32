using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.PlacementFeedback.Services;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.Core.Roads.InputHandling;

/// <summary>The services, readers and tuning that the road router passes to its construction listeners.</summary>
public sealed record RoadToolDependencies(
    IStructureService StructureService,
    INatureBrushService NatureBrushService,
    IPlacementService PlacementService,
    IRoadService RoadService,
    IViewReferenceContainer ViewReferenceContainer,
    RoadGraphDataReader RoadGraphDataReader,
    AreaBoundsAdapter AreaBoundsAdapter,
    RoadsGlobalConfig RoadsGlobalConfig,
    RoadSnappingGlobalConfig RoadSnappingGlobalConfig)
{
    /// <summary>Collects them from an area whose building domains are loaded.</summary>
    public static RoadToolDependencies From(ServiceLocator services)
    {
        var configs = DataReaders.Cache.Require<IConfigDataReader>();
        return new RoadToolDependencies(
            services.Require<IStructureService>(),
            services.Require<INatureBrushService>(),
            services.Require<IPlacementService>(),
            services.Require<IRoadService>(),
            GlobalServices.Require<IViewReferenceContainer>(),
            DataReaders.Cache.Require<RoadGraphDataReader>(),
            DataReaders.Cache.Require<AreaBoundsAdapter>(),
            configs.GetGlobalConfig<RoadsGlobalConfig>(),
            configs.GetGlobalConfig<RoadSnappingGlobalConfig>());
    }
}
