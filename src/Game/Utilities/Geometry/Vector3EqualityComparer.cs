namespace Korvex.Vantor.Utilities.Comparers;

/// <summary>
/// Treats positions as equal when no axis differs by more than 2 millimetres. Equal positions may still hash differently, so dictionary
/// lookups can occasionally miss. Not used by the game.
/// </summary>
public sealed class Vector3EqualityComparer : IEqualityComparer<Vector3>
{
    private const float Tolerance = 0.002f;

    public bool Equals(Vector3 a, Vector3 b) =>
        MathF.Abs(a.X - b.X) <= Tolerance && MathF.Abs(a.Y - b.Y) <= Tolerance && MathF.Abs(a.Z - b.Z) <= Tolerance;

    public int GetHashCode(Vector3 vec) => Hash(vec.X) ^ (Hash(vec.Y) << 2) ^ (Hash(vec.Z) >> 2);

    private static int Hash(float value)
    {
        var bits = BitConverter.DoubleToInt64Bits(Math.Round((double)value, 3));
        return unchecked((int)bits ^ (int)(bits >> 32));
    }
}
