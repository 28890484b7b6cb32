using System.Text;
using Korvex.Vantor.Core.Roads.Data;

namespace Korvex.Vantor.Utilities;

/// <summary>Splits a road's curve in two, each half again with a single control point.</summary>
public static class BezierUtils
{
    /// <summary>How far the cubic curve's two control points are pulled towards the road's single control point.</summary>
    private const float ControlPull = 0.6f;

    private static readonly ILogger _logger = LoggerProvider.Get(typeof(BezierUtils));

    /// <summary>For a segment of a road graph.</summary>
    public static (Vector3 First, Vector3 Second) GetSplitControlPoints(
        RoadGraphViewType roadViewType, Segment segment, float percentage, RoadGraphDataReader dataReader) =>
        GetSplitControlPoints(
            percentage, dataReader.GetPointPosition(segment.FirstPoint, roadViewType), segment.ControlPointPosition,
            dataReader.GetPointPosition(segment.LastPoint, roadViewType));

    /// <summary>For a road from start to end with its control point.</summary>
    public static (Vector3 First, Vector3 Second) GetSplitControlPoints(float percentage, Vector3 start, Vector3 control, Vector3 end) =>
        GetSplitControlPoints(percentage, start, Vectors.Lerp(start, control, ControlPull), Vectors.Lerp(end, control, ControlPull), end);

    /// <summary>
    /// The control points are where the tangents meet. A straight half has none: it gets its midpoint and an error is
    /// logged.
    /// </summary>
    public static (Vector3 First, Vector3 Second) GetSplitControlPoints(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3)
    {
        var q0 = Vectors.Lerp(p0, p1, t);
        var q1 = Vectors.Lerp(p1, p2, t);
        var q2 = Vectors.Lerp(p2, p3, t);
        var r0 = Vectors.Lerp(q0, q1, t);
        var r1 = Vectors.Lerp(q1, q2, t);
        var s0 = Vectors.Lerp(r0, r1, t);

        var problems = new StringBuilder();
        if (!VectorMathUtils.LineLineIntersection(p0, q0 - p0, s0, r0 - s0, out var first))
        {
            first = Vectors.Lerp(q0, r0, 0.5f);
            problems.Append("Could not get intersection for first control point. Using fallback value.\n");
        }

        if (!VectorMathUtils.LineLineIntersection(s0, r1 - s0, p3, q2 - p3, out var second))
        {
            second = Vectors.Lerp(r1, q2, 0.5f);
            problems.Append("Could not get intersection for second control point. Using fallback value.\n");
        }

        if (problems.Length > 0)
        {
            _logger.Error($"{problems}\nCheck your input:\np0 {p0} p1 {p1} p2 {p2} p3 {p3}\nq0 {q0} q1 {q1} q2 {q2}\nr0 {r0} r1 {r1}\ns0 {s0}");
        }

        return (first, second);
    }

    /// <summary>Draws the subdivision steps for one second: the control polygon in red, then blue, then green.</summary>
    public static void DebugDrawBezierSplitting(
        Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, Vector3 q0, Vector3 q1, Vector3 q2, Vector3 r0, Vector3 r1)
    {
        const float seconds = 1;
        DebugLines.Draw(p0, p1, Color.Red, seconds);
        DebugLines.Draw(p1, p2, Color.Red, seconds);
        DebugLines.Draw(p2, p3, Color.Red, seconds);
        DebugLines.Draw(q0, q1, Color.Blue, seconds);
        DebugLines.Draw(q1, q2, Color.Blue, seconds);
        DebugLines.Draw(r0, r1, Color.Green, seconds);
    }
}
