/*
 * Builds the occupancy grid from the buildable area's extents and the configured cell size, then
 * wraps it in a reader, a writer and a service. The reader goes into the cache, the service into
 * the service locator, and the road service gets the area service injected. Success is reported
 * only after this wiring.
 */
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Creates the occupancy grid of the buildable area.</summary>
public class AreaFlagsDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(
        CoreSteps.AreaFlags, [CoreSteps.Road, CoreSteps.SideEffectsContainer, CoreSteps.AreaBounds, CoreSteps.BuildAreaCreation], initParams)
{
    protected virtual Rect Area => DataReaders.Cache.Require<AreaBoundsAdapter>().GetExtends(AreaBoundsType.BuildableArea);

    /// <summary>Whether the cells outside the buildable area are marked.</summary>
    protected virtual bool IsBoundsCheckActive => true;

    protected override void RunLogicInternal()
    {
        var config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<AreaFlagsGlobalConfig>();
        var data = AreaData.Over(Area, config.AreaFlagsMapResolution);
        // Reader and writer share one traverser and with it the reused result collections, so a
        // query through one can overwrite a result still held from the other.
        var traverser = new AreaTraverser();
        var reader = new AreaDataReader(traverser, data);
        DataReaders.Cache.Add<IAreaDataReader>(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<IAreaDataReader>);

        var service = new AreaService(reader, new AreaDataWriter(traverser, data), IsBoundsCheckActive);
        InitParams.ServiceLocator.Bind<IAreaService>(service, Scope);
        ((RoadService)InitParams.ServiceLocator.Require<IRoadService>()).InjectDependency(service);
        OnSuccess();
    }
}
