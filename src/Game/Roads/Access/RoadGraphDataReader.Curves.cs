/*
 * Answers questions about road curves, mostly by forwarding to the spline graph that
 * roadGraphReaders holds for the requested view. Percentages run from 0 at a segment's start to 1
 * at its end. On top of the forwarding, it turns tangents to point into a road, maps world
 * positions to percentages on the stored road, and spreads a built road's points between its
 * junction anchors. For the last, CalculateContractedPositions has KeepStripBetweenAnchors correct
 * the anchor pair before it samples the curve.
 */
using Korvex.Vantor.Core.Roads.Graph;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Roads.Data;

// Queries on the curves themselves, answered by the view's spline graph.
public partial class RoadGraphDataReader
{
    /// <inheritdoc cref="IReadableRoadGraph.FindClosestPoint"/>
    public RoadProximityEvaluation FindClosestPoint(Vector3 position, RoadGraphViewType roadGraphView) =>
        roadGraphReaders[roadGraphView].FindClosestPoint(position);

    /// <inheritdoc cref="IReadableRoadGraph.GetRoadArea"/>
    public List<Quadrilateral>? GetRoadArea(
        PointId startPoint, PointId endPoint, float roadWidth, bool leftCap, bool rightCap, RoadGraphViewType graphType, Vector3 offset) =>
        roadGraphReaders[graphType].GetRoadArea(startPoint, endPoint, roadWidth, leftCap, rightCap, offset);

    public Vector3[] GetApproximatedWorldPositions(RoadGraphViewType graphType, PointId startPoint, PointId endPoint) =>
        roadGraphReaders[graphType].GetApproximatedWorldPositions(startPoint, endPoint);

    /// <summary>
    /// An override also affects CalculateContractedPositions, which calls this method, but not
    /// GetOutgoingTangentAtCorner, which asks the reader directly.
    /// </summary>
    public virtual Vector3 GetTangentAtPercentage(SegmentId segmentId, float percentage, bool useCached, RoadGraphViewType type) =>
        roadGraphReaders[type].GetTangentAtPercentage(segmentId, percentage, useCached);

    public Vector3 GetTangentAtDistance(SegmentId segmentId, float t, RoadGraphViewType type) =>
        roadGraphReaders[type].GetTangentAtDistance(segmentId, t);

    public float GetLength(SegmentId segmentId, RoadGraphViewType type) => roadGraphReaders[type].GetLength(segmentId);

    public float GetDistance(SegmentId segmentId, float t, RoadGraphViewType type) => roadGraphReaders[type].GetDistance(segmentId, t);

    /// <inheritdoc cref="IReadableRoadGraph.GetPositionAtPercentage"/>
    public Vector3 GetPositionAtPercentage(SegmentId segmentId, float t, bool useCahce, RoadGraphViewType type) =>
        roadGraphReaders[type].GetPositionAtPercentage(segmentId, t, useCahce);

    public float GetPercentageAtPoint(PointId pointId, RoadGraphViewType type) => roadGraphReaders[type].GetPercentageAtPoint(pointId);

    public float GetPercentageAtPositionOfSegment(SegmentId segmentId, Vector3 worldPosition, RoadGraphViewType type) =>
        roadGraphReaders[type].GetPercentageAtPositionOfSegment(segmentId, worldPosition);

    /// <inheritdoc cref="IReadableRoadGraph.IsPositionOnSegment"/>
    public bool IsPositionOnSegment(SegmentId segmentId, Vector3 worldPosition, RoadGraphViewType type) =>
        roadGraphReaders[type].IsPositionOnSegment(segmentId, worldPosition);

    /// <summary>The unit direction from one end of a road into it.</summary>
    public Vector3 GetOutgoingTangentAtCorner(
        SegmentId segmentId, IntersectionPosition intersectionPosition, bool useCached, RoadGraphViewType type)
    {
        var tangent = roadGraphReaders[type].GetTangentAtPercentage(segmentId, intersectionPosition.ToCornerPercentage(), useCached);
        // The curve's tangent runs from start to end, so at the end it has to be reversed to point
        // into the road. A straight road along +X gives +X at its start and -X at its end.
        return intersectionPosition == IntersectionPosition.End ? -tangent : tangent;
    }

    /// <summary>The percentage on the road as it is stored, before its ends were contracted at junctions.</summary>
    public float GetPercentageAtPositionOfSegmentUnscaled(
        SegmentId segmentId, Vector3 worldPosition, RoadGraphViewType roadGraphViewType, out PointId closestPointAfterPerc)
    {
        // Any view except Preview is answered from the Default graph, together with the stored
        // points of the segment, whichever view was passed in.
        if (roadGraphViewType != RoadGraphViewType.Preview)
        {
            var points = GetPointsFromSegment(segmentId, RoadGraphViewType.Default);
            return roadGraphReaders[RoadGraphViewType.Default]
                .GetPercentageAtPositionOfSegmentUnscaled(segmentId, points, worldPosition, out closestPointAfterPerc);
        }

        // A preview road takes its plain percentage, and the point is searched from that. The
        // point is PointId.INVALID when no point lies at or after the percentage.
        var percentage = GetPercentageAtPositionOfSegment(segmentId, worldPosition, roadGraphViewType);
        closestPointAfterPerc = GetClosestPointAfterPercentage(segmentId, percentage, roadGraphViewType);
        return percentage;
    }

    /// <summary>Spreads the points of a built road between its two anchors. The tangents point into the road.</summary>
    public Dictionary<PointId, Vector3> CalculateContractedPositions(
        Segment segment, float tEnd, float tStart, out Vector3 startTangent, out Vector3 endTangent)
    {
        const RoadGraphViewType view = RoadGraphViewType.Default;
        const float inset = 0.001f;
        // Has to run before the loop, since it may move both ends. Only the local copies change;
        // the caller's anchor values stay as they were.
        KeepStripBetweenAnchors(segment.Id, ref tStart, ref tEnd);

        startTangent = Vector3.Zero;
        endTangent = Vector3.Zero;
        var positions = new Dictionary<PointId, Vector3>(segment.PointIds.Length);
        for (var i = 0; i < segment.PointIds.Length; i++)
        {
            // Maps the stored percentage linearly onto the strip: with anchors at 0.1 and 0.9, a
            // point stored at 0.25 lands at 0.1 + 0.8 * 0.25 = 0.3.
            var percentage = tStart + (tEnd - tStart) * GetDataPercentageAtPoint(segment.PointIds[i]);
            // Tangents are sampled slightly inside the strip instead of right at the anchor. With
            // a single point only the first branch runs, and endTangent stays zero.
            if (i == 0) startTangent = GetTangentAtPercentage(segment.Id, percentage + inset, false, view);
            else if (i == segment.PointIds.Length - 1) endTangent = -GetTangentAtPercentage(segment.Id, percentage - inset, false, view);
            // Add throws on a repeated key, so a point may occur only once in a segment.
            positions.Add(segment.PointIds[i], GetPositionAtPercentage(segment.Id, percentage, false, view));
        }

        return positions;
    }

    // Two junctions close together claim the same stretch. A road that ran backwards between them would reverse both arms.
    private void KeepStripBetweenAnchors(SegmentId segmentId, ref float tStart, ref float tEnd)
    {
        const float shortestStrip = 0.25f;
        // Converts the shortest strip from a length to a percentage: 0.025 on a road of length 10.
        // The cap at 1 makes a road shorter than the strip use its whole length.
        var least = MathF.Min(shortestStrip / GetLength(segmentId, RoadGraphViewType.Default), 1f);
        if (tEnd - tStart >= least) return;

        // Centres the shortest strip on the middle of the two anchors, then shifts it to stay
        // within the road. With 0.025 as the least, anchors 0.6 and 0.5 become 0.5375 and 0.5625,
        // while 0.99 and 1 become 0.975 and 1.
        tStart = Math.Clamp((tStart + tEnd - least) * 0.5f, 0f, 1f - least);
        tEnd = tStart + least;
    }

    /// <summary>
    /// Returns the first match, so it relies on PointIds being ordered along the road. With points
    /// at 0, 0.4 and 1, a percentage of 0.4 gives the second point and 0.5 the third.
    /// </summary>
    private PointId GetClosestPointAfterPercentage(SegmentId segmentId, float perc, RoadGraphViewType type)
    {
        foreach (var pointId in GetSegment(segmentId, type).PointIds)
        {
            if (GetPercentageAtPoint(pointId, type) >= perc) return pointId;
        }

        // Reached when the percentage lies beyond the last point; the caller gets an invalid id
        // and no exception.
        _logger.Error("Unable to find a point after this percentage {0} segmentId {1}", perc, segmentId);
        return PointId.INVALID;
    }
}
