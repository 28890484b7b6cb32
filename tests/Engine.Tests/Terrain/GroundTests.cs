/*
 * Checks that the two ways of asking for the terrain, `Ground.HeightAt` and `PhysicsQueries`,
 * describe the same surface, also after refinement and across the seam between tiles. `Tile`
 * creates an 800 by 800 collider with wavy heights, and `Refine` reshapes tiles along curves.
 * Neither takes the host, but colliders live in the scene it runs, so xUnit's new instance for
 * each test case and its `Dispose` keep the cases apart. Expected values come from the other
 * query, from the wave formula's range or from a slow march along the ray.
 */
using System.Numerics;
using Korvex.Engine.Physics;
using Korvex.Engine.Terrain;
using static Korvex.Engine.Tests.Splines.Lines;

namespace Korvex.Engine.Tests.Terrain;

public sealed class GroundTests : IDisposable
{
    private const float Side = 800f;

    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Height_lookups_and_raycasts_agree(bool isRefined)
    {
        var west = Tile(new Vector3(-Side, 0f, 0f));
        var east = Tile(Vector3.Zero);
        // The area spans X from -150 to 150 and so covers the seam at X = 0, with the river
        // crossing it.
        if (isRefined) Refine(new Rect(-150f, 300f, 300f, 200f), [River()], west, east);
        var random = new Random(4);

        for (var i = 0; i < 2000; i++)
        {
            // Even rounds stay close to the refined area, with X within 160 and Z from 320 to 480.
            // Odd rounds spread over nearly both tiles.
            var spread = i % 2 == 0 ? 160f : 780f;
            var place = new Vector3((random.NextSingle() - 0.5f) * 2f * spread, 0f, 400f + (random.NextSingle() - 0.5f) * spread);
            place.Y = Ground.HeightAt(place);

            Assert.True(PhysicsQueries.Raycast(place with { Y = 1000f }, -Vectors.Up, out var down));
            Assert.Equal(place.Y, down.Position.Y, 0.002f);

            // Points up from the ground at 20 to 79 degrees in some compass direction. It has unit
            // length, so the fraction of the hit is a distance.
            var towardsEye = Vector3.Transform(-Vectors.Forward, Rotations.Euler(20f + random.Next(60), random.Next(360), 0f));
            var eye = place + towardsEye * 400f;
            Assert.True(PhysicsQueries.Raycast(eye, -towardsEye, out var seen));
            // A hill may stop the ray before it gets to `place`, so the height is compared where
            // the ray landed. Going further than 400 would mean passing through the ground.
            Assert.Equal(Ground.HeightAt(seen.Position), seen.Position.Y, 0.01f);
            Assert.True(seen.Fraction <= 400.01f, $"the ray went through the ground at {place}");
            Assert.True(seen.Normal.Y > 0f);
        }
    }

    [Fact]
    public void No_ray_slips_through_level_ground_or_between_two_tiles()
    {
        foreach (var corner in new[] { Vector3.Zero, new Vector3(-Side, 0f, 0f) })
            new SceneObject("Tile") { Transform = { Position = corner } }.AddComponent<TerrainCollider>().Data = new TerrainData(new Vector3(Side, 100f, Side));

        // Rays at a shallow angle to the seam, on it and around it.
        var eye = new Vector3(0.75607556f, 85.81738f, 97.45103f);
        for (var i = -2000; i < 2000; i++)
        {
            // Every third target lies within 2 units of the seam and the others within 0.02, while
            // Z runs about 63 to either side of 195.
            var place = new Vector3(i * 0.00001f * (i % 3 == 0 ? 100 : 1), 0f, 195f + i * 0.0317f);
            Assert.True(PhysicsQueries.Raycast(eye, place - eye, out _), $"the ray went through the ground at {place}");
        }
    }

    [Fact]
    public void Slanted_rays_find_the_first_of_several_hills()
    {
        Tile(Vector3.Zero);
        var random = new Random(8);

        for (var i = 0; i < 300; i++)
        {
            // The land reaches at most 30 + 12 + 9 = 51, so a start at 60 is above it.
            var from = new Vector3(random.Next(800), 60f, random.Next(800));
            var direction = Vector3.Normalize(new Vector3(random.NextSingle() - 0.5f, -0.05f, random.NextSingle() - 0.5f));
            var expected = FirstBelow(from, direction);

            var hits = PhysicsQueries.Raycast(from, direction, out var hit);

            Assert.Equal(expected < float.PositiveInfinity, hits);
            // The march advances by 0.25 and can report the hit a step late; 0.6 allows for that.
            if (hits) Assert.Equal(expected, hit.Fraction, 0.6f);
        }

        static float FirstBelow(Vector3 from, Vector3 direction)
        {
            // 1200 is longer than the tile's diagonal of about 1131, so the march ends at the
            // ground or the edge first. Infinity stands for a miss.
            for (var t = 0f; t < 1200f; t += 0.25f)
            {
                var place = from + direction * t;
                if (place.X is < 0f or > Side || place.Z is < 0f or > Side) return float.PositiveInfinity;
                if (place.Y <= Ground.HeightAt(place)) return t;
            }

            return float.PositiveInfinity;
        }
    }

    [Fact]
    public void An_inactive_tile_has_no_ground()
    {
        var tile = Tile(Vector3.Zero);
        var place = new Vector3(100f, 0f, 100f);
        // The land is at least 9 high here, so the 0 expected after deactivation cannot be a
        // coincidence.
        Assert.True(Ground.HeightAt(place) > 0f);

        tile.Owner.SetActive(false);

        Assert.Equal(0f, Ground.HeightAt(place));
        Assert.False(PhysicsQueries.Raycast(place with { Y = 1000f }, -Vectors.Up, out _));
    }

    [Fact]
    public void New_data_takes_effect_at_once()
    {
        var tile = Tile(Vector3.Zero);

        tile.Data = new TerrainData(new Vector3(Side, 100f, Side));
        Assert.Equal(0f, Ground.HeightAt(new Vector3(100f, 0f, 100f)));

        // Sample 32, 32 lies at (100, 100), as samples are 3.125 apart. Writing heights directly
        // has to be followed by `MarkChanged` for the raycast to see it.
        tile.Data.Heights[32, 32] = 70f;
        tile.Data.MarkChanged();
        Assert.True(PhysicsQueries.Raycast(new Vector3(100f, 1000f, 100f), -Vectors.Up, out var hit));
        Assert.Equal(70f, hit.Position.Y, 3);
    }

    [Fact]
    public void A_street_gets_a_level_bed_and_the_surrounding_land_is_unchanged()
    {
        var tile = Tile(Vector3.Zero);
        // Has to be read before `Refine` changes the tile.
        var before = Ground.HeightAt(new Vector3(330f, 0f, 320f));
        var line = Line(new(300f, 30f, 250f), new(300f, 30f, 390f));
        // The empty curve adds no height to the line's 30. The second curve is the influence: full
        // within 5 units of the line and none from 10 on, so 296 and 304 are level and 330 is
        // untouched.
        var street = new GroundCurve(
            line, new Curve(), new Curve(new(-10f, 0f), new(-5f, 1f), new(5f, 1f), new(10f, 0f)));

        Refine(new Rect(250f, 250f, 140f, 140f), [street], tile);

        Assert.Equal(30f, Ground.HeightAt(new Vector3(296f, 0f, 320f)), 3);
        Assert.Equal(30f, Ground.HeightAt(new Vector3(304f, 0f, 320f)), 3);
        Assert.Equal(before, Ground.HeightAt(new Vector3(330f, 0f, 320f)), 0.1f);
    }

    [Fact]
    public void A_sphere_touches_the_slope_beside_it()
    {
        var tile = Tile(Vector3.Zero);
        var place = new Vector3(100f, 0f, 100f);
        place.Y = Ground.HeightAt(place);
        var found = new Collider[4];

        // The centre is 0.9 above the ground and the radius is 1, so they touch. At 3 above, even
        // the steepest slope of about 0.58 leaves a distance near 2.6.
        Assert.Equal(1, PhysicsQueries.OverlapSphere(place + Vectors.Up * 0.9f, 1f, found));
        Assert.Same(tile, found[0]);
        Assert.Equal(0, PhysicsQueries.OverlapSphere(place + Vectors.Up * 3f, 1f, found));
    }

    private static GroundCurve River()
    {
        var line = Line(new(-120f, 5f, 320f), new(10f, 5f, 400f), new(120f, 5f, 480f));
        // The bed sinks to 2 below the line in the middle and meets it at 6 units. Its influence
        // fades out between 6 and 14.
        return new GroundCurve(
            line, new Curve(new(-6f, 0f), new(0f, -2f), new(6f, 0f)),
            new Curve(new(-14f, 0f), new(-6f, 1f), new(6f, 1f), new(14f, 0f)));
    }

    private static void Refine(Rect area, GroundCurve[] curves, params TerrainCollider[] tiles)
    {
        // Tiles are added to one refiner before it runs, so a curve across a seam is worked out
        // with both of them present.
        var refiner = new GroundRefiner(4);
        foreach (var tile in tiles)
            refiner.Add(tile.Transform.Position, tile.Data!);
        refiner.Refine(area, curves);
    }

    private static TerrainCollider Tile(Vector3 corner)
    {
        var data = new TerrainData(new Vector3(Side, 100f, Side));
        for (var row = 0; row < TerrainData.Resolution; row++)
        {
            for (var column = 0; column < TerrainData.Resolution; column++)
            {
                // Heights depend on the world position, so neighbouring tiles get the same values
                // along their shared edge.
                var place = data.Heights.PointAt(column, row) + corner;
                data.Heights[column, row] = 30f + 12f * MathF.Sin(place.X * 0.03f) + 9f * MathF.Cos(place.Z * 0.05f);
            }
        }

        var tile = new SceneObject("tile") { Layer = Layers.Terrain };
        tile.Transform.Position = corner;
        var collider = tile.AddComponent<TerrainCollider>();
        collider.Data = data;
        return collider;
    }
}
