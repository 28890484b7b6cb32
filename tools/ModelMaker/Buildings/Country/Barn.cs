/*
 * Builds a barn into the given bench: walls first, then a hand-made roof, then the openings of
 * each wall. Build and BuildRoof both take their measures from _main, so walls, gables and roof
 * keep fitting when the body changes. Each OnWall scope sets the frame for the gates and windows
 * inside it, and must end before parts in building coordinates are added.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A hay barn with a gambrel roof and a gate on three sides.</summary>
public static class Barn
{
    private static readonly Body _main = new(Width: 11, Depth: 9, Height: 4.6f);

    public static void Build(Workbench bench)
    {
        bench.Walls(_main, plinth: 0.4f);
        BuildRoof(bench);
        using (bench.OnWall(Side.Front, _main))
        {
            bench.Gate(0, 3.4f, 3.3f);
            bench.Windows(2, 7.6f, 1.5f, 1.2f, 1.3f);
        }
        foreach (var side in new[] { Side.Left, Side.Right })
            using (bench.OnWall(side, _main))
            {
                bench.Gate(0, 3.2f, 3.2f);
                // The y of 5.8 lies above the wall top at 4.6, so this window sits in the gable
                // that BuildRoof closes.
                bench.Window(0, _main.Height + 1.2f, 1.4f, 1.4f, WindowStyle.Lintel);
            }
        using (bench.OnWall(Side.Back, _main))
            bench.Windows(3, 3.4f, 1.5f, 1.2f, 1.3f);
    }

    // Gambrel roof: steep below, shallow above.
    private static void BuildRoof(Workbench bench)
    {
        var (wall, roof) = (bench.Paint.Wall, bench.Paint.Roof);
        // In these profile points X is the distance from the ridge along z and Y the height. With
        // the present body: eave (5.1, 4.1), fold (2.7, 7.7), ridge 9.5. The lower slope passes
        // over the wall edge at 5.0, which is 0.4 above the wall.
        var eave = new Vector2(_main.Depth / 2 + 0.6f, _main.Height - 0.5f);
        var fold = new Vector2(_main.Depth * 0.3f, _main.Height + 3.1f);
        var ridge = _main.Height + 4.9f;
        var x = _main.Width / 2 + 0.6f;
        for (var side = -1; side <= 1; side += 2)
        {
            // The sign goes on x as well as z, which turns the slope half round instead of
            // mirroring it, so the corners keep the same winding on both sides.
            bench.RoofSlope(
                new(-x * side, eave.Y, -eave.X * side), new(x * side, eave.Y, -eave.X * side),
                new(x * side, fold.Y, -fold.X * side), new(-x * side, fold.Y, -fold.X * side), roof);
            bench.RoofSlope(
                new(-x * side, fold.Y, -fold.X * side), new(x * side, fold.Y, -fold.X * side),
                new(x * side, ridge, 0), new(-x * side, ridge, 0), roof);

            // Here side picks the gable end along x, no longer the slope along z.
            var (wallX, outward) = (side * _main.Width / 2, new Vector3(side, 0, 0));
            bench.Quad(
                new(wallX, _main.Height, -_main.Depth / 2), new(wallX, _main.Height, _main.Depth / 2),
                new(wallX, fold.Y, fold.X), new(wallX, fold.Y, -fold.X), outward, wall);
            bench.Triangle(new(wallX, fold.Y, -fold.X), new(wallX, fold.Y, fold.X), new(wallX, ridge, 0), outward, wall);

            // A board covers the joint of the two slopes. It reaches into the lower one, or a slit would show between them.
            using (bench.MadeOf(Surface.Roof))
                bench.Box(new(0, fold.Y - 0.16f, side * (fold.X + 0.04f)), new(x * 2 - 0.1f, 0.62f, 0.6f), roof * 0.95f, 0.14f);

            var edge = side * (x - 0.05f);
            for (var slope = -1; slope <= 1; slope += 2)
            {
                bench.Beam(new(edge, eave.Y, slope * eave.X), new(edge, fold.Y, slope * fold.X), 0.2f, 0.4f, Palette.Trim);
                bench.Beam(new(edge, fold.Y, slope * fold.X), new(edge, ridge, 0), 0.2f, 0.4f, Palette.Trim);
            }
        }
        using (bench.MadeOf(Surface.Roof))
            bench.Box(new(0, ridge + 0.1f, 0), new(x * 2, 0.4f, 0.6f), roof * 0.9f, 0.15f);
    }
}
