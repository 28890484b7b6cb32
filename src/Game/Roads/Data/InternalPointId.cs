namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>Where a road's point lives in the spline graph: the control point inside the spline of its segment. Never stored.</summary>
public readonly record struct InternalPointId(int PointIndex, int ComputerIndex)
{
    public static readonly InternalPointId INVALID = new(-1, -1);

    public override int GetHashCode() => ComputerIndex ^ unchecked(PointIndex * 397);

    public override string ToString() =>
        this == INVALID ? "INVALID" : $"(Point: {PointIndex}, ComputerIndex: {ComputerIndex})";
}
