/*
 * Builds a hotel whose height and window rows both come from Storeys and Storey. Build draws the
 * body and roof, then the front by hand, and lets FillWithWindows do the other three walls with
 * the same two constants.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Four grand storeys, a red carpet's canopy and flags.</summary>
public static class Hotel
{
    private const int Storeys = 4;
    private const float Storey = 3.2f;
    private static readonly Body _main = new(Width: 12, Depth: 9.4f, Height: Storeys * Storey + 0.5f);

    public static void Build(Workbench bench)
    {
        bench.Walls(_main, plinth: 0.7f);
        bench.Band(_main, Storey + 0.4f);
        bench.MansardRoof(_main, 2.8f);
        using (bench.OnWall(Side.Front, _main))
        {
            bench.Door(0, 2.2f, 2.6f, canopy: false);
            bench.Awning(0, 3.1f, 4.2f, 2.2f);
            foreach (var x in new[] { -4.2f, 4.2f })
                bench.ArchedWindow(x, 1.4f, 1.8f, 2.1f);
            // Storey 0 is the ground floor with the door, so the rows start at 1; their sills are
            // at 4.5, 7.7 and 10.9.
            for (var storey = 1; storey < Storeys; storey++)
                bench.Windows(4, 2.8f, storey * Storey + 1.3f, 1.4f, 1.8f, storey == 2 ? WindowStyle.FlowerBox : WindowStyle.Plain);
            bench.Balcony(0, Storey + 0.5f, 5.2f, 1.2f);
            bench.SignBoard(0, _main.Height - 0.35f, 5);
        }
        // Windows in the mansard roof need a plane of their own, 0.15 behind the front wall, with
        // heights counted from the wall's top.
        using (bench.OnWall(0, _main.Depth / 2 - 0.15f))
            bench.Windows(3, 3.2f, _main.Height + 0.55f, 1.2f, 1.5f);
        bench.FillWithWindows(_main, Storeys, Storey, Side.Left, Side.Right, Side.Back);
        foreach (var x in new[] { -3.4f, 3.4f })
            bench.Flag(x, _main.Height + 3.2f, -2, 2.8f, bench.Paint.Accent);
    }
}
