namespace Korvex.Vantor.Utilities;

/// <summary>Treats positions as equal when they round to the same centimetre on every axis.</summary>
public sealed class Vector3LowPrecisionComparer : IEqualityComparer<Vector3>
{
    public static Vector3LowPrecisionComparer Instance { get; } = new();

    public bool Equals(Vector3 x, Vector3 y) => LowPrecision(x).Equals(LowPrecision(y));

    public int GetHashCode(Vector3 v) => LowPrecision(v).GetHashCode();

    private static Vector3 LowPrecision(Vector3 v) => new(LowPrecision(v.X), LowPrecision(v.Y), LowPrecision(v.Z));

    private static float LowPrecision(float value) => MathF.Round(value * 100f) / 100f;
}
