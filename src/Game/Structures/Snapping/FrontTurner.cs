using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Validation;

namespace Korvex.Vantor.Core.Structures.Snapping;

/// <summary>
/// Turns a structure that no road aligns, so that its front does not face a wall at less than its own depth. Of the free sides it
/// prefers the one that faces the camera.
/// </summary>
public sealed class FrontTurner(IStructuresDataReader structures)
{
    // Neighbours that only touch do not count.
    private const float Tolerance = 0.2f;

    // Flower beds, benches and ponds are one tile high and hide no front.
    private const int MinWallTiles = 2;

    /// <summary>Returns the placement unchanged if a wall stands in front of every side.</summary>
    public StructurePlacementValidatorData TurnFromWalls(StructurePlacementValidatorData placement, Vector3 towardsCamera)
    {
        var best = placement;
        var bestFacing = float.NegativeInfinity;
        for (var quarter = 0; quarter < 4; quarter++)
        {
            var candidate = Turn(placement, quarter);
            var facing = Vector3.Dot(FrontOf(candidate), towardsCamera);
            if (facing < bestFacing + Tolerance || !Fits(candidate, quarter) || FacesWall(candidate)) continue;
            best = candidate;
            bestFacing = facing;
        }

        return best;
    }

    private static Vector3 FrontOf(in StructurePlacementValidatorData placement) => Vector3.Transform(Vectors.Forward, placement.Rotation);

    /// <summary>A snapped structure keeps touching its neighbour, also if it is wider than deep.</summary>
    private static StructurePlacementValidatorData Turn(in StructurePlacementValidatorData placement, int quarter)
    {
        var rotation = placement.Rotation * Rotations.Euler(0, quarter * 90, 0);
        if (placement.StructureSnappingEvaluation is not { } snap) return placement with { Rotation = rotation };
        var depth = quarter % 2 == 0 ? placement.Size.Z : placement.Size.X;
        var position = snap.LineSnappingPosition + snap.LineSnapNormal * (depth / 2);
        return placement with
        {
            Position = position,
            Rotation = rotation,
            StructureSnappingEvaluation = snap with { SnappedPosition = position, Rotation = rotation },
        };
    }

    private bool Fits(in StructurePlacementValidatorData turned, int quarter)
    {
        var coversSamePlot = quarter % 2 == 0 || turned.Size.X == turned.Size.Z;
        return coversSamePlot ||
            structures.IsValidatePlacement(turned with { Size = turned.Size - new Vector3(Tolerance, 0, Tolerance) }) == ValidationResult.Success;
    }

    private bool FacesWall(in StructurePlacementValidatorData placement)
    {
        var size = placement.Size;
        var inFront = placement.Position + FrontOf(placement) * size.Z;
        foreach (var id in structures.BoxOverlapHashSet(inFront, placement.Rotation, size - new Vector3(Tolerance, 0, Tolerance)))
        {
            var isBuilding = Array.IndexOf(placement.CollidesWith, structures.GetStructure(id).StructureType) >= 0;
            if (isBuilding && structures.GetStructureConfig(id) is { TileHeight: >= MinWallTiles }) return true;
        }

        return false;
    }
}
