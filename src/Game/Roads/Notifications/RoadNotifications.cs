using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Validation;

namespace Korvex.Vantor.Core.Roads.Notifications;

/// <summary>A junction or road end was created, or its roads changed.</summary>
public readonly record struct NodeCreatedOrUpdatedNotification(NodeId NodeId) : INotification;

/// <summary>A node was deleted. Carries its last state.</summary>
public readonly record struct NodeDeletedNotification(Node Node) : INotification;

/// <summary>All roads of a graph were removed.</summary>
public readonly record struct RoadGraphClearedNotification(RoadGraphViewType RoadGraphViewType) : INotification;

/// <summary>A point was appended to a road.</summary>
public readonly record struct RoadPointCreatedNotification(PointId PointId, RoadGraphViewType ViewType) : INotification;

/// <summary>A point of a road was moved.</summary>
public readonly record struct RoadPointPositionUpdatedNotification(PointId PointId, RoadGraphViewType ViewType) : INotification;

/// <summary>A point was removed from a road.</summary>
public readonly record struct RoadPointRemovedNotification(PointId PointId, SegmentId SegmentId, RoadGraphViewType ViewType)
    : INotification;

/// <summary>A road was created. A flag indicates whether its point percentages still need to be computed.</summary>
public readonly record struct RoadSegmentCreatedNotification(
    SegmentId SegmentId, RoadGraphViewType RoadGraphViewType, bool SetPointPercentages) : INotification;

/// <summary>A road was deleted.</summary>
public readonly record struct RoadSegmentDeletedNotification(SegmentId SegmentId, RoadGraphViewType RoadGraphViewType) : INotification;

/// <summary>A built road's shape changed.</summary>
public readonly record struct RoadSegmentUpdatedNotification(SegmentId SegmentId) : INotification;

/// <summary>Carries the validation result of the road being drawn.</summary>
public readonly record struct RoadValidatedNotification(ValidationResult ValidationResult) : INotification;

/// <summary>A road became valid or invalid.</summary>
public readonly record struct SegmentValidStateChangedNotification(SegmentId SegmentId, RoadGraphViewType GraphViewType) : INotification;
