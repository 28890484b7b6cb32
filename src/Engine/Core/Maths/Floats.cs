namespace Korvex.Engine;

/// <summary>What <see cref="MathF"/> lacks: interpolation and tolerant comparison of single numbers.</summary>
public static class Floats
{
    private const float RelativeTolerance = 1e-6f;

    public static float Clamp01(float value) => Math.Clamp(value, 0f, 1f);

    /// <summary>From a at 0 to b at 1; t outside this range gives the nearer end.</summary>
    public static float Lerp(float a, float b, float t) => a + (b - a) * Clamp01(t);

    /// <summary>As <see cref="Lerp"/>, but goes on beyond the ends.</summary>
    // The order of the terms is part of the result: stored values are compared after the same rounding.
    public static float LerpUnclamped(float a, float b, float t) => b * t + (1f - t) * a;

    /// <summary>From 0 at 0 to 1 at 1, level at both ends; t is not clamped.</summary>
    public static float SmoothStep(float t) => t * t * (3f - 2f * t);

    /// <summary>Whether two numbers differ by no more than rounding, measured by the larger one.</summary>
    public static bool Approximately(float a, float b) =>
        a == b || MathF.Abs(a - b) < RelativeTolerance * MathF.Max(MathF.Abs(a), MathF.Abs(b));
}
