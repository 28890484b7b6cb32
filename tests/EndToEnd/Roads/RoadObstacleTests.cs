using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Structures.Data;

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
        var victim = Board.Put("Kiosk", x, z);
        var neighbour = Board.Put("Kiosk", -30, 13);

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
        Board.Put("Kiosk", 90, 0);
        Board.SelectNatureBrush("Trees");
        Board.Drag(new(110, 0), new(150, 0));
        var trees = Nature.GetAllNatureProps().Count;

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
}
