using System.Numerics;

namespace Korvex.Engine.Splines;

/// <summary>Computes the automatic handles, so that the curve is smooth through all control points.</summary>
internal static class SplineHandles
{
    private const float HandleLengthFactor = 1f / 3f;

    public static void Place(Span<ControlPoint> points, bool closed)
    {
        var last = points.Length - 1;
        for (var i = 0; i <= last; i++)
        {
            if (points[i].HandlesAreSet || (!closed && (i == 0 || i == last))) continue;

            var position = points[i].Position;
            var arriving = position - points[i == 0 ? last : i - 1].Position;
            var leaving = points[i == last ? 0 : i + 1].Position - position;
            var before = arriving.Length();
            var after = leaving.Length();

            // Weight the nearer neighbour more. On a circular arc the tangent is then independent of the point spacing, so a road
            // keeps its shape when it is split next to a point.
            var direction = Vectors.Normalize(Vectors.Normalize(arriving) * after + Vectors.Normalize(leaving) * before);
            if (direction == Vector3.Zero) direction = Vectors.Normalize(arriving + leaving);
            points[i].Inward = -direction * (before * HandleLengthFactor);
            points[i].Outward = direction * (after * HandleLengthFactor);
        }

        if (closed || last < 1) return;

        // An end point has only one neighbour. Aiming at that neighbour's handle bends the curve evenly.
        var start = Towards(points[0], points[1], last > 1 ? points[1].Inward : Vector3.Zero);
        var end = Towards(points[last], points[last - 1], last > 1 ? points[last - 1].Outward : Vector3.Zero);
        if (!points[0].HandlesAreSet) points[0].Outward = start;
        if (!points[last].HandlesAreSet) points[last].Inward = end;
    }

    private static Vector3 Towards(in ControlPoint end, in ControlPoint neighbour, Vector3 handle) =>
        Vectors.Normalize(neighbour.Position + handle - end.Position)
        * (Vector3.Distance(end.Position, neighbour.Position) * HandleLengthFactor);
}
