/*
 * Places hedges, fences and walls along the edges of a plot. Enclose and EncloseBack work out the
 * runs, and Line turns each run into a position, an angle and a length for a Border. A Border
 * therefore knows nothing of the plot: it models from the origin along +z, with Posts and Slats
 * spreading the uprights over the length.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Plots;

/// <summary>Models a straight border from the origin along +z.</summary>
public delegate void Border(Workbench bench, float length);

/// <summary>Hedges, fences and walls around plots. They use far fewer triangles than the fence pieces of the scenery.</summary>
public static class Borders
{
    /// <summary>Distance of a border's centre line from the edge of the plot.</summary>
    public const float Inset = 0.4f;

    /// <summary>Borders on all four sides, with a gate to the street.</summary>
    public static void Enclose(this Plot plot, Border front, Border others, float gate, float gateWidth = 2)
    {
        // The front lies at the smaller z, so the inset is added here and subtracted at the back.
        var z = plot.Front + Inset;
        // The front is two runs with a gap centred on gate: for gate 0.6 and width 2 they stop at
        // -0.4 and resume at 1.6. The gate must lie far enough from both corners for the runs to
        // keep their direction.
        plot.Line(front, plot.Left + Inset, z, gate - gateWidth / 2, z);
        plot.Line(front, gate + gateWidth / 2, z, plot.Right - Inset, z);
        // The sides start 0.3 behind the front run, so the two kinds of border do not share a
        // corner point.
        plot.EncloseBack(others, z + 0.3f);
    }

    /// <summary>Borders along the back and along both sides, which begin at <paramref name="from"/>.</summary>
    public static void EncloseBack(this Plot plot, Border border, float from)
    {
        // The left side is taken as -x, which relies on the plot being centred on x = 0.
        var (x, z) = (plot.Right - Inset, plot.Back - Inset);
        plot.Line(border, -x, from, -x, z);
        plot.Line(border, x, from, x, z);
        plot.Line(border, -x, z, x, z);
    }

    public static void Line(this Plot plot, Border border, float fromX, float fromZ, float toX, float toZ)
    {
        // X goes first in Atan2 because the angle is measured from +z: a run along +z gives 0
        // degrees and one along +x gives 90.
        var run = new Vector2(toX - fromX, toZ - fromZ);
        using (plot.Bench.Place(fromX, 0, fromZ, float.RadiansToDegrees(MathF.Atan2(run.X, run.Y))))
            border(plot.Bench, run.Length());
    }

    public static void Hedge(Workbench bench, float length) => Clipped(bench, length, 1.25f, new("#5C9352", "#376A48"));

    public static void LowHedge(Workbench bench, float length) => Clipped(bench, length, 0.8f, new("#6A9E50", "#3F7548"));

    public static void CopperHedge(Workbench bench, float length) => Clipped(bench, length, 1.1f, new("#C98A5E", "#8A5645"));

    public static void Pickets(Workbench bench, float length)
    {
        bench.Box(new(0, 0.5f, length / 2), new(0.1f, 0.14f, length), Palette.Trim);
        // Passing the length as the spacing gives one field, and so a post at both ends and none
        // between.
        Posts(bench, length, length, new(0.22f, 1.25f, 0.22f), Palette.Trim);
        Slats(bench, length, 0.52f, 0.26f, 1.05f, Palette.Trim);
    }

    public static void Boards(Workbench bench, float length)
    {
        using (bench.MadeOf(Surface.Wood))
            bench.Box(new(0, 0, length / 2), new(0.12f, 1.1f, length), Palette.Planks);
        Posts(bench, length, 3, new(0.26f, 1.3f, 0.26f), Palette.Wood);
    }

    public static void Rails(Workbench bench, float length) => PostAndRail(bench, length, Palette.Wood);

    public static void WhiteRails(Workbench bench, float length) => PostAndRail(bench, length, Palette.Trim);

    public static void StoneWall(Workbench bench, float length) => Wall(bench, length, Palette.Stone * 0.92f, Palette.Stone * 1.08f);

    public static void BrickWall(Workbench bench, float length) => Wall(bench, length, Palette.Brick, Palette.Trim * 0.95f);

    public static void Railings(Workbench bench, float length)
    {
        bench.Box(new(0, 0, length / 2), new(0.34f, 0.4f, length), Palette.Stone, bevel: 0);
        bench.Box(new(0, 1, length / 2), new(0.1f, 0.1f, length), Palette.Iron);
        Posts(bench, length, length, new(0.46f, 1.4f, 0.46f), Palette.Trim * 0.96f);
        Slats(bench, length, 0.45f, 0.12f, 1.3f, Palette.Iron);
    }

    private static void Clipped(Workbench bench, float length, float height, LeafPaint leaves)
    {
        const float Width = 0.72f, Overrun = 0.4f;
        using (bench.MadeOf(Surface.Foliage))
        {
            // The box starts 0.25 below the ground and is made taller by as much, so its top stays
            // at height. Overrun adds 0.2 at both ends, which lets hedges that share a corner
            // point grow into each other.
            bench.Box(new(0, -0.25f, length / 2), new(Width, height + 0.25f, length + Overrun), leaves.Low.Towards(leaves.Top, 0.35f), 0.22f,
                leaves.Top);
        }
    }

    private static void PostAndRail(Workbench bench, float length, Color color)
    {
        foreach (var y in new[] { 0.38f, 0.82f })
            bench.Box(new(0, y, length / 2), new(0.1f, 0.17f, length), color);
        Posts(bench, length, 3, new(0.24f, 1.2f, 0.24f), color);
    }

    private static void Wall(Workbench bench, float length, Color stone, Color coping)
    {
        bench.Box(new(0, 0, length / 2), new(0.42f, 0.7f, length), stone, bevel: 0);
        // Rests on the 0.7 high wall and overhangs it by 0.06 on both faces. The end posts, at
        // 1.1, rise above its top at 0.84.
        bench.Box(new(0, 0.7f, length / 2), new(0.54f, 0.14f, length), coping);
        Posts(bench, length, length, new(0.64f, 1.1f, 0.64f), stone, coping);
    }

    private static void Posts(Workbench bench, float length, float spacing, Vector3 size, Color color, Color? top = null)
    {
        // Rounds to whole fields and stretches them to fit: length 10 at spacing 3 gives 3 fields
        // of 3.33 and 4 posts. The minimum of 1 keeps both end posts on short runs.
        var fields = Math.Max(1, (int)MathF.Round(length / spacing));
        for (var i = 0; i <= fields; i++)
            bench.Box(new(0, 0, i * length / fields), size, color, bevel: 0, top);
    }

    // Flat and two-sided: a third of the triangles of a box.
    private static void Slats(Workbench bench, float length, float spacing, float width, float height, Color color)
    {
        // Starts at 1 and stops before count, leaving the ends to the posts: length 5 at spacing
        // 0.52 gives count 9 and 8 slats, 0.56 apart. Below two spacings there are none.
        var count = (int)(length / spacing);
        for (var i = 1; i < count; i++)
        {
            var (near, far) = (i * length / count - width / 2, i * length / count + width / 2);
            // Two quads 0.02 apart, with opposite normals, give the slat a face on either side.
            foreach (var side in new[] { -1, 1 })
            {
                var x = side * 0.01f;
                bench.Quad(new(x, 0, near), new(x, 0, far), new(x, height, far), new(x, height, near), new(side, 0, 0), color);
            }
        }
    }
}
