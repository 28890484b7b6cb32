/*
 * Builds a symmetrical two-storey house on a single body. Build adds walls, roof and band, then
 * the openings wall by wall, each in that wall's frame, where negative z points outwards. The
 * balcony, its columns and the door share the front frame and have to be moved together.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A large house with a hipped roof, two chimneys and a balcony above the door.</summary>
public static class Villa
{
    private static readonly Body _main = new(Width: 11, Depth: 9, Height: 7);
    private const float UpperSill = 4.6f;

    public static void Build(Workbench bench)
    {
        bench.Walls(_main);
        bench.HipRoof(_main with { Height = _main.Height + 0.1f }, 4, 0.9f);
        bench.Band(_main, 3.75f);
        using (bench.OnWall(Side.Front, _main))
        {
            bench.Door(0, 1.6f, 2.6f, canopy: false);
            bench.Windows(2, 7, 1.3f, 1.7f, 1.9f, WindowStyle.Shutters);
            bench.Windows(2, 7, UpperSill, 1.6f, 1.7f, WindowStyle.Shutters);
            // The columns start at 0.35 and end at 3.55, just inside the balcony slab that begins
            // at 3.5. Standing 1.5 out, they stay under its reach of 1.95.
            foreach (var x in new[] { -1.5f, 1.5f })
                bench.Column(x, -1.5f, 0.35f, 3.2f, 0.18f);
            bench.Balcony(0, 3.5f, 3.8f, 1.95f);
            bench.Window(0, 4.2f, 1.5f, 2.2f, rows: 3);
        }
        foreach (var side in new[] { Side.Left, Side.Right })
            using (bench.OnWall(side, _main))
            {
                bench.Windows(2, 4.6f, 1.3f, 1.5f, 1.9f);
                bench.Windows(2, 4.6f, UpperSill, 1.5f, 1.7f, WindowStyle.FlowerBox);
            }
        using (bench.OnWall(Side.Back, _main))
        {
            bench.Windows(3, 3.4f, 1.3f, 1.5f, 1.9f);
            bench.Windows(3, 3.4f, UpperSill, 1.5f, 1.7f);
        }
        bench.Skylights(_main, 4, 0.4f);
        // Both shafts start 1.6 above the eaves, hidden by the roof, and pass the ridge at about
        // 11 to end at 11.8 and 11.6.
        bench.Chimney(-2.4f, _main.Height + 1.6f, 1.8f, 3.2f);
        bench.Chimney(2.6f, _main.Height + 1.6f, -1.2f, 3);
    }
}
