/*
 * Builds a small hut in two frames: stilts, deck and steps count their heights from the ground,
 * while walls, stripes, roof and door sit inside a Place that raises the origin to Floor. Changing
 * Floor moves the deck and the hut, but the stilts and steps have fixed heights and must be
 * adjusted with it.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A striped hut on short stilts; three in a row make a beach.</summary>
public static class BeachHut
{
    private const float Floor = 0.7f;
    private static readonly Body _main = new(Width: 3.4f, Depth: 3.8f, Height: 2.6f);

    public static void Build(Workbench bench)
    {
        // An odd number puts an accent board at both ends of a wall. On the 3.4 wide front the
        // boards are 0.486 wide, and i = 0, 2, 4, 6 lands at -1.46, -0.49, 0.49 and 1.46, with the
        // wall paint showing between them.
        const int Boards = 7;
        foreach (var (x, z) in new[] { (-1.4f, -2.6f), (1.4f, -2.6f), (-1.4f, 1.6f), (1.4f, 1.6f) })
            bench.Box(new(x, -0.8f, z), new(0.26f, 1.4f, 0.26f), Palette.Planks * 0.8f);
        bench.Box(new(0, Floor - 0.18f, -0.6f), new(3.8f, 0.2f, 5.1f), Palette.Planks);
        using (bench.Place(0, Floor, 0))
        {
            bench.Box(Vector3.Zero, new(_main.Width, _main.Height, _main.Depth), bench.Paint.Wall);
            foreach (var side in Enum.GetValues<Side>())
                using (bench.OnWall(side, _main))
                    for (var i = 0; i < Boards; i += 2)
                        bench.Box(
                            new((i - (Boards - 1) / 2f) * _main.Length(side) / Boards, 0, 0), new(_main.Length(side) / Boards, _main.Height, 0.08f),
                            bench.Paint.Accent);
            bench.FrontGableRoof(_main, 1.7f, 0.5f, 0.4f);
            using (bench.OnWall(Side.Front, _main))
            {
                bench.Box(new(0, 0, -0.08f), new(1.5f, 2.2f, 0.16f), Palette.Trim);
                bench.Box(new(0, 0, -0.14f), new(1.2f, 2.05f, 0.14f), bench.Paint.Accent * 0.85f);
                bench.RoundWindow(0, _main.Height + 0.45f, 0.3f);
            }
        }
        // The tops descend from 0.52 to 0.32 and 0.12.
        for (var step = 0; step < 3; step++)
            bench.Box(new(0, -0.1f, -3.3f - step * 0.32f), new(1.5f, 0.62f - step * 0.2f, 0.34f), Palette.Planks * 0.92f);
    }
}
