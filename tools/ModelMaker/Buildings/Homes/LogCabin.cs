/*
 * Stacks the walls from single logs instead of calling Walls, on a stone base and inside a frame
 * raised by 0.3. Roof and openings use that frame too, while the outside chimney is placed
 * afterwards from the ground. The right wall gets no openings because the chimney stands against
 * it.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Whole logs, a steep roof and a stone chimney on the outside.</summary>
public static class LogCabin
{
    private const int Courses = 8;
    private const float Log = 0.46f, RoofRise = 4.7f;
    /// <summary>
    /// The height follows from the logs, 8 * 0.46 = 3.68, so the roof always meets the top course.
    /// </summary>
    private static readonly Body _main = new(Width: 8.6f, Depth: 7, Height: Courses * Log);

    public static void Build(Workbench bench)
    {
        var wall = bench.Paint.Wall;
        bench.Box(new(0, -1, 0), new(_main.Width + 0.5f, 1.35f, _main.Depth + 0.5f), Palette.Stone, 0.1f);
        // The base ends at 0.35, so the lowest logs sink 0.05 into it.
        using (bench.Place(0, 0.3f, 0))
        {
            using (bench.MadeOf(Surface.Wood))
                for (var i = 0; i < Courses; i++)
                    for (var side = -1; side <= 1; side += 2)
                    {
                        // The courses of neighbouring walls lie half a log apart, so that their ends cross.
                        bench.Box(new(0, i * Log, side * _main.Depth / 2), new(_main.Width + 0.9f, Log, 0.44f), bench.Random.Vary(wall, 0.05f), 0.14f);
                        bench.Box(new(side * _main.Width / 2, (i - 0.5f) * Log, 0), new(0.44f, Log, _main.Depth + 0.9f),
                            bench.Random.Vary(wall, 0.05f), 0.14f);
                    }
            bench.GableRoof(_main, RoofRise, 1, 0.9f, wall: wall * 0.94f);
            bench.Skylights(_main, RoofRise, 0);
            // The logs are 0.44 thick and centred on the wall line, so their faces lie 0.22
            // outside it. The extra 0.2 brings door and windows out to them.
            using (bench.OnWall(0, _main.Depth / 2 + 0.2f))
            {
                bench.Door(-1.4f, 1.35f, 2.2f, canopy: false, threshold: 0.1f);
                bench.Window(1.9f, 1.1f, 1.7f, 1.4f, WindowStyle.Shutters | WindowStyle.FlowerBox);
            }
            using (bench.OnWall((float)Side.Left, _main.Width / 2 + 0.2f))
            {
                bench.Windows(2, 3, 1.1f, 1.2f, 1.3f);
                bench.Window(0, _main.Height + 0.9f, 1.1f, 1.2f);
            }
            using (bench.OnWall((float)Side.Back, _main.Depth / 2 + 0.2f))
                bench.Windows(2, 3.6f, 1.1f, 1.3f, 1.3f);
        }
        bench.Box(new(_main.Width / 2 + 0.75f, -0.8f, 0.4f), new(1.3f, 4.6f, 2), Palette.Stone, 0.16f);
        // Starts at 3.6, inside the stone stack that ends at 3.8, so no gap shows.
        bench.Chimney(_main.Width / 2 + 0.75f, 3.6f, 0.4f, 6.1f, Palette.Stone);
    }
}
