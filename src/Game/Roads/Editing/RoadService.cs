/*
 * Edits the road graph in two views, the built roads and the preview of a stroke being drawn, and
 * publishes notifications so that other code can follow. Creating, moving or removing a point or
 * road writes to the graph first, then publishes, then refreshes the segment's bounding box; in
 * the preview, StrokeCollisions also rechecks what lies under the road. Splines are built in
 * response to those notifications, so these edits must start outside a handler of the bus. The
 * area, structure and nature services arrive after construction through InjectDependency, and
 * changing the build tool clears the selected road resource.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.BuildTools.Notifications;
using Korvex.Vantor.Core.PlacementFeedback.Notifications;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Graph.Validation;
using Korvex.Vantor.Core.Roads.Notifications;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Core.Validation;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Road;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Roads.Services;

/// <inheritdoc cref="IRoadService"/>
public sealed partial class RoadService : IRoadService
{
    private const RoadGraphViewType Built = RoadGraphViewType.Default;
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    private static readonly ILogger _logger = LoggerProvider.Get<RoadService>();

    private readonly IValidationChain<RoadValidationData> _roadValidator;
    private readonly RoadGraphDataWriter _writer;
    private readonly RoadGraphDataReader _reader;
    private readonly AreaBoundsAdapter _areaBoundsAdapter;
    private readonly NotificationHandler _bus;
    private readonly RoadsGlobalConfig _config;
    private readonly IRoutineRunner _routineRunner;
    /// <summary>
    /// Taken from the reader cache during construction, so the placement source reader has to be
    /// registered before this service is created.
    /// </summary>
    private readonly PlacementSourceDataReader _placementSources = DataReaders.Cache.Require<PlacementSourceDataReader>();
    private readonly RoadCourse _course;
    /// <summary>
    /// Consulted for preview edits only; built roads do not mark structures or props as invalid
    /// through it.
    /// </summary>
    private readonly StrokeCollisions _collisions;
    /// <summary>
    /// This and the following delegates are fetched once in the constructor. Invoking one publishes
    /// its notification on the bus.
    /// </summary>
    private readonly Action<RoadSegmentCreatedNotification> _segmentCreated;
    private readonly Action<RoadPointCreatedNotification> _pointCreated;
    private readonly Action<InputFeedbackPositionChanged> _feedbackPositionChanged;
    private readonly Action<RoadPointPositionUpdatedNotification> _pointMoved;
    private readonly Action<RoadPointRemovedNotification> _pointRemoved;
    private readonly Action<RoadGraphClearedNotification> _graphCleared;
    private readonly Action<RoadSegmentUpdatedNotification> _segmentUpdated;
    private readonly Action<RoadSegmentDeletedNotification> _segmentDeleted;
    private readonly Action<NodeCreatedOrUpdatedNotification> _nodeUpdated;
    private readonly Action<NodeDeletedNotification> _nodeDeleted;
    private readonly Action<SegmentValidStateChangedNotification> _validStateChanged;
    private readonly Action<RoadValidatedNotification> _roadValidated;
    /// <summary>
    /// Null until InjectDependency supplies it. Creating a built segment dereferences it through
    /// MarkRoadCells, so the injection has to come first.
    /// </summary>
    private IAreaService _areaService = null!;
    private Action? _unsubscribeAction;

    public RoadService(
        IValidationChain<RoadValidationData> roadValidator, RoadGraphDataWriter roadGraphDataWriter, RoadGraphDataReader roadGraphDataReader,
        AreaBoundsAdapter areaBoundsAdapter, NotificationHandler coreNotificationHandler, RoadsGlobalConfig config, IRoutineRunner routineRunner)
    {
        _roadValidator = roadValidator;
        _writer = roadGraphDataWriter;
        _reader = roadGraphDataReader;
        _areaBoundsAdapter = areaBoundsAdapter;
        _bus = coreNotificationHandler;
        _config = config;
        _routineRunner = routineRunner;
        _course = new RoadCourse(_reader);
        _collisions = new StrokeCollisions(_reader);

        _segmentCreated = _bus.GetPublishDataAction<RoadSegmentCreatedNotification>();
        _pointCreated = _bus.GetPublishDataAction<RoadPointCreatedNotification>();
        _feedbackPositionChanged = _bus.GetPublishDataAction<InputFeedbackPositionChanged>();
        _pointMoved = _bus.GetPublishDataAction<RoadPointPositionUpdatedNotification>();
        _pointRemoved = _bus.GetPublishDataAction<RoadPointRemovedNotification>();
        _graphCleared = _bus.GetPublishDataAction<RoadGraphClearedNotification>();
        _segmentUpdated = _bus.GetPublishDataAction<RoadSegmentUpdatedNotification>();
        _segmentDeleted = _bus.GetPublishDataAction<RoadSegmentDeletedNotification>();
        _nodeUpdated = _bus.GetPublishDataAction<NodeCreatedOrUpdatedNotification>();
        _nodeDeleted = _bus.GetPublishDataAction<NodeDeletedNotification>();
        _validStateChanged = _bus.GetPublishDataAction<SegmentValidStateChangedNotification>();
        _roadValidated = _bus.GetPublishDataAction<RoadValidatedNotification>();
        _bus.Subscribe<ActiveBuildToolChangedNotification>(OnActiveBuildToolChanged, ref _unsubscribeAction);

        // The built graph may already hold roads when the service starts, so their boxes are
        // computed here. The preview is then emptied, so that drawing starts without leftover
        // segments.
        foreach (var segment in _reader.GetAllSegmentsOfGraph(Built)) UpdateBoundingBox(segment, Built);
        _writer.ResetGraph(Preview);
    }

    /// <summary>
    /// Looked up again on each use, so new points and segments get the source that is current at
    /// the moment of the edit.
    /// </summary>
    private PlacementSource CurrentLayer => _placementSources.GetCurrentSource();

    public void InjectDependency(IAreaService areaService) => _areaService = areaService;

    /// <summary>
    /// Until this has run, the collision check skips structures and returns early instead of
    /// failing.
    /// </summary>
    public void InjectDependency(IStructureService structureService, IStructuresDataReader dataReader) =>
        _collisions.Connect(structureService, dataReader);

    /// <summary>
    /// Until this has run, props under a preview road are neither searched for nor marked.
    /// </summary>
    public void InjectDependency(INatureBrushService natureBrushService, NatureBrushDataReader dataReader) =>
        _collisions.Connect(natureBrushService, dataReader);

    /// <summary>
    /// Restores the point percentages of built segments, then announces nodes before segments. With
    /// null intersection data the nodes already in the graph are announced as they are; otherwise
    /// they are recalculated first.
    /// </summary>
    public void LoadExistingData(
        Dictionary<Vector3, SplineIntersectionData>? intersectionData, Dictionary<SegmentId, List<float>> pointPercentages)
    {
        AssertOutsideHandler();
        foreach (var (id, percentages) in pointPercentages)
        {
            // Percentages pair with points by index, so a segment with 4 points and 3 stored
            // values is logged and skipped, while the other segments still load.
            if (percentages.Count == _reader.GetSegment(id, Built).PointIds.Length) SetSegmentPercentages(id, [.. percentages], Built);
            else _logger.Error("Different number of points and percentages for segment {0}", id);
        }

        var nodes = intersectionData is null ? [.. _reader.GetAllNodes()] : RecalculateNodes(intersectionData);
        foreach (var node in nodes) _nodeUpdated(new(node));
        foreach (var segment in _reader.GetAllSegmentsOfGraph(Built)) _segmentUpdated(new(segment));
    }

    public SegmentId CreateSegment(
        Vector3 startPosition, Vector3 endPosition, Vector3 controlPointPosition, RoadGraphViewType roadGraphView,
        ResourceRef<RoadResource> roadResource)
    {
        AssertOutsideHandler();
        var start = _writer.CreatePoint(startPosition, roadGraphView, CurrentLayer);
        var end = _writer.CreatePoint(endPosition, roadGraphView, CurrentLayer);
        var segment = _writer.CreateSegment(start, end, controlPointPosition, roadGraphView, roadResource, CurrentLayer);
        // Only built roads claim area cells; a preview may still be cancelled.
        if (roadGraphView == Built) MarkRoadCells(segment);

        // Published before the collision check, which measures lengths and positions along the
        // road and so needs the spline that handlers of this notification build.
        _segmentCreated(new(segment.Id, roadGraphView, SetPointPercentages: false));
        if (roadGraphView == Preview) _collisions.CheckSegment(segment.Id);
        UpdateBoundingBox(segment.Id, roadGraphView);
        return segment.Id;
    }

    public PointId AppendPoint(Vector3 position, SegmentId segmentId, RoadGraphViewType roadGraphView, bool setMarkerPosition)
    {
        AssertOutsideHandler();
        var point = _writer.CreatePoint(position, roadGraphView, CurrentLayer, segmentId);
        _pointCreated(new(point.Id, roadGraphView));
        if (setMarkerPosition) _feedbackPositionChanged(new(position));

        // Rechecks only the pieces near the new point. If it is the last of 5 points, at index 4,
        // those are the pieces starting at points 2 and 3.
        if (roadGraphView == Preview) _collisions.CheckAround(point.Id);
        UpdateBoundingBox(segmentId, roadGraphView);
        return point.Id;
    }

    /// <summary>
    /// Moves a point in either view, but only a preview goes on to be rechecked and revalidated.
    /// One preview move therefore publishes the move, the validation result and the valid state,
    /// plus the marker position if requested.
    /// </summary>
    public void SetPointPosition(PointId pointId, Vector3 position, RoadGraphViewType roadGraphView, bool setMarkerPosition)
    {
        AssertOutsideHandler();
        _writer.SetPointPosition(pointId, position, roadGraphView);
        _pointMoved(new(pointId, roadGraphView));
        if (setMarkerPosition) _feedbackPositionChanged(new(position));

        var segment = _reader.GetPoint(pointId, roadGraphView).SegmentId;
        UpdateBoundingBox(segment, roadGraphView);
        if (roadGraphView != Preview) return;

        _collisions.CheckAround(pointId);
        // Anything other than Success makes the segment invalid. ValidateRoad does not store its
        // result, so it is written to the graph separately here.
        SetSegmentValidState(segment, ValidateRoad(segment, Preview) == ValidationResult.Success, Preview);
    }

    public void RemovePoint(PointId pointId, RoadGraphViewType roadGraphView)
    {
        AssertOutsideHandler();
        // Read before the removal, because the point can no longer be looked up afterwards, while
        // the notification, the collision check and the bounding box still need its segment.
        var segment = _reader.GetPoint(pointId, roadGraphView).SegmentId;
        _writer.RemovePoint(pointId, roadGraphView);
        _pointRemoved(new(pointId, segment, roadGraphView));

        // The removed point has no index in the stroke any more, so CheckAround can not be used
        // and the whole segment is checked. That also drops the collision records of pieces that
        // no longer exist.
        if (roadGraphView == Preview) _collisions.CheckSegment(segment);
        UpdateBoundingBox(segment, roadGraphView);
    }

    /// <summary>
    /// Runs the validation chain and publishes the result whether it passed or not. The graph stays
    /// unchanged; callers that want the state kept pass it to SetSegmentValidState.
    /// </summary>
    public ValidationResult ValidateRoad(SegmentId segmentId, RoadGraphViewType roadGraphView)
    {
        var result = _roadValidator.Validate(new RoadValidationData(segmentId, roadGraphView));
        _roadValidated(new(result));
        return result;
    }

    public void SetSegmentValidState(SegmentId segmentId, bool isValid, RoadGraphViewType roadGraphViewType)
    {
        _writer.SetSegmentValidState(segmentId, isValid, roadGraphViewType);
        _validStateChanged(new(segmentId, roadGraphViewType));
    }

    /// <summary>
    /// Empties the preview graph and announces it, then lifts the invalid marks from structures and
    /// props. The marks are tracked by StrokeCollisions itself, so lifting them does not need the
    /// deleted segments.
    /// </summary>
    public void CancelPlacement()
    {
        _writer.ResetGraph(Preview);
        _graphCleared(new(Preview));
        _collisions.Clear();
    }

    public void SetSelectedRoadResource(ResourceRef<RoadResource> roadResourceRef) => _writer.SetActiveRoadResource(roadResourceRef);

    public void SetIntersectionData(Dictionary<Vector3, SplineIntersectionData> previewNodes) => _writer.SetIntersectionData(previewNodes);

    public void SetAreaCircle(NodeId nodeId, Vector3 center, float radius) => _writer.SetAreaFlagCircle(nodeId, center, radius);

    /// <summary>
    /// Writes percentages[i] to the segment's i-th point. The array needs at least as many entries
    /// as the segment has points: a shorter one throws after the earlier points were already
    /// written, and extra entries are ignored.
    /// </summary>
    public void SetSegmentPercentages(SegmentId segmentId, float[] percentages, RoadGraphViewType type)
    {
        var points = _reader.GetSegment(segmentId, type).PointIds;
        for (var i = 0; i < points.Length; i++) _writer.SetPointPercentage(points[i], percentages[i], type);
    }

    public void Dispose()
    {
        _unsubscribeAction?.Invoke();
        // Cleared so that a second Dispose does nothing.
        _unsubscribeAction = null;
    }

    /// <summary>
    /// Any tool change drops the selection, so a road resource chosen before the notification is
    /// published does not survive it.
    /// </summary>
    private void OnActiveBuildToolChanged() => SetSelectedRoadResource(default);

    /// <summary>
    /// Fails when an edit starts while the bus is publishing, since the edit's own notification
    /// would then not have built the spline by the time the following steps read it. In release
    /// builds the condition is always true.
    /// </summary>
    private void AssertOutsideHandler() => VantorDebug.Assert(
        !_bus.IsPublishing || Environment.IsReleaseBuild,
        "Roads must not be edited from a handler of the Core bus: their splines would be built too late.");

    /// <summary>
    /// Computes the box from the graph's current content, so callers run it after their write.
    /// </summary>
    private void UpdateBoundingBox(SegmentId segment, RoadGraphViewType view) =>
        _writer.SetBoundingBoxOfSegment(segment, _reader.CalculateBoundingBoxOfSegment(segment, view), view);

    /// <summary>
    /// The cells are marked by a routine, so callers should not rely on the marking being complete
    /// when this returns. It passes Built regardless, so it is only meant for built segments.
    /// </summary>
    private void MarkRoadCells(Segment segment) => _routineRunner.StartRoutine(_areaService.AddRoadToFlagArea(segment, Built));

    /// <summary>
    /// Deletes before publishing, so handlers get the id of a segment that is already gone from the
    /// graph.
    /// </summary>
    private void DeleteSegment(SegmentId segment, RoadGraphViewType view)
    {
        _writer.DeleteSegment(segment, view);
        _segmentDeleted(new(segment, view));
    }

    /// <summary>The positions of a segment's points, ordered so that they end at the given corner.</summary>
    private List<Vector3> PositionsTowards(SegmentId segment, IntersectionPosition corner, RoadGraphViewType view)
    {
        var positions = _reader.GetPointsFromSegment(segment, view).Select(static point => point.Position).ToList();
        // Points are stored from start to end. For points A, B, C, the Start corner gives C, B, A
        // and the End corner leaves A, B, C.
        if (corner == IntersectionPosition.Start) positions.Reverse();
        return positions;
    }

    /// <summary>
    /// The collection expression runs the lazy query right here and once, so each position creates
    /// one point, in order. The points are created without a segment id, and nothing is published
    /// for them.
    /// </summary>
    private Point[] CreatePoints(IEnumerable<Vector3> positions, RoadGraphViewType view, PlacementSource layer) =>
        [.. positions.Select(position => _writer.CreatePoint(position, view, layer))];
}
