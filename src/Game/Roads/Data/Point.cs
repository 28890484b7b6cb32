using Newtonsoft.Json;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>A point of a road. Compared by id.</summary>
[method: JsonConstructor]
public readonly struct Point(PointId id, Vector3 position, SegmentId segmentId) : IEquatable<Point>
{
    public PointId Id { get; } = id;

    /// <summary>The road it belongs to; invalid while it belongs to none.</summary>
    public SegmentId SegmentId { get; } = segmentId;

    public Vector3 Position { get; } = position;

    public static bool operator ==(Point left, Point right) => left.Equals(right);

    public static bool operator !=(Point left, Point right) => !left.Equals(right);

    public bool Equals(Point other) => Id == other.Id;

    public override bool Equals(object? obj) => obj is Point other && Equals(other);

    public bool ValueEquals(Point other) => Id == other.Id && SegmentId == other.SegmentId && Position == other.Position;

    public override int GetHashCode() => Id.GetHashCode();

    public override string ToString() => $"{Id.Index}";
}
