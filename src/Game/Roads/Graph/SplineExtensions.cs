using Korvex.Engine.Splines;

namespace Korvex.Vantor.Core.Roads.Graph.Splines;

/// <summary>Reads the control points of a spline in the scene.</summary>
public static class SplineExtensions
{
    /// <summary>A spline stores its points relative to its object.</summary>
    public static Vector3 WorldPosition(this SplineLine line, int pointIndex) =>
        line.Transform.Point(SplineRoadGraph.GetSplineControlPoint(line.Spline, pointIndex));
}
