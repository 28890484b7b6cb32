/*
 * Builds a temple front before a plain hall. Build places the hall's walls, then a roof that is
 * deeper than the hall, and fills the space beneath it with podium, steps and columns measured
 * from the front wall. Floor is the level on which wall plinth, podium, columns and door agree,
 * and OpenBook decorates the gable.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A little temple for books: steps, columns and a wide gable.</summary>
public static class Library
{
    private const int Columns = 6;
    private const float Floor = 1;
    private static readonly Body _main = new(Width: 11, Depth: 9.6f, Height: 6.6f);

    public static void Build(Workbench bench)
    {
        bench.Walls(_main, plinth: Floor, corners: false);
        // Half of the extra 2.4 depth: the roof's back edge stays at the rear wall, z = 4.8, and
        // the added depth is all at the front.
        using (bench.Place(0, 0, -1.2f))
        {
            // Roof and beam reach over the columns.
            var covered = _main with { Depth = _main.Depth + 2.4f };
            bench.FrontGableRoof(covered, 3, 0.5f, 0.5f);
            bench.Band(covered, _main.Height - 0.6f, 0.6f, 0.1f);
        }
        using (bench.OnWall(Side.Front, _main))
        {
            bench.Box(new(0, -0.6f, -1.2f), new(_main.Width + 0.3f, Floor + 0.6f, 2.6f), Palette.Stone, 0.06f);
            // The step tops are at 0.75, 0.5 and 0.25, below the podium's top at 1. Each lies 0.4
            // further out and is 0.5 deep, so they overlap by 0.1.
            for (var step = 0; step < 3; step++)
                bench.Box(new(0, -0.3f, -2.6f - step * 0.4f), new(_main.Width - 1.4f, 1.05f - step * 0.25f, 0.5f), Palette.Stone, 0.05f);
            // Six columns run from x = -5.1 to 5.1. Their height of 5 ends at 6, where the beam
            // begins.
            for (var i = 0; i < Columns; i++)
                bench.Column((i - (Columns - 1) / 2f) * 2.04f, -2, Floor, _main.Height - Floor - 0.6f, 0.3f);
            bench.Door(0, 1.8f, 3, canopy: false, threshold: Floor);
            bench.Windows(2, 6.6f, 2.2f, 1.5f, 2.4f, WindowStyle.Lintel);
        }
        // This plane is the front of the deepened roof, 2.4 before the wall, so the book is on the
        // gable and not behind it.
        using (bench.OnWall(0, _main.Depth / 2 + 2.4f))
            OpenBook(bench, _main.Height + 1.1f);
        foreach (var side in new[] { Side.Left, Side.Right })
            using (bench.OnWall(side, _main))
                for (var i = -1; i <= 1; i++)
                    bench.ArchedWindow(i * 3, 2, 1.4f, 3);
        using (bench.OnWall(Side.Back, _main))
        {
            for (var i = -1; i <= 1; i++)
                bench.ArchedWindow(i * 3.3f, 2, 1.6f, 3.2f);
            bench.RoundWindow(0, _main.Height + 1, 0.6f);
        }
    }

    private static void OpenBook(Workbench bench, float y)
    {
        foreach (var side in new[] { -1, 1 })
        {
            bench.Box(new(side * 0.62f, y - 0.6f, -0.12f), new(1.24f, 1.2f, 0.14f), bench.Paint.Accent);
            // Smaller than the cover and 0.08 further out; the two pages leave a gap of 0.14 in
            // the middle where the cover shows as a spine.
            bench.Box(new(side * 0.6f, y - 0.48f, -0.2f), new(1.06f, 0.96f, 0.14f), "#FFFBF0");
        }
    }
}
