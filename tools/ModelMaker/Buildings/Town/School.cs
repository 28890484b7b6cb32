/*
 * Builds a long house with a projecting middle and a bell turret on the ridge. Build draws the
 * main body first, then the middle in a frame before the front wall, and finally calls
 * BuildBellTurret in a frame at ridge height. The front windows are set by hand because the middle
 * covers the centre of that wall.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A long brick house with tall windows and a bell over the door.</summary>
public static class School
{
    private const float UpperSill = 4.9f;
    private static readonly Body _main = new(Width: 15, Depth: 8, Height: 7.2f);
    private static readonly Body _middle = new(Width: 5.4f, Depth: 3, Height: 7.8f);

    public static void Build(Workbench bench)
    {
        bench.Walls(_main, plinth: 0.7f);
        bench.Band(_main, 4, 0.3f, 0.1f);
        bench.GableRoof(_main, 3.8f, 0.5f, 0.6f);
        bench.Skylights(_main, 3.8f, -4.5f, 0, 4.5f);
        using (bench.OnWall(Side.Front, _main))
            foreach (var x in new[] { -5.9f, -4, 4, 5.9f })
            {
                bench.Window(x, 1.4f, 1.3f, 2.1f, WindowStyle.Lintel, rows: 3);
                bench.Window(x, UpperSill, 1.3f, 1.8f);
            }
        // The middle runs from z = -6.1 to -3.1, so it stands 2.1 before the front wall at -4 and
        // reaches 0.9 into the house.
        using (bench.Place(0, 0, -_main.Depth / 2 - 0.6f))
        {
            bench.Walls(_middle, plinth: 0.7f);
            // The roof is deeper than the walls below. Moved back by 1.9, its front stays flush at
            // -1.5 while its back runs into the main roof. Its ridge at 10.9 stays just under the
            // main one at 11.
            using (bench.Place(0, 0, 1.9f))
                bench.FrontGableRoof(_middle with { Depth = 6.8f }, 3.1f, 0.4f, 0.4f);
            using (bench.OnWall(Side.Front, _middle))
            {
                bench.Door(0, 2, 2.7f);
                bench.Windows(2, 2.1f, UpperSill, 1.4f, 1.9f, WindowStyle.Lintel);
                bench.Clock(0, 8.7f, 0.8f);
            }
        }
        bench.FillWithWindows(_main, 2, 3.5f, Side.Left, Side.Right, Side.Back);
        using (bench.Place(0, _main.Height + 3.9f, 0))
            BuildBellTurret(bench);
    }

    private static void BuildBellTurret(Workbench bench)
    {
        // Starts 0.6 below the frame, so the base sinks into both slopes of the roof.
        bench.Box(new(0, -0.6f, 0), new(2, 1, 2), Palette.Trim, 0.06f);
        foreach (var (x, z) in new[] { (-0.8f, -0.8f), (0.8f, -0.8f), (-0.8f, 0.8f), (0.8f, 0.8f) })
            bench.Box(new(x, 0.3f, z), new(0.24f, 1.6f, 0.24f), Palette.Trim);
        using (bench.MadeOf(Surface.Metal))
            bench.Turned(10, Palette.Gold, new(0.5f, 0.65f), new(0.42f, 0.8f), new(0.3f, 1.2f), new(0, 1.45f));
        // A height of 1.9 matches the top of the posts, 0.3 + 1.6, so the little roof rests on
        // them.
        bench.HipRoof(new Body(2, 2, 1.9f), 1.9f, 0.25f);
    }
}
