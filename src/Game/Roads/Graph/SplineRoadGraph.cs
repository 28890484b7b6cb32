/*
 * Creates, edits, tints and destroys the road splines of one graph view. A road's computer index
 * is its slot in the list of splines; the conversion cache translates segment and point ids into
 * slots and control point indices, while the tree and the index dictionary lead from a place back
 * to a road. These four have to agree, so creating or destroying a road updates all of them.
 * Points are appended to the road created last, and its valid state is retried later if its
 * renderers do not exist yet.
 */
using System.Collections;
using System.Diagnostics;
using Korvex.Engine.Splines;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.Utilities.Materials;

namespace Korvex.Vantor.Core.Roads.Graph.Splines;

/// <summary>
/// Keeps one spline object in the scene for every segment of a graph view. Splines rebuild their samples on the next
/// query and their strips once a frame, so an edit needs no explicit update.
/// </summary>
public sealed partial class SplineRoadGraph(RoadGraphViewType graphType, IRoutineRunner routineRunner, ISceneEntityInstancer instancer)
    : IRoadGraph
{
    private const int ValidityRetryFrames = 2;
    private const float CornerHandleShare = 0.99f;

    private static readonly ILogger _logger = LoggerProvider.Get<SplineRoadGraph>();

    // Indexed by computer index. Slots are never reused, so internal point ids stay valid when other roads are removed.
    private readonly List<SplineData?> _splineComputers = new(20);
    private readonly IConfigDataReader _configDataReader = DataReaders.Cache.Require<IConfigDataReader>();
    private readonly PreviewJoints _joints = new(DataReaders.Cache.Require<IConfigDataReader>());
    private readonly SplineTree _splineTree = new();
    /// <summary>
    /// The reverse of the slot list. It holds live splines only, which is why DestroyAllSegments
    /// takes its work from here.
    /// </summary>
    private readonly Dictionary<Spline, int> _computerIndices = [];
    private InternalRoadGraphConversionCache _roadGraphConversionCache = new();
    /// <summary>
    /// The one pending retry of the whole graph: starting a retry for one segment cancels that of
    /// another.
    /// </summary>
    private RoutineHandle? _validityRetry;
    /// <summary>
    /// Stays -1 until the first road is created, and is not reset when that road is destroyed.
    /// AppendPoint throws in both cases, because the slot is missing or empty.
    /// </summary>
    private int _activeSplineComputerIndex = -1;

    public void CreateSegment(Point[] points, Segment segment)
    {
        _logger.Trace("Creating the spline of {0}", segment.Id);
        if (_configDataReader.GetRoadConfig(segment.RoadResourceRef) is not { } config)
        {
            _logger.Error("Could not retrieve road config for segment {0}", segment.Id);
            // The segment then has no slot. SetSegmentValidState ignores such an id.
            return;
        }

        var reference = graphType switch
        {
            RoadGraphViewType.Default => config.Template,
            RoadGraphViewType.Preview => config.PreviewTemplate,
            _ => throw new ArgumentOutOfRangeException(nameof(graphType), graphType, null),
        };
        // Only looks in the cache and loads nothing, so the template must be loaded before the
        // first road of its type is drawn.
        var template = Assets.GetFromCache<SceneObject>(reference.RuntimeKey)
            ?? throw new InvalidOperationException($"The {graphType} template of {config.Name} is not loaded.");
        CreateSegment(points, segment, template);
    }

    public void CreateSegment(Point[] points, Segment segment, SceneObject template)
    {
        // Control points are relative to this object, yet AppendPoint stores world positions in
        // them unchanged. The object therefore has to stand at the origin without rotation.
        var road = instancer.InstantiateRoadSegment(template, Vector3.Zero, Quaternion.Identity);
        road.Name += " " + segment.Id.ToShortString();
        if (graphType == RoadGraphViewType.Preview) Moving.Mark(road, true);
        var line = road.GetComponent<SplineLine>() ?? throw new InvalidOperationException($"{template.Name} has no spline.");

        // The count before the add is the new slot. With three slots, one of them emptied, the new
        // road gets 3 and not the gap. This has to be set before the loop below, whose AppendPoint
        // calls write to the active road.
        _activeSplineComputerIndex = _splineComputers.Count;
        _splineComputers.Add(new SplineData(line));
        _roadGraphConversionCache.AddSegment(segment.Id, _activeSplineComputerIndex);
        _computerIndices.Add(line.Spline, _activeSplineComputerIndex);
        _splineTree.Add(line.Spline);
        foreach (var point in points) AppendPoint(point.Id, point.Position, updateSpline: false);
        line.Spline.Refresh();
        _logger.Trace("Created the spline of {0} with {1} points", segment.Id, points.Length);
    }

    public void AppendPoint(PointId id, Vector3 position) => AppendPoint(id, position, updateSpline: true);

    /// <param name="updateSpline">False leaves the samples to the next query, to add several points at the cost of one.</param>
    public void AppendPoint(PointId id, Vector3 position, bool updateSpline)
    {
        var active = GetSplineData(_activeSplineComputerIndex);
        active.Spline.Add(position);
        // Valid only after the add above: the third point gets index 2.
        var internalId = new InternalPointId(active.Spline.Count - 1, _activeSplineComputerIndex);
        active.Points.Add(internalId);
        _roadGraphConversionCache.AddPoint(id, internalId);
        TracePoint("Appended", internalId, position);
        if (updateSpline) active.Spline.Refresh();
    }

    public void SetPointPosition(PointId pointId, Vector3 position) =>
        SetPointPosition(_roadGraphConversionCache.GetInternalPointId(pointId), position);

    public void SetPointPosition(InternalPointId pointId, Vector3 position)
    {
        var spline = GetSpline(pointId);
        // An unchanged point returns before its handles are reset, so a handle set by
        // ClampSegmentCornerHandles survives a repeated update with equal positions.
        if (GetSplineControlPoint(spline, pointId.PointIndex) == position) return;
        spline[pointId.PointIndex] = position;
        TracePoint("Moved", pointId, position);

        // Handles that were clamped for a contracted end would distort the road once it has its full length again.
        spline.ResetHandles(pointId.PointIndex);
    }

    /// <summary>
    /// The point must belong to the segment, otherwise IndexOf gives -1 and RemoveAt throws.
    /// </summary>
    public void RemovePoint(PointId pointId, SegmentId segmentId)
    {
        var removed = _roadGraphConversionCache.GetInternalPointId(pointId);
        var data = GetSplineData(_roadGraphConversionCache.GetComputerIndex(segmentId));
        var index = data.Points.IndexOf(removed);
        data.Points.RemoveAt(index);
        _roadGraphConversionCache.RemovePoint(removed);
        // Later points move down by one, in the cache as well. Removing index 1 of four turns 2
        // into 1 and then 3 into 2. The removed id has left the cache first and the loop ascends,
        // so each new id is free when it is taken.
        for (var i = index; i < data.Points.Count; i++)
        {
            var old = data.Points[i];
            data.Points[i] = old with { PointIndex = i };
            _roadGraphConversionCache.UpdatePoint(old, data.Points[i]);
        }

        data.Spline.RemoveAt(index);
    }

    public void DestroySegment(SegmentId segmentId)
    {
        // The spline goes first, because its slot is looked up through the cache entry that the
        // next line removes.
        DestroySpline(_roadGraphConversionCache.GetComputerIndex(segmentId));
        _roadGraphConversionCache.RemoveSegment(segmentId);
    }

    public void DestroyAllSegments()
    {
        // A waiting retry would otherwise still run for a segment that is gone.
        StopValidityRetry();
        // Works on a copy, because DestroySpline removes entries from this dictionary. The emptied
        // slots stay in the list, so new roads go on counting from there.
        foreach (var computerIndex in _computerIndices.Values.ToArray()) DestroySpline(computerIndex);
        _roadGraphConversionCache = new InternalRoadGraphConversionCache();
    }

    public void ForceRefreshSpline(SegmentId segmentId) => GetSpline(segmentId).Refresh();

    public void UpdateContractedPositions(
        Dictionary<PointId, Vector3> contractedPositions, Vector3 startTangent, Vector3 endTangent, Segment segment)
    {
        // Moving a point resets its handles, so all points move before the corner handles are set.
        // The distances measured for the corners are then the contracted ones too.
        foreach (var (pointId, position) in contractedPositions) SetPointPosition(pointId, position);
        var ids = segment.PointIds;
        if (ids.Length < 2) return;
        // Each pair names the corner first and then its neighbour: points A, B, C give (A, B) and
        // (C, B).
        ClampSegmentCornerHandles(segment.Id, (ids[0], ids[1]), startTangent, IntersectionPosition.Start);
        ClampSegmentCornerHandles(segment.Id, (ids[^1], ids[^2]), endTangent, IntersectionPosition.End);
    }

    /// <summary>Shortens the handle of a road's end when the tangent would reach past the neighbouring point.</summary>
    public void ClampSegmentCornerHandles(
        SegmentId segmentId, (PointId Corner, PointId Neighbour) cornerPointIds, Vector3 tangent, IntersectionPosition heading)
    {
        var distance = Vector3.Distance(GetSplinePositionOfPoint(cornerPointIds.Corner), GetSplinePositionOfPoint(cornerPointIds.Neighbour));
        if (tangent.LengthSquared() < distance * distance) return;

        var handle = tangent * (distance * CornerHandleShare);
        // A road leaves its first point by the outgoing handle and reaches its last by the
        // incoming one, so that is the handle which shapes the end.
        if (heading == IntersectionPosition.Start) SetHandleOutAtPoint(cornerPointIds.Corner, handle);
        else SetHandleInAtPoint(cornerPointIds.Corner, handle);
        ForceRefreshSpline(segmentId);
    }

    public void SetHandleInAtPoint(PointId pointId, Vector3 handle)
    {
        var id = _roadGraphConversionCache.GetInternalPointId(pointId);
        GetSpline(id).SetHandles(id.PointIndex, handle, null);
    }

    public void SetHandleOutAtPoint(PointId pointId, Vector3 handle)
    {
        var id = _roadGraphConversionCache.GetInternalPointId(pointId);
        GetSpline(id).SetHandles(id.PointIndex, null, handle);
    }

    public (Vector3 HandleIn, Vector3 HandleOut) GetHandlesAtPoint(PointId pointId)
    {
        var id = _roadGraphConversionCache.GetInternalPointId(pointId);
        return GetSpline(id).GetHandles(id.PointIndex);
    }

    public Vector3 GetSplinePositionOfPoint(PointId pointId) =>
        GetSplineControlPoint(_roadGraphConversionCache.GetInternalPointId(pointId));

    public void SetSegmentValidState(Segment segment)
    {
        // A retry can run after its segment was destroyed, since DestroySegment does not cancel
        // it. It ends here.
        if (!_roadGraphConversionCache.TryGetComputerIndex(segment.Id, out var computerIndex)) return;

        var data = GetSplineData(computerIndex);
        var renderers = data.MeshRenderers ?? [.. data.Line.GetComponentsInChildren<MeshRenderer>()];
        if (renderers.Length == 0)
        {
            _logger.Debug("Tried to set a segment valid state when there were no mesh renderers created yet.");
            StopValidityRetry();
            // The strip is rebuilt once a frame, so a new road may have no renderers yet. The
            // retry comes back to this method and waits again until there are some or the segment
            // is gone.
            _validityRetry = routineRunner.StartRoutine(WaitFramesThenExecute(RetryValidState(segment), ValidityRetryFrames));
            return;
        }

        SetMeshRendererStates(renderers, segment);
        // Stored only once renderers were found; an empty array in the slot would be taken for the
        // answer on every later call.
        if (data.MeshRenderers is null) SetSplineMeshRenderers(computerIndex, renderers);
    }

    public void SetMeshRendererStates(MeshRenderer[] renderers, Segment segment)
    {
        var roads = DataReaders.Cache.Require<RoadGraphDataReader>();
        // Validity is read from the preview view, whichever view this graph shows. A valid segment
        // gets a clear overlay, which also removes an earlier red or a tint.
        var isValid = roads.GetSegmentValidState(segment.Id, RoadGraphViewType.Preview);
        foreach (var renderer in renderers) MaterialUtils.SetOverlayColor(renderer, isValid ? Color.Clear : Color.Red);
        _joints.Apply(renderers, segment, roads);
    }

    public void Tint(SegmentId segmentId, Color overlay)
    {
        // Looks the renderers up afresh and does not retry: a road without renderers stays
        // untinted.
        foreach (var renderer in GetSplineData(_roadGraphConversionCache.GetComputerIndex(segmentId)).Line.GetComponentsInChildren<MeshRenderer>())
            MaterialUtils.SetOverlayColor(renderer, overlay);
    }

    /// <summary>
    /// SplineData is a value, so the changed copy must be put back into its slot. Both copies share
    /// one list of points.
    /// </summary>
    public void SetSplineMeshRenderers(int computerIndex, MeshRenderer[] renderers) =>
        SetSplineData(computerIndex, GetSplineData(computerIndex) with { MeshRenderers = renderers });

    public void SetSplinesVisible(bool visible)
    {
        // Reaches the roads that exist now. Hidden ones stay in the tree and the cache, so queries
        // still find them.
        foreach (var data in _splineComputers) data?.Line.Owner.SetActive(visible);
    }

    /// <summary>
    /// Nothing happens until this is run as a routine.
    /// </summary>
    public IEnumerator DelayedSetVisibility(bool visible)
    {
        yield return Wait.EndOfFrame;
        SetSplinesVisible(visible);
    }

    /// <summary>
    /// Throws the same exception type for an index outside the list and for a destroyed road;
    /// GetRoadArea relies on that when it catches it.
    /// </summary>
    public SplineData GetSplineData(int computerIndex)
    {
        CheckComputerIndex(computerIndex);
        return _splineComputers[computerIndex] ?? throw new ArgumentOutOfRangeException(
            nameof(computerIndex), $"SplineData for segment index '{computerIndex} points to a deleted segment");
    }

    public void SetSplineData(int computerIndex, SplineData data)
    {
        CheckComputerIndex(computerIndex);
        _splineComputers[computerIndex] = data;
    }

    public Spline GetSpline(int computerIndex) => GetSplineData(computerIndex).Spline;

    public Spline GetSpline(SegmentId segmentId) => GetSpline(_roadGraphConversionCache.GetComputerIndex(segmentId));

    public Spline GetSpline(InternalPointId pointId) => GetSpline(pointId.ComputerIndex);

    /// <summary>The control point's position in the world.</summary>
    public Vector3 GetSplineControlPoint(InternalPointId pointId) => GetSplineData(pointId.ComputerIndex).Line.WorldPosition(pointId.PointIndex);

    /// <summary>The control point's position relative to the spline's object.</summary>
    public static Vector3 GetSplineControlPoint(Spline spline, int index) => (uint)index < (uint)spline.Count
        ? spline[index]
        : throw new ArgumentOutOfRangeException(
            nameof(index), $"Tried to get control point at index '{index}', but total spline control point count is '{spline.Count}'");

    // Compiled out by default: boxing the arguments would allocate on every pointer move.
    [Conditional("DEBUG_ROAD_POINTS")]
    private static void TracePoint(string change, InternalPointId id, Vector3 position) => _logger.Trace("{0} point {1}: {2}", change, id, position);

    private void CheckComputerIndex(int computerIndex)
    {
        // The cast turns a negative index into a huge one, so a single comparison rejects both -1
        // and an index equal to the count.
        if ((uint)computerIndex < (uint)_splineComputers.Count) return;
        throw new ArgumentOutOfRangeException(
            nameof(computerIndex), $"Tried to get segment index '{computerIndex}', but total spline count is '{_splineComputers.Count}'");
    }

    /// <summary>
    /// Leaves the conversion cache to the caller: DestroySegment removes one entry,
    /// DestroyAllSegments replaces the whole cache.
    /// </summary>
    private void DestroySpline(int computerIndex)
    {
        var data = GetSplineData(computerIndex);
        _splineTree.Remove(data.Spline);
        _computerIndices.Remove(data.Spline);
        // Emptied instead of removed, because removal would shift the index of each later road.
        _splineComputers[computerIndex] = null;
        EngineObject.Destroy(data.Line.Owner);
    }

    private static IEnumerator WaitFramesThenExecute(Action action, int frames)
    {
        for (var frame = 0; frame < frames; frame++) yield return null;
        action();
    }

    private Action RetryValidState(Segment segment) => () =>
    {
        // Cleared before the call, which may start a new retry. Clearing afterwards would lose the
        // new handle, and leaving it set would make the call stop the routine that is running it.
        _validityRetry = null;
        SetSegmentValidState(segment);
    };

    private void StopValidityRetry()
    {
        if (_validityRetry is null) return;
        routineRunner.StopRoutine(_validityRetry);
        _validityRetry = null;
    }

    /// <summary>The spline object of one segment.</summary>
    public readonly record struct SplineData(SplineLine Line)
    {
        public Spline Spline => Line.Spline;

        /// <summary>Zero for every spline that this graph creates: drawn roads take their shape from their points alone.</summary>
        public Vector3 ControlPoint { get; init; }

        /// <summary>In control point order.</summary>
        public List<InternalPointId> Points { get; } = [];

        /// <summary>Null until they are first needed.</summary>
        public MeshRenderer[]? MeshRenderers { get; init; }
    }
}
