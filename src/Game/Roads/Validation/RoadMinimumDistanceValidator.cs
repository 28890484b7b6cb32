using Korvex.Engine.Splines;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Core.Validation;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Roads.Graph.Validation.Validators;

/// <summary>
/// Refuses a stroke that comes too close to a built road without joining it, that overlaps a road it joins anywhere but in
/// the junction, or that runs into itself.
/// </summary>
public sealed class RoadMinimumDistanceValidator : IValidator<RoadValidator, RoadValidationData>
{
    private const RoadGraphViewType Built = RoadGraphViewType.Default;
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    /// <summary>Metres between the places where a stroke that is near a joined road is tested.</summary>
    private const float OverlapStep = 1f;

    private readonly HashSet<SegmentId> _excludedSegments = [];
    private readonly List<Vector2> _stroke = [];
    private readonly List<Vector2> _road = [];
    private RoadCourse? _strokeCourse;

    public void Validate(RoadValidator context, RoadValidationData data)
    {
        Vector2? collision = null;
        foreach (var stroke in context.RoadGraphDataReader.GetAllSegmentsOfGraph(Preview)) collision ??= FindCollision(context, stroke);
        context.Report(collision?.ToHorizontalVec3(), ValidationResult.RoadFailTooClose);
    }

    private static void ReadPoints(List<Vector2> into, RoadGraphDataReader roads, SegmentId segment, RoadGraphViewType view)
    {
        into.Clear();
        foreach (var point in roads.GetSegment(segment, view).PointIds) into.Add(roads.GetPointPosition(point, view).ToXz());
    }

    /// <summary>Returns the point of the first piece that is closest to the second, if that is too close.</summary>
    private static Vector2? FindApproach(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float clearance) =>
        VectorMathUtils.FindDistanceBetweenSegments(a, b, c, d, out var closest, out _) < clearance ? closest : null;

    /// <summary>Tests the stroke's two edges, its centre line and the tips of its caps against the surface of a joined road.</summary>
    private static Vector2? FindOverlapOutsideJunctions(RoadValidator context, SegmentId stroke, Spline course, float halfWidth, SegmentId road)
    {
        var built = context.Course.Of(road, Built);
        var builtHalfWidth = context.RoadTypeOf(road, Built).Width / 2f;
        for (var along = 0f; ; along = MathF.Min(along, course.Length))
        {
            var t = course.Length > 0f ? along / course.Length : 0f;
            var center = course.PositionAt(t);
            var gap = DistanceTo(built, center) - builtHalfWidth - halfWidth;
            if (gap < 0f && !IsInJunction(context, stroke, along))
            {
                var ahead = course.TangentAt(t) * halfWidth;
                var side = Vector3.Cross(Vectors.Up, ahead);
                var tip = t == 0f ? center - ahead : t == 1f ? center + ahead : center;
                foreach (var probe in (ReadOnlySpan<Vector3>)[center - side, tip, center + side])
                    if (DistanceTo(built, probe) < builtHalfWidth) return center.ToXz();
            }

            if (along >= course.Length) return null;

            // Nothing can touch the road before the stroke has gone as far as the gap is wide.
            along += MathF.Max(gap, OverlapStep);
        }
    }

    private static float DistanceTo(Spline course, Vector3 position)
    {
        course.Nearest(position, out var nearest);
        return Vector2.Distance(nearest.ToXz(), position.ToXz());
    }

    private static bool IsInJunction(RoadValidator context, SegmentId stroke, float along)
    {
        const float slack = 0.01f;
        var place = new JunctionClaim(stroke, Preview, along - slack, along + slack);
        foreach (var claim in context.JunctionClaims)
            if (claim.Overlaps(place)) return true;
        return false;
    }

    private Vector2? FindCollision(RoadValidator context, SegmentId stroke)
    {
        var roads = context.RoadGraphDataReader;
        var halfWidth = context.RoadTypeOf(stroke, Preview).Width / 2f;
        var reach = context.RoadsGlobalConfig.MinimumDistanceBetweenRoads + halfWidth;
        ReadPoints(_stroke, roads, stroke, Preview);
        if (_stroke.Count == 0) return null;
        if (FindCollisionWithItself(reach + halfWidth) is { } crossing) return crossing;

        FindSegmentsToExclude(context, stroke, reach);
        foreach (var road in roads.GetAllSegmentsOfGraph(Built))
        {
            if (_excludedSegments.Contains(road)) continue;

            var clearance = reach + context.RoadTypeOf(road, Built).Width / 2f;
            if (!roads.PerformSegmentBoundingBoxCheck(stroke, Preview, road, Built, clearance)) continue;

            ReadPoints(_road, roads, road, Built);
            if (FindApproachToRoad(clearance) is { } approach) return approach;
        }

        if (_excludedSegments.Count == 0) return null;

        var course = (_strokeCourse ??= new RoadCourse(roads)).Of(stroke, Preview);
        foreach (var road in _excludedSegments)
        {
            if (roads.HasSegment(road, Built) && FindOverlapOutsideJunctions(context, stroke, course, halfWidth, road) is { } overlap) return overlap;
        }

        return null;
    }

    /// <summary>Excludes the roads that the stroke joins, and those behind a very short road at one of its ends.</summary>
    private void FindSegmentsToExclude(RoadValidator context, SegmentId stroke, float reach)
    {
        _excludedSegments.Clear();
        foreach (var (_, crossing) in context.RoadGraphDataReader.GetIntersectionData())
        {
            if (crossing.PreviewSegmentId != stroke) continue;

            var joined = crossing.GetDefaultNeighborSegments();
            for (var i = 0; i < joined.Count; i++) _excludedSegments.Add(joined[i].Id);
        }

        ExcludeBehindShortRoads(context, _stroke[0], reach);
        ExcludeBehindShortRoads(context, _stroke[^1], reach);
    }

    private void ExcludeBehindShortRoads(RoadValidator context, Vector2 corner, float reach)
    {
        var roads = context.RoadGraphDataReader;
        if (!roads.TryGetNodeAtPosition(corner.ToHorizontalVec3(), out var node)) return;

        foreach (var entry in roads.GetNode(node).Segments)
        {
            var road = entry.SegmentId;
            if (!roads.HasSegment(road, Built) || roads.GetLength(road, Built) >= context.RoadTypeOf(road, Built).Width / 2f + reach) continue;
            if (!roads.TryGetNode(roads.GetOtherNode(road, entry.IntersectionPosition), out var farNode)) continue;

            foreach (var behind in farNode.Segments) _excludedSegments.Add(behind.SegmentId);
        }
    }

    private Vector2? FindApproachToRoad(float clearance)
    {
        for (var i = 1; i < _stroke.Count; i++)
        {
            for (var j = 1; j < _road.Count; j++)
                if (FindApproach(_stroke[i - 1], _stroke[i], _road[j - 1], _road[j], clearance) is { } approach) return approach;
        }

        return null;
    }

    /// <summary>A stroke gets no junction with itself, so it must not cross or touch its own earlier part.</summary>
    private Vector2? FindCollisionWithItself(float clearance)
    {
        // Pieces count as neighbours until the distance along the stroke is long enough for a half circle.
        var halfCircle = clearance * MathF.PI / 2f;
        for (var i = 1; i < _stroke.Count; i++)
        {
            var (a, b) = (_stroke[i - 1], _stroke[i]);
            var between = 0f;
            for (var j = i + 2; j < _stroke.Count; j++)
            {
                var (c, d) = (_stroke[j - 1], _stroke[j]);
                between += Vector2.Distance(_stroke[j - 2], c);
                if (between > halfCircle && FindApproach(a, b, c, d, clearance) is { } approach) return approach;
                if (VectorMathUtils.LineSegmentIntersectionHorizontalVec2(a, b, c, d, out var crossing)) return crossing;
            }
        }

        return null;
    }
}
