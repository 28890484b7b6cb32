/*
 * Builds a town on each land and steps the boats of some lands through their motion. Every test
 * creates a TestBoard for its land and disposes it at the end. The town test lets TownBuilder play
 * and then reads the result from the data readers, while the boat tests call UpdateMotion
 * themselves with a chosen time step instead of running frames.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Gameplay.MotionSystem;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Inventory.Data;

namespace Korvex.Vantor.EndToEnd.Scenario;

/// <summary>A new player builds a town on each land, with nothing but the coins and houses that every account starts with.</summary>
public sealed class LandTests
{
    [Theory]
    [InlineData("Meadow", true)]
    [InlineData("Hilltop", false)]
    [InlineData("Harbour", true)]
    [InlineData("Orchard", true)]
    [InlineData("Valley", true)]
    [InlineData(null, true)] // the sandbox
    public void The_required_town_fits_with_room_to_spare(string? land, bool hasFixedStreet)
    {
        using var board = new TestBoard(land);
        // Created before the first house is placed, so that the faults asked for at the end can
        // cover the whole build.
        var invariants = new TownInvariants(board);

        new TownBuilder(board).Build();

        var structures = TestBoard.Reader<IStructuresDataReader>();
        var progress = TestBoard.Reader<ChallengeProgressDataReader>();
        var houses = structures.GetAllStructuresData().Count;
        var coins = TestBoard.Reader<IInventoryDataReader>().GetLocalItemCount(Goods.Coins);
        TestContext.Current.TestOutputHelper?.WriteLine($"{land ?? "Sandbox"}: {houses} houses, {BoardBrushing.Props.Count} plants, {coins} coins left");
        Assert.True(progress.AllRequirementsMet());
        // The town must hold half as many houses again as the challenge asks for: 12 required
        // means at least 18, and 15 means 22, since the division rounds down. Without a required
        // amount 20 is used, which gives 30.
        Assert.InRange(houses, (progress.GetTotalStructuresAmountProgress()?.TotalAmount ?? 20) * 3 / 2, int.MaxValue);
        Assert.Empty(structures.GetNotOwnedStructures());
        // A fixed street counts as joined when a single node has one arm from the challenge and
        // one from the player. Hilltop expects no such node.
        Assert.Equal(hasFixedStreet, board.Nodes.Any(static node =>
            node.Segments.Exists(static arm => arm.SegmentId.PlacementSource == PlacementSource.ChallengeSpace) &&
            node.Segments.Exists(static arm => arm.SegmentId.PlacementSource == PlacementSource.UserSpace)));
        Assert.Empty(invariants.Faults());
    }

    [Theory]
    [InlineData("Hilltop")]
    [InlineData("Harbour")]
    [InlineData("Valley")]
    public void Boats_sail_bow_first_and_never_spin_on_the_spot(string land)
    {
        const float MaxDegreesPerSecond = 30;
        using var board = new TestBoard(land);
        var boats = Find.All<PathMotionController>();

        Assert.NotEmpty(boats);
        foreach (var boat in boats)
        {
            Assert.True(boat.IsPlaying);
            // Both ends are included, so a path of 10 seconds gets 11 steps and the boat is also
            // checked past its end.
            for (var second = 0; second <= boat.TotalDuration; second++)
            {
                var position = boat.Transform.Position;
                var bow = boat.Transform.Forward;
                boat.UpdateMotion(1);
                // Each step lasts one second, so the angle between the two headings is already in
                // degrees per second.
                Assert.InRange(Vectors.SignedAngle(bow, boat.Transform.Forward, Vectors.Up), -MaxDegreesPerSecond, MaxDegreesPerSecond);
                Assert.True(Vector3.Dot(bow, Vectors.Normalize(boat.Transform.Position - position)) > 0.9f);
            }
        }
    }

    [Fact]
    public void Moored_boats_sway_without_ever_capsizing()
    {
        using var board = new TestBoard("Harbour");
        var boats = Find.All<RotationController>().Where(static motion => motion.Owner.Name == "Moored").ToList();

        Assert.NotEmpty(boats);
        foreach (var boat in boats)
        {
            var tilt = 0f;
            for (var frame = 0; frame < 30 * 600; frame++)
            {
                boat.UpdateMotion(1 / 30f);
                tilt = MathF.Max(tilt, Vectors.Angle(Vectors.Up, boat.Transform.Up));
            }

            // The largest tilt of ten minutes, in 18,000 steps, is checked. The lower bound
            // catches a boat that doesn't sway at all.
            Assert.InRange(tilt, 2, 5);
        }
    }
}
