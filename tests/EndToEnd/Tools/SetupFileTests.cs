using Korvex.Engine;
using Korvex.Landscape;
using Korvex.ScenarioMaker;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.EndToEnd.Tools;

/// <summary>What ScenarioMaker does to a challenge that was saved in the editor.</summary>
public sealed class SetupFileTests
{
    /// <summary>The sandbox has a street in its land and its map, the hilltop has neither.</summary>
    [Theory]
    [InlineData("Hilltop", true)]
    [InlineData("Sandbox", false)]
    public void A_lands_stored_street_is_laid_on_a_saved_map_only_while_that_is_empty(string saved, bool isLaid)
    {
        using var test = OpenSandbox();
        var file = Path.GetTempFileName();
        File.WriteAllLines(file, ["_mapContentJson: |-", "  {", "  }", "_staticAssetsScene: null"]);

        Assert.Equal(isLaid, SetupFile.Write(file, test.Load<ChallengeSetupSettings>($"Challenge_{saved}_Master")!, Find.First<LandModel>()!, requirements: 0));

        var lines = File.ReadAllLines(file);
        File.Delete(file);
        Assert.Equal(isLaid, Assert.Single(lines, static line => line.StartsWith("_mapContentJson", StringComparison.Ordinal)).Contains("Segments"));
        Assert.Equal(isLaid, !lines.Contains("  }"));
        Assert.Contains("_staticAssetsScene: null", lines);
    }

    [Fact]
    public void Only_cameras_that_nobody_has_posed_are_fitted_to_the_land()
    {
        using var test = OpenSandbox();
        var file = Path.GetTempFileName();
        const string posed = "  _buildCameraPosition: [12.345678, -18]";
        const string initial = "  _dioramaCameraPosition: [126, 208, -304]";
        File.WriteAllLines(file, ["_challengeCameraSetup:", posed, initial, "_mapContentJson: ''"]);

        SetupFile.Write(file, test.Load<ChallengeSetupSettings>("Challenge_Sandbox_Master")!, Find.First<LandModel>()!, requirements: 0);

        var lines = File.ReadAllLines(file);
        File.Delete(file);
        Assert.Single(lines, static line => line == posed);
        Assert.Single(lines, static line => line.Contains("_buildCamera"));
        Assert.Single(lines, static line => line.Contains("_dioramaCameraPosition") && line != initial);
    }

    private static TestHost OpenSandbox()
    {
        var test = TestHost.OfContent("Sandbox_Preview");
        test.RunUntil(static () => Find.First<LandModel>() is not null);
        test.Run(3);
        return test;
    }
}
