/*
 * Turns roads, junctions, structures and free shapes into cell flags on the buildable area's grid.
 * Structures and free shapes go straight to the writer, while roads and junctions go through one
 * shared RoadCells and are remembered with the exact cells they marked. Roads are marked by a
 * coroutine one frame after the request, and the same pass drops roads that have left the graph.
 * InjectDependency must run before a structure is added or removed by id.
 */
using System.Collections;
using System.Diagnostics;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities.DataStructures;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Scenario.Services;

/// <inheritdoc cref="IAreaService"/>
public sealed class AreaService : IAreaService, IUpdateable
{
    /// <summary>
    /// Removal clears both kinds because RemoveStructure is not told which one was set.
    /// </summary>
    private const AreaFlags StructureFlags = AreaFlags.Structure | AreaFlags.BrushedStructure;

    private static readonly ILogger _logger = LoggerProvider.Get<AreaService>();

    private readonly IAreaDataReader _areaDataReader;
    private readonly AreaDataWriter _areaDataWriter;
    private readonly AreaBoundsAdapter _areaBoundsAdapter = DataReaders.Cache.Require<AreaBoundsAdapter>();
    private readonly RoadGraphDataReader _roadGraphReader = DataReaders.Cache.Require<RoadGraphDataReader>();
    private readonly IConfigDataReader _configs = DataReaders.Cache.Require<IConfigDataReader>();
    private readonly HashSet<(SegmentId, RoadGraphViewType)> _pendingRoads = [];
    private readonly List<Quadrilateral> _roadArea = [];
    private readonly RoadCells _roadCells;
    /// <summary>
    /// Each road is kept with the area last rasterized and the cells it marked. Unmarking needs
    /// only these, so it still works once the segment is gone from the graph.
    /// </summary>
    private readonly Dictionary<(SegmentId Id, RoadGraphViewType Type), MarkedRoad> _markedRoads = [];
    private readonly Dictionary<NodeId, List<Cell>> _markedJunctions = [];
    private readonly IUpdateProvider? _updateProvider;
    private IStructuresDataReader _structuresDataReader = null!;
    private bool _isDisposed;

    public AreaService(IAreaDataReader areaDataReader, AreaDataWriter areaDataWriter, bool boundsCheckActive)
    {
        _areaDataReader = areaDataReader;
        _areaDataWriter = areaDataWriter;
        _roadCells = new RoadCells(areaDataWriter);
        if (boundsCheckActive) InitializeBounds();
        if (Environment.IsReleaseBuild || Environment.IsScenarioEditor) return;

        _updateProvider = QuendelContainer.Get<IUpdateProvider>();
        _updateProvider.Register(this);
    }

    public void InjectDependency(IStructuresDataReader structuresDataReader) => _structuresDataReader = structuresDataReader;

    /// <summary>
    /// Without polygons there is no outline to stop the fill from the grid's border, so the whole
    /// grid becomes out of bounds.
    /// </summary>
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
        // One commit queries the same road once for each of its junctions.
        if (!_pendingRoads.Add((segment.Id, type))) yield break;

        yield return null;
        // Released before the checks below, so that a later change to the road can queue a new
        // pass even if this one ends early.
        _pendingRoads.Remove((segment.Id, type));
        if (_isDisposed) yield break;

        // The segment may have left the graph during the wait. Marking comes before unmarking so
        // that cells shared by a cut road and its successors stay covered throughout.
        if (_roadGraphReader.HasSegment(segment.Id, type)) MarkRoad(segment, type);
        UnmarkReplacedRoads();
    }

    public void RemoveRoadFromFlagArea(Segment segment, RoadGraphViewType type) => UnmarkRoad(segment.Id, type);

    public void SetJunction(NodeId nodeId, Vector3 center, float radius)
    {
        // Without this the assignment below would drop the old cell list and leave its cells
        // marked.
        RemoveJunction(nodeId);
        // Copied because CellsOf returns the traverser's reused set, which the next circle query
        // clears. The same list later goes to Remove.
        _roadCells.Add(_markedJunctions[nodeId] = [.. _areaDataWriter.CellsOf(center, radius)]);
    }

    public void RemoveJunction(NodeId nodeId)
    {
        if (_markedJunctions.Remove(nodeId, out var cells)) _roadCells.Remove(cells);
    }

    public void AddStructure(StructureId structureId)
    {
        var structure = _structuresDataReader.GetStructure(structureId);
        if (FootprintOf(structure) is { } footprint) AddStructure(footprint, structure.StructureType.GetAreaFlags());
    }

    public void AddStructure(Quadrilateral buildingArea, AreaFlags type) => SetFlags(buildingArea, type);

    /// <summary>
    /// Recomputes the footprint from the structure's current record, so its position, rotation and
    /// config must still be those it was added with, or different cells are cleared.
    /// </summary>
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

    /// <summary>Runs in development builds, outside the scenario editor.</summary>
    public void Update() => _areaDataReader.DrawDebug();

    /// <summary>Warns once for each area that has a cell with other flags than the given ones.</summary>
    [Conditional("DEBUG_AREA_FLAGS")]
    public void DebugFlagsAssert(List<Quadrilateral> areas, AreaFlags flags, string message)
    {
        foreach (var area in areas)
            if (!_areaDataReader.FlagsEquals(area, flags)) _logger.Warn(message);
    }

    public void Dispose()
    {
        // Stops routines that are still waiting for their frame. Cells already marked stay in the
        // grid.
        _isDisposed = true;
        _updateProvider?.Deregister(this);
    }

    /// <summary>
    /// Adds the stretch from a node to the contracted end of the strip, and the corner beside it. At a sharp angle they outgrow the
    /// junction's circle.
    /// </summary>
    private void AddJunctionArm(Segment segment, IntersectionPosition corner, RoadGraphViewType viewType, float width)
    {
        var node = _roadGraphReader.GetPositionAtSegmentHeading(segment.Id, corner, viewType);
        // Flattened, so that length and heading are measured on the ground plane. With the node at
        // x = 0, the strip's end at x = 6 and a width of 4, the rectangle is placed at x = 3, 4
        // wide and 6 long.
        var arm = (_roadGraphReader.GetPositionAtPercentage(segment.Id, corner.ToCornerPercentage(), true, viewType) - node) with { Y = 0f };
        // A gap under one unit gets neither an arm nor a corner, which also keeps a zero vector
        // from being turned into a heading.
        if (arm.Length() < 1f) return;

        _roadArea.Add(Quadrilateral.CreateRectangle(node + arm / 2f, Rotations.Around(Vectors.Up, Vectors.Heading(arm)), width, arm.Length()));
        if (viewType != RoadGraphViewType.Default || !_roadGraphReader.TryGetNodeAtPosition(node, out var nodeId)) return;

        _roadGraphReader.GetJunctionCorner(_roadGraphReader.GetNode(nodeId), segment.Id, corner)?.AddTo(_roadArea);
    }

    /// <summary>
    /// Rasterizes a road's area and records it for later removal. When no area is found it returns
    /// before unmarking, so cells from an earlier pass stay marked.
    /// </summary>
    private void MarkRoad(Segment segment, RoadGraphViewType type)
    {
        if (GetRoadArea(segment, type, 0f) is not { } area)
        {
            _logger.Warn("Could not determine road area for road segment: {0}", segment.Id);
            return;
        }

        // Cutting a road also publishes updates for the roads at its far ends. Rasterizing them all again would take most of a
        // frame.
        if (_markedRoads.TryGetValue((segment.Id, type), out var known) && known.Area.SequenceEqual(area)) return;

        // The old entry has to go first: its cells must be released, and Dictionary.Add throws on
        // an existing key.
        UnmarkRoad(segment.Id, type);
        var cells = new List<Cell>();
        // Each result is copied out at once because the next CellsOf overwrites it. Overlapping
        // quads list a cell more than once, but RoadCells gets the same list for Add and Remove,
        // so the repeats match.
        foreach (var quad in area) cells.AddRange(_areaDataWriter.CellsOf(quad));
        // The area is the reused _roadArea, so it is copied too; otherwise the comparison above
        // would set the list against itself.
        _markedRoads.Add((segment.Id, type), new MarkedRoad([.. area], cells));
        _roadCells.Add(cells);
    }

    private void UnmarkRoad(SegmentId id, RoadGraphViewType type)
    {
        if (_markedRoads.Remove((id, type), out var road)) _roadCells.Remove(road.Cells);
    }

    /// <summary>A road that was cut or merged keeps its cells until the frame in which its successors get theirs.</summary>
    private void UnmarkReplacedRoads()
    {
        // Modern .NET allows removing Dictionary entries during enumeration; adding one in this
        // loop would throw.
        foreach (var (id, type) in _markedRoads.Keys)
        {
            if (!_roadGraphReader.HasSegment(id, type)) UnmarkRoad(id, type);
        }
    }

    /// <summary>
    /// Gives null after logging an error when the config is missing; the callers then leave the
    /// grid untouched.
    /// </summary>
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

    private readonly record struct MarkedRoad(List<Quadrilateral> Area, List<Cell> Cells);
}
