using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.EndToEnd.Roads;

/// <summary>Base of the tests on the test board. Each must leave a consistent road network and no logged error.</summary>
public abstract class BoardTests(TestBoard board) : IDisposable
{
    protected const RoadGraphViewType Built = RoadGraphViewType.Default;
    protected const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    protected TestBoard Board { get; } = board;

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        using (Board)
        {
            Board.Host.Run(3);
            Assert.True(!Board.Errors.Any(), Board.Errors.FirstOrDefault());
            Assert.Empty(Board.NetworkFaults());
        }
    }

    protected static int CountObjects(string name) => Find.Named("RoadNodes")!.Children.Count(child => child.IsActive && child.Name == name);

    protected void Bulldoze(Vector2 ground) => Board.Service<IRoadService>().DestroySegment(Board.SegmentAt(ground), Built, true, true);

    protected void AssertNetwork(int segments, int nodes)
    {
        Assert.Equal((segments, nodes), (Board.Segments.Count, Board.Nodes.Count));
        Assert.Empty(Board.NetworkFaults());
    }

    protected void AssertRefused(ValidationResult reason, params ReadOnlySpan<Vector2> corners)
    {
        Assert.Equal(reason, Board.DrawRoad(corners));
        Board.Cancel();
    }

    protected Vector2[] PreviewPoints() =>
        [.. Board.Roads.GetPointsFromSegment(Board.Roads.GetAllSegmentsOfGraph(Preview).Single(), Preview).Select(static point => point.Position.ToXz())];

    protected static void AssertNear(Vector2 expected, Vector2 actual, float tolerance = 0.05f) =>
        Assert.True(Vector2.Distance(expected, actual) <= tolerance, $"Expected {expected}, found {actual}");
}
