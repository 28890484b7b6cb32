/*
 * Models small plants from flat triangular sheets, turned profiles and discs, keeping each to very
 * few triangles. Most methods loop over a fixed number of stems, spread them by an angle step or
 * at random, and open a placement for the parts that belong together. Variation comes from the
 * bench's random numbers, so adding or reordering draws changes the plants that follow in the same
 * model.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Nature;

/// <summary>Small plants that are scattered by the thousand on land and water; a few triangles each.</summary>
public static class GroundPlants
{
    public static void GrassTuft(Workbench bench)
    {
        Color color = bench.Season == Season.Autumn ? "#CDB65C" : "#90BB58";
        // Drawn once for the whole tuft, so that its blades match while neighbouring models
        // differ.
        color *= bench.Random.Between(0.95f, 1.06f);
        using (bench.MadeOf(Surface.Blade))
            for (var i = 0; i < 4; i++)
            {
                // A quarter turn per blade, shifted by up to 0.6 radians either way, so that the
                // tuft does not look like a cross.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 4 + bench.Random.Between(-0.6f, 0.6f));
                Vector3 outward = new(cos, 0, sin), side = new Vector3(-sin, 0, cos) * 0.12f;
                // The two foot points lie 0.24 apart and the tip leans out to 0.4. The normal
                // stays close to vertical instead of following the blade, so that the tuft is lit
                // much like the ground around it.
                bench.Sheet(
                    outward * 0.09f - side, outward * 0.09f + side, outward * 0.4f + new Vector3(0, bench.Random.Between(0.5f, 0.85f), 0),
                    Vector3.Normalize(Vector3.UnitY + outward * 0.2f), color * 0.84f, color * 1.08f);
            }
    }

    /// <summary>A handful of blossoms in the accent's colour.</summary>
    public static void Flowers(Workbench bench)
    {
        using (bench.MadeOf(Surface.Blade))
            for (var i = 0; i < 6; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.4f);
                // Grows with each flower from 0.14 to 0.69, which together with the angle step
                // forms an open spiral.
                var reach = 0.14f + i * 0.11f;
                Vector3 foot = new(cos * reach, 0, sin * reach), head = foot + new Vector3(0, bench.Random.Between(0.3f, 0.5f), 0);
                bench.Sheet(foot - new Vector3(0.03f, 0, 0), foot + new Vector3(0.03f, 0, 0), head, Vector3.UnitY, Palette.Stalk, Palette.Stalk);
                // Placed at the tip of the stalk; the profile begins 0.06 lower, so that the tip
                // ends inside the blossom.
                using (bench.Place(head.X, head.Y, head.Z))
                    bench.TurnedInTwoTones(5, bench.Paint.Accent * 0.9f, bench.Paint.Accent, [new(0.05f, -0.06f), new(0.17f, 0.03f), new(0, 0.08f)]);
            }
    }

    public static void Sunflowers(Workbench bench)
    {
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.9f);
            // The turn is kept small so that all four flowers face roughly the same way, as
            // sunflowers do.
            using (bench.Place(cos * 0.45f, 0, sin * 0.3f, bench.Random.Between(-25, 25)))
            using (bench.MadeOf(Surface.Blade))
            {
                var height = bench.Random.Between(1.3f, 1.9f);
                bench.Box(new(0, 0, 0), new(0.07f, height, 0.07f), Palette.Stalk);
                // Both foot points lie on the stem, one above the other, so the leaf is an upright
                // triangle pointing sideways.
                bench.Sheet(new(0, height * 0.4f, 0), new(0, height * 0.5f, 0), new(0.4f, height * 0.55f, 0), Vector3.UnitY, Palette.Stalk,
                    Palette.Stalk * 1.1f);
                // Tips the head, modelled facing up, by about 66 degrees so that it looks towards
                // negative z and slightly upward. The shift of 0.05 brings it in front of the
                // stem, which is only 0.035 thick on that side.
                using (bench.Place(Matrix4x4.CreateRotationX(-1.15f) * Matrix4x4.CreateTranslation(0, height, -0.05f)))
                {
                    bench.Turned(9, "#FFC93C", new(0, -0.06f), new(0.12f, -0.05f), new(0.36f, 0.02f), new(0.15f, 0.06f));
                    // Wider than the petals' last ring (0.17 against 0.15) and 0.01 above it, so
                    // that it covers the opening left there.
                    bench.Disc(new(0, 0.07f, 0), 0.17f, 7, "#7A4E33");
                }
            }
        }
    }

    public static void Reeds(Workbench bench)
    {
        Color green = "#7FA653";
        using (bench.MadeOf(Surface.Blade))
            for (var i = 0; i < 9; i++)
            {
                var height = bench.Random.Between(1.1f, 2);
                using (bench.Place(bench.Random.Between(-0.8f, 0.8f), 0, bench.Random.Between(-0.5f, 0.5f), bench.Random.Between(0, 180)))
                {
                    var blade = green * bench.Random.Between(0.9f, 1.1f);
                    // The blades begin half a unit below the origin, so that their feet stay
                    // hidden where the bank drops away.
                    bench.Sheet(new(-0.09f, -0.5f, 0), new(0.09f, -0.5f, 0), new(bench.Random.Between(-0.25f, 0.25f), height, 0),
                        Vector3.UnitY, blade * 0.85f, blade);
                    // Blades 0, 3 and 6 get a seed head. It starts 0.2 below the height of the
                    // blade and ends 0.32 above it: 1.3 to 1.82 for a height of 1.5.
                    if (i % 3 == 0)
                    {
                        var foot = height - 0.2f;
                        bench.TurnedInTwoTones(
                            6, "#7B4E35", "#96664A", [new(0.02f, foot), new(0.085f, foot + 0.07f), new(0.085f, foot + 0.43f), new(0, foot + 0.52f)]);
                    }
                }
            }
    }

    /// <summary>Floats on the water: the origin lies on its surface.</summary>
    public static void WaterLilies(Workbench bench)
    {
        using (bench.MadeOf(Surface.Blade))
        {
            for (var i = 0; i < 6; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.4f);
                var reach = 0.35f + i * 0.25f;
                // Each pad lies 0.004 above the one before, because overlapping pads at the same
                // height would flicker.
                bench.Disc(new(cos * reach, 0.05f + i * 0.004f, sin * reach), bench.Random.Between(0.3f, 0.55f), 8,
                    (Color)"#7FB56A" * bench.Random.Between(0.9f, 1.08f));
            }
            // The notch pulls every second vertex in by 30 percent, so the six sides form three
            // petals: 0.26 alternates with 0.18.
            foreach (var (x, z) in new[] { (0.3f, 0.15f), (-0.9f, -0.5f) })
                using (bench.Place(x, 0.06f, z))
                    bench.TurnedInTwoTones(6, "#F29DB4", "#FDE3EA", [new(0.08f, 0), new(0.26f, 0.16f), new(0, 0.2f)], notch: 0.3f);
        }
    }

    public static void Mushrooms(Workbench bench)
    {
        foreach (var (x, z, size) in new[] { (0f, 0f, 1f), (0.3f, 0.16f, 0.65f), (-0.22f, 0.24f, 0.5f) })
            using (bench.Place(x, 0, z, scale: size))
            {
                // The stem begins below the ground and ends at 0.3, inside the cap, whose open
                // underside starts at 0.26 with a radius smaller than the stem's.
                bench.Turned(6, "#FBF1E2", new(0.1f, -0.05f), new(0.08f, 0.3f));
                bench.Turned(8, "#D9564A", new(0.06f, 0.26f), new(0.27f, 0.28f), new(0.2f, 0.42f), new(0, 0.48f));
            }
    }
}
