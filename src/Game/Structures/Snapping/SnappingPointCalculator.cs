/*
 * Places up to two snap points on the corners of a structure's footprint, in tiles relative to its
 * centre, each with two directions that point outwards from that corner.
 */
using Korvex.Vantor.Core.Structures.Config;

namespace Korvex.Vantor.Core.Structures.Snapping;

/// <summary>Derives the terrace snap points of a structure type from its size and snapping behaviour.</summary>
public static class SnappingPointCalculator
{
    public static List<TerraceStructureSnapPoint> CalculateSnapPoints(StructureConfig config)
    {
        // Dividing by 2f keeps the half tile of an odd size: 3 tiles give 1.5.
        var halfWidth = config.TileWidth / 2f;
        var halfLength = config.TileLength / 2f;
        var frontLeft = new TerraceStructureSnapPoint(-halfWidth, halfLength, -Vectors.Right, Vectors.Forward);
        var frontRight = new TerraceStructureSnapPoint(halfWidth, halfLength, Vectors.Right, Vectors.Forward);
        switch (config.SnappingBehaviour)
        {
            case SnappingBehaviour.Default: return [];
            case SnappingBehaviour.Terrace: return [frontLeft, frontRight];
            // A corner type pairs a front corner with the diagonally opposite back one: 4 by 6
            // tiles give (-2, 3) and (2, -3).
            case SnappingBehaviour.TerraceCornerLeft: return [frontLeft, new(halfWidth, -halfLength, -Vectors.Forward, Vectors.Right)];
            case SnappingBehaviour.TerraceCornerRight: return [frontRight, new(-halfWidth, -halfLength, -Vectors.Forward, -Vectors.Right)];
            default:
                EngineLog.Error($"{config.SnappingBehaviour} is not supported");
                return [];
        }
    }
}
