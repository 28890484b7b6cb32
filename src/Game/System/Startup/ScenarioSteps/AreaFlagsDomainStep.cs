/*
 * Builds the area grid once the bounds are known, registers a reader for it, and marks the points
 * outside the buildable polygons. Reader and writer get the same traverser and data.
 */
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
    // With fewer cells the grid could not be laid over the area from edge to edge.
    private const int FewestCells = 2;

    protected override void RunLogicInternal()
    {
        var bounds = DataReaders.Cache.Get<AreaBoundsAdapter>()!;
        var area = bounds.GetExtends(AreaBoundsType.BuildableArea);
        var resolution = DataReaders.Cache.Get<IConfigDataReader>()!.GetGlobalConfig<AreaFlagsGlobalConfig>().AreaFlagsMapResolution;
        // The cast drops the fraction: a width of 50 at resolution 0.5 gives 100 cells, while 1 at
        // 0.8 gives 1, which is raised to 2.
        var data = new AreaData(
            Math.Max((int)(area.Width / resolution), FewestCells), Math.Max((int)(area.Height / resolution), FewestCells), area);
        var traverser = new AreaTraverser();
        DataReaders.Cache.Add<IAreaDataReader>(new AreaDataReader(traverser, data));
        // Takes the reader out of the cache when the area is left, or at once if that has already
        // happened.
        InitParams.RegisterResponse(DataReaders.Cache.Remove<IAreaDataReader>);
        new AreaDataWriter(traverser, data).SetPointsOutsideOfPolygonalArea(
            bounds.GetPolygons(AreaBoundsType.BuildableArea) ?? [], AreaFlags.OutOfBounds);
        OnSuccess();
    }
}
