using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// Vector maths that stays finite on degenerate input, which is common: every drag starts with zero length. The world is
/// left-handed: x right, y up, z forward.
/// </summary>
public static class Vectors
{
    public static readonly Vector3 Right = Vector3.UnitX;
    public static readonly Vector3 Up = Vector3.UnitY;
    public static readonly Vector3 Forward = Vector3.UnitZ;

    private const float MinNormalizeLength = 0.00001f;
    private const float SamePositionSquared = 1e-10f;
    private const float MinLengthProduct = 1e-15f;

    /// <summary>Returns the unit vector, or zero if the vector is too short to normalize.</summary>
    public static Vector3 Normalize(Vector3 v)
    {
        var length = v.Length();
        return length > MinNormalizeLength ? v / length : Vector3.Zero;
    }

    /// <inheritdoc cref="Normalize(Vector3)"/>
    public static Vector2 Normalize(Vector2 v)
    {
        var length = v.Length();
        return length > MinNormalizeLength ? v / length : Vector2.Zero;
    }

    /// <summary>The angle between two directions in degrees, 0 to 180; 0 when one of them is zero.</summary>
    public static float Angle(Vector3 a, Vector3 b) =>
        AngleFrom(Vector3.Dot(a, b), a.LengthSquared() * b.LengthSquared());

    /// <inheritdoc cref="Angle(Vector3, Vector3)"/>
    public static float Angle(Vector2 a, Vector2 b) =>
        AngleFrom(Vector2.Dot(a, b), a.LengthSquared() * b.LengthSquared());

    /// <summary>The angle in degrees, -180 to 180; positive for a clockwise rotation as seen from the tip of the axis.</summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis)
    {
        var angle = Angle(from, to);
        return Vector3.Dot(axis, Vector3.Cross(from, to)) < 0f ? -angle : angle;
    }

    /// <summary>The yaw of a direction in degrees: 0 is forward, 90 is right.</summary>
    public static float Heading(Vector3 direction) => float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));

    /// <summary>Approximate equality of two points; == compares exactly.</summary>
    public static bool Same(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < SamePositionSquared;

    /// <summary>Linear interpolation with t clamped to 0..1.</summary>
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => a + (b - a) * Floats.Clamp01(t);

    /// <summary>Like <see cref="Lerp(Vector3, Vector3, float)"/>, but extrapolates outside 0..1.</summary>
    public static Vector3 LerpUnclamped(Vector3 a, Vector3 b, float t) => b * t + (1f - t) * a;

    private static float AngleFrom(float dot, float squaredLengths)
    {
        var lengths = MathF.Sqrt(squaredLengths);
        return lengths < MinLengthProduct
            ? 0f
            : float.RadiansToDegrees(MathF.Acos(Math.Clamp(dot / lengths, -1f, 1f)));
    }
}
