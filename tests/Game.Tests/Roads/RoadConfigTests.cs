/*
 * Checks that a road's settings load from authored text and add up to the right width. Each test
 * passes a few lines to Load, which reads them through a real content catalogue in a temporary
 * folder.
 */
using Korvex.Engine.Content;
using Korvex.Vantor.Core.Roads.Config;

namespace Korvex.Vantor.Tests.Roads;

public sealed class RoadConfigTests
{
    /// <summary>
    /// The default road is 22 wide. Removing the sidewalks takes off 6, 3 on each side, and a side
    /// stripe adds the same amount.
    /// </summary>
    [Theory]
    [InlineData("", 22)]
    [InlineData("_hasSideWalk: false", 16)]
    [InlineData("_sideStripe: DarkGrass", 28)]
    public void Visual_width_includes_only_the_rendered_parts(string authored, float expected) =>
        Assert.Equal(expected, Load(authored).VisualWidth);

    [Fact]
    public void Stripes_also_load_under_their_legacy_names()
    {
        var road = Load("""
            _middleStripe: Stripe
            _middleStripeWidth: 2
            _middleStripeType: Dashed
            _roadStripes: [{ Type: Dashed, Distance: 3 }, { Distance: 5 }]
            """);

        Assert.Equal((CenterStripeType.Stripe, 2, StripeType.Dashed), (road.CenterStripe, road.CenterStripeWidth, road.CenterStripeStripeType));
        // The second stripe names no type and must come out as Solid.
        Assert.Equal([new(StripeType.Dashed, 3), new(StripeType.Solid, 5)], road.RoadStripes);
    }

    private static RoadConfig Load(string authored)
    {
        using var content = new TemporaryFolder();
        File.WriteAllText(content.File("project.yaml"), "scenes: []");
        File.WriteAllText(content.File("Road.asset"), "type: RoadConfig\n" + authored);
        var problems = new ContentProblems();
        using var test = new TestHost(change: services => services with { Catalogue = ContentCatalogue.Read(content.Path, problems) });

        var road = test.Load<RoadConfig>("Road")!;

        // Checked after loading, so that a setting which was reported as a problem fails the test
        // even if the values happen to match.
        Assert.Empty(problems.All);
        return road;
    }
}
