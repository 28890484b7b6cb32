/*
 * Builds a house from two overlapping bodies inside a frame moved 1 back. The main body gets its
 * hipped roof, porch and openings first; the wing then gets a nested frame of its own, so its
 * walls, roof and windows are measured from the wing's centre.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A wide house on one floor, with a wing and a terrace in the corner between them.</summary>
public static class Bungalow
{
    private static readonly Body _main = new(Width: 12.5f, Depth: 7.4f, Height: 3.7f);
    private static readonly Body _wing = new(Width: 5, Depth: 4.4f, Height: 3.7f);

    public static void Build(Workbench bench)
    {
        using (bench.Place(0, 0, 1))
        {
            bench.Walls(_main);
            bench.HipRoof(_main, 2.9f);
            using (bench.OnWall(Side.Front, _main))
            {
                bench.Door(0.4f, canopy: false);
                bench.Window(3.9f, 1.1f, 3, 2.1f, WindowStyle.FlowerBox, columns: 3);
                bench.Porch(2, 3.5f, 8, 1.9f, posts: 4);
            }
            bench.FillWithWindows(_main, 1, 0, Side.Left, Side.Right, Side.Back);
            bench.Skylights(_main, 2.9f, -2, 0.4f);
            bench.Chimney(2.6f, _main.Height + 1.3f, 0.6f, 2.6f);

            // The wing's centre lies 1.2 in front of the main wall and its half depth is 2.2, so
            // it stands out by 3.4 and reaches 1 into the house, which hides its back wall.
            using (bench.Place(-3.6f, 0, -_main.Depth / 2 - 1.2f))
            {
                bench.Walls(_wing);
                // The roof is 2.8 deeper than the wing. Moving it back by half of that keeps its
                // front flush and runs the rest into the main roof.
                using (bench.Place(0, 0, 1.4f))
                    bench.FrontGableRoof(_wing with { Depth = 7.2f }, 2.6f);
                using (bench.OnWall(Side.Front, _wing))
                    bench.Window(0, 1.2f, 2.4f, 1.9f, WindowStyle.Shutters | WindowStyle.FlowerBox, columns: 3);
                using (bench.OnWall(Side.Front, _wing))
                    bench.RoundWindow(0, _wing.Height + 1, 0.42f);
            }
        }
    }
}
