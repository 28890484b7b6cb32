namespace Korvex.Engine;

/// <summary>A value at a time, with the slopes at which a <see cref="Curve"/> arrives and leaves.</summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0f, float OutTangent = 0f);
