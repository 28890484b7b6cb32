using System.Numerics;
using Korvex.Engine;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>What is computed about one graph while it is in use.</summary>
public sealed class TransientGraphData
{
    /// <summary>The crossings by their place with a height of 0.</summary>
    public Dictionary<Vector3, SplineIntersectionData> IntersectionData { get; set; } = null!;

    /// <summary>Each segment's rectangle on the ground: x along the world's x, y along its z.</summary>
    public Dictionary<SegmentId, Rect> BoundingBoxes { get; set; } = null!;

    /// <summary>The circle that each junction takes on the buildable area.</summary>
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
