/*
 * Builds a roof on two rows of posts with nothing between them but four stalls. Build lays the
 * floor, has Post set ten posts with braces, adds beam, roof and a glazed lantern, and then opens
 * a frame for each Stall. Posts and stalls share the spacing of 2.85, so change both together.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>An open hall on posts with stalls under its roof.</summary>
public static class MarketHall
{
    private static readonly Body _main = new(Width: 12, Depth: 8, Height: 4.2f);

    public static void Build(Workbench bench)
    {
        bench.Box(new(0, -0.8f, 0), new(_main.Width + 1, 1.05f, _main.Depth + 1), "#DCCDB6", 0.08f);
        foreach (var z in new[] { -_main.Depth / 2, _main.Depth / 2 })
            for (var i = 0; i < 5; i++)
                Post(bench, (i - 2) * 2.85f, z);
        bench.Band(_main, _main.Height - 0.35f, 0.4f, 0.2f);
        bench.HipRoof(_main, 3.4f, 0.9f);
        // The roof climbs 3.4 above the walls, so a lantern that starts at 2.7 has its foot hidden
        // in the roof.
        using (bench.Place(0, _main.Height + 2.7f, 0))
        {
            bench.Box(Vector3.Zero, new(3.4f, 1.5f, 1.8f), Palette.Trim, 0.06f);
            using (bench.OnWall(0, 0.9f))
                bench.Panes(0, 0.7f, 2.8f, 0.6f, 4, 1, -0.02f);
            // The same block as the box above, but in Body's order of width, depth, height.
            bench.GableRoof(new Body(3.4f, 1.8f, 1.5f), 1, 0.25f, 0.3f);
        }
        Color[] fruits = ["#E2703F", "#D2564A", "#8FB65A", "#F0C04E"];
        // Stalls stand at -4.275, -1.425, 1.425 and 4.275, halfway between the posts. There must
        // be a colour for each stall.
        for (var stall = 0; stall < 4; stall++)
            using (bench.Place((stall - 1.5f) * 2.85f, 0.2f, -2.2f))
                Stall(bench, fruits[stall]);
    }

    private static void Post(Workbench bench, float x, float z)
    {
        bench.Box(new(x, 0.2f, z), new(0.4f, _main.Height - 0.3f, 0.4f), Palette.Wood, 0.06f);
        // Skips a brace that would leave the hall: the post at 5.7 gets one to 4.8 but none to
        // 6.6, as the half width is 6.
        foreach (var side in new[] { -1, 1 })
            if (MathF.Abs(x + side * 0.9f) < _main.Width / 2)
                bench.Beam(new(x, _main.Height - 1.3f, z), new(x + side * 0.9f, _main.Height - 0.3f, z), 0.16f, 0.16f, Palette.Wood);
    }

    private static void Stall(Workbench bench, Color goods)
    {
        bench.Box(Vector3.Zero, new(2, 0.9f, 0.9f), Palette.Planks, 0.05f);
        using (bench.Place(0, 0.9f, 0))
            for (var i = 0; i < 3; i++)
                bench.Ball(new(-0.6f + i * 0.6f, 0.04f, -0.05f), new(0.3f, 0.2f, 0.34f), goods * (0.94f + i * 0.05f), 0, 0.2f);
    }
}
