using System.Numerics;

namespace Korvex.Engine.Terrain;

/// <summary>The ground of the running game, made of all active tiles.</summary>
public static class Ground
{
    private static readonly HostValue<List<TerrainCollider>> _tiles = new(static () => []);

    /// <summary>Whether any active tile has heights.</summary>
    public static bool IsThere => Tiles.Exists(tile => tile.Data != null);

    public static List<TerrainCollider> Tiles => _tiles.Value;

    /// <summary>
    /// The height of the ground under or over a point, 0 where there is none. It reads the height map, so it may be
    /// asked for every point of a road while a finger moves.
    /// </summary>
    public static float HeightAt(Vector3 position)
    {
        foreach (var tile in Tiles)
        {
            if (tile.TryGetHeight(position, out var height)) return height;
        }

        return 0f;
    }
}
