/*
 * Builds props for gardens and squares on a Workbench, each from a few primitives around a local
 * origin; Plot.Put supplies position, turn, scale and accent colour. A Box is given by the centre
 * of its underside, a Ball by its middle, and a Turned shape by (radius, height) pairs. Many props
 * begin a little below zero, so that their feet still sink into covers lower than the level at
 * which Put places them. Water is shared by the pond and the well, and Bud from Planting supplies
 * goods and blossoms.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Plots;

/// <summary>Objects for gardens, yards and squares. Each stands on its origin and faces -z.</summary>
public static class YardProps
{
    /// <summary>
    /// Looping over these builds mirrored parts: left and right, front and back, or the two faces
    /// of a cloth.
    /// </summary>
    private static readonly float[] _signs = [-1, 1];
    private static readonly Color _water = "#7CC6C9";

    public static void Barrel(Workbench bench)
    {
        // The profile ends at a radius above zero, which leaves the top open. The disc closes it
        // and so needs the same radius and number of sides.
        bench.Turned(7, Palette.Wood, new(0.34f, -0.1f), new(0.44f, 0.45f), new(0.34f, 0.95f));
        bench.Disc(new(0, 0.95f, 0), 0.34f, 7, Palette.Planks);
    }

    /// <summary>An open crate with goods in the accent colour.</summary>
    public static void Crate(Workbench bench)
    {
        // The box is solid, with its top at 0.55 m. The rims of the buds are at 0.6 - 0.25 * 0.32
        // = 0.52 m, inside the box, which hides their open undersides.
        bench.Box(new(0, -0.1f, 0), new(0.95f, 0.65f, 0.7f), Palette.Planks, bevel: 0);
        foreach (var side in _signs)
            Planting.Bud(bench, new(side * 0.22f, 0.6f, 0), 0.32f, bench.Paint.Accent);
    }

    public static void Sacks(Workbench bench)
    {
        foreach (var (x, z) in new[] { (-0.35f, 0f), (0.35f, 0.1f), (0f, -0.5f) })
            bench.Ball(new(x, 0.3f, z), new(0.42f, 0.55f, 0.38f), "#EFE0BE", 0, 0.2f);
    }

    public static void Luggage(Workbench bench)
    {
        bench.Box(Vector3.Zero, new(1.1f, 0.5f, 0.7f), Palette.Wood, bevel: 0);
        bench.Box(new(0.05f, 0.5f, 0), new(0.8f, 0.32f, 0.55f), Palette.Blue, bevel: 0);
        bench.Box(new(0.85f, 0, -0.1f), new(0.32f, 0.7f, 0.6f), Palette.Red, bevel: 0);
    }

    public static void Chalkboard(Workbench bench)
    {
        foreach (var side in _signs)
            bench.Beam(new(0, 0, side * 0.3f), new(0, 1.1f, side * 0.04f), 0.7f, 0.08f, Palette.Iron);
        bench.Box(new(0, 1.05f, 0), new(0.8f, 0.12f, 0.2f), Palette.Planks);
    }

    public static void Bins(Workbench bench)
    {
        foreach (var (x, color) in new[] { (-0.38f, Palette.Teal), (0.38f, Palette.Amber) })
        {
            bench.Box(new(x, -0.1f, 0), new(0.6f, 1, 0.6f), color, bevel: 0);
            bench.Box(new(x, 0.9f, 0), new(0.7f, 0.1f, 0.7f), color * 0.85f);
        }
    }

    public static void Hydrant(Workbench bench)
    {
        bench.Turned(6, Palette.Red, new(0.24f, 0), new(0.22f, 0.8f), new(0, 1.05f));
        bench.Box(new(0, 0.5f, 0), new(0.7f, 0.18f, 0.18f), Palette.Gold);
    }

    public static void Beehive(Workbench bench)
    {
        bench.Box(new(0, -0.1f, 0), new(0.8f, 0.45f, 0.8f), Palette.Wood, bevel: 0);
        bench.Turned(7, "#E3BF6B", new(0.42f, 0.35f), new(0.42f, 0.7f), new(0.26f, 1), new(0, 1.12f));
    }

    public static void Birdbath(Workbench bench)
    {
        // The profile climbs the outside, crosses the rim at 0.98 m and descends into the bowl. At
        // 0.89 m, the height of the water, the bowl has a radius of 0.44 m, so the disc of 0.46 m
        // runs slightly into the stone and leaves no gap.
        bench.Turned(10, Palette.Stone, new(0.34f, -0.1f), new(0.3f, 0.1f), new(0.13f, 0.22f), new(0.13f, 0.6f), new(0.3f, 0.72f), new(0.6f, 0.88f),
            new(0.6f, 0.98f), new(0.5f, 0.98f), new(0.42f, 0.86f));

        // Darker than open water, which would outshine the garden.
        bench.Disc(new(0, 0.89f, 0), 0.46f, 10, _water * 0.72f);
    }

    public static void Headstone(Workbench bench) => bench.Box(new(0, -0.2f, 0), new(0.62f, 1.05f, 0.2f), Palette.Stone * 0.9f);

    public static void Cross(Workbench bench)
    {
        bench.Box(new(0, -0.2f, 0), new(0.2f, 1.4f, 0.2f), Palette.Trim);
        // Slightly shallower than the post, 0.18 against 0.2 m, so that their front faces don't
        // share a plane and z-fight.
        bench.Box(new(0, 0.7f, 0), new(0.75f, 0.2f, 0.18f), Palette.Trim);
    }

    public static void Lifebuoy(Workbench bench)
    {
        const int Segments = 8;
        bench.Box(new(0, -0.1f, 0.14f), new(0.16f, 1.9f, 0.16f), Palette.Wood);
        // Point 8 is a full turn and so closes the ring at point 0. An even number of segments
        // keeps the colours alternating there too.
        for (var i = 0; i < Segments; i++)
            bench.Beam(OnRing(i), OnRing(i + 1), 0.18f, 0.18f, i % 2 == 0 ? Palette.Red : Palette.Trim);

        static Vector3 OnRing(int i) => new(MathF.Cos(i * MathF.Tau / Segments) * 0.4f, 1.25f + MathF.Sin(i * MathF.Tau / Segments) * 0.4f, 0);
    }

    /// <summary>A pond 3 m across with a stone rim and lily pads.</summary>
    public static void Pond(Workbench bench)
    {
        bench.Turned(12, Palette.Stone, new(1.6f, -0.15f), new(1.5f, 0.2f), new(1.3f, 0.2f), new(1.25f, 0));
        // At this height the inner wall has a radius of 1.275 m, so the water ends inside the
        // stone. The lily pads lie 0.04 m higher to stay clear of its surface.
        Water(bench, 0.1f, 1.3f);
        foreach (var (x, z) in new[] { (-0.5f, 0.3f), (0.1f, 0.65f) })
            bench.Disc(new(x, 0.14f, z), 0.28f, 6, "#7FB35F");
        Planting.Bud(bench, new(-0.5f, 0.26f, 0.3f), 0.16f, Planting.Pink);
    }

    public static void Duck(Workbench bench)
    {
        bench.Ball(new(0, 0.22f, 0), new(0.24f, 0.2f, 0.36f), Planting.White, 0);
        bench.Ball(new(0, 0.5f, -0.22f), new(0.16f), Planting.White, 0);
        bench.Box(new(0, 0.44f, -0.4f), new(0.12f, 0.07f, 0.16f), Palette.Amber);
    }

    /// <summary>A swing 2.4 m wide.</summary>
    public static void Swing(Workbench bench)
    {
        const float Height = 2.3f;
        foreach (var side in _signs)
        {
            foreach (var leg in _signs)
                bench.Beam(new(side * 1.1f, -0.1f, leg * 0.6f), new(side * 1.05f, Height, 0), 0.14f, 0.14f, bench.Paint.Accent);
            // The rope starts inside the seat, whose top is at 0.62 m, and ends inside the
            // crossbar, whose underside is at 2.22 m.
            bench.Box(new(side * 0.32f, 0.6f, 0), new(0.06f, Height - 0.6f, 0.06f), Palette.Trim);
        }
        bench.Box(new(0, Height - 0.08f, 0), new(2.4f, 0.16f, 0.16f), Palette.Gold);
        bench.Box(new(0, 0.52f, 0), new(0.85f, 0.1f, 0.38f), Palette.Gold);
    }

    /// <summary>A slide 3.3 m long that runs down towards -z from a roofed platform.</summary>
    public static void Slide(Workbench bench)
    {
        foreach (var side in _signs)
        {
            foreach (var z in new[] { 0.6f, 1.5f })
                bench.Box(new(side * 0.45f, -0.1f, z), new(0.13f, 2.6f, 0.13f), Palette.Wood);
            bench.Beam(new(side * 0.4f, 1.4f, 0.55f), new(side * 0.4f, 0.2f, -1.6f), 0.1f, 0.24f, Palette.Amber);
        }
        // The rungs are at 0.4 and 0.8 m, which makes the platform at 1.2 m the third step.
        for (var rung = 1; rung <= 2; rung++)
            bench.Box(new(0, rung * 0.4f, 1.5f), new(0.9f, 0.1f, 0.1f), Palette.Planks);
        bench.Box(new(0, 1.2f, 1.05f), new(1, 0.12f, 1), Palette.Planks);
        bench.Beam(new(0, 1.3f, 0.55f), new(0, 0.1f, -1.6f), 0.75f, 0.08f, Palette.Gold);
        // Four sides make a pyramid, and the phase of 45 degrees turns its corners towards the
        // posts. The radius is measured to the corners, so a side is 0.95 * sqrt(2) = 1.34 m long.
        using (bench.Place(0, 2.45f, 1.05f))
            bench.TurnedInTwoTones(4, bench.Paint.Accent, bench.Paint.Accent, [new(0.95f, 0), new(0, 0.85f)], phase: MathF.PI / 4);
    }

    /// <summary>A trestle of fruit or flowers under a striped canopy, 3 m wide.</summary>
    public static void Stall(Workbench bench, params ReadOnlySpan<Color> goods)
    {
        const int Stripes = 7;
        const float Width = 3.2f, Eaves = 2.3f, Ridge = 3, Reach = 1.1f;
        bench.Box(new(0, 0, -0.3f), new(2.7f, 0.9f, 1.1f), Palette.Planks, bevel: 0);
        // Five pairs from x = -1.04 to 1.04, each of one colour. With four goods the fifth pair
        // repeats the first; at least one is required.
        for (var i = 0; i < 10; i++)
            Planting.Bud(bench, new((i / 2 - 2) * 0.52f, 1, -0.6f + i % 2 * 0.5f), 0.3f, goods[i / 2 % goods.Length]);
        foreach (var side in _signs)
        {
            foreach (var x in new[] { -1.4f, 1.4f })
                bench.Box(new(x, 0, side * 0.85f), new(0.13f, Eaves + 0.1f, 0.13f), Palette.Wood);
            // The cloth falls 0.7 m over a reach of 1.1 m. Swapping those two components gives the
            // normal that points up and outwards.
            var slope = Vector3.Normalize(new(0, Reach, side * (Ridge - Eaves)));
            for (var i = 0; i < Stripes; i++)
            {
                // A stripe's right edge is computed like the left edge of the next, so neighbours
                // meet without a crack; the first runs from -1.6 to -1.14. The odd number of
                // stripes puts the accent colour at both ends.
                var (left, right, z) = (Width * i / Stripes - Width / 2, Width * (i + 1) / Stripes - Width / 2, side * Reach);
                var cloth = i % 2 == 0 ? bench.Paint.Accent : Palette.Trim;
                // The cloth has no thickness, so it is drawn twice with opposite normals, once for
                // each face.
                foreach (var face in _signs)
                    bench.Quad(new(left, Eaves, z), new(right, Eaves, z), new(right, Ridge, 0), new(left, Ridge, 0), slope * face, cloth);
                bench.Triangle(new(left, Eaves, z), new(right, Eaves, z), new((left + right) / 2, Eaves - 0.35f, z), new(0, 0, side), cloth);
            }
        }
    }

    public static void Well(Workbench bench)
    {
        bench.Turned(12, Palette.Stone * 0.94f, new(1.05f, -0.1f), new(1, 0.8f));
        bench.Turned(12, Palette.Stone * 1.08f, new(1, 0.8f), new(1.12f, 0.85f), new(1.08f, 1), new(0.75f, 1), new(0.72f, 0.6f));
        // The shaft has a radius of about 0.73 m at this height, so the disc reaches into the
        // stone all round.
        Water(bench, 0.7f, 0.76f);
        foreach (var side in _signs)
            bench.Box(new(side * 0.92f, 0.9f, 0), new(0.2f, 1.8f, 0.2f), Palette.Wood);
        bench.Box(new(0, 1.95f, 0), new(2.3f, 0.18f, 0.18f), Palette.Planks);
        bench.Box(new(0, 1.55f, 0), new(0.06f, 0.4f, 0.06f), Palette.Trim);
        // The last two points share a height, which closes the bucket with a flat top where the
        // rope ends.
        bench.Turned(6, Palette.Iron, new(0.16f, 1.2f), new(0.22f, 1.55f), new(0, 1.55f));
        // The roof is drawn at half size, so the measurements given to it are halved: 4 becomes 2
        // m.
        using (bench.Place(0, 2.6f, 0, 0, 0.5f))
            bench.GableRoof(new Body(4, 2.6f, 0), 1.5f, 0.5f, 0.5f, wall: Palette.Planks);
    }

    /// <summary>A bronze figure with a raised arm on a stone pedestal.</summary>
    public static void Statue(Workbench bench)
    {
        Color bronze = "#6FA596";
        bench.Box(new(0, -0.1f, 0), new(1.5f, 0.45f, 1.5f), Palette.Stone, bevel: 0);
        bench.Box(new(0, 0.35f, 0), new(1, 1.2f, 1), Palette.Trim, bevel: 0);
        bench.Box(new(0, 1.55f, 0), new(1.25f, 0.18f, 1.25f), Palette.Stone);
        bench.Box(new(0, 0.75f, -0.5f), new(0.55f, 0.4f, 0.06f), Palette.Gold);
        using (bench.MadeOf(Surface.Metal))
        {
            // The figure stands on the stack above, whose tops are at 0.35, 1.55 and 1.73 m.
            // Changing one of those heights means moving everything that rests on it.
            bench.Turned(8, bronze, new(0.46f, 1.73f), new(0.26f, 2.7f), new(0.36f, 3.15f), new(0.1f, 3.35f));
            bench.Ball(new(0, 3.55f, 0), new(0.27f), bronze, 0);
            bench.Beam(new(0.28f, 3.1f, 0), new(0.7f, 3.8f, -0.15f), 0.17f, 0.17f, bronze);
            bench.Beam(new(-0.3f, 3.15f, 0), new(-0.48f, 2.45f, -0.1f), 0.17f, 0.17f, bronze);
            bench.Ball(new(0.74f, 3.95f, -0.16f), new(0.2f), Palette.Gold, 0);
        }
    }

    private static void Water(Workbench bench, float y, float radius)
    {
        // Twelve sides, like the stonework of Pond and Well; with another number the edge of the
        // water would no longer follow the stone.
        using (bench.MadeOf(Surface.Water, -2))
            bench.Disc(new(0, y, 0), radius, 12, _water);
    }
}
