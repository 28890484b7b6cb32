using System.Numerics;

namespace Korvex.Engine.Physics;

/// <summary>The reciprocal of a ray direction for slab tests, kept finite because infinity times zero is NaN.</summary>
internal static class SafeInverse
{
    private const float MaxValue = 1e30f;

    public static Vector3 Of(Vector3 v) => new(Of(v.X), Of(v.Y), Of(v.Z));

    private static float Of(float value) => MathF.Abs(value) < 1f / MaxValue ? MaxValue : 1f / value;
}
