/*
 * Builds a stone ground floor and a larger plastered box above it, then dresses both wall by wall.
 * Heights in both bodies count from the ground, so _upper serves as the reference for roof,
 * timbers and upper windows although its box starts only near GroundFloor. GableTimbers runs
 * inside the wall frame its caller has opened.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>An old house whose timbered upper floor leans out over the street.</summary>
public static class TimberHouse
{
    private const float GroundFloor = 3.3f, UpperSill = 4.45f, RoofRise = 5.2f;
    private static readonly Body _ground = new(Width: 8.2f, Depth: 8, Height: GroundFloor);
    /// <summary>
    /// One unit wider and deeper than the ground floor, which makes an overhang of 0.5 on every
    /// side.
    /// </summary>
    private static readonly Body _upper = new(Width: 9.2f, Depth: 9, Height: 6.8f);
    private static readonly Color _timber = "#8A5F45";

    public static void Build(Workbench bench)
    {
        bench.Walls(_ground, corners: false, wall: Palette.Stone * 1.06f);
        // Starts 0.1 below the top of the stone walls to close the joint and still ends at 6.8.
        bench.Box(new(0, GroundFloor - 0.1f, 0), new(_upper.Width, _upper.Height - GroundFloor + 0.1f, _upper.Depth), bench.Paint.Wall);
        bench.FrontGableRoof(_upper, RoofRise, 0.55f, 0.5f, boards: true);
        using (bench.OnWall(Side.Front, _ground))
        {
            bench.Door(0, 1.5f, 2.3f, canopy: false);
            bench.Windows(2, 5, 1.2f, 1.5f, 1.5f, WindowStyle.FlowerBox);
        }
        foreach (var side in Enum.GetValues<Side>())
            using (bench.OnWall(side, _upper))
            {
                bench.Timbers(_upper.Length(side), GroundFloor - 0.1f, _upper.Height - GroundFloor + 0.1f, 4, _timber);
                bench.Windows(2, _upper.Length(side) / 4, UpperSill, 1.25f, 1.5f, side == Side.Front ? WindowStyle.FlowerBox : WindowStyle.Plain);
            }
        // Only these two sides have a gable, since the ridge runs from front to back.
        foreach (var side in new[] { Side.Front, Side.Back })
            using (bench.OnWall(side, _upper))
                GableTimbers(bench);
        foreach (var side in new[] { Side.Left, Side.Right, Side.Back })
            using (bench.OnWall(side, _ground))
                bench.Windows(2, 3.6f, 1.2f, 1.3f, 1.4f);
        bench.Chimney(2.4f, _upper.Height + 1.2f, 1.6f, 4.6f);
    }

    private static void GableTimbers(Workbench bench)
    {
        const float Depth = -0.05f;
        bench.Window(0, _upper.Height + 0.75f, 1.1f, 1.3f);
        // The bar sits 2.3 above the eaves, where the gable is still 2.56 wide to each side, so
        // its half length of 2.3 stays inside.
        bench.Box(new(0, _upper.Height + 2.3f, Depth), new(4.6f, 0.22f, 0.16f), _timber);
        bench.Box(new(0, _upper.Height + 2.4f, Depth), new(0.22f, 2.2f, 0.16f), _timber);
        // The braces lean inwards and end at the crossbar.
        foreach (var side in new[] { -1, 1 })
            bench.Beam(new(side * 2.9f, _upper.Height, Depth), new(side * 1.3f, _upper.Height + 2.4f, Depth), 0.16f, 0.22f, _timber);
    }
}
