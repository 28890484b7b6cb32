using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// Quaternion helpers for the left-handed world. The product a * b applies b first. Positive angles rotate +z towards +x about
/// the y axis, and +z downwards about the x axis.
/// </summary>
public static class Rotations
{
    /// <summary>Returns the rotation that points +z along forward and +y as close to up as possible.</summary>
    /// <returns>The identity if forward is zero or parallel to up.</returns>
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

    /// <summary>The shortest rotation from one direction to another.</summary>
    public static Quaternion FromTo(Vector3 a, Vector3 b)
    {
        var from = Vectors.Normalize(a);
        var to = Vectors.Normalize(b);
        if (from == Vector3.Zero || to == Vector3.Zero) return Quaternion.Identity;

        var dot = Vector3.Dot(from, to);
        if (dot < -0.999999f) return Quaternion.CreateFromAxisAngle(HalfTurnAxis(from), MathF.PI);

        return Quaternion.Normalize(new Quaternion(Vector3.Cross(from, to), 1f + dot));
    }

    /// <summary>Converts Euler angles in degrees: z is applied first, then x, then y.</summary>
    public static Quaternion Euler(Vector3 degrees) => Quaternion.CreateFromYawPitchRoll(
        float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X), float.DegreesToRadians(degrees.Z));

    /// <inheritdoc cref="Euler(Vector3)"/>
    public static Quaternion Euler(float x, float y, float z) => Euler(new Vector3(x, y, z));

    /// <summary>The inverse of <see cref="Euler(Vector3)"/>; each angle is in [0, 360).</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        var forward = Vector3.Transform(Vectors.Forward, q);
        var right = Vector3.Transform(Vectors.Right, q);
        var horizontal = MathF.Sqrt(forward.X * forward.X + forward.Z * forward.Z);
        var pitch = MathF.Atan2(-forward.Y, horizontal);

        // Gimbal lock: looking straight up or down, yaw and roll share an axis, so report it all as yaw.
        if (horizontal < 0.0001f) return new Vector3(Degrees(pitch), Degrees(MathF.Atan2(-right.Z, right.X)), 0f);

        var up = Vector3.Transform(Vectors.Up, q);
        return new Vector3(
            Degrees(pitch), Degrees(MathF.Atan2(forward.X, forward.Z)), Degrees(MathF.Atan2(right.Y, up.Y)));
    }

    /// <summary>A rotation in degrees about a non-zero axis, which need not be normalized.</summary>
    public static Quaternion Around(Vector3 axis, float degrees) =>
        Quaternion.CreateFromAxisAngle(Vectors.Normalize(axis), float.DegreesToRadians(degrees));

    /// <summary>Spherical interpolation along the shortest arc, with t clamped to 0..1.</summary>
    public static Quaternion Slerp(Quaternion a, Quaternion b, float t) => Quaternion.Slerp(a, b, Floats.Clamp01(t));

    // Prefer the vertical axis, so that an object rotated by 180 degrees stays upright.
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
