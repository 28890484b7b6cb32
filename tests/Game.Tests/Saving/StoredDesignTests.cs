/*
 * Checks how designs become JSON text and come back as objects. Designs.Make builds the input and
 * SerializationUtils does the conversion, so the tests compare models before and after, the exact
 * text, or the names of the stored members. Two tests work differently: one starts from
 * handwritten text that lacks fields, the other merges persistent models without any text. Each
 * test gets its own instance and so its own log.
 */
using Korvex.Testing.Game;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Utilities.Serialization;
using Newtonsoft.Json.Linq;

namespace Korvex.Vantor.Tests.Saving;

public sealed class StoredDesignTests : IDisposable
{
    private readonly GameLog _log = new();

    public void Dispose() => _log.Dispose();

    [Fact]
    public void A_design_survives_a_round_trip()
    {
        // Structure ids count from 0, so 30 structures use 0 to 29. The check for the next id
        // below expects 30, which shows that the counter is read back along with the records.
        var design = Designs.Make(structures: 30, roads: 6, props: 4);
        var text = SerializationUtils.SerializeToString(design);

        var map = SerializationUtils.DeserializeFromString<CoreDataModel>(text)!.MapData;

        var original = design.MapData.PersistentModel;
        Assert.True(original.RoadsPersistentModel.ValueEquals(map.PersistentModel.RoadsPersistentModel));
        Assert.Equal(original.StructurePersistentModel.UserStructurePlacementOrder, map.PersistentModel.StructurePersistentModel.UserStructurePlacementOrder);
        // Each structure is looked up by its id, so a changed key fails here even when the
        // contents are right.
        foreach (var (id, structure) in original.StructurePersistentModel.Structures)
        {
            var read = map.PersistentModel.StructurePersistentModel.Structures[id];
            Assert.Equal((structure.ResourceRef, structure.Position, structure.StructureType), (read.ResourceRef, read.Position, read.StructureType));
            // A quaternion and its negation describe the same rotation, so the absolute value of
            // the dot product has to be 1. Five decimals leave room for rounding in the text.
            Assert.Equal(1f, MathF.Abs(global::System.Numerics.Quaternion.Dot(structure.Rotation, read.Rotation)), 5);
        }

        // Four props are numbered 0 to 3, so this picks the last one. Single also fails if a
        // second prop has the same index.
        var prop = Assert.Single(map.PersistentModel.NaturePersistentBrushModel.NatureProps, static p => p.Key.Index == 3).Value;
        Assert.Equal(("tree", 3f, 1.5f), (prop.UniqueConfigId, prop.Rotation.Y, prop.Scale));
        Assert.Equal(30, map.PersistentModel.StructurePersistentModel.GetNextStructureId(PlacementSource.UserSpace).Index);
        // Transient data is not part of the text, so this graph must have been created while
        // reading.
        Assert.True(map.TransientModel.RoadTransientModel.TransientGraphs.ContainsKey(RoadGraphViewType.Preview));
    }

    [Fact]
    public void Only_persistent_data_is_stored_and_in_a_fixed_order()
    {
        var design = Designs.Make(structures: 0, roads: 0);
        var roads = design.MapData.PersistentModel.RoadsPersistentModel;
        // The Preview graph must be missing from the text. The last check of this test also
        // expects it to be gone from the model in memory, so serializing changes the design that
        // is passed in.
        roads.Graphs.Add(RoadGraphViewType.Preview, new GraphData());

        var text = SerializationUtils.SerializeToString(design);

        // Comparing the whole string pins the names, the order and the absence of further members.
        // Adding or moving a stored member fails here.
        Assert.Equal(
            """
            {"MapData":{"PersistentModel":{"RoadsPersistentModel":{"Graphs":{"Default":{"Points":{},"Segments":{},"Nodes":{},"LastSourceSegmentId":{},"LastSourcePointId":{},"LastSourceConnectionNodeId":{}}}},"StructurePersistentModel":{"Structures":{},"UserStructurePlacementOrder":[],"LastSourceStructureId":{}},"NaturePersistentBrushModel":{"NatureProps":{},"LastSourceNaturePropId":{}}}},"BulldozingModel":{"PersistentModel":{}},"BuildToolsModel":{},"PlacementSourceModel":{},"SubmissionModel":{},"ChallengeRequirementModel":{}}
            """,
            text);
        Assert.Equal([RoadGraphViewType.Default], roads.Graphs.Keys);
    }

    [Fact]
    public void Records_hold_exactly_their_own_members()
    {
        // One record of each kind is enough, because Members looks only at the first one.
        var map = JObject.Parse(SerializationUtils.SerializeToString(Designs.Make(structures: 1, roads: 1, props: 1)))["MapData"]!["PersistentModel"]!;
        var graph = map["RoadsPersistentModel"]!["Graphs"]!["Default"]!;

        Assert.Equal(["Id", "SegmentId", "Position"], Members(graph["Points"]!));
        Assert.Equal(["Id", "PointIds", "ControlPointPosition", "RoadResourceRef", "IsValid"], Members(graph["Segments"]!));
        Assert.Equal(["Id", "Segments", "WorldPosition"], Members(graph["Nodes"]!));
        // The wildcard steps over the dictionary key, which depends on the record's id.
        Assert.Equal(["SegmentId", "IntersectionPosition", "AnchorPercentage"], ((JObject)graph.SelectToken("Nodes.*.Segments[0]")!).Properties().Select(static p => p.Name));
        Assert.Equal("""{"Guid":"00000001-0000-0000-0000-000000000000"}""", graph.SelectToken("Segments.*.RoadResourceRef")!.ToString(Newtonsoft.Json.Formatting.None));
        // The counter holds the last index given out, not the next one: 3 means that the next
        // point gets 4.
        Assert.Equal("""{"UserSpace":3}""", graph["LastSourcePointId"]!.ToString(Newtonsoft.Json.Formatting.None));
        Assert.Equal(["Id", "ResourceRef", "Position", "Rotation", "StructureType"], Members(map["StructurePersistentModel"]!["Structures"]!));
        Assert.Equal(["Id", "UniqueConfigId", "Position", "Rotation", "Scale"], Members(map["NaturePersistentBrushModel"]!["NatureProps"]!));

        // The records are an object keyed by id. Its first child is a property and that property's
        // first child is the record, so there must be at least one record.
        static IEnumerable<string> Members(JToken records) => ((JObject)records.First!.First!).Properties().Select(static p => p.Name);
    }

    [Fact]
    public void Legacy_roads_get_their_missing_fields()
    {
        // The id names no placement source, and the warning expected below shows that it is read
        // as MapSpace. The road reference is replaced by the default one, with exactly one line
        // logged.
        var segment = SerializationUtils.DeserializeFromString<Segment>(
            """{"Id":{"Index":2},"PointIds":[],"RoadResourceRef":{"Guid":"00000000-0000-0000-0000-000000000000"},"IsValid":true}""");
        var end = SerializationUtils.DeserializeFromString<NodeSegmentData>("""{"SegmentId":{"Index":2},"IntersectionPosition":3}""");

        Assert.Equal(BalancingConstants.DefaultRoadBalancingRef, segment.RoadResourceRef);
        Assert.Equal(["Warn Invalid road balancing for id SegmentId: MapSpace|2. Using default"], _log.Lines);
        // A segment without points answers with INVALID instead of throwing.
        Assert.Equal(PointId.INVALID, segment.LastPoint);
        Assert.Equal((0f, 1f), (end.AnchorPercentage, end.SegmentPercentage));
    }

    [Fact]
    public void Merged_layers_continue_their_numbering()
    {
        var map = new PersistentMapDataModel();
        // The counter is ahead of the design's own, which ends at 2 for three structures. The
        // merge has to keep the larger one, so the next id is 8 and not 3.
        map.StructurePersistentModel.LastSourceStructureId[PlacementSource.UserSpace] = 7;
        var design = Designs.Make(structures: 3, roads: 2, props: 2).MapData.PersistentModel;

        map.Merge(design);

        Assert.Equal(3, map.StructurePersistentModel.Structures.Count);
        Assert.Equal(new StructureId(8, PlacementSource.UserSpace), map.StructurePersistentModel.CommitAndGetNextStructureId(PlacementSource.UserSpace));
        Assert.Equal(2, map.RoadsPersistentModel.Graphs[RoadGraphViewType.Default].CommitAndGetNextSegmentId(PlacementSource.UserSpace).Index);
        // The design adds no props under MapSpace, so numbering there still starts at 0.
        Assert.Equal(0, map.NaturePersistentBrushModel.GetNextNatureBrushId(PlacementSource.MapSpace).Index);
        // The ids are already present after the first merge, so merging the same design again
        // throws. Merging null is allowed and does nothing.
        Assert.Throws<ArgumentException>(() => map.Merge(design));
        map.Merge(null);
    }
}
