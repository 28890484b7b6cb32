using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Lays the grid over the buildable area that tells what stands where.</summary>
public sealed class AreaFlagsDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(
        CoreSteps.AreaFlags, [CoreSteps.SideEffectsContainer, CoreSteps.AreaBounds, CoreSteps.BuildAreaCreation], initParams)
{
    protected override void RunLogicInternal()
    {
        var bounds = DataReaders.Cache.Require<AreaBoundsAdapter>();
        var config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<AreaFlagsGlobalConfig>();
        var data = AreaData.Over(bounds.GetExtends(AreaBoundsType.BuildableArea), config.AreaFlagsMapResolution);
        var traverser = new AreaTraverser();
        DataReaders.Cache.Add<IAreaDataReader>(new AreaDataReader(traverser, data));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<IAreaDataReader>);
        new AreaDataWriter(traverser, data).SetPointsOutsideOfPolygonalArea(
            bounds.GetPolygons(AreaBoundsType.BuildableArea) ?? [], AreaFlags.OutOfBounds);
        OnSuccess();
    }
}
