/*
 * Builds a low cottage whose thatch is broken by eyebrow dormers. Build adds walls and roof, calls
 * Eyebrow for two dormers in front and one at the back, then fills the four walls and sets the
 * chimney. Eyebrow always works towards the front, so the caller turns the frame for the back.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Low walls under a thick thatched roof.</summary>
public static class ThatchedCottage
{
    private static readonly Body _main = new(Width: 10.5f, Depth: 7.4f, Height: 3.3f);
    private const float RoofRise = 4.6f;

    public static void Build(Workbench bench)
    {
        bench.Walls(_main, corners: false);
        bench.ThatchRoof(_main, RoofRise);
        foreach (var x in new[] { -2.6f, 2.6f })
            Eyebrow(bench, x);
        // The half turn also mirrors x, so -1.2 comes out at 1.2 on the back slope.
        using (bench.Place(0, 0, 0, yaw: 180))
            Eyebrow(bench, -1.2f);
        using (bench.OnWall(Side.Front, _main))
        {
            bench.Door(0, 1.4f, 2.2f, canopy: false, threshold: 0.25f);
            bench.Windows(2, 6.2f, 1.05f, 1.6f, 1.35f, WindowStyle.Shutters | WindowStyle.FlowerBox);
        }
        foreach (var side in new[] { Side.Left, Side.Right })
            using (bench.OnWall(side, _main))
            {
                bench.Windows(2, 3.2f, 1.05f, 1.3f, 1.35f);
                bench.Window(0, _main.Height + 0.7f, 1.1f, 1.2f);
            }
        using (bench.OnWall(Side.Back, _main))
            bench.Windows(3, 3.2f, 1.05f, 1.3f, 1.35f);
        bench.Chimney(-3.4f, _main.Height + 2.6f, 0.6f, 3.4f, Palette.Stone);
    }

    // An eyebrow dormer.
    private static void Eyebrow(Workbench bench, float x)
    {
        using (bench.Place(x, _main.Height + 0.95f, -_main.Depth / 2 + 0.15f))
        {
            bench.Box(new(0, -0.2f, 1), new(1.9f, 1.5f, 2.2f), bench.Paint.Wall);
            // The box reaches from -0.1 to 2.1 along z, so a wall at distance 0.1 is its front
            // face.
            using (bench.OnWall(0, 0.1f))
                bench.Window(0, 0.1f, 1.1f, 1);
            var straw = bench.Paint.Roof;
            // The straw is tilted first and moved second; the other order would swing it around
            // the dormer's origin. The tilt lowers its front end and raises the back towards the
            // ridge. Faces pointing up get 0.99 of the roof colour, those pointing down 0.87.
            using (bench.MadeOf(Surface.Wood))
            using (bench.Place(Matrix4x4.CreateRotationX(-0.52f) * Matrix4x4.CreateTranslation(0, 2.2f, 2.1f)))
                bench.Lump(Vector3.Zero, new(1.65f, 0.62f, 2.7f), 2, 0, 0, (_, normal) => straw * (0.93f + 0.06f * normal.Y));
        }
    }
}
