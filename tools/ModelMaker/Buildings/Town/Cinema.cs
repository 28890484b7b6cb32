/*
 * Builds the cinema as a plain block with a flat roof and puts the show on its front wall. Build
 * draws the block and a small roof lantern, then works in the front wall's frame, where negative z
 * points out to the street, and calls Canopy while that frame is still open. The other three walls
 * are left to FillWithWindows.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A stepped front, a lit sign and bulbs around the canopy.</summary>
public static class Cinema
{
    private const float GlowByDay = 0.35f;
    private static readonly Body _main = new(Width: 10, Depth: 11, Height: 7.6f);

    public static void Build(Workbench bench)
    {
        bench.Walls(_main);
        bench.FlatRoof(_main, 0.6f);
        using (bench.Place(0, _main.Height, 1))
        {
            // Body takes width, depth, height while a box size takes width, height, depth, hence
            // the different order on the next line.
            var lantern = new Body(4.4f, 5.4f, 1.1f);
            bench.Box(new(0, 0, 0), new(lantern.Width, lantern.Height, lantern.Depth), bench.Paint.Accent);
            bench.HipRoof(lantern, 1.5f, 0.4f);
        }
        using (bench.OnWall(Side.Front, _main))
        {
            // The narrower a slab, the taller it is, which makes the steps. The factor on the wall
            // colour grows with height: 1, 1.01 and 1.02.
            foreach (var (width, height) in new[] { (8.2f, 8.6f), (5.6f, 9.6f), (3, 10.6f) })
            {
                bench.Box(new(0, 3, -0.05f), new(width, height - 3, 0.5f), bench.Paint.Wall * (1 + (height - 8.6f) * 0.01f), 0.08f);
                bench.Box(new(0, height - 0.05f, -0.05f), new(width + 0.2f, 0.24f, 0.7f), Palette.Trim);
            }
            foreach (var x in new[] { -1.3f, 0, 1.3f })
                bench.Box(new(x, 4.6f, -0.35f), new(0.5f, 4.4f, 0.22f), bench.Paint.Accent);
            foreach (var x in new[] { -1.1f, 1.1f })
                bench.Door(x, 1.7f, 2.5f, canopy: false, threshold: 0.2f);
            foreach (var x in new[] { -3.8f, 3.8f })
            {
                bench.Box(new(x, 0.9f, -0.08f), new(1.6f, 2.2f, 0.2f), Palette.Gold);
                // The picture is 0.12 smaller than its gold frame on each edge and stands 0.06
                // further out, so the frame shows as a border.
                bench.Box(new(x, 1.02f, -0.14f), new(1.36f, 1.96f, 0.2f), x < 0 ? Palette.Blue : Palette.Red);
                bench.Window(x, 5, 1.2f, 1.6f);
            }
            Canopy(bench);
        }
        bench.FillWithWindows(_main, 2, 3.4f, Side.Left, Side.Right, Side.Back);
    }

    private static void Canopy(Workbench bench)
    {
        const float Width = 8.4f, Reach = 2, Height = 3.3f;
        const int Bulbs = 9;
        bench.Box(new(0, Height, -Reach / 2), new(Width, 0.8f, Reach), bench.Paint.Accent, 0.1f);
        using (bench.MadeOf(Surface.Glow, GlowByDay))
        {
            // Centred on the canopy's front edge, so half of its 0.1 thickness stands out and the
            // lit sign is visible.
            bench.Box(new(0, Height + 0.14f, -Reach), new(Width - 0.5f, 0.52f, 0.1f), "#FFF1CC");
            // Centres the row: bulb 0 is at -4 * 0.95 = -3.8 and bulb 8 at 3.8, inside the
            // canopy's half width of 4.2.
            for (var i = 0; i < Bulbs; i++)
                bench.Ball(new((i - (Bulbs - 1) / 2f) * 0.95f, Height - 0.02f, -Reach + 0.1f), new(0.12f), "#FFD98A", 0);
        }
    }
}
