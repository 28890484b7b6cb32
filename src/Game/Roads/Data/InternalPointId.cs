namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>
/// Locates a road point in the spline graph: its control point index and its segment's spline. Never persisted.
/// </summary>
public readonly record struct InternalPointId(int PointIndex, int ComputerIndex)
{
    public static readonly InternalPointId INVALID = new(-1, -1);

    public override int GetHashCode() => ComputerIndex ^ unchecked(PointIndex * 397);

    public override string ToString() =>
        this == INVALID ? "INVALID" : $"(Point: {PointIndex}, ComputerIndex: {ComputerIndex})";
}
