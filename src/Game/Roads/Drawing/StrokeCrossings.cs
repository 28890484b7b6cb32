using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Roads.InputHandling;

/// <summary>Finds the places where a stroke meets built roads. Validation reads them, and the commit makes junctions there.</summary>
internal sealed class StrokeCrossings(RoadGraphDataReader roads)
{
    private const RoadGraphViewType Built = RoadGraphViewType.Default;
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    /// <summary>A crossing this close to a node goes through the node: the pointer never hits it exactly.</summary>
    private const float NodeReach = 2f;

    private const float SearchMargin = 10f;
    private const float ClosestCrossings = 1f;
    private const int RefinementSteps = 4;

    private static readonly ILogger _logger = LoggerProvider.Get<StrokeCrossings>();

    private readonly RoadCourse _builtCourse = new(roads);
    private readonly RoadCourse _strokeCourse = new(roads);
    private readonly List<Vector3> _positions = [];

    /// <summary>An empty map whose keys compare by distance.</summary>
    public static Dictionary<Vector3, SplineIntersectionData> CreateMap() => new(new ByDistance());

    /// <summary>Refills the map. Returns true if the stroke ends on a crossing, within 5 % of its length.</summary>
    public bool Find(SegmentId stroke, Dictionary<Vector3, SplineIntersectionData> records)
    {
        records.Clear();
        var isEndSnapped = false;
        var (first, last) = roads.GetCornerPointsOfSegment(stroke, Preview);
        foreach (var road in roads.GetAllSegmentsOfGraph(Built))
        {
            _positions.Clear();
            if (!roads.PerformSegmentBoundingBoxCheck(road, Built, stroke, Preview, SearchMargin)) continue;
            if (!roads.TryGetPreviewSegmentIntersection(road, stroke, _positions)) continue;

            // Backwards, because the stroke's ends are listed last and win over crossings beside them.
            for (var i = _positions.Count - 1; i >= 0; i--)
            {
                var position = _positions[i];
                var isStrokeEnd = RoadCourse.IsSamePlace(position, first) || RoadCourse.IsSamePlace(position, last);
                if (!isStrokeEnd) position = Settle(position, road, stroke);

                var onStroke = new SplineIntersectionEntry(stroke, Preview, roads.GetPercentageAtPositionOfSegment(stroke, position, Preview));
                isEndSnapped |= onStroke.Percentage > Segment.SEGMENT_END_T;
                Add(records, position, road, onStroke);
            }
        }

        return isEndSnapped;
    }

    /// <summary>
    /// Crossings are found on the chords between the points. This moves one to where the curves cross, so that cutting
    /// there bends neither road.
    /// </summary>
    private Vector3 Settle(Vector3 position, SegmentId road, SegmentId stroke)
    {
        var built = _builtCourse.Of(road, Built);
        var drawn = _strokeCourse.Of(stroke, Preview);
        for (var i = 0; i < RefinementSteps; i++)
        {
            var along = built.TangentAt(built.Nearest(position, out var onRoad)).ToXz();
            var across = drawn.TangentAt(drawn.Nearest(position, out var onStroke)).ToXz();
            var step = Cross((onStroke - onRoad).ToXz(), across) / Cross(along, across);
            // Nearly parallel tangents meet far away; validation refuses such a crossing anyway.
            if (!(MathF.Abs(step) < SearchMargin)) break;

            position = (onRoad.ToXz() + along * step).ToHorizontalVec3();
        }

        foreach (var corner in (ReadOnlySpan<Vector3>)[built[0], built[built.Count - 1]])
        {
            if (Vector2.Distance(corner.ToXz(), position.ToXz()) < NodeReach) return corner with { Y = 0f };
        }

        return position;
    }

    private void Add(Dictionary<Vector3, SplineIntersectionData> records, Vector3 position, SegmentId road, SplineIntersectionEntry onStroke)
    {
        var onRoad = roads.GetPercentageAtPositionOfSegment(road, position, Built);
        if (records.TryGetValue(position, out var known))
        {
            if (!known.ContainsDefaultSegmentId(road)) known.AddSegment(road, onRoad);
            return;
        }

        foreach (var (other, record) in records)
        {
            var distance = Vector3.Distance(other, position);
            if (distance >= ClosestCrossings) continue;
            if (record.ContainsDefaultSegmentId(road)) return;

            // The junction validator refuses the stroke, so this is no error.
            _logger.Debug(
                "Points too close to each other while detecting spline intersection points. Existing: [{0}] new: [{1}] Distance [{2}]",
                other, position, distance);
            break;
        }

        var crossing = new SplineIntersectionData(new SplineIntersectionEntry(road, Built, onRoad), onStroke);
        // A stroke that passes through a node on one side of a bend crosses only one of its roads, but joins them all.
        if (roads.TryGetNodeAtPosition(position, out var node))
        {
            foreach (var entry in roads.GetNode(node).Segments)
            {
                if (roads.HasSegment(entry.SegmentId, Built) && !crossing.ContainsDefaultSegmentId(entry.SegmentId))
                    crossing.AddSegment(entry.SegmentId, entry.SegmentPercentage);
            }
        }

        records.Add(position, crossing);
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>No hash code is consistent with a distance tolerance, so the few keys share one bucket.</summary>
    private sealed class ByDistance : IEqualityComparer<Vector3>
    {
        public bool Equals(Vector3 a, Vector3 b) => RoadCourse.IsSamePlace(a, b);

        public int GetHashCode(Vector3 position) => 0;
    }
}
