/*
 * Checks how a Bezier curve is split into two halves with a single control point each, and what is
 * returned and logged when those points cannot be constructed.
 */
using System.Numerics;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Tests.Utilities;

public sealed class BezierUtilsTests : IDisposable
{
    private readonly GameLog _log = new();

    public void Dispose() => _log.Dispose();

    [Fact]
    public void A_curve_is_split_into_two_with_a_control_point_each()
    {
        // At t = 0.5 the curve passes (2.75, 0, 7.25) with a tangent along (1, 0, 1). That tangent
        // meets the start tangent x = 0 at z = 4.5 and the end tangent z = 10 at x = 5.5.
        var (first, second) = BezierUtils.GetSplitControlPoints(0.5f, new(0, 0, 0), new(0, 0, 6), new(4, 0, 10), new(10, 0, 10));

        Assert.True(first.NearlyEquals(new(0, 0, 4.5f)));
        Assert.True(second.NearlyEquals(new(5.5f, 0, 10)));
        Assert.Empty(_log.Lines);
    }

    [Fact]
    public void The_halves_of_a_straight_road_get_midpoints_and_one_error()
    {
        // On a straight line the tangents coincide and have no single intersection, so both halves
        // use a fallback, reported together in one log line.
        var (first, second) = BezierUtils.GetSplitControlPoints(0.5f, Vector3.Zero, new(5, 0, 0), new(10, 0, 0));

        Assert.Equal(0f, first.Z);
        Assert.InRange(first.X, 1, 5);
        Assert.InRange(second.X, 5, 9);
        Assert.StartsWith("Error Could not get intersection for first control point. Using fallback value.", Assert.Single(_log.Lines));
        Assert.Contains("second control point", _log.Lines[0]);
    }
}
