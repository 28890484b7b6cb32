/*
 * Builds a ruined round tower and a broken wall beside it. Everything within the Place scope is
 * centred on the tower's axis, at x = -1.6, while the wall pieces after it use building
 * coordinates. Radius and Height drive the shaft, parapet, floor, battlements and flag together.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>What is left of the old castle: a round tower with battlements and a piece of wall.</summary>
public static class CastleTower
{
    private const int Sides = 14, Merlons = 7;
    private const float Radius = 2.9f, Height = 9.6f;

    public static void Build(Workbench bench)
    {
        var stone = bench.Paint.Wall;
        using (bench.Place(-1.6f, 0, 0))
        {
            bench.TurnedInTwoTones(Sides, stone * 0.92f, stone, [new(Radius + 0.7f, -1.2f), new(Radius + 0.15f, 1), new(Radius, Height)]);
            // The profile climbs the outside, crosses the rim at 10.3 and drops inside to 9.8,
            // where the disc below forms the floor.
            bench.Turned(Sides, stone * 1.05f, new(Radius, Height - 0.6f), new(Radius + 0.45f, Height), new(Radius + 0.45f, Height + 0.7f),
                new(Radius - 0.1f, Height + 0.7f), new(Radius - 0.1f, Height + 0.2f));
            bench.Disc(new(0, Height + 0.2f, 0), Radius, Sides, Palette.Planks);
            // The blocks start at 10.25, sunk 0.05 into the rim so that no slit shows.
            for (var i = 0; i < Merlons; i++)
                using (bench.Place(0, Height + 0.65f, 0, i * 360f / Merlons))
                    bench.Box(new(0, 0, -Radius - 0.16f), new(1.25f, 0.95f, 0.55f), stone * 1.05f, 0.06f);
            // Steps of 137.5 degrees scatter the stones: the first ones face 0, 137.5, 275 and
            // 52.5, and none of the 16 directions repeats.
            for (var i = 0; i < 16; i++)
                using (bench.OnWall(i * 137.5f, Radius + 0.05f))
                    bench.Box(new(0, 1 + i * 0.5f, 0), new(0.85f, 0.42f, 0.2f), bench.Random.Vary(stone * 0.94f, 0.05f));
            using (bench.OnWall(0, Radius + 0.1f))
            {
                bench.Door(0, 1.5f, 2.4f, canopy: false);
                bench.ArchedWindow(0, 5.6f, 0.8f, 1.6f);
            }
            foreach (var yaw in new[] { -80, 110, 180 })
                using (bench.OnWall(yaw, Radius + 0.04f))
                    bench.ArchedWindow(0, 4.6f, 0.7f, 1.5f);
            bench.Flag(0, Height + 0.2f, 0, 4.4f, bench.Paint.Accent);
        }
        // The pieces step down from 4 to 1.3. Each starts at -1 and is 1 higher to make up for it.
        // The first begins at x = 1.2, just inside the tower, whose side is at 1.3.
        foreach (var (x, width, height) in new[] { (2.5f, 2.6f, 4f), (4.3f, 1.4f, 2.6f), (5.3f, 1, 1.3f) })
            bench.Box(new(x, -1, 0.3f), new(width, height + 1, 1.3f), bench.Random.Vary(stone, 0.04f), 0.14f);
    }
}
