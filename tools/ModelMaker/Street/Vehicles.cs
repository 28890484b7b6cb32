/*
 * Builds each vehicle from painted boxes centred on x, then adds glass, lights and wheels through
 * shared helpers that mirror their parts to both sides. The boxes come first in each method, and
 * the figures passed to the helpers are fitted to them by hand, so a change to a body has to be
 * carried over to its windows, lights and axles. The paint is the bench's accent colour, and the
 * ground is at y 0.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Street;

/// <summary>Toy cars. They drive along +z.</summary>
public static class Vehicles
{
    private static readonly Color _window = "#5F8796", _headlight = "#FFF3C9", _tailLight = "#E0574B";

    public static void Car(Workbench bench)
    {
        var paint = bench.Paint.Accent;
        using (bench.MadeOf(Surface.Metal))
        {
            bench.Box(new(0, 0.45f, 0), new(2, 0.95f, 4.3f), paint, 0.32f);
            bench.Box(new(0, 1.25f, -0.15f), new(1.72f, 0.85f, 2.35f), paint, 0.3f, paint * 1.05f);
        }
        // The cabin is 0.86 wide to each side and ends at z 1.025 and -1.325. The panes lie 0.015
        // outside it, since glass in the same plane as the paint would not show reliably.
        SideWindows(bench, 0.875f, 1.38f, 0.5f, (-1.05f, -0.2f), (-0.1f, 0.75f));
        EndWindows(bench, 1.4f, 1.36f, 0.54f, 1.04f, -1.34f);
        Lights(bench, 0.68f, 0.85f, 2.17f);
        Wheels(bench, 0.92f, -1.32f, 1.32f);
    }

    /// <summary>A delivery van.</summary>
    public static void Van(Workbench bench)
    {
        var paint = bench.Paint.Accent;
        using (bench.MadeOf(Surface.Metal))
        {
            bench.Box(new(0, 0.45f, 0.1f), new(2.05f, 1, 4.9f), paint, 0.26f);
            bench.Box(new(0, 1.2f, -0.5f), new(1.95f, 1.35f, 3.6f), paint, 0.28f, Palette.Trim);
        }
        // A band that stands 0.02 out of each side and covers z -1.9 to -0.1, which leaves the
        // front part free for the one side window.
        bench.Box(new(0, 1.5f, -1), new(1.99f, 0.5f, 1.8f), Palette.Trim, 0.05f);
        SideWindows(bench, 0.985f, 1.6f, 0.6f, (0.2f, 1.1f));
        EndWindows(bench, 1.5f, 1.55f, 0.7f, 1.315f, -2.315f);
        Lights(bench, 0.7f, 0.85f, 2.57f);
        Wheels(bench, 0.95f, -1.5f, 1.55f);
    }

    public static void Bus(Workbench bench)
    {
        var paint = bench.Paint.Accent;
        using (bench.MadeOf(Surface.Metal))
            bench.Box(new(0, 0.55f, 0), new(2.2f, 2.1f, 6.4f), paint, 0.35f, Palette.Trim);
        // Four panes of 1.1 with gaps of 0.2, placed evenly about the middle.
        SideWindows(bench, 1.115f, 1.55f, 0.75f, (-2.5f, -1.4f), (-1.2f, -0.1f), (0.1f, 1.2f), (1.4f, 2.5f));
        EndWindows(bench, 1.7f, 1.5f, 0.85f, 3.215f, -3.215f);
        Lights(bench, 0.68f, 0.85f, 3.22f);
        Wheels(bench, 0.92f, -2, 2);
    }

    public static void Tractor(Workbench bench)
    {
        var paint = bench.Paint.Accent;
        using (bench.MadeOf(Surface.Metal))
        {
            bench.Box(new(0, 0.7f, 0.75f), new(1, 0.9f, 1.9f), paint, 0.18f);
            bench.Box(new(0, 0.7f, -0.7f), new(1.3f, 0.7f, 1.3f), paint, 0.12f);
            bench.Box(new(0, 2.75f, -0.6f), new(1.6f, 0.16f, 1.7f), paint, 0.05f);
        }
        // The posts end at 2.8, inside the roof that starts at 2.75, and begin at 1.3, within the
        // rear body.
        foreach (var (x, z) in new[] { (-0.6f, -1.2f), (0.6f, -1.2f), (-0.6f, 0), (0.6f, 0) })
            bench.Box(new(x, 1.3f, z), new(0.12f, 1.5f, 0.12f), Palette.Dark);
        bench.Box(new(0.3f, 1.5f, 1.2f), new(0.14f, 0.8f, 0.14f), Palette.Dark);
        Lights(bench, 0.3f, 1.1f, 1.72f);
        // The large rear wheel reaches forward to z 0.1 and the small front one back to 0.6, so
        // they stay clear of each other.
        Wheels(bench, 0.85f, -0.75f, 1.1f, rear: 0.85f, front: 0.5f);
    }

    private static void SideWindows(Workbench bench, float x, float y, float height, params ReadOnlySpan<(float From, float To)> panes)
    {
        // Each pane is a stretch along z, drawn on both sides with the normal facing outwards; x
        // must be a little more than half the body's width.
        using (bench.MadeOf(Surface.Glass, 0, 0.9f))
            for (var side = -1; side <= 1; side += 2)
                foreach (var (from, to) in panes)
                    bench.Quad(
                        new(side * x, y, from), new(side * x, y, to), new(side * x, y + height, to), new(side * x, y + height, from),
                        new(side, 0, 0), _window);
    }

    private static void EndWindows(Workbench bench, float width, float y, float height, float front, float back)
    {
        // Front and rear panes share width and height; only z and the direction they face differ.
        using (bench.MadeOf(Surface.Glass, 0, 0.9f))
            foreach (var (z, ahead) in new[] { (front, 1f), (back, -1f) })
                bench.Quad(
                    new(-width / 2, y, z), new(width / 2, y, z), new(width / 2, y + height, z), new(-width / 2, y + height, z),
                    new(0, 0, ahead), _window);
    }

    private static void Lights(Workbench bench, float x, float y, float z)
    {
        // One distance serves both ends: headlights go to z and tail lights to -z.
        for (var side = -1; side <= 1; side += 2)
        {
            bench.Box(new(side * x, y, z), new(0.34f, 0.24f, 0.08f), _headlight);
            bench.Box(new(side * x, y, -z), new(0.34f, 0.22f, 0.08f), _tailLight);
        }
    }

    private static void Wheels(Workbench bench, float x, float rearAxle, float frontAxle, float rear = 0.42f, float front = 0.42f)
    {
        // The radius is also the height of the axle, so wheels of different size all touch the
        // ground at y 0.
        foreach (var (z, radius) in new[] { (rearAxle, rear), (frontAxle, front) })
            for (var side = -1; side <= 1; side += 2)
                // The top of the revolved profile becomes the outer side of the wheel.
                using (bench.Place(Matrix4x4.CreateRotationZ(-side * MathF.PI / 2) * Matrix4x4.CreateTranslation(side * x, radius, z)))
                {
                    // The turn sends the profile's y to the outside, so a car's wheel with its
                    // middle at x 0.92 reaches from 0.75 to 1.1. Rotation must come before
                    // translation, or the wheel would be swung away from its axle.
                    bench.Turned(
                        10, Palette.Rubber, new(0, -0.17f), new(radius * 0.9f, -0.17f), new(radius, -0.1f), new(radius, 0.14f), new(radius * 0.5f, 0.18f));
                    // Slightly wider than the profile's last ring and 0.01 further out, so it
                    // covers the middle of the wheel.
                    bench.Disc(new(0, 0.19f, 0), radius * 0.52f, 8, "#E8E2D6");
                }
    }
}
