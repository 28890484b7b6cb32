using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Core.Structures.Snapping;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.Roads.Services;

/// <summary>Marks the structures and nature props under the stroke as invalid, and unmarks them when it moves away.</summary>
internal sealed class StrokeCollisions
{
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    /// <summary>Rays run along the road at most this far apart, so that no plot fits between two of them.</summary>
    private const float RaySpacing = 2f;

    private const float LongestSweep = 4f;

    private static readonly ILogger _logger = LoggerProvider.Get<StrokeCollisions>();
    private static readonly Vector3 _rayLift = new(0f, 1f, 0f);

    private readonly RoadGraphDataReader _roads;
    private readonly IConfigDataReader _configs = DataReaders.Cache.Require<IConfigDataReader>();
    private readonly CollisionRecords<StructureId> _structureRecords;
    private readonly CollisionRecords<NaturePropId> _propRecords;
    private readonly List<(Vector3 From, Vector3 To)> _rays = [];
    private readonly HashSet<StructureId> _structureHits = [];
    private readonly HashSet<NaturePropId> _propHits = [];
    private IStructureService? _structureService;
    private IStructuresDataReader? _structures;
    private INatureBrushService? _natureService;
    private NatureBrushDataReader? _props;

    public StrokeCollisions(RoadGraphDataReader roads)
    {
        _roads = roads;
        _structureRecords = new(
            id => _structureService?.SetStructureInvalid(id, CollisionReason.CollideWithNewRoad), id => _structureService?.SetStructureValid(id));
        _propRecords = new(id => _natureService?.MarkNaturePropInvalid(id), id => _natureService?.UnmarkNaturePropInvalid(id));
    }

    public void Connect(IStructureService service, IStructuresDataReader reader)
    {
        _structureService = service;
        _structures = reader;
    }

    public void Connect(INatureBrushService service, NatureBrushDataReader reader)
    {
        _natureService = service;
        _props = reader;
    }

    /// <summary>Checks the pieces whose shape depends on the point: two on each side, because it turns its neighbours' handles.</summary>
    public void CheckAround(PointId point)
    {
        var stroke = _roads.GetSegment(point, Preview);
        var index = Array.IndexOf(stroke.PointIds, point);
        CheckPieces(stroke, index - 2, index + 2);
    }

    public void CheckSegment(SegmentId segment)
    {
        var stroke = _roads.GetSegment(segment, Preview);
        CheckPieces(stroke, 0, stroke.PointIds.Length);
    }

    public void Clear()
    {
        _structureRecords.Clear();
        _propRecords.Clear();
        _structureService?.SetAllStructuresAsValid();
        _natureService?.UnmarkAllNaturePropsInvalid();
    }

    /// <summary>Removes the plants in the corners of junctions. Before they are built, nothing shows how far those reach.</summary>
    public void ClearCorners(List<NodeId> junctions)
    {
        if (_natureService is null || _props is null) return;

        var corners = junctions.Distinct().Select(_roads.GetNode)
            .SelectMany(node => node.Segments.Select(arm => _roads.GetJunctionCorner(node, arm.SegmentId, arm.IntersectionPosition))).ToList();
        foreach (var prop in _props.GetAllNatureProps().Where(prop => corners.Exists(corner => corner?.Contains(prop.Position) == true)).ToList())
            _natureService.DestroyNatureProp(prop.Id);
    }

    private void CheckPieces(Segment stroke, int firstPoint, int lastPoint)
    {
        var points = stroke.PointIds;
        if (points.Length < 2)
        {
            _logger.Warn("Can not check collisions for a road with just one point");
            return;
        }

        if (_configs.GetRoadConfig(stroke.RoadResourceRef) is not { } config) return;

        for (var i = Math.Max(firstPoint, 0); i < Math.Min(lastPoint, points.Length - 1); i++)
        {
            FindHits(stroke, points[i], points[i + 1], config.Width);
            _structureRecords.Record(points[i], _structureHits);
            _propRecords.Record(points[i], _propHits);
        }

        // No piece starts at the last point, even if one did before its successor was removed.
        _structureRecords.KeepOnly(points.AsSpan(..^1));
        _propRecords.KeepOnly(points.AsSpan(..^1));
    }

    private void FindHits(Segment stroke, PointId start, PointId end, float width)
    {
        _structureHits.Clear();
        _propHits.Clear();
        var from = _roads.GetPointPosition(start, Preview);
        var to = _roads.GetPointPosition(end, Preview);
        if (RoadCourse.IsSamePlace(from, to)) return;

        FindProps(stroke.Id, start, end, width / 2f);

        var hasStartCap = start == stroke.FirstPoint && IsFreeEnd(from);
        var hasEndCap = end == stroke.LastPoint && IsFreeEnd(to);
        if (start == stroke.FirstPoint && !hasStartCap) FindHitsAtJoint(from, width / 2f);
        if (end == stroke.LastPoint && !hasEndCap) FindHitsAtJoint(to, width / 2f);
        if (_structures is null) return;
        if (_roads.GetRoadArea(start, end, width, hasStartCap, hasEndCap, Preview, _rayLift) is not { } area)
        {
            _logger.Debug("could not find collisions, road area could not be determined");
            return;
        }

        _rays.Clear();
        var lanes = (int)MathF.Ceiling(width / RaySpacing);
        foreach (var quad in area)
        {
            for (var lane = 0; lane <= lanes; lane++)
            {
                var share = (float)lane / lanes;
                _rays.Add((Vector3.Lerp(quad.BottomLeft, quad.BottomRight, share), Vector3.Lerp(quad.TopLeft, quad.TopRight, share)));
            }
        }

        foreach (var hit in _structures.RayCast(_rays, onlyFirstHit: false)) _structureHits.Add(hit.HitStructure);
    }

    /// <summary>Follows the curve: a long piece after a bend bulges metres away from the chord between its points.</summary>
    private void FindProps(SegmentId stroke, PointId start, PointId end, float halfWidth)
    {
        if (_props is null) return;

        var first = _roads.GetPercentageAtPoint(start, Preview);
        var last = _roads.GetPercentageAtPoint(end, Preview);
        var sweeps = Math.Max(1, (int)MathF.Ceiling((last - first) * _roads.GetLength(stroke, Preview) / LongestSweep));
        var from = _roads.GetPointPosition(start, Preview);
        for (var i = 1; i <= sweeps; i++)
        {
            var to = _roads.GetPositionAtPercentage(stroke, first + (last - first) * i / sweeps, true, Preview);
            foreach (var prop in _props.TryFindNatureProps(from, to, halfWidth)) _propHits.Add(prop);
            from = to;
        }
    }

    /// <summary>
    /// A joined end gets its cap when the other roads there are bulldozed. That cap may cover as much of a plot as snapping
    /// allows, and no more.
    /// </summary>
    private void FindHitsAtJoint(Vector3 joint, float halfWidth)
    {
        if (_structures is null) return;

        var tileSize = _configs.GetGlobalConfig<StructuresGlobalConfig>().TileSizeInMetres;
        var snapping = _configs.GetGlobalConfig<StructureSnappingGlobalConfig>();
        foreach (var hit in _structures.SphereOverlap(joint + _rayLift, halfWidth))
        {
            if (_structures.GetStructureConfig(hit.HitStructure) is not { } kind) continue;

            var structure = _structures.GetStructure(hit.HitStructure);
            var size = StructureSnappingEvaluator.GetValidationSize(kind.GetSize(tileSize), snapping);
            if (RoadClearance.Reaches(joint, halfWidth, structure.Position, structure.Rotation, size)) _structureHits.Add(structure.Id);
        }
    }

    /// <summary>A free end gets a round cap that needs room too. On a built road, a cap would reach the houses across it.</summary>
    private bool IsFreeEnd(Vector3 position)
    {
        if (_roads.TryGetNodeAtPosition(position, out _)) return false;

        var nearest = _roads.FindClosestPoint(position, RoadGraphViewType.Default);
        return !nearest.IsValid || nearest.SplineDistanceSquared > 1f;
    }
}
