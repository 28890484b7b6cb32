/*
 * Proposes poses that put a wall of the placed structure against a wall of a neighbour. For each
 * close structure of a compatible group it picks the neighbour's snap point nearest to the finger,
 * then the placed structure's own point that fits it, and derives the rotation and position that
 * make the two points coincide. A neighbour for which either point is missing adds no candidate.
 * The candidates are returned nearest first, which matters because StructureSnappingEvaluator
 * takes the first valid one.
 */
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Snapping.Config;

namespace Korvex.Vantor.Core.Structures.Snapping.SnappingMethods.TerraceSnapping;

/// <summary>Joins terrace structures wall to wall at their snap points. Gives at most one candidate per neighbour.</summary>
public sealed class StructureTerraceSnappingMethod(
    IStructuresDataReader structuresDataReader, StructuresGlobalConfig structuresGlobalConfig, ISnappingConfig snappingConfig)
    : SnappingMethodBase(structuresDataReader, structuresGlobalConfig, snappingConfig)
{
    // Perpendicular fronts give a dot product of about 1e-7 with either sign; they must not count as a match.
    private const float DotTolerance = 0.0001f;

    /// <summary>
    /// Returned to the caller directly and cleared by the next call, so the candidates must be read
    /// before this method is evaluated again.
    /// </summary>
    private readonly List<StructureSnappingEvaluation> _result = [];

    public override IReadOnlyList<StructureSnappingEvaluation> PerformStructureSnappingEvaluation(
        Vector3 worldFingerPosition, Vector3 beingPlacedStructurePosition, Quaternion beingPlacedStructureRotation,
        IStructureConfig structure, IReadOnlyList<StructureColliderCastResult> closeStructures)
    {
        _result.Clear();
        var tileSize = StructuresGlobalConfig.TileSizeInMetres;
        for (var i = 0; i < closeStructures.Count; i++)
        {
            var id = closeStructures[i].HitStructure;
            if (StructuresDataReader.GetStructureConfig(id) is not { } closeConfig || !InSameSnapGroup(structure, closeConfig)) continue;
            var close = StructuresDataReader.GetStructure(id);
            if (FindCloseStructureSnapPoint(worldFingerPosition, beingPlacedStructureRotation, close, closeConfig) is not { } target) continue;
            if (FindMatchingSnapPoint(structure, target, close.Rotation, out var rotation) is not { } own) continue;

            var joint = target.GetAbsolutePosition(close.Position, close.Rotation, tileSize);
            // The own point's offset from the centre is rotated first and then subtracted. If the
            // joint is at x = 100 and the turned offset is +5 along x, the centre goes to x = 95,
            // and the point lands exactly on the joint.
            var position = joint - Vector3.Transform(own.GetRelativePosition(tileSize), rotation);
            // The weight is the squared distance from finger to joint, not to the structure's
            // centre, so the size of the structure does not affect the ranking.
            var weight = Vector3.DistanceSquared(worldFingerPosition, joint);
            _result.Add(StructureSnappingEvaluation.StructureSnap(position, rotation, id, weight, nameof(StructureTerraceSnappingMethod)));
        }

        _result.Sort(static (a, b) => a.Weight.CompareTo(b.Weight));
        return _result;
    }

    /// <summary>
    /// The neighbour needs a snapping behaviour other than Default; the behaviour of the placed
    /// structure is not examined. The group All on either side matches every group.
    /// </summary>
    private static bool InSameSnapGroup(IStructureConfig placed, IStructureConfig close) =>
        close.SnappingBehaviour != SnappingBehaviour.Default &&
        (placed.TerraceSnappingGroup == TerraceSnappingGroup.All || close.TerraceSnappingGroup == TerraceSnappingGroup.All ||
         placed.TerraceSnappingGroup == close.TerraceSnappingGroup);

    /// <summary>The point that, turned to face the target, keeps both fronts best aligned. The later point wins a tie.</summary>
    private static TerraceStructureSnapPoint? FindMatchingSnapPoint(
        IStructureConfig structure, TerraceStructureSnapPoint target, Quaternion closeRotation, out Quaternion rotation)
    {
        // The neighbour's normal is reversed because two touching walls face in opposite
        // directions.
        var facing = Vector3.Transform(-target.Normal, closeRotation);
        var closeFront = Vector3.Transform(target.DirectionToFrontSide, closeRotation);
        TerraceStructureSnapPoint? match = null;
        var bestDot = 0f;
        // Identity is a filler for the out parameter. The rotation has meaning only when a point
        // is returned.
        rotation = Quaternion.Identity;
        for (var i = 0; i < structure.SnapPoints.Count; i++)
        {
            var point = structure.SnapPoints[i];
            var turn = Rotations.FromTo(point.Normal, facing);
            var dot = Vector3.Dot(Vector3.Transform(point.DirectionToFrontSide, turn), closeFront);
            // The first test drops points whose front would end up perpendicular or reversed, the
            // second those clearly worse than the best so far. After a best of 1, a later point
            // with 0.99995 replaces it, as that is within the tolerance, while one with 0.7 is
            // skipped.
            if (dot <= DotTolerance || dot < bestDot - DotTolerance) continue;
            match = point;
            bestDot = dot;
            rotation = turn;
        }

        return match;
    }

    /// <summary>The neighbour's snap point nearest to the finger, among those inside the window.</summary>
    private TerraceStructureSnapPoint? FindCloseStructureSnapPoint(
        Vector3 finger, Quaternion windowRotation, StructureData close, IStructureConfig closeConfig)
    {
        var tileSize = StructuresGlobalConfig.TileSizeInMetres;
        var halfSize = closeConfig.GetSize(tileSize) / 2;
        TerraceStructureSnapPoint? nearest = null;
        var nearestDistance = float.PositiveInfinity;
        for (var i = 0; i < closeConfig.SnapPoints.Count; i++)
        {
            var position = closeConfig.SnapPoints[i].GetAbsolutePosition(close.Position, close.Rotation, tileSize);
            var distance = Vector3.DistanceSquared(finger, position);
            // The distance test comes first, so the box test is skipped for points that could not
            // win. At equal distances the earlier point stays. The window is centred on the finger
            // and turned with the placed structure, but uses the neighbour's half size.
            if (distance >= nearestDistance || !IsInBox(position, finger, windowRotation, halfSize, SnappingConfig.TerraceSnapSize)) continue;
            nearest = closeConfig.SnapPoints[i];
            nearestDistance = distance;
        }

        return nearest;
    }
}
