namespace Korvex.Engine;

/// <summary>A keyframe of a <see cref="Curve"/>: time, value, and incoming and outgoing tangents.</summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0f, float OutTangent = 0f);
