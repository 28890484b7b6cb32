/*
 * Builds a gate house and a hose tower side by side, each in its own frame, so their walls and
 * openings are measured from their own centres. The house spans x = -6.5 to 3.5 and the tower 3.4
 * to 6.6; the overlap of 0.1 joins them. Moving one frame means checking the other, the right
 * wall's windows and the gold ball.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Two red gates and a tower in which the hoses dry.</summary>
public static class FireStation
{
    private const float UpperSill = 5;
    private static readonly Body _main = new(Width: 10, Depth: 9, Height: 7.2f);
    private static readonly Body _tower = new(Width: 3.2f, Depth: 3.2f, Height: 12.4f);

    public static void Build(Workbench bench)
    {
        using (bench.Place(-1.5f, 0, 0))
        {
            bench.Walls(_main);
            bench.Band(_main, 4.2f);
            bench.HipRoof(_main, 3.2f, 0.7f);
            using (bench.OnWall(Side.Front, _main))
            {
                foreach (var x in new[] { -2.4f, 2.4f })
                {
                    bench.Gate(x, 3.4f, 3.4f, bench.Paint.Accent);
                    bench.Panes(x, 2.4f, 2.6f, 0.7f, 4, 1, -0.32f);
                }
                bench.Windows(4, 2.4f, UpperSill, 1.3f, 1.6f);
            }
            bench.FillWithWindows(_main, 2, 3.5f, Side.Left, Side.Back);
            // The tower stands against this wall from z = -0.2 to 3, so the wall is not filled
            // automatically; one window per storey goes at -2.4, towards the street.
            using (bench.OnWall(Side.Right, _main))
                foreach (var y in new[] { Openings.Sill, UpperSill })
                    bench.Window(-2.4f, y, 1.4f, 1.6f);
        }
        using (bench.Place(5, 0, 1.4f))
        {
            bench.Walls(_tower);
            bench.Band(_tower, 9.4f, 0.3f, 0.15f);
            bench.HipRoof(_tower, 2.6f, 0.5f);
            foreach (var side in Enum.GetValues<Side>())
                using (bench.OnWall(side, _tower))
                {
                    bench.ArchedWindow(0, 10, 1.2f, 1.7f);
                    bench.Window(0, 5.6f, 1, 1.5f);
                }
            using (bench.OnWall(Side.Front, _tower))
                bench.Door(0, 1.3f);
        }
        // Drawn in plot coordinates after both frames have closed: x repeats the house's shift of
        // -1.5, and z is just before its front wall at -4.5.
        bench.Ball(new(-1.5f, 4.75f, -4.75f), new(0.34f, 0.34f, 0.2f), Palette.Gold);
    }
}
