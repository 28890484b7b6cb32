using Korvex.Engine.Splines;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Graph;
using Korvex.Vantor.Utilities;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Roads.Services;

/// <summary>Creates the nodes at crossings, cuts roads there and keeps the junctions' anchors up to date.</summary>
public sealed partial class RoadService
{
    /// <summary>Points closer to a cut are dropped: two points almost on one spot put a kink into the spline.</summary>
    private const float MinimumGapAtCut = 1.5f;

    /// <summary>A longer gap beside a cut gets a point in its middle, so that a curve keeps its course.</summary>
    private const float MaximumGapAtCut = 8f;

    private List<NodeId> RecalculateNodes(Dictionary<Vector3, SplineIntersectionData> intersectionData)
    {
        _writer.ResetNodes();
        var nodes = CreateNodesAtIntersection(intersectionData);
        foreach (var node in nodes.Distinct()) UpdateNodeAnchorPercentages(node);
        return nodes;
    }

    /// <summary>
    /// Gives each crossing a node and cuts whatever passes through it. Returns the nodes that changed. The pieces of the
    /// stroke are attached later, once they have their built ids.
    /// </summary>
    private List<NodeId> CreateNodesAtIntersection(Dictionary<Vector3, SplineIntersectionData> intersectionData)
    {
        var nodes = new List<NodeId>();
        var cuts = new Dictionary<SegmentId, RoadSplitResult>();
        // Ends first: a road can be cut only when the nodes at both its ends exist.
        foreach (var (position, crossing) in intersectionData)
        {
            if (!crossing.HasPreviewSegment) AttachRoadEnds(position, crossing, nodes);
        }

        foreach (var (position, crossing) in intersectionData)
        {
            foreach (var (road, _) in crossing.GetDefaultNeighborSegments()) CutBuiltRoad(road, position, cuts, nodes);
            if (crossing.HasPreviewSegment) CutStroke(position);
        }

        return nodes;
    }

    private void AttachRoadEnds(Vector3 position, SplineIntersectionData crossing, List<NodeId> nodes)
    {
        foreach (var (road, _) in crossing.GetDefaultNeighborSegments())
        {
            var corner = _course.CornerAt(road, position, Built);
            if (corner == IntersectionPosition.Middle) continue;

            // Crossings are recorded at height 0; on raised ground the junction would lie below its roads.
            var node = GetOrCreateNode(position with { Y = _reader.GetPositionAtSegmentHeading(road, corner, Built).Y });
            if (!_reader.GetNode(node).Segments.Contains(new NodeSegmentData(road, corner, 0f))) _writer.AddSegmentToNode(node, road, corner);
            nodes.Add(node);
        }
    }

    private void CutBuiltRoad(SegmentId road, Vector3 position, Dictionary<SegmentId, RoadSplitResult> cuts, List<NodeId> nodes)
    {
        while (cuts.TryGetValue(road, out var earlier))
            road = NearestOf([earlier.FirstCreatedSegmentId, earlier.SecondCreatedSegmentId], position, Built);
        if (!_reader.HasSegment(road, Built) || _course.CornerAt(road, position, Built) != IntersectionPosition.Middle) return;

        if (_reader.GetNodesOfSegment(road, out _, Built) is not ({ } startNode, { } endNode))
        {
            _logger.Error("Could not get start and/or end node for segment {0} skipping middle junction creation", road);
            RoadDebugRays.DrawUpwards(position, Color.Red, seconds: 20f);
            return;
        }

        var cut = SplitGraphFromSplineIntersection(road, position, Built);
        cuts.Add(road, cut);
        var node = GetOrCreateNode(_reader.GetLastPointPosition(cut.FirstCreatedSegmentId, Built));
        _writer.AddSegmentToNode(node, cut.FirstCreatedSegmentId, IntersectionPosition.End);
        _writer.AddSegmentToNode(node, cut.SecondCreatedSegmentId, IntersectionPosition.Start);
        _writer.ReplaceSegmentOfNode(startNode, road, cut.FirstCreatedSegmentId, IntersectionPosition.Start);
        _writer.ReplaceSegmentOfNode(endNode, road, cut.SecondCreatedSegmentId, IntersectionPosition.End);
        nodes.AddRange([node, startNode, endNode]);
    }

    private void CutStroke(Vector3 position)
    {
        var piece = NearestOf(_reader.GetAllSegmentsOfGraph(Preview), position, Preview);
        if (_course.CornerAt(piece, position, Preview) == IntersectionPosition.Middle) SplitGraphFromSplineIntersection(piece, position, Preview);
    }

    private SegmentId NearestOf(IEnumerable<SegmentId> segments, Vector3 position, RoadGraphViewType view) => segments.MinBy(segment =>
    {
        _course.Of(segment, view).Nearest(position, out var nearest);
        return Vector2.DistanceSquared(nearest.ToXz(), position.ToXz());
    });

    private NodeId GetOrCreateNode(Vector3 position) =>
        _reader.TryGetNodeAtPosition(position, out var node) ? node : _writer.CreateNode(position, CurrentLayer);

    /// <summary>Replaces a segment by two that meet at the position. Both keep its layer. Node entries are the caller's concern.</summary>
    private RoadSplitResult SplitGraphFromSplineIntersection(SegmentId segmentId, Vector3 position, RoadGraphViewType view)
    {
        var segment = _reader.GetSegment(segmentId, view);
        var course = _course.Of(segmentId, view);
        var cut = course.Nearest(position, out var onCourse);
        // Crossings are recorded at height 0; on raised ground the road would dive to it.
        position.Y = onCourse.Y;
        var first = PointsUpToCut(course, cut, position, IntersectionPosition.Start);
        var second = PointsUpToCut(course, cut, position, IntersectionPosition.End);
        second.Reverse();

        // Drawn roads have no control point, and their halves get none.
        var (firstControl, secondControl) = segment.ControlPointPosition == Vector3.Zero
            ? default
            : BezierUtils.GetSplitControlPoints(view, segment, cut, _reader);
        var result = new RoadSplitResult(CreateHalf(segment, first, firstControl, view), CreateHalf(segment, second, secondControl, view), segmentId);
        DeleteSegment(segmentId, view);
        return result;
    }

    /// <summary>The points from one corner of a course to a cut, each with its parameter on the whole course.</summary>
    private static List<(Vector3 Position, float T)> PointsUpToCut(Spline course, float cut, Vector3 position, IntersectionPosition from)
    {
        var offCourse = Vector2.Distance(course.PositionAt(cut).ToXz(), position.ToXz());
        var minimumGap = MinimumGapAtCut + 2f * offCourse;
        var step = from == IntersectionPosition.Start ? 1 : -1;
        var points = new List<(Vector3 Position, float T)>();
        for (var i = step > 0 ? 0 : course.Count - 1; i >= 0 && i < course.Count; i += step)
        {
            var t = course.ParameterOf(i);
            if (points.Count > 0 && (cut - t) * step * course.Length < minimumGap) break;

            points.Add((course[i], t));
        }

        var middle = (points[^1].T + cut) / 2f;
        if (MathF.Abs(cut - middle) * course.Length > MathF.Max(MaximumGapAtCut / 2f, minimumGap)) points.Add((course.PositionAt(middle), middle));
        points.Add((position, cut));
        return points;
    }

    private SegmentId CreateHalf(Segment whole, List<(Vector3 Position, float T)> half, Vector3 controlPoint, RoadGraphViewType view)
    {
        var points = CreatePoints(half.Select(static point => point.Position), view, CurrentLayer);
        var span = MathF.Max(half[^1].T - half[0].T, float.Epsilon);
        var percentages = half.Select(point => (point.T - half[0].T) / span).ToArray();
        var id = _writer.GetNextSegmentId(view, whole.Id.PlacementSource);
        _writer.CreateSegment(points, percentages, controlPoint, view, whole.RoadResourceRef, CurrentLayer, id);
        UpdateBoundingBox(id, view);
        _segmentCreated(new(id, view, SetPointPercentages: false));
        return id;
    }

    /// <summary>Recomputes the anchors of changed nodes, then publishes updates for their roads and for the nodes.</summary>
    private void RefreshNodes(IEnumerable<NodeId> changed)
    {
        var nodes = changed.Distinct().ToList();
        foreach (var node in nodes) UpdateNodeAnchorPercentages(node);

        // Nodes at the rim also reference map roads, which are scenery and may be absent from the graph.
        var roads = nodes.SelectMany(node => _reader.GetNode(node).Segments).Select(static entry => entry.SegmentId).Distinct();
        foreach (var road in roads.Where(road => _reader.HasSegment(road, Built) && !IsBakedIntoScene(road))) _segmentUpdated(new(road));
        foreach (var node in nodes) _nodeUpdated(new(node));
    }

    private bool IsBakedIntoScene(SegmentId road) =>
        road.PlacementSource == PlacementSource.MapSpace && !Environment.IsScenarioEditor && _reader.IsSubscenesMapDataFormat();

    private void UpdateNodeAnchorPercentages(NodeId nodeId)
    {
        var node = _reader.GetNode(nodeId);
        // A map road is not an arm of the junction and keeps its stored anchor. The halves of a cut one have none yet.
        for (var i = 0; i < node.Segments.Count; i++)
        {
            if (node.Segments[i].AnchorPercentage < 0f) _writer.SetNodeAnchorPercentage(nodeId, i, node.Segments[i].SegmentPercentage);
        }

        // The strips in the scene are contracted, and a curved one points elsewhere than at its node. Anchors taken from them
        // would change with every refresh and outgrow the room that validation found.
        var anchors = _reader.ComputeNodeAnchors(nodeId, entry => _course.OutgoingDirection(entry.SegmentId, entry.IntersectionPosition, Built));
        foreach (var (index, offset) in anchors)
        {
            var entry = node.Segments[index];
            var course = _course.Of(entry.SegmentId, Built);
            // A road shorter than its anchor gives half its length to the junction. At a free end the offset is zero.
            var percentage = course.Length < offset.Length() ? 0.5f : course.Nearest(node.WorldPosition + offset, out _);
            _writer.SetNodeAnchorPercentage(nodeId, index, percentage);
        }
    }
}
