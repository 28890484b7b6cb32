namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>One segment that passes through a crossing, and where on it the crossing lies (0 to 1).</summary>
public readonly record struct SplineIntersectionEntry(SegmentId SegmentId, RoadGraphViewType RoadGraphViewType, float Percentage);
