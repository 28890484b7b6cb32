/*
 * Pins down the geometry of Line2d, a line held as a unit normal and a distance from the origin:
 * signed distances, intersections and interpolation, including parallel lines and lines without a
 * direction.
 */
using System.Numerics;
using Korvex.Quendel.UI;

namespace Korvex.Quendel.Tests.Widgets;

public sealed class Line2dTests
{
    [Fact]
    public void The_normal_points_left_of_the_direction_and_has_unit_length()
    {
        // The line runs to the right at height 1, so its normal points up and a point at height 3
        // is at +2.
        Assert.Equal(2, Line2d.SignedDistance(new Vector2(5, 3), new Line2d(new Vector2(0, 1), new Vector2(7, 1))));
        Assert.Equal(new Vector2(0.6f, 0.8f), new Line2d { Normal = new Vector2(3, 4) }.Normal);
        Assert.Equal(Vector2.Zero, new Line2d(Vector2.One, Vector2.One).Normal);
    }

    [Fact]
    public void Lines_meet_unless_they_are_parallel_in_either_orientation()
    {
        var diagonal = new Line2d(new Vector2(0, 1), new Vector2(2, 3));
        var vertical = new Line2d(Vector2.UnitX, 3);

        Assert.True(Line2d.TryCollision(diagonal, vertical, out var point));
        Assert.True(Vector2.Distance(new Vector2(3, 4), point) < 1e-5f);
        // Opposite normals still mean parallel lines. The static method returns null for them, the
        // instance method a zero vector.
        Assert.Null(Line2d.Collision(vertical, new Line2d(-Vector2.UnitX, 8)));
        Assert.Equal(Vector2.Zero, vertical.Collision(new Line2d(Vector2.UnitX, 8)));
    }

    [Fact]
    public void Lerp_orients_the_second_line_first_and_clamps()
    {
        var line = new Line2d(Vector2.UnitY, 2);

        // Lerp flips the inverted line first and gets the same line back. TrueLerp mixes the
        // normals as they are, and (0, 1) and (0, -1) cancel out.
        Assert.Equal(line, Line2d.Lerp(line, line.Inverted, 0.5f));
        Assert.Equal(Vector2.Zero, Line2d.TrueLerp(line, line.Inverted, 0.5f).Normal);
        // The factor 3 is clamped to 1 and gives 6; unclamped it would give 14.
        Assert.Equal(6, Line2d.Lerp(line, new Line2d(Vector2.UnitY, 6), 3).Distance);
    }
}
