using System.Numerics;

namespace Korvex.Engine.Terrain;

/// <summary>Height queries over all active terrain tiles.</summary>
public static class Ground
{
    private static readonly HostValue<List<TerrainCollider>> _tiles = new(static () => []);

    /// <summary>Whether any active tile has terrain data.</summary>
    public static bool Exists => Tiles.Exists(tile => tile.Data != null);

    public static List<TerrainCollider> Tiles => _tiles.Value;

    /// <summary>
    /// The terrain height at a point's x and z; 0 outside all tiles. A cheap height map lookup, suitable for every road point
    /// during a drag.
    /// </summary>
    public static float HeightAt(Vector3 position)
    {
        foreach (var tile in Tiles)
        {
            if (tile.TryGetHeight(position, out var height)) return height;
        }

        return 0f;
    }

    /// <summary>Sets every vertex of a grid in world space to the terrain's height there. Vertices outside all tiles keep theirs.</summary>
    public static void CopyTo(HeightGrid grid)
    {
        // In reverse, so that the same tile wins as in a single lookup.
        for (var i = Tiles.Count - 1; i >= 0; i--) Tiles[i].CopyTo(grid);
    }
}
