/*
 * Models deciduous trees, one per method: a trunk first, then foliage made of noisy blobs. Most
 * use Crown, which sets the foliage material itself; code that adds lumps or strands directly has
 * to open that material first. Each trunk ends inside its foliage, so trunk height and crown
 * position must be changed together. Shapes and shades depend on the sequence of random draws, so
 * an added or moved draw alters the rest of the tree.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Nature;

/// <summary>Deciduous trees. The model's name seeds its shape.</summary>
public static class LeafTrees
{
    private static readonly Color _birchBark = "#EFE8DA";

    /// <summary>The round tree that fills most groves.</summary>
    public static void Oak(Workbench bench)
    {
        var radius = new Vector3(bench.Random.Between(2.4f, 3), bench.Random.Between(2.3f, 2.9f), bench.Random.Between(2.4f, 3));
        bench.Trunk(4.2f, 0.38f);
        // The centre rises with the vertical radius, so that tall and flat crowns both begin a
        // little above 3, well below the trunk's end at 4.2. A radius of 2.6 gives a centre at 5.6
        // and an underside near 3.16.
        bench.Crown(new(0, 3 + radius.Y, 0), radius, Palette.Leaves(bench.Season));
    }

    /// <summary>Egg-shaped; the reddest in autumn.</summary>
    public static void Maple(Workbench bench)
    {
        var leaves = bench.Season == Season.Autumn
            ? new LeafPaint("#EC8A4A", "#A94030")
            : Palette.Leaves(bench.Season).Towards(Palette.GoldenLeaves, 0.2f);
        bench.Trunk(4.4f, 0.34f);
        bench.Crown(new(0, 6.1f, 0), new(2.25f, 3, 2.25f), leaves);
    }

    /// <summary>A slim white stem under light, loose leaves.</summary>
    public static void Birch(Workbench bench)
    {
        var leaves = bench.Season == Season.Autumn ? new LeafPaint("#F6CF5E", "#C88E3A") : new LeafPaint("#B4CE72", "#5F9455");
        bench.Trunk(6.4f, 0.2f, _birchBark);
        // Dark bark marks, alternating between 0.08 left and right and climbing from 0.9 to 2.76.
        // They reach to z = -0.2, just beyond the flat side of the six-sided trunk, so that they
        // stand out instead of vanishing inside it.
        for (var i = 0; i < 4; i++)
            bench.Box(new(i % 2 * 0.16f - 0.08f, 0.9f + i * 0.62f, -0.14f), new(0.2f, 0.09f, 0.12f), Palette.Dark);
        bench.Crown(new(0, 4.9f, 0), new(1.5f, 1.5f, 1.5f), leaves, lumps: 4, core: 1);
        // Overlaps the lower crown by almost one unit, so that no gap opens between them. Each
        // crown has its own gradient, which leaves a darker band where they meet.
        bench.Crown(new(0.15f, 7, 0.1f), new(1.15f, 1.7f, 1.15f), leaves, lumps: 3, core: 1);
    }

    /// <summary>Tall and narrow; suits rows along a road.</summary>
    public static void Poplar(Workbench bench)
    {
        var leaves = bench.Season == Season.Autumn
            ? new LeafPaint("#F0C25A", "#B9793A")
            : Palette.Leaves(bench.Season).Towards(Palette.Needles, 0.4f);
        bench.Trunk(2.4f, 0.26f, Palette.Wood * 0.75f);
        var centre = new Vector3(0, 5.6f, 0);
        // One gradient for the column and its side lumps, running from 1.2 to 10, the full height
        // of the column. Separate calls would draw a different brightness for each.
        var paint = Crowns.LeafShades(bench, leaves, centre.Y, 4.4f);
        using (bench.MadeOf(Surface.Foliage))
        {
            bench.Lump(centre, new(1.5f, 4.4f, 1.5f), 2, 0.18f, bench.Random.Between(0, 50), paint);
            for (var i = 0; i < 5; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.4f);
                // The side lumps wind up the column in a spiral, at heights from 3.2 to 7.8, to
                // break its smooth outline.
                bench.Lump(
                    new(cos * 0.75f, 3.2f + i * 1.15f, sin * 0.75f), new(0.95f, 1.5f, 0.95f), 1, 0.18f, bench.Random.Between(0, 50), paint,
                    centre, 0.2f);
            }
        }
    }

    /// <summary>A broad cone that rests on its lowest leaves.</summary>
    public static void Linden(Workbench bench)
    {
        bench.Trunk(3, 0.4f);
        // Two flattened crowns, the narrower one on top, give the cone; they overlap between about
        // 4.8 and 6.3.
        bench.Crown(new(0, 4.4f, 0), new(2.6f, 2, 2.6f), Palette.Leaves(bench.Season), lumps: 5, core: 1);
        bench.Crown(new(0, 6.7f, 0), new(1.75f, 2, 1.75f), Palette.Leaves(bench.Season), lumps: 4, core: 1);
    }

    /// <summary>Long strands over the water.</summary>
    public static void Willow(Workbench bench)
    {
        const int Strands = 14;
        var leaves = new LeafPaint("#B2C873", "#5E8F5B");
        bench.Trunk(4, 0.42f);
        var centre = new Vector3(0, 5, 0);
        bench.Crown(centre, new(2.7f, 1.7f, 2.7f), leaves, lumps: 3, core: 1);
        using (bench.MadeOf(Surface.Foliage))
            for (var i = 0; i < Strands; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Strands);
                // The end is the height of the strand's lower tip. It must stay below 3.5, because
                // the profile's next points are at end + 0.8 and 4.3 and have to be listed from
                // bottom to top.
                var (reach, end) = (bench.Random.Between(2.2f, 2.75f), bench.Random.Between(0.7f, 1.9f));
                using (bench.Place(cos * reach, 0, sin * reach))
                    bench.TurnedInTwoTones(
                        5, leaves.Low, leaves.Top, [new(0.1f, end), new(0.46f, end + 0.8f), new(0.74f, 4.3f), new(0.5f, 5.6f), new(0, 6)],
                        notch: 0.12f, phase: i);
            }
    }

    /// <summary>Small and round, with red apples that sit deep in the leaves.</summary>
    public static void AppleTree(Workbench bench)
    {
        const int Apples = 15;
        const float Distance = 0.9f, Depth = 0.14f, Lowest = -0.4f;
        bench.Trunk(2.6f, 0.28f);
        var centre = new Vector3(0, 3.7f, 0);
        // Remembers where the crown's vertices begin, so that no apple is hung on the trunk.
        var trunk = bench.Vertices.Count;
        var lumps = bench.Crown(centre, new(1.9f, 1.7f, 1.9f), Palette.Leaves(bench.Season), lumps: 5, core: 1);
        var places = new List<Vector3>();
        // The shuffle spreads the apples over the whole crown instead of filling the first lump.
        // The list is complete before any apple is modelled, so the vertices of the apples are not
        // candidates themselves.
        foreach (var leaf in bench.Vertices.Skip(trunk).OrderBy(_ => bench.Random.Next()).ToList())
        {
            // Rejects undersides and points buried in one of the smaller lumps. Dividing by the
            // radius turns the lump into a unit sphere; its noise of 0.2 leaves its own surface at
            // 0.8 or more, so a lump does not rule out its own vertices.
            var isHidden = leaf.Normal.Y < Lowest || lumps.Any(lump => ((leaf.Position - lump.Centre) / lump.Radius).Length() < 0.8f);
            // There may be fewer than 15 apples if too few visible vertices lie at least 0.9
            // apart.
            if (places.Count == Apples || isHidden || places.Exists(place => Vector3.Distance(place, leaf.Position) < Distance)) continue;
            places.Add(leaf.Position);
            // The centre sits 0.14 beneath the leaf, so an apple of radius 0.3 shows by about
            // 0.16.
            bench.Ball(leaf.Position - leaf.Normal * Depth, new(0.3f), "#DE4F43", 0, 0.2f);
        }
    }

    /// <summary>Keeps its pink blossom in summer.</summary>
    public static void Cherry(Workbench bench)
    {
        bench.Trunk(3.2f, 0.32f, "#7A5548");
        bench.Crown(new(0, 4.5f, 0), new(2.3f, 1.9f, 2.3f), Palette.Blossom);
    }

    /// <summary>Golden all year; one among many greens is enough.</summary>
    public static void GoldenElm(Workbench bench)
    {
        bench.Trunk(4, 0.38f);
        bench.Crown(new(0, 5.4f, 0), new(2.7f, 2.4f, 2.7f), Palette.GoldenLeaves);
    }

    /// <summary>Newly planted, tied to a stake.</summary>
    public static void Sapling(Workbench bench)
    {
        bench.Trunk(2.2f, 0.1f);
        bench.Box(new(0.32f, -0.3f, 0), new(0.12f, 1.9f, 0.12f), Palette.Planks);
        // The tie spans x from -0.04 to 0.36, from the trunk at 0 to the far side of the stake.
        bench.Box(new(0.16f, 1.25f, 0), new(0.4f, 0.1f, 0.14f), Palette.Dark);
        bench.Crown(new(0, 2.7f, 0), new(0.85f, 1, 0.85f), Palette.Leaves(bench.Season), lumps: 3, core: 1);
    }

    /// <summary>A clipped ball on a straight stem, for squares and front gardens.</summary>
    public static void BallTree(Workbench bench)
    {
        bench.Trunk(2.4f, 0.16f);
        var paint = Crowns.LeafShades(bench, Palette.Leaves(bench.Season), 3.3f, 1.3f);
        // Little noise and a fixed seed give every ball tree the same clipped shape; only its leaf
        // shades vary.
        using (bench.MadeOf(Surface.Foliage))
            bench.Lump(new(0, 3.3f, 0), new(1.25f), 2, 0.05f, 3, paint);
    }
}
