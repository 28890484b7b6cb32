/*
 * Models two kinds of field, hay, two animals and a scarecrow by adding simple shapes to the bench
 * it is given. Both fields share Rows, which lays the soil and calls back once per row to plant
 * it. The methods keep no state of their own, but they draw from bench.Random, so adding or
 * reordering draws changes the shapes that follow.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Farm;

/// <summary>Fields, hay and the animals among them.</summary>
public static class Farmland
{
    /// <summary>A bed of vegetables in rows, 8 by 6 m; several make a field.</summary>
    public static void VegetableField(Workbench bench)
    {
        // Six plants 0.96 m apart run from z = -2.4 to 2.4, inside the ridge, which ends at 2.65.
        // A change of count needs a new start and spacing.
        const int Plants = 6;
        Color[] crops = ["#8FB65A", "#6FA06A", "#D9B354"];
        Rows(bench, (row, x) =>
        {
            using (bench.MadeOf(Surface.Foliage))
                for (var i = 0; i < Plants; i++)
                {
                    var size = bench.Random.Between(0.3f, 0.4f);
                    // The colour repeats after three rows, so rows 0 and 3 match and each row
                    // holds one crop.
                    var crop = crops[row % crops.Length];
                    bench.Ball(new(x, 0.42f, -2.4f + i * 0.96f), new(size, size * 0.9f, size), crop, 0, 0.4f);
                }
        });
    }

    /// <summary>Ripe wheat in thick rows, the size of a vegetable field.</summary>
    public static void WheatField(Workbench bench)
    {
        // Ears are centred on the row: (i - 6) * 0.42 runs from -2.52 to 2.52, just inside the
        // ridge.
        const int Ears = 13;
        Rows(bench, (_, x) =>
        {
            using (bench.MadeOf(Surface.Blade))
                for (var i = 0; i < Ears; i++)
                    using (bench.Place(x + bench.Random.Between(-0.08f, 0.08f), 0.1f, (i - (Ears - 1) / 2f) * 0.42f, bench.Random.Between(0, 90)))
                    {
                        var (wheat, height) = (bench.Random.Vary("#E3BA58", 0.06f), bench.Random.Between(0.75f, 1.05f));
                        // The ear has four sides, so the random yaw of 0 to 90 degrees covers all
                        // its orientations. The last radius of 0 closes it to a point.
                        bench.TurnedInTwoTones(4, wheat * 0.72f, wheat * 1.1f, [new(0.4f, 0), new(0.42f, height * 0.6f), new(0, height)]);
                    }
        });
    }

    public static void HayBale(Workbench bench)
    {
        // The bale is shaped upright around y, then laid on its side along x. The rotation must
        // come before the lift, or the lift would be turned too.
        using (bench.Place(Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.8f, 0)))
        {
            bench.Turned(14, "#E3BF6B", new(0.76f, -0.7f), new(0.82f, -0.6f), new(0.82f, 0.6f), new(0.76f, 0.7f));
            // The half turn about x takes the end at y = 0.7 to -0.7, so the same two discs close
            // both ends.
            foreach (var turn in new[] { 0, MathF.PI })
                using (bench.Place(Matrix4x4.CreateRotationX(turn)))
                {
                    bench.Disc(new(0, 0.7f, 0), 0.76f, 14, "#D2A955");
                    // Lies 0.01 m outside the larger disc, so the two surfaces don't coincide.
                    bench.Disc(new(0, 0.71f, 0), 0.4f, 10, "#C59B4A");
                }
            // The bands have a radius of 0.835 against the bale's 0.82, which keeps them visible.
            foreach (var y in new[] { -0.3f, 0.3f })
                bench.Turned(14, "#C99F4E", new(0.835f, y - 0.05f), new(0.835f, y + 0.05f));
        }
    }

    public static void HayStack(Workbench bench)
    {
        bench.TurnedInTwoTones(
            10, "#CFA451", "#EBCB7E", [new(1.5f, -0.2f), new(1.75f, 0.5f), new(1.5f, 1.5f), new(0.8f, 2.4f), new(0, 2.8f)], notch: 0.05f);
        bench.Box(new(0, 2.4f, 0), new(0.12f, 0.9f, 0.12f), Palette.Wood);
    }

    public static void Sheep(Workbench bench)
    {
        // Shading follows the normal: full brightness facing up, 0.8 of it facing down.
        bench.Lump(
            new(0, 0.85f, 0), new(0.5f, 0.48f, 0.72f), 1, 0.12f, bench.Random.Between(0, 9),
            (_, normal) => (Color)"#FFFBF2" * (0.9f + 0.1f * normal.Y));
        bench.Ball(new(0, 1.1f, 0.8f), new(0.2f, 0.24f, 0.28f), Palette.Dark);
        bench.Ball(new(0, 1.3f, 0.66f), new(0.2f, 0.13f, 0.2f), "#FFFBF2", 0);
        Legs(bench, 0.24f, 0.36f, 0.13f, 0.5f, Palette.Dark);
    }

    public static void Cow(Workbench bench)
    {
        Color white = "#FBF4E8", brown = "#B0724E", pink = "#F2BFB0";
        // Both lumps and the coat pattern share this one draw, so the pattern varies from cow to
        // cow but stays consistent within one.
        var seed = bench.Random.Between(0, 9);
        bench.Lump(new(0, 1.2f, -0.05f), new(0.56f, 0.54f, 1.08f), 2, 0.05f, seed, Coat);
        bench.Lump(new(0, 1.32f, 0.75f), new(0.4f, 0.42f, 0.5f), 1, 0.05f, seed, Coat);
        bench.Ball(new(0, 1.58f, 1.22f), new(0.31f, 0.32f, 0.42f), brown, shade: 0.15f);
        bench.Ball(new(0, 1.44f, 1.55f), new(0.25f, 0.2f, 0.2f), pink, shade: 0.1f);
        foreach (var side in new[] { -1, 1 })
        {
            bench.Ball(new(side * 0.4f, 1.7f, 1.02f), new(0.2f, 0.1f, 0.08f), brown * 0.9f, 0);
            using (bench.Place(side * 0.17f, 1.8f, 1.12f))
                bench.Turned(5, Palette.Trim, new(0.06f, 0), new(0, 0.24f));
            foreach (var z in new[] { -0.72f, 0.62f })
                using (bench.Place(side * 0.3f, 0, z))
                {
                    bench.Turned(6, Palette.Dark, new(0.15f, 0), new(0.13f, 0.18f));
                    // Starts at 0.14, below the hoof's top at 0.18, so no gap shows between them.
                    bench.Turned(6, white * 0.96f, new(0.11f, 0.14f), new(0.17f, 0.95f));
                }
        }

        bench.Beam(new(0, 1.45f, -1.08f), new(0, 0.75f, -1.2f), 0.07f, 0.07f, white);
        bench.Ball(new(0, 0.7f, -1.2f), new(0.1f, 0.16f, 0.1f), brown, 0);

        // Brown appears where the noise exceeds 0.55, except on faces that point steeply down, so
        // the belly stays white.
        Color Coat(Vector3 place, Vector3 normal) =>
            (Noise.At(place * 1.5f + new Vector3(seed)) > 0.55f && normal.Y > -0.5f ? brown : white) * (0.92f + 0.08f * normal.Y);
    }

    public static void Scarecrow(Workbench bench)
    {
        bench.Box(new(0, -0.2f, 0), new(0.12f, 2.2f, 0.12f), Palette.Wood);
        bench.Box(new(0, 1.35f, 0), new(1.8f, 0.1f, 0.1f), Palette.Wood);
        bench.Box(new(0, 0.85f, 0), new(0.6f, 0.7f, 0.3f), Palette.Blue, 0.08f);
        bench.Box(new(0, 1.32f, 0), new(1.45f, 0.2f, 0.2f), Palette.Blue);
        bench.Ball(new(0, 1.85f, 0), new(0.26f), "#EBCB9A");
        using (bench.Place(0, 2, 0))
            bench.Turned(9, "#D9A94E", new(0.5f, 0), new(0.26f, 0.06f), new(0.2f, 0.34f), new(0, 0.4f));
    }

    private static void Rows(Workbench bench, Action<int, float> plant)
    {
        const int Count = 6;
        const float Width = 8, Depth = 6;
        bench.Box(new(0, -0.5f, 0), new(Width, 0.62f, Depth), "#9A6C4E", 0.12f);
        for (var row = 0; row < Count; row++)
        {
            // Centres each row in its strip of 8 / 6 m: row 0 lies at -3.33 and row 5 at 3.33.
            var x = -Width / 2 + (row + 0.5f) * Width / Count;
            bench.Box(new(x, 0.06f, 0), new(0.7f, 0.22f, Depth - 0.7f), "#85593F");
            plant(row, x);
        }
    }

    private static void Legs(Workbench bench, float x, float z, float width, float height, Color color)
    {
        for (var side = -1; side <= 1; side += 2)
            for (var end = -1; end <= 1; end += 2)
                bench.Box(new(side * x, 0, end * z), new(width, height, width), color);
    }
}
