/*
 * Sorts the structures, nature props, roads and junctions of a map into two models that the caller
 * supplies, and only reads the source map's collections. ChallengeReach decides for each
 * structure, prop and road where it belongs; junctions have no test of their own and follow their
 * roads. Roads must therefore be split before junctions, because that step returns the table from
 * old to new segment ids. The new ids come from the counters of the challenge model, so each copy
 * is registered under the id it carries.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.ScenarioEditor.Utils;

/// <summary>
/// Splits a map at the challenge area. Whatever reaches into the area is copied into the challenge layer with new ids, counted
/// from 0 for each kind; the rest keeps its ids.
/// </summary>
public static class ScenarioEditorPersistenceUtils
{
    private const PlacementSource Layer = PlacementSource.ChallengeSpace;

    private static readonly ILogger _logger = LoggerProvider.Get(typeof(ScenarioEditorPersistenceUtils));

    public static void ExtractMapToChallengeSpace(PersistentMapDataModel map, ChallengeMapDataModel challenge, PersistentMapDataModel rest)
    {
        ExtractStructuresToChallengeSpace(map.StructurePersistentModel, challenge.StructurePersistentModel, rest.StructurePersistentModel);
        ExtractNatureBrushToChallengeSpace(map.NaturePersistentBrushModel, challenge.NaturePersistentBrushModel, rest.NaturePersistentBrushModel);
        var newSegmentIds = ExtractRoadSegmentsAndPoints(RoadsOf(map), RoadsOf(challenge), RoadsOf(rest));
        ConvertJunctionNodes(RoadsOf(map), RoadsOf(challenge), RoadsOf(rest), newSegmentIds);
    }

    private static GraphData RoadsOf(PersistentMapDataModel model) => model.RoadsPersistentModel.Graphs[RoadGraphViewType.Default];

    private static void ExtractStructuresToChallengeSpace(
        StructurePersistentModel map, StructurePersistentModel challenge, StructurePersistentModel rest)
    {
        var configs = DataReaders.Cache.Require<IConfigDataReader>();
        // A structure is tested with its rotated footprint, which its config derives from the tile
        // size, so one centred outside the area can still belong to the challenge.
        var tileSize = configs.GetGlobalConfig<StructuresGlobalConfig>().TileSizeInMetres;
        foreach (var (id, structure) in map.Structures)
        {
            if (configs.GetStructureConfig(structure.ResourceRef) is not { } config)
            {
                _logger.Warn("Structure config not found for structure {0}", structure.ResourceRef);
            }
            else if (ChallengeReach.IncludesStructure(structure.Position, config.GetSize(tileSize), structure.Rotation))
            {
                var newId = challenge.CommitAndGetNextStructureId(Layer);
                challenge.Structures.Add(newId, new StructureData(newId, structure));
            }
            else
            {
                rest.Structures.Add(id, structure);
            }
        }
    }

    private static void ExtractNatureBrushToChallengeSpace(
        NatureBrushPersistentModel map, NatureBrushPersistentModel challenge, NatureBrushPersistentModel rest)
    {
        foreach (var prop in map.NatureProps.Values)
        {
            // Only the position counts here, unlike for structures: a prop that stands just
            // outside stays in the rest, however wide it is.
            if (ChallengeReach.IncludesProp(prop.Position))
            {
                var newId = challenge.CommitAndGetNextNatureId(Layer);
                challenge.NatureProps.Add(newId, new NaturePropData(newId, prop));
            }
            else
            {
                rest.NatureProps.Add(prop.Id, prop);
            }
        }
    }

    /// <summary>Returns the new id of each segment that went into the challenge layer.</summary>
    private static Dictionary<SegmentId, SegmentId> ExtractRoadSegmentsAndPoints(GraphData map, GraphData challenge, GraphData rest)
    {
        // Holds only roads that moved, so the junction step also uses a missing key as the sign
        // that a road stayed in the map.
        var newIds = new Dictionary<SegmentId, SegmentId>();
        foreach (var (id, segment) in map.Segments)
        {
            // A road is never cut at the border. If any part of it reaches the area, the whole
            // segment moves with all its points.
            if (!ChallengeReach.IncludesRoad(segment, Array.ConvertAll(segment.PointIds, point => map.Points[point].Position)))
            {
                rest.Segments.Add(id, segment);
                // Points go wherever their segment goes. Adding them by id relies on no two
                // segments sharing a point.
                foreach (var point in segment.PointIds) rest.Points.Add(point, map.Points[point]);
                continue;
            }

            // The segment id is taken first because each copied point stores the id of the segment
            // that owns it.
            var newId = challenge.CommitAndGetNextSegmentId(Layer);
            var points = Array.ConvertAll(segment.PointIds, point => ConvertOldPoint(map.Points[point], newId, challenge));
            challenge.Segments.Add(newId, new Segment(newId, points, segment));
            newIds.Add(id, newId);
        }

        return newIds;
    }

    /// <summary>
    /// Copies the position, ties the point to its new segment and returns the new id, so that the
    /// converted id array keeps the order of the points along the road.
    /// </summary>
    private static PointId ConvertOldPoint(Point old, SegmentId segment, GraphData challenge)
    {
        var id = challenge.CommitAndGetNextPointId(Layer);
        challenge.Points.Add(id, new Point(id, old.Position, segment));
        return id;
    }

    /// <summary>Junctions that connect the challenge's roads to the map's are stored in both layers.</summary>
    private static void ConvertJunctionNodes(GraphData map, GraphData challenge, GraphData rest, Dictionary<SegmentId, SegmentId> newSegmentIds)
    {
        foreach (var (id, node) in map.Nodes)
        {
            // Say segment 7 moved and became 0, while segment 9 stayed. A junction of both gets
            // the entries 0 and 9, challengeRoads is 1 of 2, and the junction goes into both
            // layers. With 7 alone it goes only into the challenge, with 9 alone only into the
            // rest.
            var entries = node.Segments.ConvertAll(entry => ConvertOrReuseNodeSegmentData(entry, newSegmentIds));
            var challengeRoads = node.Segments.Count(entry => newSegmentIds.ContainsKey(entry.SegmentId));
            var touchesMapRoad = challengeRoads < entries.Count;
            // The rest is served before the anchors are replaced below. That replacement builds a
            // new list, so the junction stored here keeps its original anchors.
            if (touchesMapRoad) rest.Nodes.Add(id, new Node(id, node.WorldPosition, entries));
            if (challengeRoads == 0) continue;

            // The game draws no junction where a road continues into the scenery, so a road that kept its anchor would end short.
            if (touchesMapRoad) entries = entries.ConvertAll(static entry => new NodeSegmentData(entry, entry.SegmentPercentage));
            var newId = challenge.CommitAndGetNextNodeId(Layer);
            challenge.Nodes.Add(newId, new Node(newId, node.WorldPosition, entries));
        }
    }

    /// <summary>
    /// Only the segment id changes for a moved road; its intersection position and anchor are
    /// carried over. Entries of roads that stayed are passed on as they are.
    /// </summary>
    private static NodeSegmentData ConvertOrReuseNodeSegmentData(NodeSegmentData entry, Dictionary<SegmentId, SegmentId> newSegmentIds) =>
        newSegmentIds.TryGetValue(entry.SegmentId, out var newId) ? new NodeSegmentData(newId, entry.IntersectionPosition, entry.AnchorPercentage) : entry;
}
