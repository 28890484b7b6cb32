/*
 * Builds a watermill: the house with its openings, the flume on posts, and the wheel as a separate
 * moving part. House and flume stand in a Place scope shifted by -1 in x, while the wheel's pivot
 * is given outside it, in building coordinates. The flume at x = 5.1 therefore lies right over the
 * wheel at 4.1. BuildWheel draws around the axle, which is the origin of the part's own bench.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A stone mill by a stream. Its "Wheel" is a moving part that rotates about x; the water runs on the right.</summary>
public static class Watermill
{
    private const float UpperSill = 4.5f;
    private static readonly Body _main = new(Width: 8, Depth: 8.4f, Height: 6.6f);

    public static void Build(Workbench bench)
    {
        using (bench.Place(-1, 0, 0))
        {
            bench.Walls(_main, plinth: 3.4f);
            bench.FrontGableRoof(_main, 4.8f, 0.6f, 0.7f);
            // Openings at the height of the 3.4 plinth get 0.12 more reach than the upper ones,
            // which start at UpperSill, above it.
            using (bench.OnWall(0, _main.Depth / 2 + 0.12f))
            {
                bench.Door(-1, 1.5f, 2.3f);
                bench.Window(2, 1.2f, 1.3f, 1.4f);
            }
            using (bench.OnWall(Side.Front, _main))
            {
                bench.Windows(2, 3.6f, UpperSill, 1.4f, 1.5f, WindowStyle.FlowerBox);
                bench.Box(new(0, _main.Height + 0.6f, -0.06f), new(1.5f, 1.9f, 0.2f), bench.Paint.Accent);
                bench.Beam(new(0, _main.Height + 3.1f, 0.5f), new(0, _main.Height + 3.1f, -1.4f), 0.24f, 0.24f, Palette.Wood);
                // The rope runs from 8.4 to 9.7, where it meets the hoist beam. Negative z is
                // outside the wall.
                bench.Box(new(0, _main.Height + 1.8f, -1.2f), new(0.08f, 1.3f, 0.08f), Palette.Dark);
            }
            foreach (var side in new[] { Side.Left, Side.Right, Side.Back })
                using (bench.OnWall(side, _main))
                    bench.Windows(2, 3.6f, UpperSill, 1.3f, 1.4f);
            // The side's number is passed as its angle, because this form of OnWall takes a free
            // reach. The right side has no lower windows; the wheel is there.
            foreach (var side in new[] { Side.Left, Side.Back })
                using (bench.OnWall((float)side, _main.Reach(side) + 0.12f))
                    bench.Windows(2, 4.2f, 1.2f, 1.2f, 1.3f);
            bench.Chimney(-2.2f, _main.Height + 1.4f, 1.8f, 4.2f);
            // The flume brings the water over the wheel.
            bench.Box(new(5.1f, 5.5f, 2.4f), new(1.5f, 0.2f, 4.4f), Palette.Planks);
            foreach (var x in new[] { 4.4f, 5.8f })
                bench.Box(new(x, 5.5f, 2.4f), new(0.14f, 0.6f, 4.4f), Palette.Planks);
            // The water at 5.92 lies between the flume's floor at 5.7 and the top of its boards at
            // 6.1.
            using (bench.MadeOf(Surface.Water, -2))
                bench.Quad(new(4.45f, 5.92f, 0.2f), new(5.75f, 5.92f, 0.2f), new(5.75f, 5.92f, 4.6f), new(4.45f, 5.92f, 4.6f),
                    Vector3.UnitY, "#7CC6C9");
            bench.Box(new(5.1f, -1, 4.2f), new(0.3f, 6.5f, 0.3f), Palette.Planks * 0.8f);
        }
        BuildWheel(bench.AddMovingPart("Wheel", new(4.1f, 2.5f, 0.2f)));
    }

    private static void BuildWheel(Workbench bench)
    {
        const int Paddles = 10;
        // Paddles reach 0.3 past Radius, to 3.0 from the axle. With the pivot at 2.5 their tips
        // come to 5.5, the underside of the flume, so a larger wheel would cut into it.
        const float Radius = 2.7f, HalfWidth = 0.55f;
        // The inner end is at 2.7 in building coordinates, 0.3 inside the wall at 3.
        bench.Beam(new(-1.4f, 0, 0), new(0.8f, 0, 0), 0.36f, 0.36f, Palette.Dark);
        for (var i = 0; i < Paddles; i++)
        {
            var (spoke, next) = (OnRim(i), OnRim(i + 1));
            foreach (var x in new[] { -HalfWidth, HalfWidth })
            {
                bench.Beam(spoke with { X = x }, next with { X = x }, 0.14f, 0.32f, Palette.Wood);
                // Each second rim corner gets a spoke, five on each side of the wheel.
                if (i % 2 == 0) bench.Beam(new(x, 0, 0), spoke with { X = x }, 0.13f, 0.16f, Palette.Wood);
            }
            // A turn about x takes the upward direction to (0, cos, sin), the same as OnRim, so
            // each paddle sits at a rim corner.
            using (bench.Place(Matrix4x4.CreateRotationX(i * MathF.Tau / Paddles)))
                bench.Box(new(0, Radius - 0.45f, 0), new(HalfWidth * 2, 0.75f, 0.12f), Palette.Planks);
        }

        static Vector3 OnRim(int i)
        {
            // The remainder makes corner 10 the same as corner 0, which closes the rim.
            var (sin, cos) = MathF.SinCos(i % Paddles * MathF.Tau / Paddles);
            return new(0, cos * Radius, sin * Radius);
        }
    }
}
