using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;

namespace Korvex.Vantor.EndToEnd.Roads;

/// <summary>The ground that roads claim: their cells in the grid, and the room that houses must leave them.</summary>
public sealed class RoadClearanceTests() : BoardTests(new TestBoard())
{
    private static IStructuresDataReader Structures => TestBoard.Reader<IStructuresDataReader>();

    [Fact]
    public void Cutting_merging_and_bulldozing_leave_no_stray_cells()
    {
        var invariants = new TownInvariants(Board);
        Board.BuildRoad([.. Enumerable.Range(-12, 25).Select(static i => new Vector2(4 * i, 0.08f * i * i))]);
        Board.BuildRoad(new(-20, -35), new(20, 35));
        Board.Host.Run();
        Assert.Empty(invariants.Faults());

        foreach (var end in (Vector2[])[new(-18, -32), new(18, 32)])
        {
            Bulldoze(end);
            Board.Host.Run();
            Assert.Empty(invariants.Faults());
        }

        Board.Service<IRoadService>().DestroyAllRoads();
        Board.Host.Run();
        Assert.False(Board.HasFlag(Vector2.Zero, AreaFlags.Road));
        Assert.Empty(invariants.Faults());
    }

    [Fact]
    public void No_house_snaps_into_a_junction()
    {
        Board.SelectRoad("Street");
        Board.BuildRoad(new(-50, 0), new(0, 0));
        Board.BuildRoad(new(0, 0), new(30, 30));
        Board.Host.Run();
        var roads = Board.Segments.Select(CentreLine.Of).ToList();
        var service = Board.Service<IStructureService>();
        service.SetSelectedStructureResourceRef(BoardBrushing.Kind("TownHouse"), immediately: false);
        service.BeginStructurePlacement();

        var places = new List<Plot>();
        for (var x = -20; x <= 14; x += 2)
        {
            for (var z = -12; z <= 16; z += 2)
            {
                service.MoveBeingPlacedStructure(new Vector3(x, 0, z));
                if (Structures.BeingPlacedStructurePositionValid)
                    places.Add(Plot.Of(Structures.GetBeingPlacedStructure(Structures.CurrentBeingPlacedStructureId)));
            }
        }

        Assert.InRange(places.Max(plot => roads.Max(road => road.Intrusion(plot.Shrink(1.5f)))), -1.6f, 0.15f);
    }

    [Fact]
    public void A_road_clears_the_plants_under_its_curve_where_that_leaves_the_chord()
    {
        GlobalRandom.SetSeed(1);
        foreach (var x in (float[])[-8, 0, 8]) Board.Paint("Flowers", new Vector2(x, -3));
        var roads = Board.Service<IRoadService>();
        var stroke = roads.CreateSegment(new(-30, 0, 12), new(-22, 0, 2), Vector3.Zero, Preview, TestBoard.RoadType("Footpath"));
        roads.AppendPoint(new Vector3(40, 0, 2), stroke, Preview, setMarkerPosition: false);

        var curve = Enumerable.Range(0, 201).Select(i => Board.Roads.GetPositionAtPercentage(stroke, i / 200f, true, Preview)).ToList();
        var underneath = BoardBrushing.Props.Where(prop => curve.Exists(point => Vector3.Distance(point, prop.Position) < 1.5f)).ToList();
        Assert.NotEmpty(underneath);
        Assert.Empty(underneath.Select(static prop => prop.Id).Except(TestBoard.Reader<NatureBrushDataReader>().GetInvalidNatureProps()));
    }

    [Fact]
    public void No_plant_stands_in_a_sharp_corner_between_two_roads()
    {
        GlobalRandom.SetSeed(1);
        Board.SelectRoad("Street");
        Board.BuildRoad(new(-60, 0), new(60, 0));
        Assert.NotEmpty(PaintCorner());

        var bend = Enumerable.Range(0, 26).Select(static i => MathF.SinCos(MathF.PI / 6 + i / 20f));
        Board.SelectRoad("Lane");
        Board.BuildRoad([.. bend.Select(static angle => 20 * new Vector2(angle.Sin - 0.5f, 0.866f - angle.Cos))]);
        Assert.Empty(InCorner());
        Assert.Empty(PaintCorner());
        Assert.NotEmpty(BoardBrushing.Props);

        List<NaturePropData> PaintCorner()
        {
            Board.Paint("Flowers", new(12, 7), frames: 300);
            return InCorner();
        }

        // Paved, although it is beyond the width of either road.
        static List<NaturePropData> InCorner() => [.. BoardBrushing.Props.Where(static prop => Vector3.Distance(prop.Position, new(12, 0, 6.3f)) < 0.9f)];
    }

    [Theory]
    [InlineData("Lane", 3.5f, true)]
    [InlineData("Footpath", 2f, false)] // without the footpath, the street's cap would cover 3 m of the plot
    public void A_street_that_ends_on_a_narrower_road_needs_room_for_its_cap(string through, float halfWidth, bool houseStays)
    {
        Board.SelectRoad(through);
        Board.BuildRoad(new(-50, 0), new(50, 0));
        var house = Board.Put("Cottage", 0, halfWidth + 6, yaw: 180);

        Board.SelectRoad("Street");
        Board.BuildRoad(new(0, 0), new(0, -40));

        Assert.Equal(houseStays, Structures.TryGetStructure(house, out _));
    }
}
