using Korvex.Library.Component.Notification;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Validation;

namespace Korvex.Vantor.Core.Roads.Notifications;

/// <summary>A junction or road end is new, or its roads changed.</summary>
public readonly record struct NodeCreatedOrUpdatedNotification(NodeId NodeId) : INotification;

/// <summary>Carries the node as it was before.</summary>
public readonly record struct NodeDeletedNotification(Node Node) : INotification;

/// <summary>A graph lost all its roads.</summary>
public readonly record struct RoadGraphClearedNotification(RoadGraphViewType RoadGraphViewType) : INotification;

/// <summary>A road got another point at its end.</summary>
public readonly record struct RoadPointCreatedNotification(PointId PointId, RoadGraphViewType ViewType) : INotification;

/// <summary>A point of a road was moved.</summary>
public readonly record struct RoadPointPositionUpdatedNotification(PointId PointId, RoadGraphViewType ViewType) : INotification;

/// <summary>A road lost a point.</summary>
public readonly record struct RoadPointRemovedNotification(PointId PointId, SegmentId SegmentId, RoadGraphViewType ViewType)
    : INotification;

/// <summary>A road is new. Where asked for, its points have yet to be told how far along it they lie.</summary>
public readonly record struct RoadSegmentCreatedNotification(
    SegmentId SegmentId, RoadGraphViewType RoadGraphViewType, bool SetPointPercentages) : INotification;

/// <summary>A road is gone.</summary>
public readonly record struct RoadSegmentDeletedNotification(SegmentId SegmentId, RoadGraphViewType RoadGraphViewType) : INotification;

/// <summary>A built road changed its course.</summary>
public readonly record struct RoadSegmentUpdatedNotification(SegmentId SegmentId) : INotification;

/// <summary>Tells whether what is drawn may be built.</summary>
public readonly record struct RoadValidatedNotification(ValidationResult ValidationResult) : INotification;

/// <summary>A road became buildable, or is so no longer.</summary>
public readonly record struct SegmentValidStateChangedNotification(SegmentId SegmentId, RoadGraphViewType GraphViewType) : INotification;
