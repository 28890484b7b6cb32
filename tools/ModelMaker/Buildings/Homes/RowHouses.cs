/*
 * Builds one long body and roof, then gives each home its own front inside a loop. The loop
 * repaints the bench per home, so walls and roof come before it, and the fronts and dormers pick
 * up the colours of their home.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Three narrow homes under one roof, each with a door in its own colour.</summary>
public static class RowHouses
{
    private const int Homes = 3;
    private const float HomeWidth = 5.2f, UpperSill = 4.5f;
    private static readonly Body _main = new(Width: Homes * HomeWidth, Depth: 8, Height: 6.8f);

    public static void Build(Workbench bench)
    {
        // Both lists read bench.Paint before the loop replaces it, and need an entry for each of
        // the Homes.
        Color[] doors = [bench.Paint.Accent, Palette.Amber, Palette.Teal];
        Color[] walls = [bench.Paint.Wall, Palette.Mist, Palette.Butter];
        bench.Walls(_main);
        bench.GableRoof(_main, 4.2f, 0.4f, 0.6f);
        bench.Skylights(_main, 4.2f, -HomeWidth, 0, HomeWidth);
        for (var home = 0; home < Homes; home++)
        {
            // Replaces only accent and wall. The last home's colours stay on the bench after the
            // loop.
            bench.Paint = bench.Paint with { Accent = doors[home], Wall = walls[home] };
            // The centres lie at -5.2, 0 and 5.2.
            using (bench.Place((home - (Homes - 1) / 2f) * HomeWidth, 0, 0))
            {
                bench.Box(new(0, 0.5f, -_main.Depth / 2), new(HomeWidth - 0.1f, _main.Height - 0.6f, 0.12f), bench.Paint.Wall);
                using (bench.OnWall(Side.Front, _main))
                {
                    bench.Door(-1.2f, 1.3f, 2.4f);
                    bench.Window(1.2f, Openings.Sill, 1.5f, 1.7f, WindowStyle.FlowerBox);
                    bench.Windows(2, 2.4f, UpperSill, 1.2f, 1.6f);
                }
                bench.Dormer(0, _main.Height + 0.5f, -_main.Depth / 2 + 0.6f, 1.9f, 1.5f);
            }
            // Skips the first home, leaving strips at -2.6 and 2.6, where they cover the 0.1 gaps
            // between the front panels.
            if (home > 0)
                bench.Box(new((home - Homes / 2f) * HomeWidth, 0, -_main.Depth / 2), new(0.3f, _main.Height, 0.36f), Palette.Trim);
        }
        bench.FillWithWindows(_main, 2, 3.15f, Side.Left, Side.Right, Side.Back);
        foreach (var x in new[] { -HomeWidth / 2, HomeWidth / 2 })
            bench.Chimney(x, _main.Height + 2.6f, 0.9f, 3);
    }
}
