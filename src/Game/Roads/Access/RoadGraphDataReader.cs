/*
 * Looks up segments, points and cached road data by id, in either the built roads or the preview
 * being drawn. A query passes its view to GetGraphDataForType, which picks the graph from the
 * persistent model for built roads or from the transient model for the preview, and then follows
 * ids from segment to point or back. Failure takes two forms: GetSegment and GetPoint throw on an
 * unknown id, while methods that go through TryGetSegment log an error and return an empty or
 * default value. The graphs are read afresh on each call, so a query sees what RoadGraphDataWriter
 * last stored.
 */
using Korvex.Vantor.Core.Roads.Graph;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>
/// Answers every query about roads, from the two graphs, their caches and their splines. Key and value collections that it
/// returns are live: do not enumerate them while roads are edited.
/// </summary>
public partial class RoadGraphDataReader(
    RoadsPersistentModel persistentModel,
    RoadsTransientModel transientModel,
    IReadOnlyDictionary<RoadGraphViewType, IReadableRoadGraph> roadGraphReaders) : IDataReader
{
    private static readonly ILogger _logger = LoggerProvider.Get<RoadGraphDataReader>();

    public bool IsActiveRoadSelected => transientModel.ActiveRoadResource.IsValid();

    /// <summary>
    /// The built graph is in the persistent model but its caches are in the transient one, so the
    /// Default key is used in both.
    /// </summary>
    private TransientGraphData BuiltCaches => transientModel.TransientGraphData[RoadGraphViewType.Default];

    public bool HasSegments(RoadGraphViewType type) => GetGraphDataForType(type).Segments.Count > 0;

    public bool HasSegment(SegmentId segmentId, RoadGraphViewType type) => GetGraphDataForType(type).Segments.ContainsKey(segmentId);

    public Dictionary<SegmentId, Segment>.KeyCollection GetAllSegmentsOfGraph(RoadGraphViewType type) => GetGraphDataForType(type).Segments.Keys;

    /// <summary>Every segment with its points, to rebuild the splines of a loaded design.</summary>
    public List<(Segment Segment, Point[] Points)> GetSegmentCreationInfo(RoadGraphViewType type) =>
        GetSegmentCreationInfo(GetGraphDataForType(type));

    /// <summary>The spline percentages of every built segment's points. A segment that fails is logged and left out.</summary>
    public Dictionary<SegmentId, List<float>> ComputeDefaultGraphPointPercentages()
    {
        var percentages = new Dictionary<SegmentId, List<float>>();
        foreach (var (id, segment) in GetGraphDataForType(RoadGraphViewType.Default).Segments)
        {
            // The try is inside the loop so that one broken segment does not cost the others their
            // result. The list is complete before Add runs, so a failure leaves no partial entry,
            // and callers must expect missing ids.
            try
            {
                percentages.Add(id, [.. segment.PointIds.Select(point => GetPercentageAtPoint(point, RoadGraphViewType.Default))]);
            }
            catch (Exception exception)
            {
                _logger.Error(exception, "Could not compute graph point percentages for segment {0}", id);
            }
        }

        return percentages;
    }

    /// <summary>
    /// Throws for an unknown id, so use HasSegment first when the segment may be gone.
    /// TryGetSegment reads the graph directly and does not pass through an override of this method.
    /// </summary>
    public virtual Segment GetSegment(SegmentId segmentId, RoadGraphViewType type) =>
        GetGraphDataForType(type).Segments.TryGetValue(segmentId, out var segment)
            ? segment
            : throw new KeyNotFoundException($"Segment does not exist with id {segmentId} in graph {type}");

    /// <summary>The segment that owns the point.</summary>
    public Segment GetSegment(PointId pointId, RoadGraphViewType type) => GetSegment(GetPoint(pointId, type).SegmentId, type);

    public bool GetSegmentValidState(SegmentId segmentId, RoadGraphViewType type) => GetSegment(segmentId, type).IsValid;

    public Point GetPoint(PointId point, RoadGraphViewType type) => GetGraphDataForType(type).Points[point];

    public Vector3 GetPointPosition(PointId pointId, RoadGraphViewType roadGraphView) => GetPoint(pointId, roadGraphView).Position;

    /// <summary>A new array; empty, with an error, for a missing segment.</summary>
    public Point[] GetPointsFromSegment(SegmentId segmentId, RoadGraphViewType type) =>
        TryGetSegment(segmentId, type, out var segment) ? ResolvePoints(segment, GetGraphDataForType(type)) : [];

    /// <summary>
    /// A missing segment is logged, while one without points gives the default silently. The
    /// default is the zero vector, which a caller cannot tell from a real point at the origin.
    /// </summary>
    public Vector3 GetFirstPointPosition(SegmentId segmentId, RoadGraphViewType type) =>
        TryGetSegment(segmentId, type, out var segment) && segment.PointIds is [var first, ..] ? GetPointPosition(first, type) : default;

    public Vector3 GetLastPointPosition(SegmentId segmentId, RoadGraphViewType type) =>
        TryGetSegment(segmentId, type, out var segment) && segment.PointIds is [.., var last] ? GetPointPosition(last, type) : default;

    public (Vector3 First, Vector3 Last) GetCornerPointsOfSegment(SegmentId segmentId, RoadGraphViewType type) =>
        TryGetSegment(segmentId, type, out var segment)
            ? (GetPointPosition(segment.FirstPoint, type), GetPointPosition(segment.LastPoint, type))
            : default;

    /// <summary>
    /// The order is from the end backwards: for point ids [4, 7, 9] the result holds the position
    /// of 9, then that of 7. A segment with a single point fails the pattern and gives the warning
    /// and two zero vectors; a missing segment also logs the error from TryGetSegment.
    /// </summary>
    public (Vector3 Last, Vector3 SecondToLast) GetLastTwoPointsOfSegment(SegmentId segmentId, RoadGraphViewType type)
    {
        if (TryGetSegment(segmentId, type, out var segment) && segment.PointIds is [.., var secondToLast, var last])
            return (GetPointPosition(last, type), GetPointPosition(secondToLast, type));

        _logger.Warn("Trying to get the last two points of a segment that's too short. You shouldn't be doing that");
        return default;
    }

    /// <summary>
    /// Accepts the two ends only; another heading is logged and gives the zero vector. A missing
    /// segment throws here, because the lookup goes through GetSegment.
    /// </summary>
    public Vector3 GetPositionAtSegmentHeading(SegmentId segmentId, IntersectionPosition heading, RoadGraphViewType type)
    {
        if (heading == IntersectionPosition.End) return GetPointPosition(GetSegment(segmentId, type).LastPoint, type);
        if (heading == IntersectionPosition.Start) return GetPointPosition(GetSegment(segmentId, type).FirstPoint, type);

        _logger.Error("This function is meant to be used for corners only. SegmentId: {0} Heading: {1}", segmentId, heading);
        return Vector3.Zero;
    }

    /// <summary>The point's index in its segment, or -1.</summary>
    public int GetPointIndex(PointId pointId, RoadGraphViewType type) => Array.IndexOf(GetSegment(pointId, type).PointIds, pointId);

    /// <summary><see cref="PointId.INVALID"/> for a segment's first point.</summary>
    public PointId GetPreviousPoint(PointId pointId, RoadGraphViewType type) => GetNeighbourPoint(pointId, -1, type);

    /// <summary><see cref="PointId.INVALID"/> for a segment's last point.</summary>
    public PointId GetNextPoint(PointId pointId, RoadGraphViewType type) => GetNeighbourPoint(pointId, 1, type);

    /// <summary>
    /// Hands out the live map. SetIntersectionData on the writer swaps in a different one, so fetch
    /// it again instead of keeping the reference.
    /// </summary>
    public Dictionary<Vector3, SplineIntersectionData> GetIntersectionData() => BuiltCaches.IntersectionData;

    /// <summary>The percentage that was stored for a built point, before any contraction.</summary>
    public float GetDataPercentageAtPoint(PointId pointId)
    {
        if (BuiltCaches.PointPercentages.TryGetValue(pointId, out var percentage)) return percentage;
        // The 0 returned here is also the regular percentage of a road's start, so only the log
        // shows that the value was missing.
        _logger.Error("Point doesn't have a percentage value {0}", pointId);
        return 0f;
    }

    public ResourceRef<RoadResource> GetActiveRoadResource() => transientModel.ActiveRoadResource;

    public bool IsSubscenesMapDataFormat() => transientModel.RoadSubscenesMapDataFormat;

    /// <summary>
    /// The list is filled before it is returned, so segments added or removed later do not change
    /// it.
    /// </summary>
    protected static List<(Segment Segment, Point[] Points)> GetSegmentCreationInfo(GraphData dataGraph) =>
        [.. dataGraph.Segments.Values.Select(segment => (segment, ResolvePoints(segment, dataGraph)))];

    protected GraphData GetGraphDataForType(RoadGraphViewType graphViewType) => RoadGraphs.Select(persistentModel, transientModel, graphViewType);

    /// <summary>
    /// Keeps the order of PointIds, so index i means the same point in both arrays. An id without a
    /// point in the graph throws.
    /// </summary>
    private static Point[] ResolvePoints(Segment segment, GraphData graph)
    {
        var points = new Point[segment.PointIds.Length];
        for (var i = 0; i < points.Length; i++) points[i] = graph.Points[segment.PointIds[i]];
        return points;
    }

    private bool TryGetSegment(SegmentId segmentId, RoadGraphViewType type, out Segment segment)
    {
        if (GetGraphDataForType(type).Segments.TryGetValue(segmentId, out segment)) return true;
        _logger.Error("Segment {0} not found in graph {1}", segmentId.Index, type);
        return false;
    }

    private PointId GetNeighbourPoint(PointId pointId, int step, RoadGraphViewType type)
    {
        var ids = GetSegment(pointId, type).PointIds;
        var index = Array.IndexOf(ids, pointId);
        // The cast to uint checks both ends at once: -1 becomes 4294967295, which is never below
        // the length. The separate test of index is still needed, because a point that is not
        // found has index -1, and with step 1 the sum of 0 would wrongly return the first point.
        // With ids [4, 7, 9], the next after 9 is index 3, which is out of range and gives
        // INVALID.
        return index >= 0 && (uint)(index + step) < (uint)ids.Length ? ids[index + step] : PointId.INVALID;
    }
}
