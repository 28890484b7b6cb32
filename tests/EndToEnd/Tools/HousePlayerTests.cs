/*
 * Lets the automatic town builder work on the "Hilltop" board and checks the result through the
 * fault lists and the roads and structures it placed. Each test prepares the board or the
 * challenge data first, since Town receives the board as it stands and Build then runs on it. One
 * test varies rank and existing roads, the other sets the buildings that the challenge demands.
 */
using Korvex.HousePlayer;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.ChallengeRequirement;

namespace Korvex.Vantor.EndToEnd.Tools;

public sealed class HousePlayerTests
{
    /// <summary>The ranks have different street plans.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(3, true)]
    [InlineData(2, false)]
    public void A_town_grows_around_what_the_challenge_starts_with(int rank, bool hasRoads)
    {
        using var board = new TestBoard("Hilltop");
        board.InLayer(PlacementSource.ChallengeSpace, () =>
        {
            board.Paint("Trees", new(30, -24), frames: 30);
            board.Put("ApartmentHouse", -20, 10, yaw: 180, layer: PlacementSource.ChallengeSpace);
            board.Put("Cottage", 25, 16, yaw: 180, layer: PlacementSource.ChallengeSpace);
            board.Put("GardenCottage", -8, -14, layer: PlacementSource.ChallengeSpace);
            // Leaves only this lambda, so the case without roads keeps the trees and houses and
            // still goes on to build the town.
            if (!hasRoads) return;

            board.SelectRoad("Street");
            board.BuildRoad(new(-40, -6), new(40, 4));
            board.SelectRoad("Street");
            board.BuildRoad(new(5, 0), new(9, 34));
        });
        board.SelectTool(BuildToolType.Structures);
        board.Host.Run(3);
        // Created after the starting pieces are in place and before the town is built; its faults
        // are read at the end.
        var invariants = new TownInvariants(board);

        var town = new Town(board, new DesignOrder("Hilltop01.jpg", Quality: 0.4f, rank, Land: 0));
        town.Build();

        Assert.Empty(town.Faults());
        // With starting roads the count must be at least 4. Without them it must be at least 1, so
        // the builder has to come up with a road itself.
        Assert.True(town.Builder.Roads.Count > (hasRoads ? 3 : 0), town.Summary);

        // The builder takes structures that it does not own.
        Assert.All(invariants.Faults(), static fault => Assert.Contains(" at hand and ", fault));
    }

    [Fact]
    public void A_town_has_the_buildings_that_the_challenge_asks_for_also_those_of_no_style()
    {
        using var board = new TestBoard("Hilltop");
        // Replaces the requirements on the loaded challenge object itself, and Single throws
        // unless exactly one challenge has that name.
        Balancing.GetAll<ChallengeResource>().Single(static challenge => challenge.Name == "Hilltop").ChallengeRequirements = new()
        {
            MinTotalStructuresAmount = 3,
            ChallengeStructureRequirement = [.. ((string[])["Church", "Lighthouse"]).Select(static kind =>
                new ChallengeStructureRequirement { Amount = 1, StructureResource = BoardBrushing.Kind(kind) })],
        };
        // Has to follow the change above, so that the area is loaded with the new requirements
        // before the town is planned.
        board.ReloadArea();

        var town = new Town(board, new DesignOrder("Hilltop01.jpg", Quality: 0.2f, Rank: 0, Land: 0));
        town.Build();

        Assert.Empty(town.Faults());
        Assert.Contains(town.Builder.Placed, static placed => placed.Kind == "Lighthouse");
    }
}
