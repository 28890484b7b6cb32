using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Creates the occupancy grid of the buildable area.</summary>
public sealed class AreaFlagsDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(
        CoreSteps.AreaFlags, [CoreSteps.Road, CoreSteps.SideEffectsContainer, CoreSteps.AreaBounds, CoreSteps.BuildAreaCreation], initParams)
{
    protected override void RunLogicInternal()
    {
        var bounds = DataReaders.Cache.Require<AreaBoundsAdapter>();
        var config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<AreaFlagsGlobalConfig>();
        var data = AreaData.Over(bounds.GetExtends(AreaBoundsType.BuildableArea), config.AreaFlagsMapResolution);
        var traverser = new AreaTraverser();
        var reader = new AreaDataReader(traverser, data);
        DataReaders.Cache.Add<IAreaDataReader>(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<IAreaDataReader>);

        var service = new AreaService(reader, new AreaDataWriter(traverser, data), boundsCheckActive: true);
        InitParams.ServiceLocator.Bind<IAreaService>(service, Scope);
        ((RoadService)InitParams.ServiceLocator.Require<IRoadService>()).InjectDependency(service);
        OnSuccess();
    }
}
