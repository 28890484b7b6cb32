using System.Numerics;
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
        Board.BuildRoad(new(0, 0), new(-35, 35));
        Board.Host.Run();
        var roads = Board.Segments.Select(CentreLine.Of).ToList();
        var service = Board.Service<IStructureService>();
        service.SetSelectedStructureResourceRef(BoardBrushing.Kind("TownHouse"), immediately: false);
        service.BeginStructurePlacement();

        var places = new List<Plot>();
        for (var x = -24; x <= 12; x++)
        {
            for (var z = -12; z <= 24; z++)
            {
                service.MoveBeingPlacedStructure(new Vector3(x, 0, z));
                if (Structures.BeingPlacedStructurePositionValid) places.Add(Plot.Of(Structures.GetBeingPlacedStructure(Structures.CurrentBeingPlacedStructureId)));
            }
        }

        Assert.InRange(places.Max(plot => roads.Max(road => road.Intrusion(plot.Shrink(1.5f)))), -1.6f, 0.15f);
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
