/*
 * Draws trees, bushes, flower beds and vegetable rows as extension methods on a Plot, into the
 * plot's Bench. Positions are plot coordinates in metres; a method opens a Place scope for its
 * plant, and what it draws until that scope ends is in local coordinates. Foliage turns a profile
 * of (radius, height) points into a bush, Grid spreads spots over a rectangle, and Bud serves as
 * blossom, fruit and crop alike.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Nature;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Plots;

/// <summary>Garden plants: smaller and coarser than those of the nature brushes, because every plot has several.</summary>
public static class Planting
{
    public static readonly LeafPaint Green = Palette.Leaves(Season.Summer), Blossom = Palette.Blossom,
        Golden = Palette.GoldenLeaves, Lilac = new("#C3AAE4", "#7F7FAE"), Evergreen = Palette.Needles;

    /// <summary>
    /// White also paints the ducks and Pink the lily in the pond, so a change here reaches beyond
    /// the flower beds.
    /// </summary>
    public static readonly Color Poppy = "#EE6A58", Yellow = "#FFD04F", Pink = "#F7A3BD", White = "#FFF8EA", Violet = "#9F94E2";

    /// <summary>
    /// In radians, about 137.5 degrees. Successive multiples spread buds around a plant without
    /// lining them up in columns.
    /// </summary>
    private const float GoldenAngle = 2.399f;

    /// <summary>A small tree with a crown of about 3.5 m.</summary>
    public static void Tree(this Plot plot, float x, float z, LeafPaint leaves, float scale = 1, Color? fruit = null)
    {
        var bench = plot.Bench;
        var centre = new Vector3(0, 3.9f, 0);
        var paint = Crowns.LeafShades(bench, leaves, centre.Y, 1.7f);
        using (bench.Place(x, 0, z, bench.Random.Between(0, 360), scale))
        {
            bench.Turned(5, Palette.Wood * 0.8f, new(0.28f, 0), new(0.16f, 3));
            using (bench.MadeOf(Surface.Foliage))
            {
                bench.Lump(centre + new Vector3(0, 0.45f, 0), new(1.4f, 1.5f, 1.4f), 1, 0.16f, x, paint, centre, 0.4f);
                foreach (var side in new[] { -1, 1 })
                    bench.Lump(centre + new Vector3(side * 0.8f, -0.55f, 0), new(1.1f, 1, 1.25f), 1, 0.16f, z + side, paint, centre, 0.4f);
            }
            if (fruit is not { } color) return;
            // The fruits climb a spiral: before scaling, the first sits at 4.34 m, the last (i =
            // 7) at 5.51 m and nearer to the axis of the trunk.
            for (var i = 0; i < 8; i++)
            {
                var (sin, cos) = MathF.SinCos(i * GoldenAngle);
                var (rise, reach) = MathF.SinCos(i * 0.13f);
                Bud(bench, centre + new Vector3(cos * reach, rise + 0.3f, sin * reach) * 1.48f, 0.24f, color);
            }
        }
    }

    public static void Cypress(this Plot plot, float x, float z, float height = 4.5f) =>
        Foliage(plot, x, z, Evergreen, new(0.3f, 0), new(0.68f, height * 0.22f), new(0.52f, height * 0.62f), new(0, height));

    public static void Fir(this Plot plot, float x, float z, float height = 5)
    {
        // The tiers are drawn for a tree of 5 m, as the last tip is at 0.3 + 2 * 1.25 + 2.2.
        // Scaling by height / 5 therefore gives the height asked for.
        using (plot.Bench.Place(x, 0, z, 0, height / 5))
        using (plot.Bench.MadeOf(Surface.Foliage))
            for (var tier = 0; tier < 3; tier++)
            {
                // From the second tier on, the foot is 0.95 m below the tip of the tier beneath,
                // which hides that tip.
                var foot = 0.3f + tier * 1.25f;
                plot.Bench.TurnedInTwoTones(10, Evergreen.Low, Evergreen.Top, [new(1.35f - tier * 0.3f, foot), new(0, foot + 2.2f)], 0.18f, tier);
            }
    }

    /// <summary>A green shrub; any other leaf colour becomes the colour of its blossoms.</summary>
    public static void Shrub(this Plot plot, float x, float z, LeafPaint leaves, float radius = 0.75f)
    {
        var top = leaves == Green ? Green.Top : Green.Top.Towards(leaves.Low, 0.35f);
        Foliage(plot, x, z, Green with { Top = top },
            new(radius * 0.7f, 0), new(radius, radius * 0.65f), new(radius * 0.72f, radius * 1.35f), new(0, radius * 1.65f));
        if (leaves == Green) return;
        for (var i = 0; i < 6; i++)
        {
            // Foliage has closed its placement by now, so the buds need plot coordinates. With a
            // radius of 0.75 they spiral from 0.72 m up to 1.23 m, just under the top at 1.24 m.
            var (sin, cos) = MathF.SinCos(i * GoldenAngle + x);
            var (rise, reach) = MathF.SinCos(0.3f + i * 0.22f);
            Bud(plot.Bench, new Vector3(x, 0, z) + new Vector3(cos * reach, 0.7f + rise, sin * reach) * radius * 0.97f, radius * 0.42f,
                leaves.Top.Towards(leaves.Low, 0.3f));
        }
    }

    /// <summary>A clipped bush in a clay pot, for paved ground.</summary>
    public static void Pot(this Plot plot, float x, float z, LeafPaint leaves)
    {
        using (plot.Bench.Place(x, 0, z))
            plot.Bench.Turned(6, Palette.Terracotta, new(0.3f, 0), new(0.44f, 0.7f));
        // Sets only the height, since Shrub adds x and z itself and they would otherwise count
        // twice. The foot of the bush ends up inside the pot, whose rim is at 0.7 m.
        using (plot.Bench.Place(0, 0.62f, 0))
            plot.Shrub(x, z, leaves, 0.55f);
    }

    /// <summary>A bed of flowers, whose colours alternate in drifts.</summary>
    public static void Flowers(this Plot plot, float left, float front, float right, float back, params ReadOnlySpan<Color> colors)
    {
        var bench = plot.Bench;
        using (bench.MadeOf(Surface.Foliage))
            bench.Box(new((left + right) / 2, 0, (front + back) / 2), new(right - left, 0.36f, back - front), Green.Low, bevel: 0, Palette.Stalk);
        var index = 0;
        foreach (var spot in Grid(left, front, right, back, 0.58f))
        {
            var jitter = new Vector3(bench.Random.Between(-0.1f, 0.1f), bench.Random.Between(0.44f, 0.6f), bench.Random.Between(-0.1f, 0.1f));
            // Three successive spots share a colour: with two colours, spots 0 to 2 take the
            // first, 3 to 5 the second and 6 to 8 the first again. There must be at least one
            // colour, as the remainder divides by their number.
            Bud(bench, spot + jitter, bench.Random.Between(0.26f, 0.33f), colors[index++ / 3 % colors.Length]);
        }
    }

    public static void Vegetables(this Plot plot, float left, float front, float right, float back)
    {
        Color[] crops = ["#9CC462", "#5F9C66", "#E58F3F"];
        plot.Cover(Ground.Soil, left, front, right, back);
        // The crop depends on x alone, so a column holds one kind. A bed from -1.8 to 1.8 gets
        // four columns, with crops 0, 1, 2 and 1.
        foreach (var spot in Grid(left + 0.1f, front + 0.1f, right - 0.1f, back - 0.1f, 0.72f))
            Bud(plot.Bench, spot with { Y = 0.38f }, 0.29f, crops[(int)((spot.X - left) / 0.75f) % crops.Length]);
    }

    /// <summary>A climbing rose against a wall that faces the given way.</summary>
    public static void Climber(this Plot plot, float x, float z, float yaw, Color color, float height = 3)
    {
        var bench = plot.Bench;
        using (bench.Place(x, 0, z, yaw))
        {
            using (bench.MadeOf(Surface.Foliage))
                bench.Lump(new(0, height * 0.45f, 0), new(0.7f, height * 0.58f, 0.42f), 0, 0, 0, Crowns.LeafShades(bench, Green, height / 2, height));
            for (var i = 0; i < 5; i++)
                Bud(bench, new(MathF.Sin(i * GoldenAngle) * 0.36f, height * (0.22f + i * 0.14f), -0.33f), 0.2f, color);
        }
    }

    /// <summary>A blossom, a fruit or a cabbage in six triangles, open below.</summary>
    public static void Bud(Workbench bench, Vector3 centre, float radius, Color color)
    {
        // The radius is the scale, so the profile is in units of it: the rim 0.25 below the
        // centre, the tip 0.65 above. Six equal sides repeat every 60 degrees, so a wider range of
        // turns would add nothing.
        using (bench.Place(centre.X, centre.Y, centre.Z, bench.Random.Between(0, 60), radius))
        using (bench.MadeOf(Surface.Blade))
            bench.TurnedInTwoTones(6, color * 0.9f, color, [new(1, -0.25f), new(0, 0.65f)]);
    }

    private static void Foliage(Plot plot, float x, float z, LeafPaint leaves, params ReadOnlySpan<Vector2> profile)
    {
        using (plot.Bench.Place(x, 0, z, plot.Bench.Random.Between(0, 360)))
        using (plot.Bench.MadeOf(Surface.Foliage))
            plot.Bench.TurnedInTwoTones(8, leaves.Low, leaves.Top, profile);
    }

    private static IEnumerable<Vector3> Grid(float left, float front, float right, float back, float spacing)
    {
        // Rounding down keeps the spots at least the spacing apart, and Max leaves one in the
        // middle of a strip narrower than that. A width of 3 m at 0.58 gives 5 columns, 0.6 m
        // apart, the outer ones 0.3 m inside the edges.
        var columns = Math.Max(1, (int)((right - left) / spacing));
        var rows = Math.Max(1, (int)((back - front) / spacing));
        return from column in Enumerable.Range(0, columns)
               from row in Enumerable.Range(0, rows)
               select new Vector3(float.Lerp(left, right, (column + 0.5f) / columns), 0, float.Lerp(front, back, (row + 0.5f) / rows));
    }
}
