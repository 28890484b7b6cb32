/*
 * Assembles the bakery from the shared parts: walls and roof first, then each side's openings,
 * then dormers and chimney. Front and right walls are furnished inside their own OnWall scopes,
 * while the rest is placed in the building's coordinates. The heights on the front depend on each
 * other, so moving one part means checking its neighbours.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A wide shop with its oven's chimney at the side and a pretzel over the door.</summary>
public static class Bakery
{
    private const float UpperSill = 4.7f;
    private static readonly Body _main = new(Width: 9.4f, Depth: 8.4f, Height: 6.9f);

    public static void Build(Workbench bench)
    {
        bench.Walls(_main);
        bench.GableRoof(_main, 4.4f, 0.5f, 0.6f);
        bench.Skylights(_main, 4.4f, -2.1f, 2.1f);
        using (bench.OnWall(Side.Front, _main))
        {
            bench.Door(0, 1.4f, 2.35f, canopy: false, threshold: 0.25f);
            foreach (var x in new[] { -2.9f, 2.9f })
            {
                bench.DisplayWindow(x, 2.9f);
                // Starts just above the display window's top at 2.85 and ends at 1.3 from the
                // middle, which leaves room for the sign board's half width of 1.2.
                bench.Awning(x, 2.87f, 3.2f);
            }
            bench.SignBoard(0, 3.2f, 2.4f);
            bench.Windows(3, 3, UpperSill, 1.4f, 1.6f, WindowStyle.FlowerBox);
            using (bench.HangingSign(-4.3f, 4.6f))
                Pretzel(bench);
        }
        bench.FillWithWindows(_main, 2, 3.3f, Side.Left, Side.Back);
        // Set by hand because the chimney covers this wall from z = -0.1 to 2.1; here a local x of
        // -2.1 is z = -2.1.
        using (bench.OnWall(Side.Right, _main))
            foreach (var y in new[] { Openings.Sill, UpperSill })
                bench.Window(-2.1f, y, 1.4f, 1.7f);
        foreach (var x in new[] { -2.1f, 2.1f })
            bench.Dormer(x, _main.Height + 0.5f, -_main.Depth / 2 + 0.6f, 2, 1.5f);
        // Reaches 0.3 into the wall and up to 6.0, so the chimney's 5.8 lies inside it.
        bench.Box(new(_main.Width / 2 + 0.4f, -0.6f, 1), new(1.4f, 6.6f, 2.2f), Palette.Brick, 0.12f);
        bench.Chimney(_main.Width / 2 + 0.4f, 5.8f, 1, 6);
    }

    private static void Pretzel(Workbench bench)
    {
        const int Pieces = 12;
        Color crust = "#B9743C";
        for (var i = 0; i < Pieces; i++)
            bench.Beam(On(i), On(i + 1), 0.16f, 0.17f, crust * (0.95f + i % 2 * 0.08f));

        // The pretzel: a self-crossing loop that faces along the street.
        static Vector3 On(int piece)
        {
            // The remainder brings the last beam back to the first point and closes the loop.
            var angle = piece % Pieces * MathF.Tau / Pieces;
            return new(0, -0.3f + 0.5f * MathF.Sin(angle), 0.55f * MathF.Cos(angle) * (0.75f + 0.25f * MathF.Cos(3 * angle)));
        }
    }
}
