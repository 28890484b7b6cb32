using Korvex.Vantor.Core.PlacementSources.Data;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>One road graph, each record under its own id, and the last number issued in each layer.</summary>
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

    /// <summary>Empties the graph. Numbering goes on, so no id is ever issued twice.</summary>
    public void Reset()
    {
        Points.Clear();
        Segments.Clear();
        Nodes.Clear();
    }

    /// <summary>Adds another graph; an id that both hold is an error.</summary>
    public void Merge(GraphData dataToMerge)
    {
        Points = LayerNumbers.Join(Points, dataToMerge.Points);
        LayerNumbers.Raise(LastSourcePointId, dataToMerge.LastSourcePointId);
        Segments = LayerNumbers.Join(Segments, dataToMerge.Segments);
        LayerNumbers.Raise(LastSourceSegmentId, dataToMerge.LastSourceSegmentId);
        Nodes = LayerNumbers.Join(Nodes, dataToMerge.Nodes);
        LayerNumbers.Raise(LastSourceConnectionNodeId, dataToMerge.LastSourceConnectionNodeId);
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
