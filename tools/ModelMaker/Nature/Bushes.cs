/*
 * Builds bushes from three overlapping leaf blobs: the public methods choose colours and size, and
 * Lumps does the modelling. The blobs share one colour gradient and one point that their normals
 * bend away from, so they read as a single plant.
 */
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Nature;

/// <summary>Bushes and hedges.</summary>
public static class Bushes
{
    public static void Bush(Workbench bench) => Lumps(bench, Palette.Leaves(bench.Season));

    public static void BlossomBush(Workbench bench)
    {
        var blossom = Palette.Blossom;
        Lumps(bench, blossom with { Low = blossom.Low.Towards(Palette.Leaves(bench.Season).Low, 0.4f) });
    }

    public static void Lavender(Workbench bench) => Lumps(bench, new("#B7A0DC", "#6B8F62"), 0.6f);

    private static void Lumps(Workbench bench, LeafPaint leaves, float size = 1)
    {
        var paint = Crowns.LeafShades(bench, leaves, 0.5f * size, 1.2f * size);
        using (bench.MadeOf(Surface.Foliage))
            for (var i = 0; i < 3; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.1f);
                var radius = bench.Random.Between(0.6f, 0.9f) * size;
                // The centre lies at 0.62 of the radius but the blob is 0.9 high, so its underside
                // sinks into the ground: a radius of 0.75 reaches down to about -0.21 before the
                // noise.
                bench.Lump(
                    new(cos * 0.55f * size, radius * 0.62f, sin * 0.55f * size), new(radius, radius * 0.9f, radius), 1, 0.2f,
                    bench.Random.Between(0, 50), paint, new(0, 0.5f * size, 0), 0.25f);
            }
    }
}
