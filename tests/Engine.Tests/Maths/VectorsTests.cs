/*
 * Checks the edge cases of the vector, number and rectangle helpers: input without a direction,
 * tolerances, clamping and borders. The expected values fix conventions that callers can rely on,
 * such as the sign of an angle and which edges belong to a rectangle.
 */
using System.Numerics;

namespace Korvex.Engine.Tests.Maths;

public sealed class VectorsTests
{
    [Fact]
    public void Vectors_without_a_direction_give_zero_not_NaN()
    {
        Assert.Equal(Vector3.Zero, Vectors.Normalize(Vector3.Zero));
        // A length of 0.00001 counts as zero while 0.0001 below is still normalized, so the limit
        // lies between them.
        Assert.Equal(Vector3.Zero, Vectors.Normalize(new Vector3(0.00001f, 0f, 0f)));
        Assert.Equal(Vectors.Right, Vectors.Normalize(new Vector3(0.0001f, 0f, 0f)));
        Assert.Equal(0f, Vectors.Angle(Vector3.Zero, Vectors.Up));
        Assert.Equal(0f, Vectors.SignedAngle(Vectors.Up, Vector3.Zero, Vectors.Up));
    }

    /// <summary>
    /// The rows give x and z of a level direction, measured from forward (+Z). Right is 90, left is
    /// −90, and straight back is reported as 180 rather than −180.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 90)]
    [InlineData(-1, 0, -90)]
    [InlineData(0, -1, 180)]
    [InlineData(1, 1, 45)]
    public void Signed_angles_grow_clockwise_as_seen_from_above(float x, float z, float expected)
    {
        var direction = new Vector3(x, 0f, z);

        Assert.Equal(expected, Vectors.SignedAngle(Vectors.Forward, direction, Vectors.Up), 3);
        Assert.Equal(expected, Vectors.Heading(direction), 3);
    }

    [Fact]
    public void Same_has_a_tolerance_of_a_hundredth_of_a_millimetre()
    {
        var place = new Vector3(1f, 2f, 3f);

        Assert.True(Vectors.Same(place, place + new Vector3(0.000009f, 0f, 0f)));
        Assert.False(Vectors.Same(place, place + new Vector3(0.00002f, 0f, 0f)));
    }

    [Fact]
    public void Only_the_unclamped_interpolation_extrapolates()
    {
        Assert.Equal(10f, Floats.Lerp(0f, 10f, 1.5f));
        Assert.Equal(15f, Floats.LerpUnclamped(0f, 10f, 1.5f));
        // The factor −1 is clamped to 0, which returns the start. Unclamped, it gives up − (right
        // − up) = (−1, 2, 0).
        Assert.Equal(Vectors.Up, Vectors.Lerp(Vectors.Up, Vectors.Right, -1f));
        Assert.Equal(new Vector3(-1f, 2f, 0f), Vectors.LerpUnclamped(Vectors.Up, Vectors.Right, -1f));
    }

    /// <summary>
    /// A difference of 0.0005 is accepted at 1000, though 0.00001 is too much at 1. Next to 0 the
    /// difference is as large as the larger number itself, so a relative tolerance does not help.
    /// </summary>
    [Theory]
    [InlineData(0f, 0f, true)]
    [InlineData(1000f, 1000.0005f, true)]
    [InlineData(1f, 1.00001f, false)]
    [InlineData(0f, 0.0001f, false)]
    public void Approximate_equality_is_relative_to_the_larger_number(float a, float b, bool expected) =>
        Assert.Equal(expected, Floats.Approximately(a, b));

    /// <summary>
    /// The rectangle takes a corner and a size, so it covers x from 1 to 4 and y from 2 to 6,
    /// without 4 and 6 themselves.
    /// </summary>
    [Theory]
    [InlineData(1, 2, true)]
    [InlineData(4, 3, false)]
    [InlineData(3, 6, false)]
    [InlineData(3.999, 5.999, true)]
    public void A_rectangle_includes_only_its_minimum_edges(float x, float y, bool expected) =>
        Assert.Equal(expected, new Rect(1f, 2f, 3f, 4f).Contains(new Vector2(x, y)));
}
