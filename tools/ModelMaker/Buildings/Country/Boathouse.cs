/*
 * Builds a boathouse from the water up: posts, deck planks, then the house on top. Deck ties the
 * three together, since the posts end at it, the planks have their top there and the Place scope
 * lifts the house by it. Inside that scope heights count from the deck.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A wooden house on posts over the water. Its gate opens to the front; its deck is 0.6 m above the origin.</summary>
public static class Boathouse
{
    private const float Deck = 0.6f;
    private static readonly Body _main = new(Width: 6.4f, Depth: 7.4f, Height: 3.6f);

    public static void Build(Workbench bench)
    {
        // The posts start at -2.6 and are 3.2 high, so they end at 0.6, the height of Deck.
        foreach (var x in new[] { -4, 0, 4 })
            foreach (var z in new[] { -4.4f, 0, 4 })
                bench.Box(new(x, -2.6f, z), new(0.34f, 3.2f, 0.34f), Palette.Planks * 0.75f);
        // Planks lie 1 apart and are 0.94 wide, which leaves gaps of 0.06. Each draws its own
        // shade from bench.Random.
        for (var i = 0; i < 9; i++)
            bench.Box(new(-4 + i, Deck - 0.2f, -0.2f), new(0.94f, 0.2f, 9.4f), Palette.Planks * bench.Random.Between(0.92f, 1.05f));
        using (bench.Place(0, Deck, 0.4f))
        {
            using (bench.MadeOf(Surface.Wood))
                bench.Box(Vector3.Zero, new(_main.Width, _main.Height, _main.Depth), bench.Paint.Wall);
            // The posts are centred on the corners, so they stand 0.16 out of both walls.
            foreach (var (x, z) in new[] { (-1, -1), (1, -1), (-1, 1), (1, 1) })
                bench.Box(new(x * _main.Width / 2, 0, z * _main.Depth / 2), new(0.32f, _main.Height, 0.32f), Palette.Trim);
            bench.FrontGableRoof(_main, 3.4f, 0.6f, 0.6f);
            using (bench.OnWall(Side.Front, _main))
            {
                bench.Gate(0, 3.4f, 2.8f, bench.Paint.Accent);
                bench.RoundWindow(0, _main.Height + 0.9f, 0.5f);
            }
            foreach (var side in new[] { Side.Left, Side.Right, Side.Back })
                using (bench.OnWall(side, _main))
                    bench.Windows(2, 3, 1.2f, 1.3f, 1.4f, WindowStyle.Shutters);
        }
    }
}
