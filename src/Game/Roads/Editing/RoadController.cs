using Korvex.Utilities.Scenario.Roads;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Graph;
using Korvex.Vantor.Core.Roads.Notifications;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Materials;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Roads.Controllers;

/// <summary>Mirrors the road data into the scene: a spline for each segment, and a junction object and road cells for each node.</summary>
public sealed class RoadController : IController
{
    private const RoadGraphViewType Built = RoadGraphViewType.Default;
    private const int MaximumArms = 4;
    private const int JunctionDetailCount = 4;
    private const float JunctionLift = 0.1f;
    private const float CrossingSearchMargin = 10f;

    private static readonly ILogger _logger = LoggerProvider.Get<RoadController>();

    private readonly IWritableRoadGraph _previewGraph;
    private readonly IWritableRoadGraph _builtGraph;
    private readonly ISceneEntityInstancer _instancer;
    private readonly RoadGraphDataReader _reader;
    private readonly IRoutineRunner _routineRunner;
    private readonly Dictionary<NodeId, NodeInstance> _nodeVisuals = [];
    [Inject] private IAreaService _areaService = null!;
    [Inject] private IRoadService _roadService = null!;

    private Action? _unsubscribeNotifications;

    public RoadController(
        IWritableRoadGraph previewWritableGraph, IWritableRoadGraph defaultWritableGraph, ISceneEntityInstancer instancer,
        RoadGraphDataReader roadGraphDataReader, IRoutineRunner routineRunner)
    {
        _previewGraph = previewWritableGraph;
        _builtGraph = defaultWritableGraph;
        _instancer = instancer;
        _reader = roadGraphDataReader;
        _routineRunner = routineRunner;
        ContextRegistry.Register(this);
    }

    public void InitializeController(ServiceLocator services)
    {
        foreach (var (segment, points) in _reader.GetSegmentCreationInfo(Built))
        {
            _builtGraph.CreateSegment(points, segment);
            TintUnlessSeen(segment.Id);
            MarkRoadCells(segment);
        }

        Subscribe(NotificationBuses.Core);
        var crossings = Environment.IsScenarioEditor ? ComputeDefaultGraphIntersections(_reader) : null;
        _roadService.LoadExistingData(crossings, _reader.ComputeDefaultGraphPointPercentages());
    }

    /// <summary>The places where built roads meet or end. The scenario editor rebuilds the nodes from them.</summary>
    public static Dictionary<Vector3, SplineIntersectionData> ComputeDefaultGraphIntersections(RoadGraphDataReader reader)
    {
        var crossings = new Dictionary<Vector3, SplineIntersectionData>(Vector3LowPrecisionComparer.Instance);
        var roads = reader.GetAllSegmentsOfGraph(Built).ToList();
        var positions = new List<Vector3>();
        for (var i = 0; i < roads.Count; i++)
        {
            for (var j = i + 1; j < roads.Count; j++) AddCrossings(roads[i], roads[j]);
        }

        foreach (var road in roads)
        {
            var (first, last) = reader.GetCornerPointsOfSegment(road, Built);
            Add(first with { Y = 0f }, road, 0f);
            Add(last with { Y = 0f }, road, 1f);
        }

        return crossings;

        void AddCrossings(SegmentId a, SegmentId b)
        {
            positions.Clear();
            if (!reader.PerformSegmentBoundingBoxCheck(a, Built, b, Built, CrossingSearchMargin)) return;
            if (!reader.TryGetSegmentIntersection(a, Built, b, Built, positions)) return;
            if (positions.Count > 2) _logger.Error("Error in loaded segments. These two has invalid number of intersections {0} {1}", a, b);

            foreach (var position in positions)
            {
                Add(position, a, reader.GetPercentageAtPositionOfSegment(a, position, Built));
                Add(position, b, reader.GetPercentageAtPositionOfSegment(b, position, Built));
            }
        }

        void Add(Vector3 position, SegmentId road, float percentage)
        {
            if (!crossings.TryGetValue(position, out var crossing)) crossings.Add(position, crossing = new SplineIntersectionData());
            crossing.AddSegment(road, percentage);
        }
    }

    public IWritableRoadGraph GetWritableGraphForRoadView(RoadGraphViewType viewType) => viewType switch
    {
        RoadGraphViewType.Default => _builtGraph,
        RoadGraphViewType.Preview => _previewGraph,
        _ => throw new ArgumentOutOfRangeException(nameof(viewType), viewType, null),
    };

    public void Dispose()
    {
        _unsubscribeNotifications?.Invoke();
        _unsubscribeNotifications = null;
    }

    private void Subscribe(NotificationHandler bus)
    {
        ref var unsubscribe = ref _unsubscribeNotifications;
        bus.Subscribe<RoadSegmentCreatedNotification>(OnSegmentCreated, ref unsubscribe);
        bus.Subscribe<RoadSegmentUpdatedNotification>(OnSegmentUpdated, ref unsubscribe);
        bus.Subscribe<RoadSegmentDeletedNotification>(
            n => GetWritableGraphForRoadView(n.RoadGraphViewType).DestroySegment(n.SegmentId), ref unsubscribe);
        bus.Subscribe<RoadPointCreatedNotification>(
            n => GetWritableGraphForRoadView(n.ViewType).AppendPoint(n.PointId, _reader.GetPointPosition(n.PointId, n.ViewType)), ref unsubscribe);
        bus.Subscribe<RoadPointPositionUpdatedNotification>(
            n => GetWritableGraphForRoadView(n.ViewType).SetPointPosition(n.PointId, _reader.GetPointPosition(n.PointId, n.ViewType)), ref unsubscribe);
        bus.Subscribe<RoadPointRemovedNotification>(
            n => GetWritableGraphForRoadView(n.ViewType).RemovePoint(n.PointId, n.SegmentId), ref unsubscribe);
        bus.Subscribe<RoadGraphClearedNotification>(
            n => GetWritableGraphForRoadView(n.RoadGraphViewType).DestroyAllSegments(), ref unsubscribe);
        bus.Subscribe<SegmentValidStateChangedNotification>(
            n => GetWritableGraphForRoadView(n.GraphViewType).SetSegmentValidState(_reader.GetSegment(n.SegmentId, n.GraphViewType)), ref unsubscribe);
        bus.Subscribe<NodeCreatedOrUpdatedNotification>(OnNodeCreatedOrUpdated, ref unsubscribe);
        bus.Subscribe<NodeDeletedNotification>(OnNodeDeleted, ref unsubscribe);
    }

    private void MarkRoadCells(Segment segment) => _routineRunner.StartRoutine(_areaService.AddRoadToFlagArea(segment, Built));

    private void OnSegmentCreated(RoadSegmentCreatedNotification notification)
    {
        var (id, view, setPointPercentages) = notification;
        var points = _reader.GetPointsFromSegment(id, view);
        GetWritableGraphForRoadView(view).CreateSegment(points, _reader.GetSegment(id, view));
        if (view == Built) TintUnlessSeen(id);
        if (setPointPercentages)
            _roadService.SetSegmentPercentages(id, Array.ConvertAll(points, point => _reader.GetPercentageAtPoint(point.Id, view)), view);
    }

    /// <summary>Restores the stored course, then contracts the ends to the anchors of their junctions.</summary>
    private void OnSegmentUpdated(RoadSegmentUpdatedNotification notification)
    {
        var segment = _reader.GetSegment(notification.SegmentId, Built);
        foreach (var point in segment.PointIds) _builtGraph.SetPointPosition(point, _reader.GetPointPosition(point, Built));
        _builtGraph.ForceRefreshSpline(segment.Id);

        var (start, end) = _reader.GetAnchorPercentagesOfSegment(segment.Id);
        var positions = _reader.CalculateContractedPositions(segment, end, start, out var startTangent, out var endTangent);
        _builtGraph.UpdateContractedPositions(positions, startTangent, endTangent, segment);

        var (startNode, endNode) = _reader.GetNodesOfSegment(segment.Id, out _, Built);
        FitArms(startNode);
        FitArms(endNode);
        MarkRoadCells(segment);
    }

    private bool IsSeen(SegmentId id) =>
        ChallengeReach.IncludesRoad(_reader.GetSegment(id, Built), Array.ConvertAll(_reader.GetPointsFromSegment(id, Built), static point => point.Position));

    private void TintUnlessSeen(SegmentId id)
    {
        if (Environment.IsScenarioEditor && !IsSeen(id)) _builtGraph.Tint(id, ChallengeReach.UnseenTint);
    }

    private void FitArms(NodeId? nodeId)
    {
        if (nodeId is not { } id || !_nodeVisuals.TryGetValue(id, out var instance)) return;

        var node = _reader.GetNode(id);
        instance.FitArms(_reader.GetNodeArmEnds(node));

        // The corner that counts as one road's ground changes with the other road, too.
        foreach (var arm in node.Segments)
            if (_reader.HasSegment(arm.SegmentId, Built)) MarkRoadCells(_reader.GetSegment(arm.SegmentId, Built));
    }

    private void OnNodeCreatedOrUpdated(NodeCreatedOrUpdatedNotification notification)
    {
        var node = _reader.GetNode(notification.NodeId);
        var continuesIntoScenery = node.Id.PlacementSource == PlacementSource.ChallengeSpace &&
                                   node.Segments.Exists(static entry => entry.SegmentId.PlacementSource == PlacementSource.MapSpace);
        if (continuesIntoScenery || node.Segments.Count == 0) return;

        var arms = _reader.GetNodeSegmentsInfo(node);
        if (arms.Length is 0 or > MaximumArms)
        {
            // A node of map roads alone belongs to the scenery.
            if (arms.Length > 0)
                _logger.Error("Invalid node data for visual creation. NodeId {0} segmentCount {1}", node.Id.Index, node.Segments.Count);
            return;
        }

        var center = node.WorldPosition + Vectors.Up * JunctionLift;
        if (!_nodeVisuals.TryGetValue(node.Id, out var instance)) instance = _instancer.GetNodeInstance();
        (_nodeVisuals[node.Id], var anchors) = VisualNode.CreateNodeObject(center, arms, instance, JunctionDetailCount);
        FitArms(node.Id);
        if (Environment.IsScenarioEditor)
        {
            var tint = node.Segments.Exists(entry => IsSeen(entry.SegmentId)) ? Color.Clear : ChallengeReach.UnseenTint;
            MaterialUtils.SetOverlayColor(instance.GetComponent<MeshRenderer>()!, tint);
        }

        var radius = (1f + anchors.Sum(static anchor => anchor.Length())) / anchors.Length;
        if (_reader.TryGetAreaCircle(node.Id, out var known) && known.Radius == radius) return;

        _areaService.SetJunction(node.Id, center, radius);
        _roadService.SetAreaCircle(node.Id, center, radius);
    }

    private void OnNodeDeleted(NodeDeletedNotification notification)
    {
        _areaService.RemoveJunction(notification.Node.Id);
        if (!_nodeVisuals.Remove(notification.Node.Id, out var instance)) return;

        instance.Node = null;
        _instancer.FreeNodeInstance(instance);
    }
}
