/*
 * Builds a two-storey house whose front is shared between a projecting wing and the main wall.
 * Build does the main body and opens a frame at the wing's centre for BuildWing, which knows only
 * its own body. The front openings of the main wall keep to positive x, because the wing covers
 * about -5 to 0.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Two storeys with a gabled wing towards the street.</summary>
public static class FamilyHome
{
    private static readonly Body _main = new(Width: 11.5f, Depth: 8.2f, Height: 7);
    private static readonly Body _wing = new(Width: 5, Depth: 3.4f, Height: 7);
    private const float RoofRise = 4.2f, UpperSill = 4.6f;

    public static void Build(Workbench bench)
    {
        bench.Walls(_main);
        bench.GableRoof(_main, RoofRise, 0.7f, 0.8f);
        // The centre lies 0.6 in front of the main wall. With a half depth of 1.7 the wing stands
        // out by 2.3 and reaches 1.1 into the house.
        using (bench.Place(-_main.Width * 0.215f, 0, -_main.Depth / 2 - 0.6f))
            BuildWing(bench);
        using (bench.OnWall(Side.Front, _main))
        {
            bench.Door(1.6f);
            bench.Window(4.2f, Openings.Sill, 1.6f, 1.8f, WindowStyle.FlowerBox);
            bench.Window(1.7f, UpperSill, 1.5f, 1.7f);
            bench.Window(4.2f, UpperSill, 1.5f, 1.7f);
        }
        using (bench.OnWall(Side.Left, _main))
        {
            bench.Window(0, Openings.Sill, 1.5f, 1.8f);
            bench.Window(0, UpperSill, 1.5f, 1.7f);
        }
        using (bench.OnWall(Side.Right, _main))
        {
            bench.Windows(2, 4, Openings.Sill, 1.5f, 1.8f);
            bench.Windows(2, 4, UpperSill, 1.5f, 1.7f);
            bench.Window(0, _main.Height + 0.9f, 1.1f, 1.2f, WindowStyle.Lintel);
        }
        using (bench.OnWall(Side.Back, _main))
        {
            bench.Windows(3, 3.5f, Openings.Sill, 1.5f, 1.8f);
            bench.Windows(3, 3.5f, UpperSill, 1.5f, 1.7f);
        }
        bench.Skylights(_main, RoofRise, -3, 0.4f);
        // Starts at 0.4 of the rise, below the tiles, and ends 1.3 above the ridge, since 0.4 and
        // 0.6 make up the whole rise.
        bench.Chimney(_main.Width * 0.33f, _main.Height + RoofRise * 0.4f, 0.9f, RoofRise * 0.6f + 1.3f);
    }

    private static void BuildWing(Workbench bench)
    {
        bench.Walls(_wing);
        // The longer roof is pushed back so that its rear end disappears in the main roof. This
        // works because its ridge, at 7 + 3.1 = 10.1, stays below the main one at 11.2.
        using (bench.Place(0, 0, 1.6f))
            bench.FrontGableRoof(_wing with { Depth = 6.4f }, 3.1f, 0.55f, 0.5f);
        using (bench.OnWall(Side.Front, _wing))
        {
            bench.Window(0, 1.3f, 2.5f, 2, WindowStyle.FlowerBox, columns: 3);
            bench.Window(0, UpperSill, 1.9f, 1.75f, WindowStyle.Shutters);
            bench.Window(0, _wing.Height + 0.7f, 0.95f, 1.1f, WindowStyle.Lintel, columns: 1);
        }
    }
}
