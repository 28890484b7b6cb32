/*
 * Builds a station from two bodies with one centre: long low wings and a higher hall that stands
 * out 0.5 at front and back. Build draws both in a frame moved back by 1, and PlatformRoof then
 * works in plot coordinates in front of them. Its numbers therefore depend on that shift.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A country station: two low wings, a gabled hall with a clock, and a roof over the platform.</summary>
public static class Station
{
    private static readonly Body _wings = new(Width: 16, Depth: 6, Height: 4);
    private static readonly Body _hall = new(Width: 6, Depth: 7, Height: 6.4f);

    public static void Build(Workbench bench)
    {
        using (bench.Place(0, 0, 1))
        {
            bench.Walls(_wings);
            bench.HipRoof(_wings, 2.6f, 0.6f);
            bench.Walls(_hall);
            bench.FrontGableRoof(_hall, 3.8f, 0.5f, 0.6f);
            using (bench.OnWall(Side.Front, _hall))
            {
                bench.Clock(0, 7.7f, 0.95f);
                // These sills are at 4.5, above the platform roof at 3.5, so the roof does not cut
                // through the windows.
                bench.Windows(3, 1.7f, 4.5f, 1, 1.5f);
                bench.Door(0, 2, 2.6f, canopy: false);
            }
            // The hall covers the wall up to 3 on either side of the centre, so the windows start
            // at 4.2.
            using (bench.OnWall(Side.Front, _wings))
                foreach (var x in new[] { -6.2f, -4.2f, 4.2f, 6.2f })
                    bench.ArchedWindow(x, 1.3f, 1.2f, 2);
            using (bench.OnWall(Side.Back, _hall))
            {
                bench.RoundWindow(0, 7.5f, 0.6f);
                bench.Windows(2, 2.4f, 4.4f, 1.2f, 1.5f);
                bench.ArchedWindow(0, 1.1f, 2.4f, 2.6f);
            }
            bench.FillWithWindows(_wings, 1, 0, Side.Left, Side.Right, Side.Back);
            bench.Chimney(-5, _wings.Height + 1.2f, 0.8f, 2.6f);
        }
        PlatformRoof(bench);
    }

    private static void PlatformRoof(Workbench bench)
    {
        const float Width = 15, Height = 3.5f;
        bench.Box(new(0, -0.8f, -3.6f), new(Width + 1, 1.1f, 3.4f), "#DCCDB6", 0.08f);
        // Reaches from z = -5 to -2, where the wings' front wall stands once Build's shift is
        // counted.
        bench.Box(new(0, Height, -3.5f), new(Width, 0.18f, 3), bench.Paint.Accent, 0.06f);
        bench.Box(new(0, Height - 0.3f, -4.95f), new(Width + 0.1f, 0.46f, 0.12f), Palette.Trim);
        for (var i = 0; i < 5; i++)
        {
            // Posts stand at -7, -3.5, 0, 3.5 and 7, inside the roof's half width of 7.5.
            var x = (i - 2) * 3.5f;
            bench.Box(new(x, 0.2f, -4.6f), new(0.2f, Height - 0.2f, 0.2f), Palette.Iron);
            // Rises 0.9 while it runs 0.9 back towards the house, a brace at 45 degrees that ends
            // at the roof's underside.
            bench.Beam(new(x, Height - 0.9f, -4.6f), new(x, Height, -3.7f), 0.12f, 0.12f, Palette.Iron);
        }
    }
}
