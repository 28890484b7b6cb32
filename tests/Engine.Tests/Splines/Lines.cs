using System.Numerics;
using Korvex.Engine.Splines;

namespace Korvex.Engine.Tests.Splines;

internal static class Lines
{
    /// <summary>A smooth open line through the points.</summary>
    public static Spline Line(params ReadOnlySpan<Vector3> points)
    {
        var line = new Spline();
        foreach (var point in points) line.Add(point);
        return line;
    }
}
