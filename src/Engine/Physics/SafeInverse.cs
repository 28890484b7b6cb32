using System.Numerics;

namespace Korvex.Engine.Physics;

/// <summary>One divided by a ray's direction, for box tests. A true infinity would turn zero distances into NaN.</summary>
internal static class SafeInverse
{
    private const float Largest = 1e30f;

    public static Vector3 Of(Vector3 v) => new(Of(v.X), Of(v.Y), Of(v.Z));

    private static float Of(float value) => MathF.Abs(value) < 1f / Largest ? Largest : 1f / value;
}
