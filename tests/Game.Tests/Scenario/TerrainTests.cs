/*
 * Checks which terrain tiles stay active as the camera view mode changes, and how terrain height
 * is sampled. A scenario stage supplies the tiles, areas and view modes, while one transient data
 * object is shared by the reader and by the writer handed to each service. Two tests build the
 * terrain service on that data, and the height test queries the reader without it.
 */
using System.Numerics;
using Korvex.Engine.Terrain;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;

namespace Korvex.Vantor.Tests.Scenario;

public sealed class TerrainTests : IDisposable
{
    private readonly ScenarioStage _stage = new();
    private readonly TerrainDataReader _reader;
    private readonly TerrainTransientData _data = new();

    public TerrainTests() => _reader = new TerrainDataReader(_data);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Distant_terrain_is_disabled_in_build_mode()
    {
        using var service = new TerrainService(new TerrainDataWriter(_data), _reader, new TerrainAdapter(_stage.Terrain));

        // The second pass shows that build mode can be entered again after Diorama has brought the
        // tiles back.
        for (var i = 0; i < 2; i++)
        {
            _stage.Views.SetViewMode(CameraViewMode.Build, false);
            Assert.Equal([14, 15, 20, 21], Active());
            _stage.Views.SetViewMode(CameraViewMode.Build, false);
            _stage.Views.SetViewMode(CameraViewMode.Diorama, false);
            Assert.Equal(24, Active().Count());
        }

        IEnumerable<int> Active() => _stage.Terrain.TerrainReferences.Index().Where(static t => t.Item.IsActiveAndEnabled).Select(static t => t.Index);
    }

    [Fact]
    public void Terrain_inside_a_huge_area_is_never_disabled()
    {
        // The area is set up before the service is built, because the list of tiles to disable is
        // read straight after construction.
        _stage.Areas.InitializeBoundsArea([ScenarioStage.Square(5000)], AreaBoundsType.Camera);
        using var service = new TerrainService(new TerrainDataWriter(_data), _reader, new TerrainAdapter(_stage.Terrain));

        Assert.Empty(_reader.GetDisableInBuildModeTiles()!);
    }

    [Fact]
    public void Terrain_height_ignores_the_height_of_the_query_position()
    {
        var tile = _stage.Terrain.TopRightQuadrant!.Data!;
        // Both loops include TerrainData.Cells itself, since a row of n cells has n + 1 corner
        // heights.
        for (var x = 0; x <= TerrainData.Cells; x++)
            for (var z = 0; z <= TerrainData.Cells; z++)
                tile.Heights[x, z] = 7;
        tile.MarkChanged();

        Assert.Equal(7, _reader.GetTerrainHeightAt(new Vector3(100, 500, 100)), 3);
        Assert.Equal(7, _reader.GetTerrainHeightAt(new Vector3(100, -500, 100)), 3);
        // x = -100 lies outside the raised tile and still reads 0, and a query as far out as x =
        // 9000 gives 0 instead of throwing.
        Assert.Equal(0, _reader.GetTerrainHeightAt(new Vector3(-100, 0, 100)), 3);
        Assert.Equal(0, _reader.GetTerrainHeightAt(new Vector3(9000, 0, 0)));
    }
}
