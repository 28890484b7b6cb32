using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// Rotations of the left-handed world. The product a * b turns by b first. Positive angles turn +z towards +x
/// about the vertical, and +z downwards about the x axis.
/// </summary>
public static class Rotations
{
    /// <summary>Turns +z to the direction and keeps +y as near to up as it can.</summary>
    /// <returns>No turn at all when the direction is zero or parallel to up.</returns>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        var z = Vectors.Normalize(forward);
        var x = Vectors.Normalize(Vector3.Cross(up, z));
        if (x == Vector3.Zero) return Quaternion.Identity;

        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0f,
            y.X, y.Y, y.Z, 0f,
            z.X, z.Y, z.Z, 0f,
            0f, 0f, 0f, 1f));
    }

    /// <inheritdoc cref="Look(Vector3, Vector3)"/>
    public static Quaternion Look(Vector3 forward) => Look(forward, Vectors.Up);

    /// <summary>The shortest turn from one direction to the other.</summary>
    public static Quaternion FromTo(Vector3 a, Vector3 b)
    {
        var from = Vectors.Normalize(a);
        var to = Vectors.Normalize(b);
        if (from == Vector3.Zero || to == Vector3.Zero) return Quaternion.Identity;

        var dot = Vector3.Dot(from, to);
        if (dot < -0.999999f) return Quaternion.CreateFromAxisAngle(HalfTurnAxis(from), MathF.PI);

        return Quaternion.Normalize(new Quaternion(Vector3.Cross(from, to), 1f + dot));
    }

    /// <summary>From angles in degrees about the three axes: z is applied first, then x, then y.</summary>
    public static Quaternion Euler(Vector3 degrees) => Quaternion.CreateFromYawPitchRoll(
        float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X), float.DegreesToRadians(degrees.Z));

    /// <inheritdoc cref="Euler(Vector3)"/>
    public static Quaternion Euler(float x, float y, float z) => Euler(new Vector3(x, y, z));

    /// <summary>The angles that <see cref="Euler(Vector3)"/> takes, each from 0 up to 360.</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        var forward = Vector3.Transform(Vectors.Forward, q);
        var right = Vector3.Transform(Vectors.Right, q);
        var level = MathF.Sqrt(forward.X * forward.X + forward.Z * forward.Z);
        var pitch = MathF.Atan2(-forward.Y, level);

        // Looking straight up or down, heading and roll turn about the same line: all of it is read as heading.
        if (level < 0.0001f) return new Vector3(Degrees(pitch), Degrees(MathF.Atan2(-right.Z, right.X)), 0f);

        var up = Vector3.Transform(Vectors.Up, q);
        return new Vector3(
            Degrees(pitch), Degrees(MathF.Atan2(forward.X, forward.Z)), Degrees(MathF.Atan2(right.Y, up.Y)));
    }

    /// <summary>The turn by an angle in degrees about an axis of any length but zero.</summary>
    public static Quaternion Around(Vector3 axis, float degrees) =>
        Quaternion.CreateFromAxisAngle(Vectors.Normalize(axis), float.DegreesToRadians(degrees));

    /// <summary>From a at 0 to b at 1 on the shortest way; t outside this range gives the nearer end.</summary>
    public static Quaternion Slerp(Quaternion a, Quaternion b, float t) => Quaternion.Slerp(a, b, Floats.Clamp01(t));

    // About the vertical whenever that is possible: anything that is turned round must stay upright.
    private static Vector3 HalfTurnAxis(Vector3 direction)
    {
        var axis = Vectors.Normalize(Vectors.Up - direction * direction.Y);
        return axis == Vector3.Zero ? Vectors.Right : axis;
    }

    private static float Degrees(float radians)
    {
        var degrees = float.RadiansToDegrees(radians);
        if (degrees < 0f) degrees += 360f;
        return degrees >= 360f ? 0f : degrees;
    }
}
