using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Roads.Graph;

/// <summary>The curves of one road graph view in the scene.</summary>
public interface IRoadGraph : IWritableRoadGraph, IReadableRoadGraph;

/// <summary>Mirrors changes of the road data into the scene. Only the road controller holds it.</summary>
public interface IWritableRoadGraph
{
    void CreateSegment(Point[] points, Segment segment);

    /// <summary>Extends the segment that was created last.</summary>
    void AppendPoint(PointId id, Vector3 position);

    void SetPointPosition(PointId pointId, Vector3 position);

    /// <summary>Tints the segment red while its preview is invalid.</summary>
    void SetSegmentValidState(Segment segment);

    /// <summary>Mixes a colour over a segment.</summary>
    void Tint(SegmentId segmentId, Color overlay);

    void ForceRefreshSpline(SegmentId segmentId);

    void DestroyAllSegments();

    void RemovePoint(PointId pointId, SegmentId segmentId);

    void DestroySegment(SegmentId segmentId);

    /// <summary>Contracts a built road so that it ends where its junctions begin.</summary>
    void UpdateContractedPositions(
        Dictionary<PointId, Vector3> contractedPositions, Vector3 startTangent, Vector3 endTangent, Segment segment);
}

/// <summary>Geometric queries on roads. A percentage (t) is the fraction of a road's length, from 0 to 1.</summary>
public interface IReadableRoadGraph
{
    Vector3 GetTangentAtDistance(SegmentId segmentId, float distance);

    Vector3 GetTangentAtPercentage(SegmentId segmentId, float percentage, bool useCached);

    float GetLength(SegmentId segmentId);

    float GetDistance(SegmentId segmentId, float t);

    /// <summary>The height is the terrain's, where there is a terrain.</summary>
    Vector3 GetPositionAtPercentage(SegmentId segmentId, float t, bool useCache);

    /// <summary><see cref="RoadProximityEvaluation.Invalid"/> when the graph has no road.</summary>
    RoadProximityEvaluation FindClosestPoint(Vector3 position);

    /// <summary>The footprint between two points of one road. A cap extends its end by half the width.</summary>
    /// <returns>A buffer that the next call overwrites; null when the stretch is too short.</returns>
    List<Quadrilateral>? GetRoadArea(
        PointId startPoint, PointId endPoint, float roadWidth, bool isStartCap, bool isEndCap, Vector3 offset);

    Vector3[] GetApproximatedWorldPositions(PointId startPoint, PointId endPoint);

    float GetPercentageAtPositionOfSegment(SegmentId segmentId, Vector3 worldPosition);

    /// <summary>The percentage on the curve through the given points, ignoring any contraction at junctions.</summary>
    float GetPercentageAtPositionOfSegmentUnscaled(
        SegmentId segmentId, Point[] points, Vector3 worldPosition, out PointId closestPointIdAfter);

    float GetPercentageAtPoint(PointId pointId);

    /// <summary>True within 0.1 m of the centre line.</summary>
    bool IsPositionOnSegment(SegmentId segmentId, Vector3 worldPosition);
}
