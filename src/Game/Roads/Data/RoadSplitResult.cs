namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>The result of splitting a built road in two.</summary>
public readonly struct RoadSplitResult(SegmentId firstCreatedSegmentId, SegmentId secondCreatedSegmentId, SegmentId deletedSegmentId)
{
    public SegmentId DeletedSegmentId { get; } = deletedSegmentId;

    public SegmentId FirstCreatedSegmentId { get; } = firstCreatedSegmentId;

    public SegmentId SecondCreatedSegmentId { get; } = secondCreatedSegmentId;
}
