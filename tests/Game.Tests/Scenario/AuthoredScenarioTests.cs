/*
 * Opens the preview scene of each shipped land and measures it against the stored challenge
 * settings. Open starts a host and waits until the land is planted; only then do the ground
 * heights, the land's plan and the scenery mean anything. The outline of the buildable area
 * becomes a closed spline, which answers whether a place is inside and how far away it is. Stored
 * streets are read from JSON into road graphs and compared with the land by position.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;
using Korvex.Engine.Terrain;
using Korvex.Landscape;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Cameras.Config;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.Vantor.Tests.Scenario;

/// <summary>Invariants of the lands that the game ships with.</summary>
public sealed class AuthoredScenarioTests
{
    /// <summary>
    /// Each sample stands for 2 × 2 = 4 square metres, so the smallest area needs more than 1750
    /// samples.
    /// </summary>
    private const float Step = 2f;
    private const float SmallestArea = 7000f;

    // How far snapping reaches for the end of a road.
    private const float SnappingReach = 15f;

    public static TheoryData<string> Lands => [.. ShippedLands.All];

    [Theory]
    [MemberData(nameof(Lands))]
    public void The_buildable_area_is_dry_flat_and_empty(string scenario)
    {
        using var test = Open(scenario);
        Assert.NotNull(test.Load<MapTerrain>($"Map_{scenario}"));
        var buildable = Assert.Single(test.Load<ChallengeSetupSettings>($"Challenge_{scenario}_Master")!.AreaSettings.BuildableAreaBounds!);
        var outline = AsLine(buildable);

        // Kept as an array because the places are used twice and each enumeration would test the
        // whole grid again.
        var places = PlacesIn(outline).ToArray();
        Assert.All(places, place => Assert.Equal(0f, Ground.HeightAt(place), 0.001f));
        Assert.True(places.Length * Step * Step > SmallestArea, $"There are only {places.Length * Step * Step} square metres.");
        // The first lawn and the buildable area must have the same corners in the same order.
        Assert.Equal(Find.First<LandModel>()!.Plan.Lawns[0].Points, buildable.Vertices);
        foreach (var scenery in Find.First<PlantedLand>()!.Owner.GetComponentsInChildren<MeshRenderer>())
        {
            // Cars are skipped because they move. Other scenery is judged by its position, not by
            // its extent.
            if (scenery.Owner.GetComponentInParent<Driving>() is null)
                Assert.False(outline.Contains(scenery.Transform.Position), $"{scenery.Owner.Name} stands at {scenery.Transform.Position}.");
        }

        Assert.Empty(test.Log.Errors);
    }

    /// <summary>Also fails when a land was changed and tools/ScenarioMaker was not run.</summary>
    [Theory]
    [MemberData(nameof(Lands))]
    public void The_stored_street_follows_the_land_and_has_room_on_both_sides(string scenario)
    {
        using var test = Open(scenario);
        var setup = test.Load<ChallengeSetupSettings>($"Challenge_{scenario}_Master")!;
        var land = Find.First<LandModel>()!;
        var whole = GraphOf(setup.MapContentJson);
        // A land without streets stores no challenge content, so the test returns before that
        // content would be parsed.
        if (land.Plan.Streets.Count == 0)
        {
            Assert.Empty(whole.Segments);
            Assert.Empty(setup.ChallengeContentJson);
            return;
        }

        var graph = GraphOf(setup.ChallengeContentJson);
        var street = Assert.Single(graph.Segments.Values);
        // The street's own list gives the order of the points. The dictionary promises none.
        var points = Array.ConvertAll(street.PointIds, id => graph.Points[id].Position);
        Assert.Equal(PlacementSource.ChallengeSpace, street.Id.PlacementSource);
        Assert.All(points.Zip(land.SampleStreet(0, 8f)), pair => Assert.InRange(Vector3.Distance(pair.First, pair.Second), 0f, 0.02f));
        // The whole map must hold the same street, which is recognized by its point positions and
        // not by its id.
        Assert.Contains(whole.Segments.Values, segment => segment.PointIds.Select(id => whole.Points[id].Position).SequenceEqual(points));

        var outline = AsLine(setup.AreaSettings.BuildableAreaBounds![0]);
        // There must be exactly two nodes, the street's start and then its end.
        Assert.Equal([points[0], points[^1]], graph.Nodes.Values.Select(node => node.WorldPosition));
        foreach (var node in graph.Nodes.Values)
        {
            // Each end must also join another road of the whole map, otherwise the street would
            // lead nowhere.
            Assert.Contains(node.Segments, end => end.SegmentId != street.Id && whole.Segments.ContainsKey(end.SegmentId));
            Assert.True(DistanceTo(outline, node.WorldPosition) > SnappingReach, $"The end at {node.WorldPosition} is within reach.");
        }

        // Points within the buildable area need room for 21 units along Z on both sides. Points
        // outside it are not tested.
        var across = Vector3.UnitZ * (5f + 16f);
        Assert.All(points.Where(outline.Contains), point => Assert.True(outline.Contains(point + across) && outline.Contains(point - across)));
        for (var i = 1; i < points.Length; i++)
        {
            // Twenty places are tested on each straight stretch. The end is left to the next
            // stretch, which begins there. Ground higher than 0.1 counts as ramp.
            for (var share = 0f; share < 1f; share += 0.05f)
            {
                var place = Vector3.Lerp(points[i - 1], points[i], share);
                Assert.False(Ground.HeightAt(place) > 0.1f && DistanceTo(outline, place) < SnappingReach, $"The ramp at {place} is too near.");
            }
        }
    }

    [Theory]
    [MemberData(nameof(Lands))]
    public void The_camera_clears_all_scenery(string scenario)
    {
        using var test = Open(scenario);
        var config = test.Load<GlobalCameraConfig>("Camera_Game")!;
        // The camera is lowest when the smallest zoom and the smallest tilt coincide. With a
        // distance of 100, a zoom of 0.45 and a tilt of 30 degrees, it would be 22.5 above the
        // target. Scenery must stay 2 below that.
        var lowest = config.TargetHeight + config.CameraDistance * config.ZoomMin * MathF.Sin(float.DegreesToRadians(config.TiltMin));

        foreach (var scenery in Find.First<PlantedLand>()!.Owner.GetComponentsInChildren<MeshRenderer>())
            Assert.True(scenery.Bounds.Max.Y < lowest - 2, $"{scenery.Owner.Name} at {scenery.Transform.Position} is {scenery.Bounds.Max.Y} high.");
    }

    [Theory]
    [MemberData(nameof(Lands))]
    public void The_diorama_shows_the_whole_board_clear_of_the_buttons_in_every_window(string scenario)
    {
        using var test = Open(scenario);
        var camera = Camera.Main!;
        // The mesh positions are used as world positions, so the land must stand unmoved and
        // unscaled at the origin.
        var corners = Find.First<LandModel>()!.GetComponent<MeshRenderer>()!.Mesh!.Positions;
        foreach (var window in new Vector2[] { new(1920, 1080), new(3440, 1080), new(1728, 1080), new(1440, 1080), new(1080, 1080), new(608, 1080) })
        {
            // No frame runs after this, so the camera has to take the new size from the device at
            // once.
            test.Host.Services.Device.ScreenSize = window;
            var screen = new Rect(0, 0, window.X, window.Y);
            // Both buttons are centred, so only X depends on the window. At a width of 608 the
            // title spans 48 to 560.
            var (build, title) = (new Rect(window.X / 2 - 150, 48, 300, 92), new Rect(window.X / 2 - 256, 950, 512, 94));
            for (var i = 0; i < corners.Length; i += 7)
            {
                var seen = camera.WorldToScreen(corners[i]);
                var pixel = new Vector2(seen.X, seen.Y);
                if (!screen.Contains(pixel) || build.Contains(pixel) || title.Contains(pixel)) Assert.Fail($"{corners[i]} is at {pixel} of {window}.");
            }
        }
    }

    [Fact]
    public void Cars_cross_the_bridge_and_stay_on_the_land()
    {
        using var test = TestHost.OfContent("Sandbox_Preview");
        test.RunUntil(static () => Find.First<Driving>() is not null);
        test.Run(3);
        var cars = Find.All<Driving>();
        var crossings = 0;
        // 700 steps of 0.1 seconds let the traffic run for 70 seconds.
        for (var tenth = 0; tenth < 700; tenth++)
        {
            test.Run(1, seconds: 0.1f);
            foreach (var car in cars)
            {
                var place = car.Transform.Position;
                Assert.InRange(place.X, -96.5f, 96.5f);
                Assert.Equal(Ground.HeightAt(place), place.Y, 0.25f);
                // This counts sightings and not trips: a car that stays up for two seconds adds
                // 20.
                if (place.Y > 1.2f) crossings++;
            }
        }

        Assert.True(crossings >= cars.Count, $"Only {crossings} crossings were seen.");
    }

    private static TestHost Open(string scenario)
    {
        var test = TestHost.OfContent($"{scenario}_Preview");
        // The order matters: the land has to appear first, then loading has to end, and three more
        // frames run before anything is measured. The caller owns the returned host and must
        // dispose it.
        test.RunUntil(static () => Find.First<PlantedLand>() is not null);
        test.RunUntil(() => !test.Host.Scenes.IsLoading);
        test.Run(3);
        return test;
    }

    private static GraphData GraphOf(string json) =>
        SerializationUtils.DeserializeFromString<ChallengeMapDataModel>(json)!.RoadsPersistentModel.Graphs[RoadGraphViewType.Default];

    /// <summary>
    /// The sign is turned so that places outside the outline are positive. Places inside are
    /// negative and therefore always count as within SnappingReach.
    /// </summary>
    private static float DistanceTo(Spline outline, Vector3 place) => -outline.SignedDistance(place, out _);

    private static IEnumerable<Vector3> PlacesIn(Spline outline)
    {
        // The grid runs from -120 to 118 on both axes, so an area reaching further would be
        // measured too small.
        for (var x = -120f; x < 120f; x += Step)
            for (var z = -120f; z < 120f; z += Step)
                if (outline.Contains(new Vector3(x, 0f, z))) yield return new Vector3(x, 0f, z);
    }

    private static Spline AsLine(Polygon polygon)
    {
        // Closed joins the last corner to the first, and Straight keeps the edges from being
        // rounded into curves.
        var line = new Spline { Closed = true, Straight = true };
        foreach (var corner in polygon.Vertices) line.Add(corner);
        return line;
    }
}
