/*
 * Offers two cottages built on one shared private Build. WithDormers and WithPorch choose a body,
 * let Build add walls, roof, openings, skylights and chimney, then attach their own dormers or
 * porch using the same body. Sizes in Build that must fit both variants are derived from the body
 * or from RoofRise.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>One storey under a steep roof; the smallest home with a garden.</summary>
public static class Cottage
{
    private static readonly Body _main = new(Width: 10, Depth: 8.4f, Height: 4.1f);
    private const float RoofRise = 5;

    public static void WithDormers(Workbench bench)
    {
        Build(bench, _main);
        // At 0.55 behind the eaves the slope has risen by 5 * 0.55 / 4.2 = 0.65, so a base at 0.55
        // stays just under the tiles.
        foreach (var x in new[] { -2.3f, 2.3f })
            bench.Dormer(x, _main.Height + 0.55f, -_main.Depth / 2 + 0.55f);
    }

    /// <summary>A narrower one with a plain roof and a porch over the whole front.</summary>
    public static void WithPorch(Workbench bench)
    {
        var body = _main with { Width = 9, Depth = 8 };
        Build(bench, body);
        using (bench.OnWall(Side.Front, body))
            bench.Porch(0, 3.95f, 8.4f, 2.2f, posts: 4);
        bench.Dormer(0, body.Height + 0.9f, -body.Depth / 2 + 0.8f, 2.6f);
    }

    private static void Build(Workbench bench, Body body)
    {
        bench.Walls(body);
        bench.GableRoof(body, RoofRise, 0.7f, 0.9f);
        using (bench.OnWall(Side.Front, body))
        {
            bench.Door(0);
            bench.Windows(2, body.Width * 0.62f, Openings.Sill, 1.6f, 1.75f, WindowStyle.Shutters | WindowStyle.FlowerBox);
        }
        using (bench.OnWall(Side.Left, body))
        {
            bench.Windows(2, 3.7f, Openings.Sill, 1.4f, 1.7f);
            // Above the eaves, in the gable: the ridge runs along x, so the left and right walls
            // carry the triangles.
            bench.Window(0, body.Height + 1.1f, 1.2f, 1.4f, WindowStyle.Lintel);
        }
        using (bench.OnWall(Side.Right, body))
        {
            bench.Window(0, Openings.Sill, 1.7f, 1.7f, WindowStyle.Shutters);
            bench.Window(0, body.Height + 1.1f, 1.2f, 1.4f, WindowStyle.Lintel);
        }
        using (bench.OnWall(Side.Back, body))
        {
            bench.Windows(2, body.Width * 0.56f, Openings.Sill, 1.5f, 1.7f);
            bench.Door(0, 1.3f, 2.4f, canopy: false);
        }
        bench.Skylights(body, RoofRise, -2.6f, 0);
        // The shares 0.45 and 0.55 add up to the full rise, so the shaft ends 1.4 above the ridge
        // whatever RoofRise is.
        bench.Chimney(body.Width * 0.3f, body.Height + RoofRise * 0.45f, 1.1f, RoofRise * 0.55f + 1.4f);
    }
}
