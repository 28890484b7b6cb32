using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Roads.Data;

// Proximity and crossings on the ground plane. A rectangle's y is the world's z; crossings have a height of 0.
public partial class RoadGraphDataReader
{
    private const float CrossingSearchMargin = 10f;
    private const float EndCrossingRadiusSquared = 4f;

    private readonly HashSet<SegmentId> _segmentIdsCachedSet = [];
    private readonly List<Vector3> _crossedPositions = [];

    /// <summary>The roads that have a point within the radius. The next call overwrites the set.</summary>
    public HashSet<SegmentId> GetSegmentsAt(Vector2 position, float radius, RoadGraphViewType roadGraphViewType)
    {
        _segmentIdsCachedSet.Clear();
        foreach (var point in GetGraphDataForType(roadGraphViewType).Points.Values)
        {
            if (Vector2.DistanceSquared(point.Position.ToXz(), position) < radius * radius) _segmentIdsCachedSet.Add(point.SegmentId);
        }

        return _segmentIdsCachedSet;
    }

    public Dictionary<SegmentId, Rect>.ValueCollection GetAllBoundingBoxes(RoadGraphViewType type) =>
        transientModel.TransientGraphData[type].BoundingBoxes.Values;

    public Rect GetBoundingBoxOfSegment(SegmentId segmentId, RoadGraphViewType type)
    {
        if (transientModel.TransientGraphData[type].BoundingBoxes.TryGetValue(segmentId, out var box)) return box;
        _logger.Error("Bounding box not found for segment {0} in graph {1}", segmentId.Index, type);
        return default;
    }

    /// <summary>The rectangle around the segment's points, grown by half the road's width.</summary>
    public Rect CalculateBoundingBoxOfSegment(SegmentId segmentId, RoadGraphViewType type)
    {
        var segment = GetSegment(segmentId, type);
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        foreach (var pointId in segment.PointIds)
        {
            var position = GetPointPosition(pointId, type).ToXz();
            min = Vector2.Min(min, position);
            max = Vector2.Max(max, position);
        }

        var margin = new Vector2(GetBoundingBoxMargin(segment));
        return Rect.FromMinMax(min - margin, max + margin);
    }

    /// <summary>A broad-phase test: true if the cached bounding boxes are within the distance on both axes.</summary>
    public bool PerformSegmentBoundingBoxCheck(
        SegmentId segmentId1, RoadGraphViewType type1, SegmentId segmentId2, RoadGraphViewType type2, float minDistanceBetweenRoads)
    {
        return Grow(GetBoundingBoxOfSegment(segmentId1, type1)).Overlaps(Grow(GetBoundingBoxOfSegment(segmentId2, type2)));

        Rect Grow(Rect box) => box with { Width = box.Width + minDistanceBetweenRoads, Height = box.Height + minDistanceBetweenRoads };
    }

    /// <summary>Appends the positions where the polylines of two roads touch or cross, possibly more than once each.</summary>
    /// <returns>False when the roads are far apart; otherwise whether the list holds anything.</returns>
    public bool TryGetSegmentIntersection(
        SegmentId segmentId1, RoadGraphViewType type1, SegmentId segmentId2, RoadGraphViewType type2, List<Vector3> intersections)
    {
        if (!PerformSegmentBoundingBoxCheck(segmentId1, type1, segmentId2, type2, CrossingSearchMargin)) return false;

        _crossedPositions.Clear();
        foreach (var pointId in GetSegment(segmentId2, type2).PointIds) _crossedPositions.Add(GetPointPosition(pointId, type2));

        var ids = GetSegment(segmentId1, type1).PointIds;
        for (var i = 0; i + 1 < ids.Length; i++)
        {
            var a = GetPointPosition(ids[i], type1);
            var b = GetPointPosition(ids[i + 1], type1);
            for (var j = 0; j + 1 < _crossedPositions.Count; j++)
            {
                if (TryIntersect(a, b, _crossedPositions[j], _crossedPositions[j + 1], out var crossing))
                    intersections.Add(crossing with { Y = 0f });
            }
        }

        return intersections.Count > 0;
    }

    /// <summary>
    /// Like <see cref="TryGetSegmentIntersection"/>, for the road being drawn. An end that lies on the built road replaces the
    /// crossings next to it.
    /// </summary>
    public bool TryGetPreviewSegmentIntersection(SegmentId defaultSegmentId, SegmentId previewSegmentId, List<Vector3> intersections)
    {
        TryGetSegmentIntersection(defaultSegmentId, RoadGraphViewType.Default, previewSegmentId, RoadGraphViewType.Preview, intersections);
        var preview = GetSegment(previewSegmentId, RoadGraphViewType.Preview);
        PreferEnd(defaultSegmentId, GetPointPosition(preview.FirstPoint, RoadGraphViewType.Preview), intersections);
        PreferEnd(defaultSegmentId, GetPointPosition(preview.LastPoint, RoadGraphViewType.Preview), intersections);
        return intersections.Count > 0;
    }

    private static float GetBoundingBoxMargin(Segment segment)
    {
        var roadType = segment.RoadResourceRef;
        if (DataReaders.Cache.Require<IConfigDataReader>().GetRoadConfig(roadType) is { } config) return config.Width * 0.5f;
        _logger.Error("Could not find roadConfig for {0} ({1})", roadType.GetNull()?.Name ?? "<balancing not found>", roadType);
        return 1f;
    }

    private static bool TryIntersect(Vector3 a, Vector3 b, Vector3 c, Vector3 d, out Vector3 crossing)
    {
        crossing = a;
        if (a.NearlyEquals(c) || a.NearlyEquals(d)) return true;
        crossing = b;
        if (b.NearlyEquals(c) || b.NearlyEquals(d)) return true;
        return VectorMathUtils.LineSegmentIntersectionHorizontal(a, b, c, d, out crossing);
    }

    private void PreferEnd(SegmentId defaultSegmentId, Vector3 end, List<Vector3> intersections)
    {
        if (!IsPositionOnSegment(defaultSegmentId, end, RoadGraphViewType.Default)) return;
        for (var i = intersections.Count - 1; i >= 0; i--)
        {
            if (Vector3.DistanceSquared(intersections[i], end) < EndCrossingRadiusSquared) intersections.RemoveAt(i);
        }

        intersections.Add(end with { Y = 0f });
    }
}
