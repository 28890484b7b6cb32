/*
 * Answers geometric queries by translating road ids into a spline and a control point index
 * through the conversion cache, and then asking the spline. FindClosestPoint goes the other way:
 * the tree finds a spline among all roads, and its computer index leads back to the ids. The area
 * list and the scratch spline are shared between calls, so two calls that use the same one must
 * not overlap.
 */
using Korvex.Engine.Splines;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Roads.Graph.Splines;

// A spline answers every query from one row of samples, so the cached and the exact forms are the same.
public sealed partial class SplineRoadGraph
{
    /// <summary>
    /// The square of 0.1, because it is compared with a squared distance.
    /// </summary>
    private const float OnSegmentDistanceSquared = 0.01f;

    private readonly List<Quadrilateral> _roadArea = [];
    private readonly Spline _uncontracted = new();

    public Vector3 GetTangentAtDistance(SegmentId segmentId, float distance) => GetSpline(segmentId).TangentAtDistance(distance);

    public Vector3 GetTangentAtPercentage(SegmentId segmentId, float percentage, bool useCached) =>
        GetSpline(segmentId).TangentAt(percentage);

    public float GetLength(SegmentId segmentId) => GetSpline(segmentId).Length;

    public float GetDistance(SegmentId segmentId, float t) => GetSpline(segmentId).DistanceAt(t);

    public Vector3 GetPositionAtPercentage(SegmentId segmentId, float t, bool useCache)
    {
        var position = GetSpline(segmentId).PositionAt(t);
        if (DataReaders.Cache.Find<TerrainDataReader>() is { } terrain) position.Y = terrain.GetTerrainHeightAt(position);
        return position;
    }

    public RoadProximityEvaluation FindClosestPoint(Vector3 position)
    {
        if (!_splineTree.Nearest(position, out var place)) return RoadProximityEvaluation.Invalid;

        var computerIndex = _computerIndices[place.Spline];
        // The nearest control point by straight distance, so it can lie before or after the place
        // found on the curve.
        var closestPoint = new InternalPointId(FindClosestPointOnSpline(place.Spline, position), computerIndex);
        return new RoadProximityEvaluation(
            place.Position,
            place.Parameter,
            Vector3.DistanceSquared(position, place.Position),
            _roadGraphConversionCache.GetSegmentIndex(computerIndex),
            _roadGraphConversionCache.GetPoint(closestPoint));
    }

    public List<Quadrilateral>? GetRoadArea(
        PointId startPoint, PointId endPoint, float roadWidth, bool isStartCap, bool isEndCap, Vector3 offset)
    {
        var start = _roadGraphConversionCache.GetInternalPointId(startPoint);
        var end = _roadGraphConversionCache.GetInternalPointId(endPoint);
        if (start == InternalPointId.INVALID || end == InternalPointId.INVALID) return null;

        RoadFootprint footprint;
        // GetSpline throws this exception for a destroyed road, whose slot is null. The caller
        // then gets null, as for an unknown point.
        try
        {
            var spline = GetSpline(start);
            // The end's index is read on the start's spline, so both points must belong to one
            // road.
            footprint = new RoadFootprint(spline, spline.ParameterOf(start.PointIndex), spline.ParameterOf(end.PointIndex));
        }
        catch (ArgumentOutOfRangeException exception)
        {
            var name = _splineComputers[start.ComputerIndex]?.Line.Name ?? "<deleted>";
            _logger.Error(exception, "Failed to get spline '{0}' world positions", name);
            return null;
        }

        // Samples are half a metre apart: a stretch of 1 m has three and passes, one of 0.5 m has
        // two and does not. An end that lies before the start gives fewer still, so the order of
        // the points matters.
        if (footprint.SampleCount <= 2) return null;
        footprint.Fill(_roadArea, roadWidth * 0.5f, isStartCap, isEndCap, offset);
        return _roadArea;
    }

    /// <summary>
    /// Has no check for unknown points, unlike GetRoadArea. Both ids must be known and belong to
    /// the same road.
    /// </summary>
    public Vector3[] GetApproximatedWorldPositions(PointId startPoint, PointId endPoint)
    {
        var start = _roadGraphConversionCache.GetInternalPointId(startPoint);
        var end = _roadGraphConversionCache.GetInternalPointId(endPoint);
        var spline = GetSpline(start);
        return spline.Samples(spline.ParameterOf(start.PointIndex), spline.ParameterOf(end.PointIndex)).ToArray();
    }

    public float GetPercentageAtPositionOfSegment(SegmentId segmentId, Vector3 worldPosition) =>
        GetSpline(segmentId).Nearest(worldPosition, out _);

    /// <summary>
    /// Needs at least one point, in road order, because their indices are matched with parameters
    /// on the scratch spline.
    /// </summary>
    public float GetPercentageAtPositionOfSegmentUnscaled(
        SegmentId segmentId, Point[] points, Vector3 worldPosition, out PointId closestPointIdAfter)
    {
        // A scratch spline, because moving the road's own points there and back would rebuild its strip.
        _uncontracted.Clear();
        foreach (var point in points) _uncontracted.Add(point.Position);
        var percentage = _uncontracted.Nearest(worldPosition, out _);

        closestPointIdAfter = points[0].Id;
        for (var i = 0; i < points.Length; i++)
        {
            // A position exactly on a point counts as past it. With parameters 0, 0.4 and 1, a
            // percentage of 0.25 gives the second point and 0.4 the third.
            if (_uncontracted.ParameterOf(i) <= percentage) continue;
            closestPointIdAfter = points[i].Id;
            break;
        }

        return percentage;
    }

    public float GetPercentageAtPoint(PointId pointId)
    {
        var id = _roadGraphConversionCache.GetInternalPointId(pointId);
        return GetSpline(id).ParameterOf(id.PointIndex);
    }

    public bool IsPositionOnSegment(SegmentId segmentId, Vector3 worldPosition)
    {
        // The distance includes height, so a position 1 m above the centre line is not on the
        // road.
        GetSpline(segmentId).Nearest(worldPosition, out var nearest);
        return Vector3.DistanceSquared(worldPosition, nearest) < OnSegmentDistanceSquared;
    }

    /// <summary>
    /// A tie goes to the lower index, and a spline without points gives 0.
    /// </summary>
    private static int FindClosestPointOnSpline(Spline spline, Vector3 position)
    {
        var closest = 0;
        for (var i = 1; i < spline.Count; i++)
        {
            if (Vector3.DistanceSquared(spline[i], position) < Vector3.DistanceSquared(spline[closest], position)) closest = i;
        }

        return closest;
    }
}
