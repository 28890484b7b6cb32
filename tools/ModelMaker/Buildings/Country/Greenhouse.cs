/*
 * Builds a greenhouse in layers: a stone base, the panes, pale ribs and rails over their edges,
 * and a door on the left end. BuildGlass visits the four sides, adding the wall through BuildWall
 * and then the gable or roof slope above it. In a wall's frame x runs along the wall and negative
 * z points outwards. Rise and Plinth are shared, so that panes, ribs and base meet.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A small glass house on a low wall, with pale ribs and plants behind the panes.</summary>
public static class Greenhouse
{
    private static readonly Body _main = new(Width: 6.4f, Depth: 4, Height: 2.5f);
    private const float Rise = 1.6f, Plinth = 0.6f;

    public static void Build(Workbench bench)
    {
        const int Fields = 5;
        bench.Box(new(0, -0.6f, 0), new(_main.Width + 0.2f, Plinth + 0.6f, _main.Depth + 0.2f), Palette.Stone);
        // Lit panes of this size would turn the house into a yellow box at dusk.
        using (bench.MadeOf(Surface.Glass, -1, 0.9f))
            BuildGlass(bench);
        // Five fields need six ribs, hence the <=. They stand 1.28 apart, from -3.2 to 3.2.
        for (var i = 0; i <= Fields; i++)
        {
            var x = -_main.Width / 2 + i * _main.Width / Fields;
            for (var side = -1; side <= 1; side += 2)
            {
                bench.Box(new(x, Plinth, side * _main.Depth / 2), new(0.14f, _main.Height - Plinth, 0.14f), Palette.Trim);
                bench.Beam(new(x, _main.Height, side * _main.Depth / 2), new(x, _main.Height + Rise, 0), 0.13f, 0.13f, Palette.Trim);
            }
        }
        foreach (var (y, z) in new[] { (_main.Height, -_main.Depth / 2), (_main.Height, _main.Depth / 2), (_main.Height + Rise, 0) })
            bench.Box(new(0, y - 0.08f, z), new(_main.Width + 0.14f, 0.18f, 0.18f), Palette.Trim);
        using (bench.OnWall(Side.Left, _main))
        {
            bench.Box(new(0, 0, -0.1f), new(1.5f, 2.5f, 0.2f), bench.Paint.Accent);
            // The door's face is at -0.2, so the panes at -0.21 lie just before it.
            bench.Panes(0, 0.9f, 1.1f, 1.4f, 2, 2, -0.21f);
        }
    }

    private static void BuildGlass(Workbench bench)
    {
        Color glass = "#BFE0DC";
        foreach (var side in Enum.GetValues<Side>())
            using (bench.OnWall(side, _main))
            {
                var half = _main.Length(side) / 2;
                BuildWall(bench, half, glass);
                // The ridge runs along x, so the left and right ends get triangles and the long
                // sides get slopes. A slope leans inwards by half the depth to reach the ridge.
                // Its normal (0, 2, -1.6) is square to the rise direction (0, 1.6, 2).
                if (side is Side.Left or Side.Right)
                    bench.Triangle(new(-half, _main.Height, 0), new(half, _main.Height, 0), new(0, _main.Height + Rise, 0), -Vector3.UnitZ, glass);
                else
                    bench.Quad(
                        new(-half, _main.Height, 0), new(half, _main.Height, 0),
                        new(half, _main.Height + Rise, _main.Depth / 2), new(-half, _main.Height + Rise, _main.Depth / 2),
                        Vector3.Normalize(new(0, _main.Depth / 2, -Rise)), glass);
            }
    }

    // Round bushes. They are part of the pane, which is opaque.
    private static void BuildWall(Workbench bench, float half, Color glass)
    {
        const float Bush = 1.28f;
        const int Steps = 4;
        Color leaves = "#86C07A", shade = "#3F7F50";
        // Rounding fits whole bushes to the wall: 4 / 1.28 gives 3 on the ends, 6.4 / 1.28 gives 5
        // on the long sides, one for each field between the ribs.
        var bushes = (int)MathF.Round(half * 2 / Bush);
        var height = 0f;
        var (left, leftTop) = (-half, Plinth + 0.3f);
        for (var i = 1; i <= bushes * Steps; i++)
        {
            // A new height is drawn at the first step of each bush and kept for the other three.
            // This test needs Steps to be above 1.
            if (i % Steps == 1) height = bench.Random.Between(0.6f, 1);
            var right = -half + half * 2 * i / (bushes * Steps);
            // The steps of a bush give 0.84, 1, 0.84 and 0 times its height, so neighbours meet at
            // the base line. The remainder keeps the sine from going negative, where the root
            // would be NaN. The top is at most 1.9, below the wall's 2.5.
            var rightTop = Plinth + 0.3f + height * MathF.Sqrt(MathF.Sin(i % Steps * MathF.PI / Steps));
            bench.Quad(
                new(left, Plinth, 0), new(right, Plinth, 0), new(right, rightTop, 0), new(left, leftTop, 0), -Vector3.UnitZ, shade, leaves);
            // The glass starts on the bush's upper edge, so the two quads share that edge without
            // overlapping.
            bench.Quad(
                new(left, leftTop, 0), new(right, rightTop, 0), new(right, _main.Height, 0), new(left, _main.Height, 0), -Vector3.UnitZ, glass);
            (left, leftTop) = (right, rightTop);
        }
    }
}
