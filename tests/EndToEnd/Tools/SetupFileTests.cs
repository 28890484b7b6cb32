using Korvex.Engine;
using Korvex.Landscape;
using Korvex.ScenarioMaker;

namespace Korvex.Vantor.EndToEnd.Tools;

/// <summary>What ScenarioMaker does to a challenge that was saved in the editor.</summary>
public sealed class SetupFileTests
{
    [Fact]
    public void Only_cameras_that_nobody_has_posed_are_fitted_to_the_land()
    {
        using var test = TestHost.OfContent("Sandbox_Preview");
        test.RunUntil(static () => Find.First<LandModel>() is not null);
        test.Run(3);
        var file = Path.GetTempFileName();
        const string posed = "  _buildCameraPosition: [12.345678, -18]";
        const string initial = "  _dioramaCameraPosition: [126, 208, -304]";
        File.WriteAllLines(file, ["_challengeCameraSetup:", posed, initial, "_mapContentJson: ''"]);

        SetupFile.Write(file, Find.First<LandModel>()!, requirements: 0);

        var lines = File.ReadAllLines(file);
        File.Delete(file);
        Assert.Single(lines, static line => line == posed);
        Assert.Single(lines, static line => line.Contains("_buildCamera"));
        Assert.Single(lines, static line => line.Contains("_dioramaCameraPosition") && line != initial);
    }
}
