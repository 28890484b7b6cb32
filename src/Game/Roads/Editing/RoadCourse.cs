using Korvex.Engine.Splines;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Roads.Services;

/// <summary>
/// A reusable spline through a segment's stored points, from node to node. The splines in the scene are contracted at
/// junctions, so they cannot answer questions about the stretch inside one.
/// </summary>
internal sealed class RoadCourse(RoadGraphDataReader reader)
{
    private readonly Spline _spline = new();

    /// <summary>The result is valid until the next call.</summary>
    public Spline Of(SegmentId segmentId, RoadGraphViewType view)
    {
        _spline.Clear();
        foreach (var point in reader.GetSegment(segmentId, view).PointIds) _spline.Add(reader.GetPointPosition(point, view));
        return _spline;
    }

    /// <summary>The horizontal direction from a corner into the road.</summary>
    public Vector3 OutgoingDirection(SegmentId segmentId, IntersectionPosition corner, RoadGraphViewType view)
    {
        var tangent = Of(segmentId, view).TangentAt(corner.ToCornerPercentage()) with { Y = 0f };
        return Vectors.Normalize(corner == IntersectionPosition.End ? -tangent : tangent);
    }

    /// <summary>
    /// The corner of a segment that lies at a position, or Middle. The positions in crossing records are classified by fraction
    /// of the length: on a long road, Start can be many metres from the first point.
    /// </summary>
    public IntersectionPosition CornerAt(SegmentId segmentId, Vector3 position, RoadGraphViewType view)
    {
        var segment = reader.GetSegment(segmentId, view);
        if (IsSamePlace(reader.GetPointPosition(segment.FirstPoint, view), position)) return IntersectionPosition.Start;
        return IsSamePlace(reader.GetPointPosition(segment.LastPoint, view), position) ? IntersectionPosition.End : IntersectionPosition.Middle;
    }

    /// <summary>Compares on the ground plane, with the tolerance of the node lookup.</summary>
    public static bool IsSamePlace(Vector3 a, Vector3 b) => (a with { Y = 0f }).NearlyEquals(b with { Y = 0f });
}
