/*
 * Models flower clumps as a low mound of leaves with blossoms or spikes set on it in a spiral.
 * Both public methods first call Leaves, then place each flower with its own matrix, leaning
 * further outward the nearer it is to the rim. Petal colours come from the bench's accent, leaf
 * colours from its season.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Nature;

/// <summary>The flowers that the player paints: clumps about 2 m across, so that neighbours merge into a bed.</summary>
public static class FlowerClumps
{
    /// <summary>
    /// In radians, about 137 degrees: successive flowers land far apart, and no rows or spokes
    /// appear.
    /// </summary>
    private const float GoldenAngle = 2.399f;

    /// <summary>A cushion of leaves covered with open blossoms in the accent colour.</summary>
    public static void Cushion(Workbench bench)
    {
        const int Blossoms = 15;
        Leaves(bench, new(0.95f, 0.5f, 0.95f));
        for (var i = 0; i < Blossoms; i++)
        {
            // The square root spreads the blossoms evenly over the area instead of crowding the
            // middle: the first lies at 0.18 of the reach, the last at 0.98.
            var share = MathF.Sqrt((i + 0.5f) / Blossoms);
            var yaw = i * GoldenAngle + bench.Random.Between(-0.25f, 0.25f);
            var height = 0.68f - 0.36f * share * share + bench.Random.Between(0, 0.12f);
            var petals = bench.Paint.Accent * bench.Random.Between(0.94f, 1.04f);
            // The order matters: the blossom is scaled and tilted about its own origin, then moved
            // out along z, and only then turned around the clump. The tilt leans towards positive
            // z, so after the turn it points outward.
            var placement = Matrix4x4.CreateScale(bench.Random.Between(0.85f, 1.15f)) * Matrix4x4.CreateRotationX(share * 0.5f) *
                            Matrix4x4.CreateTranslation(0, height, share * 1.02f) * Matrix4x4.CreateRotationY(yaw);
            using (bench.Place(placement))
            using (bench.MadeOf(Surface.Blade))
            {
                bench.TurnedInTwoTones(6, petals * 0.88f, petals, [new(0, -0.12f), new(0.23f, 0), new(0, 0.03f)]);
                bench.Disc(new(0, 0.045f, 0), 0.07f, 4, Palette.Gold);
            }
        }
    }

    /// <summary>Upright flower spikes in the accent colour, paler at their tips.</summary>
    public static void Lupins(Workbench bench)
    {
        const int Spikes = 9;
        Leaves(bench, new(0.85f, 0.45f, 0.85f));
        for (var i = 0; i < Spikes; i++)
        {
            var share = MathF.Sqrt((i + 0.3f) / Spikes);
            var height = bench.Random.Between(0.85f, 1.2f) - 0.2f * share;
            var color = bench.Paint.Accent * bench.Random.Between(0.92f, 1.04f);
            // The foot drops from about 0.36 to 0.21 towards the rim, following the mound, so that
            // the spikes rise out of the leaves.
            var placement = Matrix4x4.CreateRotationX(share * 0.25f) * Matrix4x4.CreateTranslation(0, 0.4f - 0.2f * share, share * 0.68f) *
                            Matrix4x4.CreateRotationY(i * GoldenAngle);
            using (bench.Place(placement))
            using (bench.MadeOf(Surface.Blade))
            {
                bench.TurnedInTwoTones(5, color * 0.88f, color.Towards(Color.White, 0.35f),
                    [new(0.04f, 0), new(0.18f, height * 0.3f), new(0.11f, height * 0.75f), new(0, height)]);
            }
        }
    }

    private static void Leaves(Workbench bench, Vector3 radius)
    {
        using (bench.MadeOf(Surface.Foliage))
        {
            // The mound is centred near the ground, so about half of it is buried. The gradient
            // reaches 1.6 times its height, which keeps the visible part out of the darkest
            // shades.
            bench.Lump(new(0, 0.05f, 0), radius, 1, 0.25f, bench.Random.Between(0, 50),
                Crowns.LeafShades(bench, Palette.Leaves(bench.Season), 0, radius.Y * 1.6f));
        }
    }
}
