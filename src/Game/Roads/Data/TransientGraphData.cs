namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>Derived runtime data of one graph.</summary>
public sealed class TransientGraphData
{
    /// <summary>Crossings keyed by position, with y = 0.</summary>
    public Dictionary<Vector3, SplineIntersectionData> IntersectionData { get; set; } = null!;

    /// <summary>Each segment's bounds on the ground; the rectangle's y is world z.</summary>
    public Dictionary<SegmentId, Rect> BoundingBoxes { get; set; } = null!;

    /// <summary>The circle that each junction occupies in the buildable area.</summary>
    public Dictionary<NodeId, (Vector3 Centre, float Radius)> AreaFlagCircles { get; set; } = null!;

    /// <summary>Where each point lies on its segment, from 0 to 1.</summary>
    public Dictionary<PointId, float> PointPercentages { get; set; } = null!;

    public void Initialize()
    {
        IntersectionData = [];
        BoundingBoxes = [];
        AreaFlagCircles = [];
        PointPercentages = [];
    }

    public void Reset()
    {
        IntersectionData.Clear();
        BoundingBoxes.Clear();
        AreaFlagCircles.Clear();
        PointPercentages.Clear();
    }
}
