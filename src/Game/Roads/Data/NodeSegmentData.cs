/*
 * Records which end of a segment meets a node, and where the junction's surface stops along it.
 * The constructors that copy lead to the main one, which derives SegmentPercentage from the end;
 * that value is therefore not saved but worked out again on loading.
 */
using Newtonsoft.Json;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>Connects one end of a segment to a node. Compared by segment and end.</summary>
public readonly struct NodeSegmentData : IEquatable<NodeSegmentData>
{
    private static readonly ILogger _logger = LoggerProvider.Get<NodeSegmentData>();

    [JsonConstructor]
    public NodeSegmentData(SegmentId segmentId, IntersectionPosition intersectionPosition, float anchorPercentage)
    {
        SegmentId = segmentId;
        IntersectionPosition = intersectionPosition;
        AnchorPercentage = anchorPercentage;
        // Only the two ends are valid here. None and Middle give -1, which is logged instead of
        // thrown; GraphData.Validate later rejects a node with such an entry.
        SegmentPercentage = intersectionPosition switch
        {
            IntersectionPosition.Start => 0f,
            IntersectionPosition.End => 1f,
            _ => -1f,
        };
        if (SegmentPercentage < 0f)
        {
            _logger.Error("Invalid intersectionPosition in for segmentId {0}, intersectionPosition {1}", segmentId, intersectionPosition);
        }
    }

    public NodeSegmentData(NodeSegmentData old)
        : this(old, old.AnchorPercentage)
    {
    }

    /// <summary>
    /// The struct has no setters, so changing the anchor means building a copy and storing it back
    /// in the node's list.
    /// </summary>
    public NodeSegmentData(NodeSegmentData old, float anchorPercentage)
        : this(old.SegmentId, old.IntersectionPosition, anchorPercentage)
    {
    }

    public SegmentId SegmentId { get; }

    public IntersectionPosition IntersectionPosition { get; }

    /// <summary>
    /// The fraction of the segment's length where the junction's surface ends and the road's begins; -1 while unknown.
    /// </summary>
    public float AnchorPercentage { get; }

    /// <summary>The connected end as a fraction of the segment's length.</summary>
    [JsonIgnore] public float SegmentPercentage { get; }

    public static bool operator ==(NodeSegmentData left, NodeSegmentData right) => left.Equals(right);

    public static bool operator !=(NodeSegmentData left, NodeSegmentData right) => !left.Equals(right);

    /// <summary>
    /// The anchor is left out, so entries that differ only in it count as equal, and
    /// Node.ValueEquals does not notice a changed anchor.
    /// </summary>
    public bool Equals(NodeSegmentData other) =>
        SegmentId == other.SegmentId && IntersectionPosition == other.IntersectionPosition;

    public override bool Equals(object? obj) => obj is NodeSegmentData other && Equals(other);

    /// <summary>
    /// Uses the same two fields as Equals, so that equal entries share a hash; the multiplication
    /// may wrap around.
    /// </summary>
    public override int GetHashCode() => (int)IntersectionPosition ^ unchecked(SegmentId.GetHashCode() * 397);

    public override string ToString() =>
        $"SegmentId: {SegmentId}, IntersectionPosition: {IntersectionPosition}, SegmentPercentage: {SegmentPercentage}";
}
