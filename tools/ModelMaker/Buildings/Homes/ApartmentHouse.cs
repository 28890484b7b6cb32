/*
 * Models a block of flats around the origin, with its front towards negative z. Build puts up
 * walls, band and roof, works on the front in that wall's own frame, hands the other three sides
 * to FillWithWindows and ends with RoofGarden. Both methods read _main, so a change to the storey
 * constants also lifts the garden.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Street;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Four storeys of flats with balconies and a garden on the roof.</summary>
public static class ApartmentHouse
{
    private const int Storeys = 4;
    private const float Storey = 3.1f;
    /// <summary>
    /// Four storeys of 3.1 and 0.6 on top give 13 up to the eaves.
    /// </summary>
    private static readonly Body _main = new(Width: 12.4f, Depth: 9, Height: Storeys * Storey + 0.6f);

    public static void Build(Workbench bench)
    {
        bench.Walls(_main);
        bench.Band(_main, Storey + 0.35f, 0.26f, 0.1f);
        bench.FlatRoof(_main, 0.8f);
        using (bench.OnWall(Side.Front, _main))
        {
            bench.Door(0, 1.8f, 2.5f);
            bench.Windows(2, 8, Openings.Sill, 2, 1.7f);
            // Starts at 1 because the ground floor has its door and windows already; floor becomes
            // 3.6, 6.7 and 9.8.
            for (var storey = 1; storey < Storeys; storey++)
            {
                var floor = storey * Storey + 0.5f;
                bench.Window(0, floor + 0.9f, 1.4f, 1.7f, WindowStyle.FlowerBox);
                foreach (var x in new[] { -3.9f, 3.9f })
                {
                    bench.Window(x, floor + 0.15f, 2.2f, 2.3f, columns: 2, rows: 1);
                    bench.Balcony(x, floor - 0.3f, 3.2f, 1.3f);
                }
            }
        }
        bench.FillWithWindows(_main, Storeys, Storey, Side.Left, Side.Right, Side.Back);
        RoofGarden(bench);
    }

    private static void RoofGarden(Workbench bench)
    {
        var leaves = Palette.Leaves(bench.Season);
        // Moves the origin to the top of the walls, so heights below count from the roof.
        using (bench.Place(0, _main.Height, 0))
        {
            bench.Box(new(3.6f, 0, 1.8f), new(3, 2.2f, 3), bench.Paint.Accent, 0.08f);
            bench.Box(new(3.6f, 2.1f, 1.8f), new(3.4f, 0.24f, 3.4f), Palette.Trim);
            bench.Box(new(-2.6f, 0, 2.6f), new(5, 0.6f, 1.4f), Palette.Wood, 0.08f);
            bench.Box(new(-1.6f, 0, -1.2f), new(7, 0.25f, 4.8f), Palette.Planks);
            // Lifted by 0.25, the thickness of the planks, so that the parasol stands on them.
            using (bench.Place(-2.4f, 0.25f, -1.2f))
                Furniture.Parasol(bench);
            using (bench.MadeOf(Surface.Foliage))
                for (var i = 0; i < 4; i++)
                    bench.Ball(new(-4.4f + i * 1.2f, 0.9f, 2.6f), new(0.7f, 0.6f, 0.6f), leaves.Low.Towards(leaves.Top, 0.7f), 1, 0.3f);
        }
    }
}
