using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Data;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>One road graph: its records by id, and the last index issued in each layer.</summary>
public sealed class GraphData
{
    public Dictionary<PointId, Point> Points { get; set; } = [];

    public Dictionary<SegmentId, Segment> Segments { get; set; } = [];

    public Dictionary<NodeId, Node> Nodes { get; set; } = [];

    public Dictionary<PlacementSource, int> LastSourceSegmentId { get; set; } = [];

    public Dictionary<PlacementSource, int> LastSourcePointId { get; set; } = [];

    public Dictionary<PlacementSource, int> LastSourceConnectionNodeId { get; set; } = [];

    public SegmentId CommitAndGetNextSegmentId(PlacementSource placementSource) =>
        new(LayerNumbers.Issue(LastSourceSegmentId, placementSource), placementSource);

    public PointId CommitAndGetNextPointId(PlacementSource placementSource) =>
        new(LayerNumbers.Issue(LastSourcePointId, placementSource), placementSource);

    public NodeId CommitAndGetNextNodeId(PlacementSource placementSource) =>
        new(LayerNumbers.Issue(LastSourceConnectionNodeId, placementSource), placementSource);

    public void ClearNodes()
    {
        Nodes.Clear();
        LastSourceConnectionNodeId.Clear();
    }

    /// <summary>Empties the graph. The id counters are kept, so no id is ever issued twice.</summary>
    public void Reset()
    {
        Points.Clear();
        Segments.Clear();
        Nodes.Clear();
    }

    /// <summary>Adds another graph; throws on a duplicate id.</summary>
    public void Merge(GraphData dataToMerge)
    {
        Points = LayerNumbers.Join(Points, dataToMerge.Points);
        LayerNumbers.Raise(LastSourcePointId, dataToMerge.LastSourcePointId);
        Segments = LayerNumbers.Join(Segments, dataToMerge.Segments);
        LayerNumbers.Raise(LastSourceSegmentId, dataToMerge.LastSourceSegmentId);
        Nodes = LayerNumbers.Join(Nodes, dataToMerge.Nodes);
        LayerNumbers.Raise(LastSourceConnectionNodeId, dataToMerge.LastSourceConnectionNodeId);
    }

    /// <summary>Checks the references between the records of a graph that was read from a file, and mends those from points to roads.</summary>
    /// <exception cref="InvalidDataException">Names the first record that is broken.</exception>
    public void Validate()
    {
        LayerNumbers.Check(Points, static point => point.Id, LastSourcePointId);
        LayerNumbers.Check(Segments, static segment => segment.Id, LastSourceSegmentId);
        LayerNumbers.Check(Nodes, static node => node.Id, LastSourceConnectionNodeId);
        var usedPoints = new HashSet<PointId>();
        foreach (var (id, segment) in Segments)
        {
            if (segment.PointIds is not { Length: >= 2 }) throw new InvalidDataException($"{id} is incomplete.");
            foreach (var pointId in segment.PointIds)
            {
                if (!Points.TryGetValue(pointId, out var point) || !PersistentMapDataModel.IsOnMap(point.Position))
                    throw new InvalidDataException($"{pointId} of {id} is missing or broken.");
                if (!usedPoints.Add(pointId)) throw new InvalidDataException($"{pointId} is used twice.");

                // Placing a building looks up the road of every point nearby.
                if (point.SegmentId != id) Points[pointId] = new Point(pointId, point.Position, id);
            }
        }

        foreach (var (id, point) in Points)
        {
            if (point.SegmentId != SegmentId.INVALID && !usedPoints.Contains(id)) Points.Remove(id);
        }

        foreach (var (id, node) in Nodes)
        {
            if (node.Segments is null || !PersistentMapDataModel.IsOnMap(node.WorldPosition)) throw new InvalidDataException($"Node {id} is incomplete.");
            foreach (var entry in node.Segments)
            {
                // A node at the rim of a challenge also references the map's road, which is not part of a design.
                var isKnown = Segments.ContainsKey(entry.SegmentId) || entry.SegmentId.PlacementSource == PlacementSource.MapSpace;
                if (!isKnown || entry.SegmentPercentage < 0f || !float.IsFinite(entry.AnchorPercentage))
                    throw new InvalidDataException($"Node {id} has a broken entry for {entry.SegmentId}.");
            }
        }
    }

    public bool ValueEquals(GraphData otherGraphData) =>
        SameRecords(Points, otherGraphData.Points, static (a, b) => a.ValueEquals(b)) &&
        SameRecords(Segments, otherGraphData.Segments, static (a, b) => a.ValueEquals(b)) &&
        SameRecords(Nodes, otherGraphData.Nodes, static (a, b) => a.ValueEquals(b));

    private static bool SameRecords<TId, TRecord>(
        Dictionary<TId, TRecord> left, Dictionary<TId, TRecord> right, Func<TRecord, TRecord, bool> same)
        where TId : notnull
    {
        if (left.Count != right.Count) return false;
        foreach (var (id, record) in left)
            if (!right.TryGetValue(id, out var other) || !same(record, other)) return false;
        return true;
    }
}
