using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;
using Korvex.Engine.Terrain;
using Korvex.Landscape;
using Korvex.Vantor.Core.Cameras.Config;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Tests.Scenario;

/// <summary>What the player of any scenario may rely on, however its land is drawn.</summary>
public sealed class AuthoredScenarioTests
{
    private const float Step = 3f;
    private const float SteepestSlope = 0.3f;
    private const float SmallestArea = 2500f;

    /// <summary>Each challenge that the balancing names, and the sandbox.</summary>
    public static TheoryData<string, string, string> Scenarios
    {
        get
        {
            var data = new TheoryData<string, string, string> { { "Sandbox", "Map_Sandbox", "Challenge_Sandbox_Master" } };
            var challenges = Path.Combine(DataFolders.FindContent(), "balancing", "standard", "ChallengeResource");
            foreach (var file in Directory.EnumerateFiles(challenges, "*.yaml").Order())
            {
                var assets = File.ReadLines(file).Where(static line => line.Contains("AssetId:")).Select(static line => line.Split(':')[1].Trim());
                data.Add(Path.GetFileNameWithoutExtension(file), assets.Single(static a => a.StartsWith("Map_")), assets.First(static a => a.StartsWith("Challenge_")));
            }

            return data;
        }
    }

    public static TheoryData<string> Names => [.. Scenarios.Select(static row => row.Data.Item1)];

    [Theory]
    [MemberData(nameof(Scenarios))]
    public void There_is_dry_and_level_land_to_build_on_and_nothing_stands_there(string scenario, string map, string challenge)
    {
        using var test = TestHost.OfContent($"{scenario}_Preview");
        test.RunUntil(static () => Find.First<PlantedLand>() is not null);
        test.RunUntil(() => !test.Host.Scenes.IsLoading);
        test.Run(3);
        var assets = (Land: test.Host.Assets.Load<MapTerrain>(map), Setup: test.Host.Assets.Load<ChallengeSetupSettings>(challenge));
        test.RunUntil(() => assets.Land.IsDone && assets.Setup.IsDone);
        Assert.NotNull(assets.Land.Result);

        var outlines = assets.Setup.Result!.AreaSettings.BuildableAreaBounds!.ConvertAll(AsLine);
        var water = Find.First<LandModel>()!.Plan.Waters.ConvertAll(static line => line.Points[0].Y);
        var area = 0f;
        for (var x = -120f; x < 120f; x += Step)
            for (var z = -120f; z < 120f; z += Step)
            {
                var place = new Vector3(x, 0, z);
                if (!outlines.Exists(outline => outline.Contains(place))) continue;
                area += Step * Step;
                var slope = new Vector2(Rise(place, Vector3.UnitX), Rise(place, Vector3.UnitZ)).Length();
                Assert.True(slope < SteepestSlope, $"The ground at {place} rises by {slope:0.00}.");
                Assert.True(Ground.HeightAt(place) > water.Min() - 0.8f, $"There is water at {place}.");
            }

        Assert.True(area > SmallestArea, $"There are only {area} square metres.");
        foreach (var thing in Find.First<PlantedLand>()!.Owner.GetComponentsInChildren<MeshRenderer>())
            Assert.False(outlines.Exists(outline => outline.Contains(thing.Transform.Position)), $"{thing.Owner.Name} stands at {thing.Transform.Position}.");
        Assert.Empty(test.Log.Errors);
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void The_camera_passes_over_everything(string scenario)
    {
        using var test = TestHost.OfContent($"{scenario}_Preview");
        test.RunUntil(static () => Find.First<PlantedLand>() is not null);
        test.Run(3);
        var config = test.Load<GlobalCameraConfig>("Camera_Game")!;
        var lowest = config.TargetHeight + config.CameraDistance * config.ZoomMin * MathF.Sin(float.DegreesToRadians(config.TiltMin));

        foreach (var thing in Find.First<PlantedLand>()!.Owner.GetComponentsInChildren<MeshRenderer>())
            Assert.True(thing.Bounds.Max.Y < lowest - 2, $"{thing.Owner.Name} at {thing.Transform.Position} is {thing.Bounds.Max.Y} high.");
    }

    [Fact]
    public void Cars_cross_the_bridge_and_stay_on_the_land()
    {
        using var test = TestHost.OfContent("Sandbox_Preview");
        test.RunUntil(static () => Find.First<Driving>() is not null);
        test.Run(3);
        var cars = Find.All<Driving>();
        var crossings = 0;
        for (var tenth = 0; tenth < 700; tenth++)
        {
            test.Run(1, seconds: 0.1f);
            foreach (var car in cars)
            {
                var place = car.Transform.Position;
                Assert.InRange(place.X, -100.5f, 100.5f);
                Assert.Equal(Ground.HeightAt(place), place.Y, 0.25f);
                if (place.Y > 1.5f) crossings++;
            }
        }

        Assert.True(crossings >= cars.Count, $"Only {crossings} crossings were seen.");
    }

    private static float Rise(Vector3 place, Vector3 ahead) => Ground.HeightAt(place + ahead) - Ground.HeightAt(place);

    private static Spline AsLine(Polygon polygon)
    {
        var line = new Spline { Closed = true, Straight = true };
        foreach (var corner in polygon.Vertices) line.Add(corner);
        return line;
    }
}
