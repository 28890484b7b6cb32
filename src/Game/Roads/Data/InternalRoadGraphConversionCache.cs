/*
 * Keeps two pairs of mirrored dictionaries, one for points and one for segments, so that an id or
 * a spline index can be looked up from either side. Each change must touch both halves of a pair,
 * or the two directions disagree. Points and segments are registered independently: removing a
 * segment leaves its points in place, so the caller removes those too.
 */
namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>Maps between road ids and their indices in one spline graph.</summary>
internal sealed class InternalRoadGraphConversionCache
{
    private static readonly ILogger _logger = LoggerProvider.Get<InternalRoadGraphConversionCache>();

    private readonly Dictionary<PointId, InternalPointId> _pointV2ToInternalPoint = [];
    private readonly Dictionary<InternalPointId, PointId> _internalPointToPointIdV2 = [];
    private readonly Dictionary<SegmentId, int> _segmentIdToComputerIndex = [];
    private readonly Dictionary<int, SegmentId> _computerIndexToSegmentId = [];

    /// <summary>Existing entries are kept.</summary>
    public void AddPoint(PointId pointId, InternalPointId internalInternalPoint)
    {
        // An id that is already known keeps its old position here, so a point that has moved must
        // go through UpdatePoint instead.
        _pointV2ToInternalPoint.TryAdd(pointId, internalInternalPoint);
        _internalPointToPointIdV2.TryAdd(internalInternalPoint, pointId);
    }

    public void RemovePoint(InternalPointId internalPointId)
    {
        // The reverse map supplies the id, so it must be read before its own entry goes. An
        // unregistered position throws KeyNotFoundException.
        _pointV2ToInternalPoint.Remove(_internalPointToPointIdV2[internalPointId]);
        _internalPointToPointIdV2.Remove(internalPointId);
    }

    /// <summary>Call when the point's index in its spline has changed.</summary>
    public void UpdatePoint(InternalPointId oldInternalPoint, InternalPointId newInternalPoint)
    {
        // When several points shift, the order of calls matters, because the new position's
        // reverse entry is overwritten. If points 1 and 2 both move up by one, move 2 to 3 first;
        // moving 1 to 2 first would replace the entry that the second call needs.
        var pointId = _internalPointToPointIdV2[oldInternalPoint];
        _internalPointToPointIdV2.Remove(oldInternalPoint);
        _internalPointToPointIdV2[newInternalPoint] = pointId;
        _pointV2ToInternalPoint[pointId] = newInternalPoint;
    }

    public void AddSegment(SegmentId segmentId, int computerIndex)
    {
        // A repeated id is only logged; the new index still replaces the old one in the lookup by
        // id.
        if (_segmentIdToComputerIndex.ContainsKey(segmentId))
        {
            _logger.Error(
                "Overwriting SegmentId {0} that was already bound to {1}! This might be a result of inconsistent data!!!",
                segmentId, nameof(InternalRoadGraphConversionCache));
        }

        _segmentIdToComputerIndex[segmentId] = computerIndex;
        _computerIndexToSegmentId[computerIndex] = segmentId;
    }

    public void RemoveSegment(SegmentId segmentId)
    {
        // Unlike RemovePoint, an unknown id is logged rather than thrown, and nothing changes.
        if (_segmentIdToComputerIndex.Remove(segmentId, out var computerIndex)) _computerIndexToSegmentId.Remove(computerIndex);
        else _logger.Error("Failed to remove SegmentId {0} from {1} - 404 not found!", segmentId, nameof(InternalRoadGraphConversionCache));
    }

    public InternalPointId GetInternalPointId(PointId pointId) =>
        _pointV2ToInternalPoint.TryGetValue(pointId, out var found) ? found : throw new KeyNotFoundException(pointId.ToString());

    public int GetComputerIndex(SegmentId segmentId) =>
        TryGetComputerIndex(segmentId, out var found)
            ? found
            : throw new KeyNotFoundException($"SplineComputer not found for segment {segmentId}");

    public bool TryGetComputerIndex(SegmentId segmentId, out int computerIndex) =>
        _segmentIdToComputerIndex.TryGetValue(segmentId, out computerIndex);

    public bool HasSegmentIndex(int computerIndex) => _computerIndexToSegmentId.ContainsKey(computerIndex);

    /// <summary>
    /// Throws for an index without a segment; HasSegmentIndex tells beforehand.
    /// </summary>
    public SegmentId GetSegmentIndex(int computerIndex) => _computerIndexToSegmentId[computerIndex];

    public PointId GetPoint(InternalPointId internalPointId)
    {
        // INVALID passes through as INVALID, while any other unregistered position throws.
        if (internalPointId == InternalPointId.INVALID) return PointId.INVALID;
        return _internalPointToPointIdV2.TryGetValue(internalPointId, out var found)
            ? found
            : throw new KeyNotFoundException(internalPointId.ToString());
    }
}
