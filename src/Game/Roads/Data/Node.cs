using Newtonsoft.Json;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>
/// A junction or open road end, where up to four segments meet. Copies share the segment list, so changes affect all
/// copies. Nodes are compared by id.
/// </summary>
[method: JsonConstructor]
public readonly struct Node(NodeId id, Vector3 worldPosition, List<NodeSegmentData> segments) : IEquatable<Node>
{
    public Node(NodeId id, Vector3 worldPosition)
        : this(id, worldPosition, [])
    {
    }

    public NodeId Id { get; } = id;

    public List<NodeSegmentData> Segments { get; } = segments ?? [];

    public Vector3 WorldPosition { get; } = worldPosition;

    public static bool operator ==(Node left, Node right) => left.Equals(right);

    public static bool operator !=(Node left, Node right) => !left.Equals(right);

    public bool Equals(Node other) => Id == other.Id;

    public override bool Equals(object? obj) => obj is Node other && Equals(other);

    /// <summary>Compares the id and the segment connections, in order; positions are ignored.</summary>
    public bool ValueEquals(Node other) => Id == other.Id && Segments.SequenceEqual(other.Segments);

    public override int GetHashCode() => Id.GetHashCode();

    public override string ToString() => $"Id: {Id}, Segments: {Segments}, WorldPosition: {WorldPosition}";
}
