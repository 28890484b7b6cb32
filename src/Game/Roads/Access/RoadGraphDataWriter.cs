/*
 * Stores, replaces and removes points, segments, nodes and their cached values in the two road
 * models. Segment and point changes put a new record under the same id, so a record fetched
 * earlier may be out of date. Methods with a view argument work on that view's graph, while node
 * methods work on the built graph alone. Drawing a road fills the preview; ConvertPreviewSegments
 * then copies its valid segments into the built graph under new ids. Rectangles, node entries and
 * crossing records do not follow from creating a segment: the caller sets them through their own
 * methods.
 */
using Korvex.Vantor.Core.PlacementSources.Data;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>
/// The only code that changes the road models. It performs primitive operations; the rules are in the road service. Nodes always
/// belong to the built roads.
/// </summary>
public sealed class RoadGraphDataWriter(RoadsPersistentModel persistentModel, RoadsTransientModel transientModel) : IDataWriter
{
    private const int MaxSegmentsPerNode = 4;
    /// <summary>
    /// Lies outside the 0 to 1 range of a road's percentages, so it cannot be confused with a real
    /// anchor. It stays until SetNodeAnchorPercentage replaces it.
    /// </summary>
    private const float UnknownAnchor = -1f;

    private static readonly ILogger _logger = LoggerProvider.Get<RoadGraphDataWriter>();

    private GraphData Built => GetGraphDataForType(RoadGraphViewType.Default);

    private TransientGraphData BuiltCaches => transientModel.TransientGraphData[RoadGraphViewType.Default];

    /// <summary>With a target segment the point becomes that segment's last.</summary>
    public Point CreatePoint(
        Vector3 pointPosition, RoadGraphViewType roadGraphViewType, PlacementSource placementSource, SegmentId? targetSegmentId = null)
    {
        var graph = GetGraphDataForType(roadGraphViewType);
        // Without a target the point has the owner INVALID until CreateSegment takes it over.
        var point = new Point(graph.CommitAndGetNextPointId(placementSource), pointPosition, targetSegmentId ?? SegmentId.INVALID);
        graph.Points.Add(point.Id, point);
        if (targetSegmentId is { } target)
        {
            var segment = graph.Segments[target];
            // Builds a new id array with the point at the end, so the target must already exist in
            // the same graph. No percentage is stored for the point here.
            graph.Segments[target] = new Segment([.. segment.PointIds, point.Id], segment);
        }

        return point;
    }

    public void SetPointPosition(PointId pointId, Vector3 position, RoadGraphViewType roadGraphViewType)
    {
        var points = GetGraphDataForType(roadGraphViewType).Points;
        // Keeps the owner and changes the position only. The segment's cached rectangle is not
        // recalculated, so a caller that moves a point has to store a new one.
        if (points.TryGetValue(pointId, out var point)) points[pointId] = new Point(pointId, position, point.SegmentId);
        else _logger.Error("Setting point position failed. Point Id doesn't exist {0} in graph {1}", pointId, roadGraphViewType);
    }

    public void RemovePoint(PointId pointId, RoadGraphViewType roadGraphViewType)
    {
        var graph = GetGraphDataForType(roadGraphViewType);
        // The owner has to be read before the point is removed, since the point's record is the
        // only link back to its segment. The point must exist and belong to a segment.
        var ownerId = graph.Points[pointId].SegmentId;
        graph.Points.Remove(pointId);

        var owner = graph.Segments[ownerId];
        var ids = owner.PointIds.AsSpan();
        var index = ids.IndexOf(pointId);
        // Joins the ids before and after the removed one, keeping their order: removing 7 from [4,
        // 7, 9] has index 1 and joins [4] and [9].
        if (index >= 0) graph.Segments[ownerId] = new Segment([.. ids[..index], .. ids[(index + 1)..]], owner);
    }

    public void SetPointPercentage(PointId pointId, float percentage, RoadGraphViewType type) =>
        transientModel.TransientGraphData[type].PointPercentages[pointId] = percentage;

    /// <summary>The segment becomes the owner of the points. Without an id it gets the layer's next.</summary>
    public Segment CreateSegment(
        Point[] points, Vector3 controlPointPosition, RoadGraphViewType roadGraphViewType,
        ResourceRef<RoadResource> roadResourceRef, PlacementSource placementSource, SegmentId? segmentId = null)
    {
        var graph = GetGraphDataForType(roadGraphViewType);
        // An id passed in, such as one reserved by GetNextSegmentId, is used as it is and no
        // further id is drawn. It must be free, because Add throws on a duplicate.
        var id = segmentId ?? graph.CommitAndGetNextSegmentId(placementSource);
        var segment = new Segment(id, Array.ConvertAll(points, static point => point.Id), controlPointPosition, roadResourceRef, true);
        graph.Segments.Add(id, segment);
        // Stores each point again with its new owner. The records in the caller's array still show
        // the old owner, so read the points from the graph afterwards.
        foreach (var point in points) graph.Points[point.Id] = new Point(point.Id, point.Position, id);
        return segment;
    }

    public Segment CreateSegment(
        Point[] points, float[] percentages, Vector3 controlPointPosition, RoadGraphViewType roadGraphViewType,
        ResourceRef<RoadResource> roadResourceRef, PlacementSource placementSource, SegmentId? segmentId = null)
    {
        var segment = CreateSegment(points, controlPointPosition, roadGraphViewType, roadResourceRef, placementSource, segmentId);
        // Pairs the two arrays by index, so there must be a percentage for each point, in the same
        // order.
        for (var i = 0; i < points.Length; i++) SetPointPercentage(points[i].Id, percentages[i], roadGraphViewType);
        return segment;
    }

    public Segment CreateSegment(
        Point point1, Point point2, Vector3 controlPointPosition, RoadGraphViewType roadGraphViewType,
        ResourceRef<RoadResource> roadResourceRef, PlacementSource placementSource, SegmentId? segmentId = null) =>
        CreateSegment([point1, point2], [0f, 1f], controlPointPosition, roadGraphViewType, roadResourceRef, placementSource, segmentId);

    public void SetSegmentValidState(SegmentId segmentId, bool isValid, RoadGraphViewType roadGraphViewType)
    {
        var segments = GetGraphDataForType(roadGraphViewType).Segments;
        // Copies the segment with the new flag. ConvertPreviewSegments reads this flag to decide
        // what gets built.
        segments[segmentId] = new Segment(isValid, segments[segmentId]);
    }

    /// <summary>Removes the segment with its points and its rectangle. Nodes that reference it are not updated.</summary>
    public void DeleteSegment(SegmentId segmentId, RoadGraphViewType roadGraphView)
    {
        var graph = GetGraphDataForType(roadGraphView);
        graph.Segments.Remove(segmentId);
        transientModel.TransientGraphData[roadGraphView].BoundingBoxes.Remove(segmentId);
        // Finds the points by their owner, which scans the whole graph but works after the
        // segment's record is gone. Removing entries while enumerating a Dictionary is allowed in
        // current .NET; adding them here would throw.
        foreach (var (id, point) in graph.Points)
        {
            if (point.SegmentId == segmentId) graph.Points.Remove(id);
        }
    }

    /// <summary>Reserves the id.</summary>
    public SegmentId GetNextSegmentId(RoadGraphViewType roadGraphViewType, PlacementSource placementSource) =>
        GetGraphDataForType(roadGraphViewType).CommitAndGetNextSegmentId(placementSource);

    public void ResetGraph(RoadGraphViewType roadGraphView)
    {
        // The graph and its caches are reset together, because the caches are keyed by the graph's
        // ids and would otherwise describe roads that no longer exist.
        GetGraphDataForType(roadGraphView).Reset();
        transientModel.TransientGraphData[roadGraphView].Reset();
    }

    /// <summary>Builds every valid preview segment. Their points leave the preview; their records stay until it is reset.</summary>
    public void ConvertPreviewSegments(
        Dictionary<SegmentId, List<float>> segmentIdToPercentages, PlacementSource placementSource,
        out Dictionary<SegmentId, SegmentId> previewToDefaultIds)
    {
        previewToDefaultIds = [];
        var preview = GetGraphDataForType(RoadGraphViewType.Preview);
        // The loop may change the preview's points and the built graph, but must not add to the
        // preview's segments, which it is enumerating.
        foreach (var segment in preview.Segments.Values)
        {
            // A skipped segment gets no entry in previewToDefaultIds, so callers cannot assume
            // that every preview id is in it.
            if (!segment.IsValid) continue;

            var points = new Point[segment.PointIds.Length];
            for (var i = 0; i < points.Length; i++)
            {
                // Created without a target because the built segment does not exist yet;
                // CreateSegment below sets the owner. The position must be read before the next
                // line removes the preview point. After that, the preview segment still lists ids
                // that no longer resolve, so its positions cannot be queried.
                points[i] = CreatePoint(preview.Points[segment.PointIds[i]].Position, RoadGraphViewType.Default, placementSource);
                preview.Points.Remove(segment.PointIds[i]);
            }

            // The percentages are looked up by preview id, and a valid segment without an entry
            // throws. Each list needs a value per point in the order of PointIds, for example [0,
            // 0.5, 1] for three points.
            var built = CreateSegment(
                points, [.. segmentIdToPercentages[segment.Id]], segment.ControlPointPosition, RoadGraphViewType.Default,
                segment.RoadResourceRef, placementSource);
            previewToDefaultIds.Add(segment.Id, built.Id);
        }
    }

    public NodeId CreateNode(Vector3 position, PlacementSource placementSource)
    {
        var id = Built.CommitAndGetNextNodeId(placementSource);
        Built.Nodes.Add(id, new Node(id, position));
        return id;
    }

    /// <summary>Node indices start at 0 again.</summary>
    public void ResetNodes() => Built.ClearNodes();

    public void AddSegmentToNode(NodeId nodeId, SegmentId segmentId, IntersectionPosition intersectionPosition)
    {
        if (!TryGetNode(nodeId, out var node)) return;
        // A fourth entry is accepted; with four present the call logs an error and leaves the list
        // as it is.
        if (node.Segments.Count == MaxSegmentsPerNode)
            _logger.Error("This shouldn't happen at all. Adding a fifth segment to a node that has already 4 segments: {0}", nodeId);
        else
            node.Segments.Add(new NodeSegmentData(segmentId, intersectionPosition, UnknownAnchor));
    }

    /// <summary>Inserts the entry as it is, without checking the limit of four.</summary>
    public void AddSegmentToNode(NodeId nodeId, int indexToInsert, NodeSegmentData nodeSegmentData)
    {
        if (!TryGetNode(nodeId, out var node)) return;
        // An index equal to the count is valid and appends: with two entries, 0 to 2 are accepted
        // and 3 is logged.
        if (indexToInsert >= 0 && indexToInsert <= node.Segments.Count)
            node.Segments.Insert(indexToInsert, nodeSegmentData);
        else
            _logger.Error("Invalid node data index for node {0} index {1} node has {2} segments", nodeId, indexToInsert, node.Segments.Count);
    }

    /// <summary>The new entry keeps the old one's anchor and goes to the end of the list.</summary>
    public void ReplaceSegmentOfNode(NodeId nodeId, SegmentId previousId, SegmentId newSegmentId, IntersectionPosition intersectionPosition)
    {
        if (!TryGetNode(nodeId, out var node)) return;
        var index = node.Segments.FindIndex(entry => entry.SegmentId == previousId);
        // A node that does not list the previous segment is left unchanged, without a log entry.
        if (index < 0) return;

        // The anchor must be read before RemoveAt, after which the index refers to another entry
        // or to none. Replacing A with D in [A, B, C] gives [B, C, D], so the count stays the same
        // but indices held from before are no longer valid.
        var anchor = node.Segments[index].AnchorPercentage;
        node.Segments.RemoveAt(index);
        node.Segments.Add(new NodeSegmentData(newSegmentId, intersectionPosition, anchor));
    }

    /// <summary>A node that has no entry left is removed, with its crossing record.</summary>
    public void RemoveSegmentFromNode(NodeId nodeId, SegmentId segmentId)
    {
        if (!TryGetNode(nodeId, out var node)) return;
        // Removes all entries of the segment, which matters when a road is listed at the same node
        // with both its start and its end.
        node.Segments.RemoveAll(entry => entry.SegmentId == segmentId);
        if (node.Segments.Count > 0) return;

        Built.Nodes.Remove(nodeId);
        // Crossing records are looked up at height 0, so the node's own height has to be dropped:
        // a node at (12, 3.5, 40) has its record under (12, 0, 40).
        BuiltCaches.IntersectionData.Remove(node.WorldPosition with { Y = 0f });
    }

    /// <summary>
    /// The index is the entry's position in the node's list, which inserting, replacing or removing
    /// entries can shift, so find it just before the call. An unknown node or index throws here
    /// instead of being logged.
    /// </summary>
    public void SetNodeAnchorPercentage(NodeId nodeId, int segmentIndex, float anchorPercentage)
    {
        var entries = Built.Nodes[nodeId].Segments;
        entries[segmentIndex] = new NodeSegmentData(entries[segmentIndex], anchorPercentage);
    }

    public void SetAreaFlagCircle(NodeId nodeId, Vector3 center, float radius) => BuiltCaches.AreaFlagCircles[nodeId] = (center, radius);

    /// <summary>
    /// Stores the rectangle that the reader's overlap checks use. Call it after a segment is
    /// created or its points change, with the result of CalculateBoundingBoxOfSegment.
    /// </summary>
    public void SetBoundingBoxOfSegment(SegmentId segmentId, Rect rect, RoadGraphViewType type) =>
        transientModel.TransientGraphData[type].BoundingBoxes[segmentId] = rect;

    /// <summary>Installs the given map itself, with its key comparer.</summary>
    public void SetIntersectionData(Dictionary<Vector3, SplineIntersectionData> previews) => BuiltCaches.IntersectionData = previews;

    /// <summary>
    /// Replaces a record already stored under the position. Pass the position with a height of 0,
    /// because RemoveSegmentFromNode uses that form to find the record again.
    /// </summary>
    public void AddIntersectionData(Vector3 worldPosition, SplineIntersectionData splineIntersectionData) =>
        BuiltCaches.IntersectionData[worldPosition] = splineIntersectionData;

    public void SetActiveRoadResource(ResourceRef<RoadResource> roadResource) => transientModel.ActiveRoadResource = roadResource;

    private GraphData GetGraphDataForType(RoadGraphViewType graphViewType) => RoadGraphs.Select(persistentModel, transientModel, graphViewType);

    /// <summary>
    /// Logs the unknown id, so the node methods that use it can simply return without changing
    /// anything.
    /// </summary>
    private bool TryGetNode(NodeId nodeId, out Node node)
    {
        if (Built.Nodes.TryGetValue(nodeId, out node)) return true;
        _logger.Error("No node with id {0}", nodeId);
        return false;
    }
}
