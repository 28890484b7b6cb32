/*
 * Holds one snap point in a structure's own frame, measured in tiles, and converts it to metres
 * and then to map space. Only the position is converted; both directions stay as stored.
 */
namespace Korvex.Vantor.Core.Structures.Config;

/// <summary>A point where a neighbouring house snaps on, in tiles from the centre.</summary>
public sealed class TerraceStructureSnapPoint
{
    public float TileX;
    public float TileZ;

    /// <summary>Points outwards.</summary>
    public Vector3 Normal;

    public Vector3 DirectionToFrontSide;

    public TerraceStructureSnapPoint()
    {
    }

    public TerraceStructureSnapPoint(float tileX, float tileZ, Vector3 normal, Vector3 directionToFrontSide) =>
        (TileX, TileZ, Normal, DirectionToFrontSide) = (tileX, tileZ, normal, directionToFrontSide);

    public Vector3 GetRelativePosition(float tileSizeInMeters) => new(TileX * tileSizeInMeters, 0, TileZ * tileSizeInMeters);

    /// <summary>
    /// Rotates the offset before adding the pivot. With 8 metre tiles, (1.5, -2) gives (12, 0,
    /// -16), and a half turn about the vertical makes it (-12, 0, 16).
    /// </summary>
    public Vector3 GetAbsolutePosition(Vector3 structurePos, Quaternion structureRot, float tileSizeInMeters) =>
        structurePos + Vector3.Transform(GetRelativePosition(tileSizeInMeters), structureRot);
}
