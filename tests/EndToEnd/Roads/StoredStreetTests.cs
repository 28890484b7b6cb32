using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;

namespace Korvex.Vantor.EndToEnd.Roads;

/// <summary>The streets with which the shipped lands begin.</summary>
public sealed class StoredStreetTests
{
    [Theory]
    [InlineData(null)]
    [InlineData("Meadow")]
    [InlineData("Harbour")]
    [InlineData("Orchard")]
    [InlineData("Valley")]
    public void A_lane_can_cross_the_street_whose_halves_stay_the_challenges(string? challenge)
    {
        using var board = new TestBoard(challenge);
        var street = Assert.Single(board.Segments);
        var z = board.Roads.GetPointsFromSegment(street, RoadGraphViewType.Default).MinBy(static point => MathF.Abs(point.Position.X)).Position.Z;

        board.BuildRoad(new(0, z - 28), new(0, z + 28));
        if (challenge is not null) board.Reload();   // the sandbox is never saved

        Assert.Equal(2, board.Segments.Count(static id => id.PlacementSource == PlacementSource.ChallengeSpace));
        Assert.Single(board.Nodes, static node => node.Segments.Count == 4);
        Assert.Empty(board.NetworkFaults());
        Assert.Empty(board.Errors);
    }
}
