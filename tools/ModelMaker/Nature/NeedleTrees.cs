/*
 * Models conifers from a trunk and foliage shapes on the bench it is given. Fir, Spruce and
 * YoungFir pick a tier count, height range, width and paint, and Tiers turns these into stacked
 * skirts; Cypress and UmbrellaPine build their crowns from lumps instead. Sizes and phases are
 * drawn from bench.Random along the way, so adding or moving a draw changes what later shapes
 * receive.
 */
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Nature;

/// <summary>Evergreen trees.</summary>
public static class NeedleTrees
{
    public static void Fir(Workbench bench) => Tiers(bench, 5, bench.Random.Between(9.2f, 11), 2.75f, Palette.Needles);

    /// <summary>Slim and dark, for the back of a wood.</summary>
    public static void Spruce(Workbench bench) =>
        Tiers(bench, 6, bench.Random.Between(11, 12.5f), 2.1f, new("#5C9179", "#27524D"));

    /// <summary>Low and wide: young ones at the edge of a wood.</summary>
    public static void YoungFir(Workbench bench) => Tiers(bench, 3, bench.Random.Between(4.4f, 5.2f), 1.7f, Palette.Needles);

    /// <summary>A dark column; two of them flank a gate.</summary>
    public static void Cypress(Workbench bench)
    {
        var leaves = new LeafPaint("#6E9F6A", "#2E5B4E");
        bench.Trunk(1.2f, 0.2f);
        var paint = Crowns.LeafShades(bench, leaves, 4.4f, 3.9f);
        using (bench.MadeOf(Surface.Foliage))
        {
            // The lumps overlap into one column: the middle one spans about 0.6 to 7.4, and the
            // tip and the foot sit slightly off its axis to break the outline.
            bench.Lump(new(0, 4, 0), new(0.95f, 3.4f, 0.95f), 2, 0.14f, bench.Random.Between(0, 50), paint);
            bench.Lump(new(0.1f, 6.2f, 0), new(0.6f, 2.2f, 0.6f), 1, 0.14f, bench.Random.Between(0, 50), paint);
            bench.Lump(new(-0.15f, 2.3f, 0.1f), new(0.95f, 1.6f, 0.95f), 1, 0.14f, bench.Random.Between(0, 50), paint);
        }
    }

    /// <summary>A tall bare stem with flat clouds of needles, for a shore.</summary>
    public static void UmbrellaPine(Workbench bench)
    {
        var leaves = new LeafPaint("#86AE72", "#3C6F55");
        bench.Trunk(6.6f, 0.32f, "#B07A58");
        bench.Beam(new(0, 4.6f, 0), new(1.8f, 6.3f, 0.4f), 0.24f, 0.24f, "#A87252");
        foreach (var (x, y, z, radius) in new[] { (0f, 7.6f, 0f, 2.3f), (2f, 6.6f, 0.4f, 1.5f), (-1.7f, 6.9f, -0.8f, 1.5f), (-0.3f, 7, 1.8f, 1.4f) })
        {
            var paint = Crowns.LeafShades(bench, leaves, y, radius * 0.7f);
            using (bench.MadeOf(Surface.Foliage))
                bench.Lump(new(x, y, z), new(radius, radius * 0.46f, radius), radius > 2 ? 2 : 1, 0.2f, bench.Random.Between(0, 50), paint,
                    new(0, 6, 0), 0.3f);
        }
    }

    // Skirts with drooping points, smaller from one to the next.
    private static void Tiers(Workbench bench, int tiers, float height, float width, LeafPaint needles)
    {
        const int Points = 12;
        const float Notch = 0.2f;
        // Drawn once, so the tiers of a tree share one brightness; phase is drawn per tier.
        var light = bench.Random.Between(0.92f, 1.07f);
        bench.Trunk(1.8f, 0.3f, Palette.Wood * 0.68f);
        using (bench.MadeOf(Surface.Foliage))
            for (var i = 0; i < tiers; i++)
            {
                // Stops short of 1, so the top skirt keeps some width: with 5 tiers it ends at
                // 0.8, which leaves 34 percent of the radius.
                var share = i / (float)tiers;
                var foot = 1.1f + share * height * 0.78f;
                var radius = width * (1 - share * 0.82f);
                // Skirts are taller than their spacing, so they overlap. With 5 tiers and height
                // 10 the feet are 1.56 apart, the lowest skirt is 3.6 tall and the top one ends at
                // 9.93.
                var tier = height * 1.8f / tiers * (1 - share * 0.35f);
                var low = needles.Low.Towards(needles.Top, share * 0.35f) * light;
                var high = needles.Low.Towards(needles.Top, 0.55f + share * 0.45f) * light;
                var phase = bench.Random.Between(0, 6);
                // The underside and the top share the rim point (radius, foot - 0.1), and take the
                // same Points, Notch and phase so that their notched edges meet.
                bench.TurnedInTwoTones(
                    Points, low * 0.62f, low * 0.8f, [new(radius * 0.35f, foot + 0.35f), new(radius, foot - 0.1f)], Notch, phase);
                bench.TurnedInTwoTones(
                    Points, low.Towards(high, 0.65f), high * 0.92f,
                    [new(radius, foot - 0.1f), new(radius * 0.93f, foot + 0.22f), new(radius * 0.5f, foot + tier * 0.45f), new(0.06f, foot + tier)],
                    Notch, phase);
            }
    }
}
