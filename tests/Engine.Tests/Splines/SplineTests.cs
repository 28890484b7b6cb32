/*
 * Pins down the rules of `Spline`: parameters run from 0 to 1 as a fraction of length, the curve
 * passes its points, and nearest-point searches work in the ground plane. Lines are built with
 * `Line` or the shared `Curved`, then queried and compared with geometry worked out by hand or by
 * a plain search. Zero-length lines and doubled points get their own tests, because dividing by a
 * length is what could go wrong there. In the xUnit assertions an integer third argument means
 * decimal places, a float one a tolerance.
 */
using System.Numerics;
using Korvex.Engine.Splines;
using static Korvex.Engine.Tests.Splines.Lines;

namespace Korvex.Engine.Tests.Splines;

public sealed class SplineTests
{
    [Fact]
    public void Two_points_give_a_straight_line_measured_by_its_length()
    {
        var line = Line(new(10f, 2f, 0f), new(10f, 2f, 40f));

        Assert.Equal(40f, line.Length, 4);
        Assert.Equal(new Vector3(10f, 2f, 10f), line.PositionAt(0.25f));
        // A parameter beyond 1 is clamped to the end of the line.
        Assert.Equal(new Vector3(10f, 2f, 40f), line.PositionAt(7f));
        Assert.Equal(Vectors.Forward, line.TangentAtDistance(13f));
        Assert.Equal(30f, line.DistanceAt(0.75f), 4);
    }

    [Fact]
    public void The_curve_passes_every_point_at_its_parameter()
    {
        var line = Curved();

        for (var i = 0; i < line.Count; i++)
            Assert.True(Vectors.Same(line[i], line.PositionAt(line.ParameterOf(i))), $"point {i}");
        // The ends are compared exactly, so callers may rely on 0 and 1 without rounding.
        Assert.Equal(0f, line.ParameterOf(0));
        Assert.Equal(1f, line.ParameterOf(line.Count - 1));
    }

    [Fact]
    public void The_parameter_is_a_fraction_of_the_length()
    {
        var line = Line(new(0f, 0f, 0f), new(0f, 0f, 10f), new(0f, 0f, 100f));

        // The middle point is 10 along a length of 100, so its parameter is 0.1 and not the 0.5
        // that counting points would give.
        Assert.Equal(0.1f, line.ParameterOf(1), 4);
        Assert.Equal(50f, line.PositionAt(0.5f).Z, 3);
    }

    [Fact]
    public void Directions_turn_evenly_along_a_curve()
    {
        var line = Curved();
        var turned = 0f;

        for (var distance = 1f; distance < line.Length; distance++)
        {
            var step = Vectors.Angle(line.TangentAtDistance(distance - 1f), line.TangentAtDistance(distance));
            // A turn of at most 6 degrees per unit rules out kinks at the points. The sum checked
            // at the end makes sure that the line really bends.
            Assert.InRange(step, 0f, 6f);
            Assert.Equal(1f, line.TangentAtDistance(distance).Length(), 4);
            turned += step;
        }

        Assert.True(turned > 90f);
    }

    [Fact]
    public void A_point_on_the_spline_is_its_own_nearest_point_at_any_height()
    {
        var line = Curved();

        for (var t = 0.01f; t < 1f; t += 0.03f)
        {
            var place = line.PositionAt(t);
            // The query lies far below the line, yet must give back `t` and the point at the
            // line's own height, so Y plays no part in the search.
            Assert.Equal(t, line.Nearest(place with { Y = -50f }, out var nearest), 4);
            Assert.True(Vector3.Distance(place, nearest) < 0.001f);
        }
    }

    [Fact]
    public void Splitting_rescales_existing_parameters_linearly()
    {
        var whole = Line(new(0f, 0f, 0f), new(0f, 0f, 60f), new(0f, 0f, 100f));
        const float Cut = 0.25f;
        var second = Line(whole.PositionAt(Cut), whole[1], whole[2]);

        var stored = whole.ParameterOf(1);

        // The middle point is at 0.6 of the whole. Cutting at 0.25 leaves 75 units, of which it is
        // 35 along: 35 / 75 = (0.6 - 0.25) / 0.75, about 0.467.
        Assert.Equal(second.ParameterOf(1), (stored - Cut) / (1f - Cut), 4);
    }

    [Fact]
    public void A_split_arc_keeps_its_shape_next_to_the_split()
    {
        // Eight points on a circle of radius 60, 15 degrees apart.
        var points = Enumerable.Range(0, 8).Select(i => Vector3.Transform(Vectors.Right * 60f, Rotations.Euler(0f, i * 15f, 0f)));
        var whole = Line([.. points]);
        var cut = whole.PositionAt(float.Lerp(whole.ParameterOf(4), whole.ParameterOf(5), 0.2f));

        // Point 4 now has the cut as its next neighbour, much closer than point 5 was. The curve
        // before point 4 must still stay within 0.01 of the whole arc.
        var first = Line([.. points.Take(5), cut]);

        for (var t = 0f; t < first.ParameterOf(4); t += 0.01f)
        {
            whole.Nearest(first.PositionAt(t), out var before);
            Assert.Equal(0f, Vector3.Distance(before, first.PositionAt(t)), 0.01f);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(5)]
    public void A_zero_length_spline_has_a_position_but_no_tangent(int points)
    {
        var place = new Vector3(3f, 1f, 4f);
        var line = Line(Enumerable.Repeat(place, points).ToArray());

        // With no length there is no fraction or direction to compute: the position falls back to
        // the shared place, the tangent to zero, and `Nearest` must still return a finite
        // parameter.
        Assert.Equal(0f, line.Length);
        Assert.Equal(place, line.PositionAt(0.5f));
        Assert.Equal(Vector3.Zero, line.TangentAt(0.5f));
        Assert.Equal(Vector3.Zero, line.TangentAtDistance(0f));
        Assert.True(float.IsFinite(line.Nearest(Vector3.Zero, out var nearest)));
        Assert.Equal(place, nearest);
        Assert.Equal(0f, line.ParameterOf(0));
    }

    [Fact]
    public void A_doubled_first_point_does_not_hide_the_direction()
    {
        // Both ends are doubled, so the tangents at 0 and 1 have to come from the nearest stretch
        // that has length.
        var line = Line(Vector3.Zero, Vector3.Zero, new(0f, 0f, 20f), new(0f, 0f, 20f));

        Assert.Equal(Vectors.Forward, line.TangentAt(0f));
        Assert.Equal(Vectors.Forward, line.TangentAt(1f));
    }

    [Fact]
    public void Samples_between_two_points_include_both()
    {
        var line = Curved();

        for (var i = 0; i + 1 < line.Count; i++)
        {
            var samples = line.Samples(line.ParameterOf(i), line.ParameterOf(i + 1));
            Assert.Equal(Spline.PiecesPerSegment + 1, samples.Length);
            Assert.Equal(line[i], samples[0]);
            Assert.Equal(line[i + 1], samples[^1]);
        }

        // Points shared by neighbouring segments count once, so three segments give three times
        // the pieces plus one. An empty range still gives a single sample.
        Assert.Equal(Spline.PiecesPerSegment * 3 + 1, line.Samples(0f, 1f).Length);
        Assert.Equal(1, line.Samples(1f, 1f).Length);
    }

    [Fact]
    public void Samples_exclude_an_adjacent_zero_length_segment()
    {
        // Points 1 and 2 coincide and share the parameter 0.5. The ranges ending or starting there
        // must not pick up the samples of the empty segment between them.
        var line = Line(Vector3.Zero, new(0f, 0f, 10f), new(0f, 0f, 10f), new(0f, 0f, 20f));

        Assert.Equal(Spline.PiecesPerSegment + 1, line.Samples(line.ParameterOf(0), line.ParameterOf(1)).Length);
        Assert.Equal(Spline.PiecesPerSegment + 1, line.Samples(line.ParameterOf(2), line.ParameterOf(3)).Length);
    }

    [Theory]
    [InlineData(-3, 5, 0, 5)]     // beside the edge from the last to the first point
    [InlineData(-1, -1, 0, 0)]
    [InlineData(9, 5, 10, 5)]
    public void An_outline_ends_with_the_edge_to_its_first_point(float x, float z, float nearX, float nearZ)
    {
        var outline = Line(new(0f, 0f, 0f), new(10f, 0f, 0f), new(10f, 0f, 10f), new(0f, 0f, 10f));
        outline.Closed = true;
        outline.Straight = true;

        outline.Nearest(new Vector3(x, 0f, z), out var nearest);

        // A square of side 10 has length 40 only with the closing edge; the open line would have
        // 30.
        Assert.Equal(40f, outline.Length, 3);
        Assert.True(Vectors.Same(new Vector3(nearX, 0f, nearZ), nearest), $"{nearest}");
    }

    [Theory]
    [InlineData(3, true)]
    [InlineData(3, false)]
    [InlineData(40, true)]
    public void The_signed_distance_to_an_outline_agrees_with_a_plain_search_of_its_samples(int corners, bool isStraight)
    {
        var random = new Random(corners);
        var outline = new Spline { Closed = true, Straight = isStraight };
        // Corners go round the origin at increasing angles with radii from 10 to 29, so the
        // straight outlines do not cross themselves.
        for (var i = 0; i < corners; i++)
            outline.Add(Vector3.Transform(Vectors.Forward * random.Next(10, 30), Rotations.Euler(0f, i * 360f / corners, 0f)));
        var samples = outline.Samples(0f, 1f).ToArray();

        for (var i = 0; i < 300; i++)
        {
            var point = new Vector3(random.Next(-35, 35), 0f, random.Next(-35, 35) + 0.5f);
            // `turn` sums the angle under which the edges pass as seen from the point. It reaches
            // a full turn, about 6.28 either way, inside the outline and cancels to 0 outside, so
            // 1 separates the two.
            var (expected, turn) = (float.MaxValue, 0f);
            for (var sample = 1; sample < samples.Length; sample++)
            {
                var (from, edge) = (samples[sample - 1] - point, samples[sample] - samples[sample - 1]);
                // Projects the point onto the edge and clamps to its ends. An edge without length
                // is treated as its start, which avoids dividing by zero.
                var fraction = edge == Vector3.Zero ? 0f : Floats.Clamp01(-Vector3.Dot(from, edge) / edge.LengthSquared());
                expected = MathF.Min(expected, (from + edge * fraction).Length());
                turn += MathF.Atan2(Vector3.Cross(from, from + edge).Y, Vector3.Dot(from, from + edge));
            }

            // The sign is negative inside and positive outside.
            Assert.Equal(MathF.Abs(turn) > 1f ? expected : -expected, outline.SignedDistance(point, out _), 0.001f);
        }
    }

    [Fact]
    public void Set_handles_stay_when_the_neighbours_move()
    {
        var line = Curved();
        var (inward, _) = line.GetHandles(1);

        // Null for the inward handle keeps the value computed from the neighbours so far, but
        // fixes it: moving point 0 afterwards no longer changes it.
        line.SetHandles(1, null, new Vector3(0f, 0f, 5f));
        line[0] += new Vector3(0f, 0f, -50f);

        Assert.Equal((inward, new Vector3(0f, 0f, 5f)), line.GetHandles(1));
    }

    [Fact]
    public void Changed_is_raised_once_until_the_shape_is_read()
    {
        var line = Curved();
        var changes = 0;
        line.Changed += _ => changes++;

        // Reading the length arms the event again. The two edits that follow raise it once, and
        // only after the next read does `RemoveAt` raise it a second time.
        _ = line.Length;
        line[0] += Vectors.Up;
        line[1] += Vectors.Up;
        Assert.Equal(1, changes);

        _ = line.Length;
        line.RemoveAt(0);
        Assert.Equal(2, changes);
    }

    /// <summary>
    /// Three segments that bend by roughly a right angle and change height; tests rely on the count
    /// of three.
    /// </summary>
    private static Spline Curved() => Line(new(0f, 0f, 0f), new(0f, 3f, 30f), new(25f, 5f, 50f), new(60f, 0f, 45f));
}
