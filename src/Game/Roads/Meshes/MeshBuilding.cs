namespace Korvex.Utilities.Scenario.Roads;

/// <summary>Reshapes a position along a strip before vertex colours are blended.</summary>
public delegate float WeightFunction(float weight);

/// <summary>A value that changes linearly along or across a strip.</summary>
public readonly record struct LinearRange(float Start, float Delta)
{
    public static LinearRange Between(float start, float end) => new(start, end - start);

    public static LinearRange Between(Vector2 range) => Between(range.X, range.Y);

    public static LinearRange operator +(LinearRange a, LinearRange b) => new(a.Start + b.Start, a.Delta + b.Delta);

    public LinearRange Reversed => new(Start + Delta, -Delta);

    public float At(float t) => Start + Delta * t;

    /// <summary>As a radius that stays near the smaller of its two values for longer, so that a widening ring does not bulge.</summary>
    public float DebulgedAt(float t) => At(Delta >= 0f ? Debulge(t) : 1f - Debulge(1f - t));

    private static float Debulge(float t) => t * MathF.Sin(t * MathF.PI * 0.5f);
}

/// <summary>Constants and helpers shared by the mesh builders.</summary>
internal static class MeshBuilding
{
    public static float SineEase(float t) => MathF.Sin((t - 0.5f) * MathF.PI) * 0.5f + 0.5f;

    public static string OverflowMessage(string countMethod, string indent = " ") =>
        "You are trying to add more vertices or indices than are left in your allocated array!\n" +
        $"{indent}Please make sure you use {countMethod} to get the correct amount of Vertices/triangles!";
}
