using System.Collections;
using System.Numerics;
using Korvex.Engine;
using Korvex.Library.Logging;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Scenario.Services;

/// <inheritdoc cref="IAreaService"/>
public sealed class AreaService : IAreaService
{
    /// <summary>A road's spline shifts when its junctions change, so removal clears a band that is this much wider.</summary>
    private const float RemovalExtraWidth = 10f;

    private const AreaFlags StructureFlags = AreaFlags.Structure | AreaFlags.BrushedStructure;

    private static readonly ILogger _logger = LoggerProvider.Get<AreaService>();

    private readonly IAreaDataReader _areaDataReader;
    private readonly AreaDataWriter _areaDataWriter;
    private readonly AreaBoundsAdapter _areaBoundsAdapter = DataReaders.Cache.Require<AreaBoundsAdapter>();
    private readonly RoadGraphDataReader _roadGraphReader = DataReaders.Cache.Require<RoadGraphDataReader>();
    private readonly IConfigDataReader _configs = DataReaders.Cache.Require<IConfigDataReader>();
    private readonly HashSet<(SegmentId, RoadGraphViewType)> _pendingRoads = [];
    private readonly List<Quadrilateral> _roadArea = [];
    private IStructuresDataReader _structuresDataReader = null!;
    private bool _isDisposed;

    public AreaService(IAreaDataReader areaDataReader, AreaDataWriter areaDataWriter, bool boundsCheckActive)
    {
        _areaDataReader = areaDataReader;
        _areaDataWriter = areaDataWriter;
        if (boundsCheckActive) InitializeBounds();
    }

    public void InjectDependency(IStructuresDataReader structuresDataReader) => _structuresDataReader = structuresDataReader;

    public void InitializeBounds() => _areaDataWriter.SetPointsOutsideOfPolygonalArea(
        _areaBoundsAdapter.GetPolygons(AreaBoundsType.BuildableArea) ?? [], AreaFlags.OutOfBounds);

    public bool EqualsFlags(List<Quadrilateral> areas, AreaFlags[] flags)
    {
        foreach (var area in areas)
            if (!_areaDataReader.FlagsEquals(area, flags)) return false;
        return true;
    }

    public List<Vector3> SetFlags(Vector3 position, float radius, AreaFlags flags, bool ignoreAlreadySet) =>
        _areaDataWriter.SetFlags(position, radius, flags, ignoreAlreadySet);

    public void RemoveFlags(List<Vector3> worldCoordinatePoints, AreaFlags flags) => _areaDataWriter.RemoveFlags(worldCoordinatePoints, flags);

    public void SetFlags(Vector3 center, float radius, AreaFlags flags) => SetFlags(center, radius, flags, ignoreAlreadySet: true);

    public void RemoveFlags(Vector3 center, float radius, AreaFlags flags) => _areaDataWriter.RemoveFlags(center, radius, flags);

    public void SetFlags(Quadrilateral area, AreaFlags flags) => _areaDataWriter.SetFlags(area, flags);

    public void RemoveFlags(Quadrilateral area, AreaFlags flags) => _areaDataWriter.RemoveFlags(area, flags);

    public IEnumerator AddRoadToFlagArea(Segment segment, RoadGraphViewType type)
    {
        // One commit asks for the same road once for each of its junctions.
        if (!_pendingRoads.Add((segment.Id, type))) yield break;

        yield return null;
        _pendingRoads.Remove((segment.Id, type));
        if (!_isDisposed && _roadGraphReader.HasSegment(segment.Id, type)) MarkRoad(segment, type);
    }

    public void RemoveRoadFromFlagArea(Segment segment, RoadGraphViewType type)
    {
        if (GetRoadAreaOrWarn(segment, type, RemovalExtraWidth) is not { Count: > 0 } band) return;

        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        foreach (var quad in band)
        {
            RemoveFlags(quad, AreaFlags.Road);
            min = Vector2.Min(min, new Vector2(quad.MinX, quad.MinZ));
            max = Vector2.Max(max, new Vector2(quad.MaxX, quad.MaxZ));
        }

        // The wide band folds over on the inside of a tight curve and misses cells there.
        if (GetRoadArea(segment, type, additionalWidth: 1f) is { } road)
        {
            foreach (var quad in road) RemoveFlags(quad, AreaFlags.Road);
        }

        MarkRemainingRoads(Rect.FromMinMax(min, max), segment.Id, type);
    }

    public void AddStructure(StructureId structureId)
    {
        var structure = _structuresDataReader.GetStructure(structureId);
        if (FootprintOf(structure) is { } footprint) AddStructure(footprint, structure.StructureType.GetAreaFlags());
    }

    public void AddStructure(Quadrilateral buildingArea, AreaFlags type) => SetFlags(buildingArea, type);

    public void RemoveStructure(StructureId structureId)
    {
        if (FootprintOf(_structuresDataReader.GetStructure(structureId)) is { } footprint) RemoveStructure(footprint);
    }

    public void RemoveStructure(Quadrilateral buildingArea)
    {
        // Neighbours share their border cells, so only a footprint without any marked cell is suspicious.
        if (!_areaDataReader.AnySameFlagSet(buildingArea, StructureFlags, includeFreeFlagAsSet: false))
            _logger.Warn("removing building that does not (fully) exist in the area data");

        RemoveFlags(buildingArea, StructureFlags);
    }

    /// <summary>The footprint of a road with both caps, or null when it has none. The list is reused by the next query.</summary>
    public List<Quadrilateral>? GetRoadArea(Segment segment, RoadGraphViewType viewType, float additionalWidth)
    {
        _roadArea.Clear();
        if (_configs.GetRoadConfig(segment.RoadResourceRef) is not { } config)
        {
            _logger.Error(
                "Could not determine road are for segment {0} - config for resource ref {1} not found", segment.Id, segment.RoadResourceRef);
            return _roadArea;
        }

        var width = config.Width + additionalWidth;
        var strip = _roadGraphReader.GetRoadArea(segment.FirstPoint, segment.LastPoint, width, true, true, viewType, Vector3.Zero);
        if (strip is not null) _roadArea.AddRange(strip);
        AddJunctionArm(segment, IntersectionPosition.Start, viewType, width);
        AddJunctionArm(segment, IntersectionPosition.End, viewType, width);
        return _roadArea.Count > 0 ? _roadArea : null;
    }

    public void Dispose() => _isDisposed = true;

    private static Rect Inflate(Rect rect, float margin) => Rect.FromMinMax(rect.Min - new Vector2(margin), rect.Max + new Vector2(margin));

    /// <summary>Adds the stretch from a node to the contracted end of the strip. At a sharp angle it outgrows the junction's circle.</summary>
    private void AddJunctionArm(Segment segment, IntersectionPosition corner, RoadGraphViewType viewType, float width)
    {
        var node = _roadGraphReader.GetPositionAtSegmentHeading(segment.Id, corner, viewType);
        var arm = (_roadGraphReader.GetPositionAtPercentage(segment.Id, corner.ToCornerPercentage(), true, viewType) - node) with { Y = 0f };
        if (arm.Length() < 1f) return;

        _roadArea.Add(Quadrilateral.CreateRectangle(node + arm / 2f, Rotations.Around(Vectors.Up, Vectors.Heading(arm)), width, arm.Length()));
    }

    private List<Quadrilateral>? GetRoadAreaOrWarn(Segment segment, RoadGraphViewType type, float additionalWidth)
    {
        var area = GetRoadArea(segment, type, additionalWidth);
        if (area is null) _logger.Warn("Could not determine road area for road segment: {0}", segment.Id);
        return area;
    }

    private void MarkRoad(Segment segment, RoadGraphViewType type)
    {
        if (GetRoadAreaOrWarn(segment, type, 0f) is not { } area) return;

        foreach (var quad in area) SetFlags(quad, AreaFlags.Road);
    }

    /// <summary>Restores the cells of the roads and junctions that a removal band touched; otherwise houses could be put on them.</summary>
    private void MarkRemainingRoads(Rect cleared, SegmentId removed, RoadGraphViewType type)
    {
        // Bounding boxes enclose the points; the curve and its caps reach a little further.
        var reach = Inflate(cleared, RemovalExtraWidth);
        foreach (var id in _roadGraphReader.GetAllSegmentsOfGraph(type))
        {
            if (id != removed && _roadGraphReader.GetBoundingBoxOfSegment(id, type).Overlaps(reach))
                MarkRoad(_roadGraphReader.GetSegment(id, type), type);
        }

        foreach (var node in _roadGraphReader.GetAllNodes())
        {
            if (!_roadGraphReader.TryGetAreaCircle(node, out var circle)) continue;

            var (center, radius) = circle;
            if (Inflate(reach, radius).Contains(center.ToXz())) SetFlags(center, radius, AreaFlags.Road);
        }
    }

    private Quadrilateral? FootprintOf(StructureData structure)
    {
        if (_configs.GetStructureConfig(structure.ResourceRef) is not { } config)
        {
            _logger.Error("Structure config with id '{0}' is null!", structure.ResourceRef);
            return null;
        }

        var size = config.GetSize(_configs.GetGlobalConfig<StructuresGlobalConfig>().TileSizeInMetres);
        return Quadrilateral.CreateRectangle(structure.Position, structure.Rotation, size.X, size.Z);
    }
}
