namespace Korvex.Engine;

/// <summary>Scalar helpers that <see cref="MathF"/> lacks: interpolation and approximate comparison.</summary>
public static class Floats
{
    private const float RelativeTolerance = 1e-6f;

    public static float Clamp01(float value) => Math.Clamp(value, 0f, 1f);

    /// <summary>Linear interpolation with t clamped to 0..1.</summary>
    public static float Lerp(float a, float b, float t) => a + (b - a) * Clamp01(t);

    /// <summary>Like <see cref="Lerp"/>, but extrapolates outside 0..1.</summary>
    // Do not reorder the terms: comparisons with stored values depend on identical rounding.
    public static float LerpUnclamped(float a, float b, float t) => b * t + (1f - t) * a;

    /// <summary>Eases from 0 to 1 with zero slope at both ends; t is not clamped.</summary>
    public static float SmoothStep(float t) => t * t * (3f - 2f * t);

    /// <summary>Compares two numbers with a tolerance relative to the larger one.</summary>
    public static bool Approximately(float a, float b) =>
        a == b || MathF.Abs(a - b) < RelativeTolerance * MathF.Max(MathF.Abs(a), MathF.Abs(b));
}
