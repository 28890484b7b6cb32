using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// Vector maths that stays finite on degenerate input: every stroke of the player begins with a length of zero.
/// The world is left-handed: x right, y up, z forward.
/// </summary>
public static class Vectors
{
    public static readonly Vector3 Right = Vector3.UnitX;
    public static readonly Vector3 Up = Vector3.UnitY;
    public static readonly Vector3 Forward = Vector3.UnitZ;

    private const float ShortestDirection = 0.00001f;
    private const float SamePositionSquared = 1e-10f;
    private const float SmallestAngleProduct = 1e-15f;

    /// <summary>The direction of a vector, or zero when it is too short to have one.</summary>
    public static Vector3 Normalize(Vector3 v)
    {
        var length = v.Length();
        return length > ShortestDirection ? v / length : Vector3.Zero;
    }

    /// <inheritdoc cref="Normalize(Vector3)"/>
    public static Vector2 Normalize(Vector2 v)
    {
        var length = v.Length();
        return length > ShortestDirection ? v / length : Vector2.Zero;
    }

    /// <summary>The angle between two directions in degrees, 0 to 180; 0 when one of them is zero.</summary>
    public static float Angle(Vector3 a, Vector3 b) =>
        AngleFrom(Vector3.Dot(a, b), a.LengthSquared() * b.LengthSquared());

    /// <inheritdoc cref="Angle(Vector3, Vector3)"/>
    public static float Angle(Vector2 a, Vector2 b) =>
        AngleFrom(Vector2.Dot(a, b), a.LengthSquared() * b.LengthSquared());

    /// <summary>The angle in degrees, -180 to 180; positive when the turn is clockwise as seen from the axis' tip.</summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis)
    {
        var angle = Angle(from, to);
        return Vector3.Dot(axis, Vector3.Cross(from, to)) < 0f ? -angle : angle;
    }

    /// <summary>The direction on the ground as an angle in degrees: 0 is forward, 90 is right.</summary>
    public static float Heading(Vector3 direction) => float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));

    /// <summary>Whether two points count as one place; == asks for equal bits instead.</summary>
    public static bool Same(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < SamePositionSquared;

    /// <summary>From a at 0 to b at 1; t outside this range gives the nearer end.</summary>
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => a + (b - a) * Floats.Clamp01(t);

    /// <inheritdoc cref="Lerp(Vector3, Vector3, float)"/>
    public static Vector2 Lerp(Vector2 a, Vector2 b, float t) => a + (b - a) * Floats.Clamp01(t);

    /// <summary>As <see cref="Lerp(Vector3, Vector3, float)"/>, but goes on beyond the ends.</summary>
    public static Vector3 LerpUnclamped(Vector3 a, Vector3 b, float t) => b * t + (1f - t) * a;

    private static float AngleFrom(float dot, float squaredLengths)
    {
        var lengths = MathF.Sqrt(squaredLengths);
        return lengths < SmallestAngleProduct
            ? 0f
            : float.RadiansToDegrees(MathF.Acos(Math.Clamp(dot / lengths, -1f, 1f)));
    }
}
