using System.Numerics;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.EndToEnd.Roads;

/// <summary>Structures and props under a stroke. The roads are 16 m wide, which is wider than a small plot.</summary>
public sealed class RoadObstacleTests() : BoardTests(new TestBoard().WithDefaultRoadTuning())
{
    private static IStructuresDataReader Structures => TestBoard.Reader<IStructuresDataReader>();

    private static NatureBrushDataReader Nature => TestBoard.Reader<NatureBrushDataReader>();

    [Theory]
    [InlineData(0, 0)] // wholly between the road's edges
    [InlineData(0, 10)] // under one edge
    [InlineData(58, 0)] // under the cap at the free end
    public void A_house_under_a_stroke_is_marked_until_cancel_and_destroyed_by_OK(float x, float z)
    {
        var victim = PlaceKiosk(x, z);
        var neighbour = PlaceKiosk(-30, 13);

        Board.DrawRoad(new(-50, 0), new(50, 0));
        Assert.Equal([victim], Structures.GetInvalidStructures().Keys);
        Board.Cancel();
        Assert.Empty(Structures.GetInvalidStructures());

        Board.BuildRoad(new(-50, 0), new(50, 0));
        Assert.Equal([neighbour], Structures.GetAllStructuresData().Select(static structure => structure.Id));
    }

    [Fact]
    public void Houses_and_trees_are_freed_when_the_stroke_backs_away()
    {
        PlaceKiosk(90, 0);
        Board.SelectTool(BuildToolType.Brushes);
        Board.Service<INatureBrushService>().SetSelectedBrushResource(TestBoard.Reader<BuildToolsDataReader>().GetDefaultBrush());
        Board.Drag(new(110, 0), new(150, 0));
        var trees = Nature.GetAllNatureProps().Count;
        Assert.True(trees > 0);

        Board.SelectRoad();
        Board.Press(new(-50, 0));
        Board.MoveAlong(TestBoard.Trace(2f, new(-50, 0), new(180, 0)));
        Assert.Single(Structures.GetInvalidStructures());
        Assert.NotEmpty(Nature.GetInvalidNatureProps());

        Board.MoveAlong(TestBoard.Trace(2f, new(180, 0), new(40, 0)));
        Board.Release();
        Assert.Empty(Structures.GetInvalidStructures());
        Assert.Empty(Nature.GetInvalidNatureProps());
        Board.Confirm();
        Assert.Equal(trees, Nature.GetAllNatureProps().Count);

        Board.BuildRoad(new(40, 0), new(180, 0));
        Assert.DoesNotContain(Nature.GetAllNatureProps(), static tree => MathF.Abs(tree.Position.Z) < 8f);
    }

    private StructureId PlaceKiosk(float x, float z)
    {
        var kiosk = Balancing.GetAll<StructureResource>().Single(static structure => structure.Name!.EndsWith("Kiosk", StringComparison.Ordinal));
        var placed = Board.Service<IStructureService>().CreateStructure(
            ResourceRef<StructureResource>.Of(kiosk), new Vector3(x, 0, z), Quaternion.Identity, StructureType.PurchasedStructure,
            PlacementSource.UserSpace);
        Board.Host.Run(2);
        return placed.Id;
    }
}
