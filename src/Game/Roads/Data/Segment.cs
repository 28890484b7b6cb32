using Korvex.Vantor.Global.Inventory.Services;
using Newtonsoft.Json;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>
/// One drawn road: its points from first to last, and the road type. Compared by id. Copies share the array of points, so
/// it must not be modified.
/// </summary>
public readonly struct Segment : IEquatable<Segment>
{
    /// <summary>Positions below this fraction of a segment's length count as its start.</summary>
    public const float SEGMENT_START_T = 0.05f;

    /// <summary>Positions above this fraction of a segment's length count as its end.</summary>
    public const float SEGMENT_END_T = 0.95f;

    private static readonly ILogger _logger = LoggerProvider.Get<Segment>();

    [JsonConstructor]
    public Segment(SegmentId id, PointId[] pointIds, Vector3 controlPointPosition, ResourceRef<RoadResource> roadResourceRef, bool isValid)
    {
        Id = id;
        PointIds = pointIds ?? [];
        ControlPointPosition = controlPointPosition;
        IsValid = isValid;
        if (!roadResourceRef.IsValid())
        {
            _logger.Warn("Invalid road balancing for id {0}. Using default", id);
            roadResourceRef = BalancingConstants.DefaultRoadBalancingRef;
        }

        RoadResourceRef = roadResourceRef;
    }

    public Segment(bool isValid, Segment other)
        : this(other) => IsValid = isValid;

    public Segment(PointId[] pointIds, Segment other)
        : this(other) => PointIds = pointIds;

    public Segment(SegmentId segmentId, PointId[] pointIds, Segment other)
        : this(other)
    {
        Id = segmentId;
        PointIds = pointIds;
    }

    public Segment(Vector3 controlPointPosition, Segment other)
        : this(other) => ControlPointPosition = controlPointPosition;

    public Segment(Segment other) => this = other;

    public SegmentId Id { get; }

    public PointId[] PointIds { get; }

    public Vector3 ControlPointPosition { get; }

    public ResourceRef<RoadResource> RoadResourceRef { get; }

    /// <summary>Set by validation. An invalid segment is never committed.</summary>
    public bool IsValid { get; }

    [JsonIgnore] public PointId FirstPoint => PointIds.Length > 0 ? PointIds[0] : PointId.INVALID;

    [JsonIgnore] public PointId LastPoint => PointIds.Length > 0 ? PointIds[^1] : PointId.INVALID;

    public static bool operator ==(Segment left, Segment right) => left.Equals(right);

    public static bool operator !=(Segment left, Segment right) => !left.Equals(right);

    public bool PointListEquals(PointId[]? otherPointList) =>
        ReferenceEquals(PointIds, otherPointList) ||
        (PointIds is not null && otherPointList is not null && PointIds.AsSpan().SequenceEqual(otherPointList));

    public bool Equals(Segment other) => Id == other.Id;

    public override bool Equals(object? obj) => obj is Segment other && Equals(other);

    public bool ValueEquals(Segment other) =>
        Id == other.Id && PointListEquals(other.PointIds) && ControlPointPosition == other.ControlPointPosition &&
        RoadResourceRef == other.RoadResourceRef && IsValid == other.IsValid;

    public override int GetHashCode() => Id.GetHashCode();

    public override string ToString() => Id.ToShortString();
}
