/*
 * Records which segments meet at a crossing and whether each meets it at its start, middle or end.
 * The constructor sorts entries into a list of built segments and a single preview slot, turning
 * percentages into positions. Later calls change only the built list, which the queries search in
 * order.
 */
namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>One crossing: the built segments through it, and at most one segment that is being drawn.</summary>
public sealed class SplineIntersectionData
{
    private static readonly ILogger _logger = LoggerProvider.Get<SplineIntersectionData>();

    /// <summary>
    /// One segment may appear twice with different positions, for example when its start and its
    /// end both touch the crossing.
    /// </summary>
    private readonly List<(SegmentId Id, IntersectionPosition Position)> _defaultSegmentIds = [];

    public SplineIntersectionData(params ReadOnlySpan<SplineIntersectionEntry> entries)
    {
        foreach (var entry in entries)
        {
            var position = GetNodePositionFromPercentage(entry.Percentage);
            if (entry.RoadGraphViewType == RoadGraphViewType.Default)
            {
                _defaultSegmentIds.Add((entry.SegmentId, position));
                continue;
            }

            // Any graph other than Default lands here, and a later entry overwrites an earlier
            // one.
            PreviewIntersectionPosition = position;
            PreviewSegmentId = entry.SegmentId;
            HasPreviewSegment = true;
        }
    }

    public IntersectionPosition PreviewIntersectionPosition { get; }

    /// <summary>
    /// Meaningful only if HasPreviewSegment is true; otherwise it is a default id with index 0, not
    /// INVALID.
    /// </summary>
    public SegmentId PreviewSegmentId { get; }

    public bool HasPreviewSegment { get; }

    public int SegmentCount => _defaultSegmentIds.Count;

    public void AddSegment(SegmentId segmentId, float defaultPerc)
    {
        var entry = (segmentId, GetNodePositionFromPercentage(defaultPerc));
        // Compares id and position together: adding a segment at 0.98 and then 0.99 keeps one End
        // entry, while 0.02 and 0.98 give two entries.
        if (!_defaultSegmentIds.Contains(entry)) _defaultSegmentIds.Add(entry);
    }

    public bool HasMiddleIntersection(out SegmentId segmentIdWithMiddleCross)
    {
        var index = _defaultSegmentIds.FindIndex(static entry => entry.Position == IntersectionPosition.Middle);
        segmentIdWithMiddleCross = index < 0 ? SegmentId.INVALID : _defaultSegmentIds[index].Id;
        return index >= 0;
    }

    /// <summary>
    /// Returns the live list, so later changes show through it, and changing it during enumeration
    /// throws.
    /// </summary>
    public IReadOnlyList<(SegmentId Id, IntersectionPosition Position)> GetDefaultNeighborSegments() => _defaultSegmentIds;

    public bool ContainsDefaultSegmentId(SegmentId segmentId) => IndexOf(segmentId) >= 0;

    public void ReplaceDefaultSegmentId(SegmentId replaceThis, SegmentId withThat)
    {
        var index = IndexOf(replaceThis);
        if (index < 0) return;
        var position = _defaultSegmentIds[index].Position;
        // The replacement keeps the position but moves to the end of the list. Only the first
        // entry with the old id is replaced.
        _defaultSegmentIds.RemoveAt(index);
        _defaultSegmentIds.Add((withThat, position));
    }

    /// <summary>The built segment, for a crossing that has exactly one.</summary>
    public (SegmentId Id, IntersectionPosition Position) GetProjectedDefaultSegment()
    {
        if (_defaultSegmentIds.Count <= 1) return _defaultSegmentIds[0];
        _logger.Error("Trying to get the only projected segment. This is not how this function is supposed to be used");
        return (SegmentId.INVALID, IntersectionPosition.None);
    }

    /// <summary>
    /// Both limits are exclusive: 0.97 gives End and 0.03 gives Start, while exactly 0.05 or 0.95
    /// gives Middle.
    /// </summary>
    private static IntersectionPosition GetNodePositionFromPercentage(float percentage) => percentage switch
    {
        > Segment.SEGMENT_END_T => IntersectionPosition.End,
        < Segment.SEGMENT_START_T => IntersectionPosition.Start,
        _ => IntersectionPosition.Middle,
    };

    private int IndexOf(SegmentId segmentId)
    {
        for (var i = 0; i < _defaultSegmentIds.Count; i++)
            if (_defaultSegmentIds[i].Id == segmentId) return i;
        return -1;
    }
}
