/*
 * Builds three road graphs from the stored streets of a land. The constructor samples each street
 * and hands it to AddStreet, which adds the middle segment to the full map and, with an id of its
 * own, to the challenge. AddStub then extends both ends: it creates the stub in the full map and
 * reuses the same ids and objects in the map without the challenge. Nodes may therefore name
 * segments that only another of the graphs holds, so ids have to agree across all three.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Landscape;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Data;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.ScenarioMaker;

/// <summary>
/// The three map layers of a land. In the full map each stored street has three segments: a stub at either rim, and the part
/// between them, which alone belongs to the challenge. Its end nodes still reference the stubs, so they get no round cap.
/// </summary>
internal sealed class Layers
{
    private const float PointSpacing = 8;

    private static readonly ResourceRef<RoadResource> _street = ResourceRef<RoadResource>.Of(new Guid("f3a502a3-0911-56a2-a391-ee7d0e5ac40e"));

    public Layers(LandModel land)
    {
        for (var i = 0; i < land.Plan.Streets.Count; i++)
        {
            // The index i counts skipped streets too, because SampleStreet looks the street up by
            // its place in the plan.
            if (land.Plan.Streets[i].IsStored) AddStreet(land.SampleStreet(i, PointSpacing));
        }

        var (map, rest) = (GraphOf(Map), GraphOf(WithoutChallenge));
        // Everything in this graph was added under ids that the full map had issued, so its own
        // counters never moved. Taking over the map's last ids keeps new objects from reusing
        // them.
        rest.LastSourcePointId = map.LastSourcePointId;
        rest.LastSourceSegmentId = map.LastSourceSegmentId;
        rest.LastSourceConnectionNodeId = map.LastSourceConnectionNodeId;
    }

    public PersistentMapDataModel Map { get; } = new();

    public PersistentMapDataModel WithoutChallenge { get; } = new();

    public ChallengeMapDataModel Challenge { get; } = new();

    public bool HasChallengeContent => GraphOf(Challenge).Segments.Count > 0;

    private static GraphData GraphOf(PersistentMapDataModel model) => model.RoadsPersistentModel.Graphs[RoadGraphViewType.Default];

    private static SegmentId AddSegment(GraphData graph, PlacementSource source, Vector3[] positions)
    {
        var id = graph.CommitAndGetNextSegmentId(source);
        // The segment id is drawn first because every point carries it. Point ids are drawn in the
        // order of the positions, and the segment lists them in that order.
        var points = Array.ConvertAll(positions, position => new Point(graph.CommitAndGetNextPointId(source), position, id));
        foreach (var point in points) graph.Points.Add(point.Id, point);
        graph.Segments.Add(id, new Segment(id, Array.ConvertAll(points, point => point.Id), Vector3.Zero, _street, isValid: true));
        return id;
    }

    private static Node AddNode(GraphData graph, PlacementSource source, Vector3 position, params List<NodeSegmentData> ends)
    {
        var node = new Node(graph.CommitAndGetNextNodeId(source), position, ends);
        graph.Nodes.Add(node.Id, node);
        return node;
    }

    private static NodeSegmentData EndOf(SegmentId segment, IntersectionPosition end) => new(segment, end, end == IntersectionPosition.Start ? 0 : 1);

    private void AddStreet(Vector3[] positions)
    {
        // Rounds to two decimals, so 1.23456 becomes 1.23. This happens before anything is added,
        // so the segments, stubs and joint nodes share exactly the same coordinates.
        positions = Array.ConvertAll(positions, position => Vector3.Round(position * 100) / 100);
        var inMap = AddSegment(GraphOf(Map), PlacementSource.MapSpace, positions);
        var inChallenge = AddSegment(GraphOf(Challenge), PlacementSource.ChallengeSpace, positions);
        AddStub(positions[0], positions[1], EndOf(inMap, IntersectionPosition.Start), EndOf(inChallenge, IntersectionPosition.Start));
        // The far end passes its points in reverse, so that the step from inner to joint leads out
        // of the street here too. A street needs at least two points.
        AddStub(positions[^1], positions[^2], EndOf(inMap, IntersectionPosition.End), EndOf(inChallenge, IntersectionPosition.End));
    }

    private void AddStub(Vector3 joint, Vector3 inner, NodeSegmentData inMap, NodeSegmentData inChallenge)
    {
        var (map, rest) = (GraphOf(Map), GraphOf(WithoutChallenge));
        // Dropping Y keeps the stub level at the joint's height. With joint (10, 2, 0) and inner
        // (2, 1, 0) the direction is (1, 0, 0), and the rim lies StreetStub further along X.
        var rim = joint + Vectors.Normalize((joint - inner) with { Y = 0 }) * LandPlan.StreetStub;
        var stub = AddSegment(map, PlacementSource.MapSpace, [joint, rim]);
        var stubStart = EndOf(stub, IntersectionPosition.Start);
        var jointNode = AddNode(map, PlacementSource.MapSpace, joint, inMap, stubStart);
        var rimNode = AddNode(map, PlacementSource.MapSpace, rim, EndOf(stub, IntersectionPosition.End));
        // The stub is named by its id in the full map; the challenge graph does not hold the
        // segment itself.
        AddNode(GraphOf(Challenge), PlacementSource.ChallengeSpace, joint, inChallenge, stubStart);

        rest.Segments.Add(stub, map.Segments[stub]);
        foreach (var point in map.Segments[stub].PointIds) rest.Points.Add(point, map.Points[point]);
        // The joint keeps its id but needs a new node, since it must name the challenge's middle
        // segment instead of the full map's. The rim node touches only the stub, so the same
        // object serves both graphs.
        rest.Nodes.Add(jointNode.Id, new Node(jointNode.Id, joint, [inChallenge, stubStart]));
        rest.Nodes.Add(rimNode.Id, rimNode);
    }
}
