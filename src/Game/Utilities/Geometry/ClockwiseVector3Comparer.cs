namespace Korvex.Vantor.Utilities.Comparers;

/// <summary>Sorts positions clockwise around a centre as seen from above, starting just past the backward direction.</summary>
public sealed class ClockwiseVector3Comparer(Vector3 center) : IComparer<Vector3>
{
    private readonly Vector3 _center = center;

    public int Compare(Vector3 first, Vector3 second) => Angle(first).CompareTo(Angle(second));

    private float Angle(Vector3 point)
    {
        var offset = point - _center;
        return MathF.Atan2(offset.X, offset.Z);
    }
}
