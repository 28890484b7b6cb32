/*
 * Fills a new data model directly, without a running game. Make calls the helpers with running
 * numbers, and kinds, positions and rotations are computed from those alone, so equal counts give
 * equal values. Ids come from the model's own counters, and each must be taken before the entry
 * that carries it is added.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Data;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Testing.Game;

/// <summary>Generates designs of any size.</summary>
public static class Designs
{
    public static CoreDataModel Make(int structures, int roads, int props = 0)
    {
        var design = new CoreDataModel();
        var map = design.MapData.PersistentModel;
        for (var i = 0; i < structures; i++) AddStructure(map.StructurePersistentModel, i);
        for (var i = 0; i < roads; i++) AddRoad(map.RoadsPersistentModel.Graphs[RoadGraphViewType.Default], i);
        for (var i = 0; i < props; i++)
        {
            var id = map.NaturePersistentBrushModel.CommitAndGetNextNatureId(PlacementSource.UserSpace);
            // The number also scales the vector, so props differ in more than position.
            map.NaturePersistentBrushModel.NatureProps.Add(id, new NaturePropData(id, "tree", Place(i), Vectors.Up * i, 1.5f));
        }

        return design;
    }

    private static void AddStructure(StructurePersistentModel structures, int number)
    {
        var id = structures.CommitAndGetNextStructureId(PlacementSource.UserSpace);
        // Kinds repeat after 50 structures: numbers 7 and 57 both give 8 as the first Guid part.
        // The Guid constructor requires exactly eight trailing bytes.
        var kind = ResourceRef<StructureResource>.Of(new Guid(number % 50 + 1, 0, 0, new byte[8]));
        structures.Structures.Add(id, new StructureData(id, kind, Place(number), Rotations.Euler(0, number * 7f, 0), StructureType.PurchasedStructure));
        // The id goes into the placement order as well as the dictionary, so both list the same
        // structures.
        structures.UserStructurePlacementOrder.Add(id);
    }

    private static void AddRoad(GraphData graph, int number)
    {
        // Taken before the points, because each point stores the id of its segment.
        var id = graph.CommitAndGetNextSegmentId(PlacementSource.UserSpace);
        var points = new PointId[4];
        for (var i = 0; i < points.Length; i++)
        {
            points[i] = graph.CommitAndGetNextPointId(PlacementSource.UserSpace);
            // Four places per road keep points apart: road 2 uses places 8 to 11, road 3 starts at
            // 12.
            graph.Points.Add(points[i], new Point(points[i], Place(number * 4 + i), id));
        }

        var kind = ResourceRef<RoadResource>.Of(new Guid(number % 5 + 1, 0, 0, new byte[8]));
        graph.Segments.Add(id, new Segment(id, points, Place(number), kind, true));
        var node = graph.CommitAndGetNextNodeId(PlacementSource.UserSpace);
        // Each road gets a node of its own at its start only, so no two roads are joined.
        graph.Nodes.Add(node, new Node(node, Place(number), [new NodeSegmentData(id, IntersectionPosition.Start, 0.125f)]));
    }

    /// <summary>
    /// Places lie on a straight line at constant height; number 10 gives (13.7, 0.25, -6.1).
    /// </summary>
    private static Vector3 Place(int number) => new(number * 1.37f, 0.25f, number * -0.61f);
}
