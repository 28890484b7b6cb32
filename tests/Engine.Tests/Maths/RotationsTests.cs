/*
 * Pins down the rotation conventions by turning known vectors and comparing where they end up.
 * Angles are in degrees, and an Euler rotation applies roll, then pitch, then heading. The other
 * tests read angles back, aim the forward axis along a direction and turn one direction onto
 * another, including the cases where the axis or the heading is not determined.
 */
using System.Numerics;

namespace Korvex.Engine.Tests.Maths;

public sealed class RotationsTests
{
    /// <summary>
    /// The fourth row tells the orders apart: pitch takes up to forward, and heading then takes it
    /// to the right. With heading first, up would stay put and end at forward.
    /// </summary>
    [Theory]
    [InlineData(0, 90, 0, 0, 0, 1, 1, 0, 0)]     // +90 about y: forward becomes right
    [InlineData(0, 90, 0, 1, 0, 0, 0, 0, -1)]    // and right becomes back
    [InlineData(90, 0, 0, 0, 0, 1, 0, -1, 0)]    // positive pitch looks down
    [InlineData(90, 90, 0, 0, 1, 0, 1, 0, 0)]    // pitch is applied before heading
    [InlineData(90, 0, 90, 1, 0, 0, 0, 0, 1)]    // roll is applied before pitch
    public void Euler_angles_are_left_handed(
        float pitch, float heading, float roll, float x, float y, float z, float toX, float toY, float toZ)
    {
        var turned = Vector3.Transform(new Vector3(x, y, z), Rotations.Euler(pitch, heading, roll));

        AssertNear(new Vector3(toX, toY, toZ), turned);
    }

    /// <summary>
    /// Straight down, heading and roll turn about the same axis, so only their difference can be
    /// recovered: 30 − 10 = 20 in the last row.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 0)]
    [InlineData(45, 200, 10, 45, 200, 10)]
    [InlineData(-10, -90, -1, 350, 270, 359)]
    [InlineData(90, 30, 0, 90, 30, 0)]     // straight down keeps its heading
    [InlineData(90, 30, 10, 90, 20, 0)]    // in gimbal lock, roll is reported as heading
    public void Angles_read_back_between_0_and_360(
        float x, float y, float z, float readX, float readY, float readZ)
    {
        var read = Rotations.ToEuler(Rotations.Euler(x, y, z));

        AssertNear(new Vector3(readX, readY, readZ), read, 0.05f);
    }

    [Fact]
    public void Look_turns_forward_to_the_direction_and_stays_upright()
    {
        var direction = new Vector3(3f, -1f, 2f);

        var look = Rotations.Look(direction);

        AssertNear(Vector3.Normalize(direction), Vector3.Transform(Vectors.Forward, look));
        // A level right axis means no roll, but it would also allow an upside-down result, which
        // the next check excludes.
        Assert.Equal(0f, Vector3.Transform(Vectors.Right, look).Y, 5);
        Assert.True(Vector3.Transform(Vectors.Up, look).Y > 0f);
    }

    /// <summary>
    /// None of these directions has a heading. The vertical ones give the identity too, so the
    /// result does not look up or down.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0, 5, 0)]
    [InlineData(0, -5, 0)]
    public void Look_along_zero_or_the_vertical_is_the_identity(float x, float y, float z) =>
        Assert.Equal(Quaternion.Identity, Rotations.Look(new Vector3(x, y, z)));

    /// <summary>
    /// In all rows but the first the vectors are opposite, so their cross product is zero and gives
    /// no axis to turn about. Both vectors of a row have the same length, because a rotation keeps
    /// it and the test compares whole vectors.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 0, 0, 1)]
    [InlineData(1, 0, 0, -1, 0, 0)]
    [InlineData(0, 0, 2, 0, 0, -2)]
    [InlineData(0, 1, 0, 0, -1, 0)]
    [InlineData(1, 2, 3, -1, -2, -3)]
    public void FromTo_rotates_onto_the_target_direction(float ax, float ay, float az, float bx, float by, float bz)
    {
        var goal = new Vector3(bx, by, bz);

        var turned = Vector3.Transform(new Vector3(ax, ay, az), Rotations.FromTo(new Vector3(ax, ay, az), goal));

        AssertNear(goal, turned);
    }

    [Fact]
    public void A_horizontal_half_turn_keeps_the_up_axis()
    {
        // A half turn about any perpendicular axis would reach the target; this requires the
        // vertical one.
        var half = Rotations.FromTo(new Vector3(0.6f, 0f, 0.8f), new Vector3(-0.6f, 0f, -0.8f));

        AssertNear(Vectors.Up, Vector3.Transform(Vectors.Up, half));
    }

    /// <summary>
    /// A NaN makes the comparison false, so it fails the test as well.
    /// </summary>
    private static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.0001f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, got {actual}");
}
