using Korvex.Vantor.Core.Roads.Data;

namespace Korvex.Vantor.Core.Roads.Services;

/// <summary>Turns the preview into built roads.</summary>
public sealed partial class RoadService
{
    /// <summary>In degrees.</summary>
    private const float MaximumTurnBetweenPoints = 15f;

    public void CommitPreview()
    {
        AssertOutsideHandler();
        var strokes = _reader.GetAllSegmentsOfGraph(Preview).ToList();
        // Merging and cutting change built roads and create valid segments, so an invalid stroke must not get that far.
        if (strokes.Count > 0 && strokes.TrueForAll(stroke => _reader.GetSegmentValidState(stroke, Preview)))
        {
            AddPointsInBends(strokes[0]);
            TryMergePreviewWithExistingRoads(strokes[0]);
            var nodes = CreateNodesAtIntersection(_reader.GetIntersectionData());
            BuildPreviewSegments(nodes);
            RefreshNodes(nodes);
            _collisions.ClearCorners(nodes);
        }

        CancelPlacement();
    }

    /// <summary>Converts the pieces of the stroke and attaches each end to the node at its position, adding those to the list.</summary>
    private void BuildPreviewSegments(List<NodeId> nodes)
    {
        _writer.ConvertPreviewSegments(CalcSegmentIdToPercentages(), CurrentLayer, out var builtIds);

        foreach (var id in builtIds.Values)
        {
            foreach (var corner in (ReadOnlySpan<IntersectionPosition>)[IntersectionPosition.Start, IntersectionPosition.End])
            {
                var node = GetOrCreateNode(_reader.GetPositionAtSegmentHeading(id, corner, Built));
                _writer.AddSegmentToNode(node, id, corner);
                nodes.Add(node);
            }

            MarkRoadCells(_reader.GetSegment(id, Built));
            UpdateBoundingBox(id, Built);
            _segmentCreated(new(id, Built, SetPointPercentages: false));
        }
    }

    private Dictionary<SegmentId, List<float>> CalcSegmentIdToPercentages() => _reader.GetAllSegmentsOfGraph(Preview).ToDictionary(
        static id => id,
        id => _reader.GetSegment(id, Preview).PointIds.Select(point => _reader.GetPercentageAtPoint(point, Preview)).ToList());

    /// <summary>
    /// Junctions shorten a road's strip by moving all its points along its course. With few points in a bend, the strip would
    /// leave the line that the player drew and confirmed.
    /// </summary>
    private void AddPointsInBends(SegmentId strokeId)
    {
        var course = _course.Of(strokeId, Preview);
        List<Vector3> positions = [course[0]];
        for (var i = 1; i < course.Count; i++)
        {
            var (from, to) = (course.ParameterOf(i - 1), course.ParameterOf(i));
            var chord = course[i] - course[i - 1];
            // An S between two points ends in the direction in which it began.
            var turn = Vectors.Angle(course.TangentAt(from), chord) + Vectors.Angle(chord, course.TangentAt(to));
            var pieces = MathF.Ceiling(turn / MaximumTurnBetweenPoints);
            for (var piece = 1; piece < pieces; piece++) positions.Add(course.PositionAt(Floats.Lerp(from, to, piece / pieces)));
            positions.Add(course[i]);
        }

        if (positions.Count > course.Count) ReplaceStroke(strokeId, positions);
    }

    /// <summary>Merges collinear built roads at the stroke's ends into the stroke, which keeps its id.</summary>
    private void TryMergePreviewWithExistingRoads(SegmentId strokeId)
    {
        var before = FindMergeableRoad(strokeId, IntersectionPosition.Start);
        var after = FindMergeableRoad(strokeId, IntersectionPosition.End);
        // Merging at both ends would close a loop on a single node.
        if (before is { } first && after is { } second && FarNodeOf(first) == FarNodeOf(second)) after = null;
        if (before is null && after is null) return;

        var positions = PositionsTowards(strokeId, IntersectionPosition.End, Preview);
        if (before is { } start) positions.InsertRange(0, Absorb(start));
        if (after is { } end) positions.AddRange(Absorb(end).Reverse());

        ReplaceStroke(strokeId, positions);
    }

    private void ReplaceStroke(SegmentId strokeId, List<Vector3> positions)
    {
        var roadType = _reader.GetSegment(strokeId, Preview).RoadResourceRef;
        DeleteSegment(strokeId, Preview);
        _writer.CreateSegment(CreatePoints(positions, Preview, CurrentLayer), Vector3.Zero, Preview, roadType, strokeId.PlacementSource, strokeId);
        _segmentCreated(new(strokeId, Preview, SetPointPercentages: false));
    }

    /// <summary>Destroys a built road and returns its positions from the far end up to the joint, without the joint.</summary>
    private IEnumerable<Vector3> Absorb(NodeSegmentData joint)
    {
        var positions = PositionsTowards(joint.SegmentId, joint.IntersectionPosition, Built);
        DestroySegment(joint.SegmentId, Built, mergeNodesAtInsideCorners: false, mergeNodesAtOutsideCorners: false);
        return positions.SkipLast(1);
    }

    private NodeSegmentData? FindMergeableRoad(SegmentId strokeId, IntersectionPosition corner)
    {
        var joint = _reader.GetPositionAtSegmentHeading(strokeId, corner, Preview);
        if (!_reader.TryGetNodeAtPosition(joint, out var node) || _reader.GetNode(node).Segments is not [var road]) return null;
        if (!IsDeletable(road.SegmentId) || MeetsElsewhere(road.SegmentId, joint)) return null;
        if (_reader.GetSegment(road.SegmentId, Built).RoadResourceRef != _reader.GetSegment(strokeId, Preview).RoadResourceRef) return null;

        var isInLine = AreInLine(
            _course.OutgoingDirection(road.SegmentId, road.IntersectionPosition, Built), _course.OutgoingDirection(strokeId, corner, Preview));
        return isInLine ? road : null;
    }

    /// <summary>True when the stroke meets the road a second time; merged, it would cross itself or close a ring.</summary>
    private bool MeetsElsewhere(SegmentId road, Vector3 joint) =>
        _reader.GetIntersectionData().Any(crossing => crossing.Value.ContainsDefaultSegmentId(road) && !RoadCourse.IsSamePlace(crossing.Key, joint));

    private bool AreInLine(Vector3 outgoing, Vector3 otherOutgoing) =>
        Vectors.Angle(outgoing, otherOutgoing) >= 180f - _config.ColinearRoadMergeMaxAngle;

    private bool IsDeletable(SegmentId segment) => _reader.HasSegment(segment, Built) && _placementSources.CanDelete(segment.PlacementSource);

    private NodeId FarNodeOf(NodeSegmentData entry) => _reader.GetOtherNode(entry.SegmentId, entry.IntersectionPosition);
}
