using Korvex.Engine.Entities;
using Korvex.Engine.Terrain;
using Korvex.Utilities.Scenario.Terrain;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.Scenario.Adapters;

/// <summary>Rebuilds the deformable tiles of a map. Disposing it restores their authored heights.</summary>
public interface IEcsTerrainAdapter : IDisposable
{
    void UpdateTerrain();
}

/// <summary>Passes the tiles of the scenario's scene to the <see cref="UpdateTerrainSystem"/>.</summary>
public sealed class EcsTerrainAdapter : IEcsTerrainAdapter
{
    public const float X_TERRAIN_OFFSET = 3f;
    public const float Y_TERRAIN_OFFSET = 2f;
    public const int TERRAIN_GRID_WIDTH = 6;

    private readonly UpdateTerrainSystem _updateTerrainSystem = EntityWorld.Default.System<UpdateTerrainSystem>();
    private readonly TerrainArrays _arrays;

    /// <exception cref="ArgumentException">The tiles do not fill the grid, or a quadrant is not one of them.</exception>
    public EcsTerrainAdapter(TerrainReferenceContainer container)
    {
        var normals = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<TerrainGlobalConfig>().CalculateNormalsMaterial
                      ?? throw new InvalidOperationException("The terrain configuration has no normals material.");
        var grid = InGridOrder(container.TerrainReferences);
        var tl = SliceOf(container.TopLeftQuadrant);
        var tr = SliceOf(container.TopRightQuadrant);
        var bl = SliceOf(container.BottomLeftQuadrant);
        var br = SliceOf(container.BottomRightQuadrant);
        _arrays = SetTerrainArray(grid);
        _updateTerrainSystem.Init((grid[tl], grid[tr], grid[bl], grid[br]), normals, _arrays, (tl, tr, bl, br));

        int SliceOf(TerrainCollider? quadrant) => Array.IndexOf(grid, quadrant) is >= 0 and var slice
            ? slice
            : throw new ArgumentException("Every quadrant must be one of the tiles.", nameof(container));
    }

    /// <summary>Publishes the heights and normals of the tiles, in slice order, to all shaders. The caller disposes the result.</summary>
    public static TerrainArrays SetTerrainArray(IReadOnlyList<TerrainCollider> tiles) => new(tiles);

    public void UpdateTerrain() => _updateTerrainSystem.MarkRebuild(Quadrants.All);

    public void Dispose()
    {
        _updateTerrainSystem.Dispose();
        _arrays.Dispose();
    }

    /// <summary>Row by row from the far left tile.</summary>
    private static TerrainCollider[] InGridOrder(IReadOnlyList<TerrainCollider> tiles)
    {
        var grid = new TerrainCollider[tiles.Count];
        foreach (var tile in tiles)
        {
            var data = tile.Data ?? throw new ArgumentException($"The tile '{tile.Name}' has no terrain data.", nameof(tiles));
            var cell = tile.Transform.Position / data.Size.X;
            var column = (int)MathF.Floor(cell.X + X_TERRAIN_OFFSET);
            var index = (int)MathF.Floor(Y_TERRAIN_OFFSET - cell.Z) * TERRAIN_GRID_WIDTH + column;
            var isOnGrid = column is >= 0 and < TERRAIN_GRID_WIDTH && index >= 0 && index < grid.Length;
            if (!isOnGrid || grid[index] is not null)
                throw new ArgumentException($"The tile '{tile.Name}' is not on a free cell of the terrain grid.", nameof(tiles));
            grid[index] = tile;
        }

        return grid;
    }
}
