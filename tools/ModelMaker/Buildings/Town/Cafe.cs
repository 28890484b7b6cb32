/*
 * Builds the café on the workbench it is given, in plot coordinates where the front looks towards
 * negative z. Build draws the house inside a shifted frame, leaves that frame, and then adds the
 * terrace and calls Table for three spots. The using blocks scope each frame, so whatever is drawn
 * after one closes is measured from the plot again.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A low corner house with a glazed front and tables on its terrace.</summary>
public static class Cafe
{
    private static readonly Body _main = new(Width: 9, Depth: 6.6f, Height: 4.4f);

    public static void Build(Workbench bench)
    {
        // The shift puts the front wall at z = 1.7 - 3.3 = -1.6 and leaves the front of the plot
        // free for the terrace.
        using (bench.Place(0, 0, 1.7f))
        {
            bench.Walls(_main);
            bench.HipRoof(_main, 3.4f, 0.7f);
            using (bench.OnWall(Side.Front, _main))
            {
                bench.Door(0, 1.5f, 2.4f, canopy: false, threshold: 0.3f);
                foreach (var x in new[] { -2.8f, 2.8f })
                    bench.DisplayWindow(x, 3, 2.3f);
                bench.Awning(0, 2.85f, _main.Width - 0.3f, 1.8f);
            }
            foreach (var side in new[] { Side.Left, Side.Right })
                using (bench.OnWall(side, _main))
                    bench.Windows(2, 3, 1.2f, 1.8f, 1.9f, WindowStyle.FlowerBox);
            bench.FillWithWindows(_main, 1, 0, Side.Back);
            bench.Dormer(0, _main.Height + 0.35f, -_main.Depth / 2 + 0.5f, 2.2f, 1.5f);
            bench.Chimney(2.6f, _main.Height + 1, 1, 3);
        }
        // Runs from z = -5.4 to -1.4, so it tucks 0.2 under the front wall. Its top is at -0.8 + 1
        // = 0.2, the height at which Table sets its frame.
        bench.Box(new(0, -0.8f, -3.4f), new(9.4f, 1, 4), "#E2D2BC", 0.08f);
        foreach (var (x, z) in new[] { (-3.1f, -4), (3.1f, -4), (0.2f, -4.3f) })
            Table(bench, x, z);
    }

    private static void Table(Workbench bench, float x, float z)
    {
        using (bench.Place(x, 0.2f, z))
        {
            bench.Turned(10, Palette.Trim, new(0.3f, 0), new(0.07f, 0.08f), new(0.07f, 0.72f), new(0.58f, 0.75f), new(0.58f, 0.83f), new(0, 0.84f));
            // The sign mirrors seat and backrest, so the two chairs face each other across the
            // table along x.
            foreach (var side in new[] { -1, 1 })
            {
                bench.Box(new(side * 0.95f, 0, 0), new(0.46f, 0.5f, 0.46f), Palette.Wood, 0.06f);
                bench.Box(new(side * 1.16f, 0.45f, 0), new(0.1f, 0.5f, 0.46f), Palette.Wood);
            }
        }
    }
}
