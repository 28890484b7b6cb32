/*
 * Models boats and a pier on a Workbench. Every boat calls Hull first and then adds its fittings
 * at fixed heights, so a change to the hull's Floor or Top must be checked against each of them. A
 * hull is centred on the origin and takes the accent colour of bench.Paint, which a sail, a roof
 * and a funnel repeat. Window panes sit 1 or 2 cm in front of their walls, because faces in the
 * same plane would z-fight.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Street;

/// <summary>Boats and piers. A boat's origin is slightly below the water surface.</summary>
public static class Boats
{
    public static void RowingBoat(Workbench bench)
    {
        Hull(bench, 4.6f, 1.05f);
        foreach (var z in new[] { -0.9f, 0.5f })
            bench.Box(new(0, 0.5f, z), new(1.7f, 0.14f, 0.4f), Palette.Chalk);
        foreach (var side in new[] { -1, 1 })
            bench.Beam(new(side * 0.5f, 0.8f, 0.2f), new(side * 2, 0.35f, -0.9f), 0.09f, 0.09f, Palette.Planks);
    }

    public static void SailingBoat(Workbench bench)
    {
        Hull(bench, 4.6f, 1.05f);
        bench.Box(new(0, 0.5f, -0.9f), new(1.7f, 0.14f, 0.4f), Palette.Chalk);
        // The foot of the mast, at 0.4 m, is below the hull's floor at 0.45 m, so no gap shows.
        using (bench.Place(0, 0, 0.3f))
            bench.Turned(6, Palette.Wood, new(0.09f, 0.4f), new(0.06f, 6.2f));
        // The boom is swung out to +x. A corner of the mainsail lies just above its far end, so
        // the two have to move together.
        bench.Beam(new(0, 1.25f, 0.3f), new(0.5f, 1.2f, -2.2f), 0.1f, 0.1f, Palette.Wood);
        using (bench.MadeOf(Surface.Blade))
        {
            bench.Sheet(new(0, 6, 0.2f), new(0, 1.3f, 0.2f), new(0.5f, 1.3f, -2.2f), Vector3.Normalize(new(1, 0.1f, 0.2f)), Palette.Chalk,
                Palette.Chalk);
            bench.Sheet(new(0, 5.3f, 0.4f), new(0, 1.3f, 0.45f), new(0.3f, 1.3f, 2), Vector3.Normalize(new(1, 0.1f, -0.2f)),
                bench.Paint.Accent, bench.Paint.Accent);
        }
    }

    /// <summary>A small working boat with a wheelhouse.</summary>
    public static void FishingBoat(Workbench bench)
    {
        Hull(bench, 7, 1.5f);
        bench.Box(new(0, 0.6f, -0.9f), new(1.7f, 1.7f, 1.9f), Palette.Chalk, 0.1f);
        bench.Box(new(0, 2.3f, -0.9f), new(2.1f, 0.2f, 2.3f), bench.Paint.Accent, 0.06f);
        using (bench.MadeOf(Surface.Glass, 0.3f, 0.6f))
        {
            bench.Quad(new(-0.65f, 1.4f, 0.06f), new(0.65f, 1.4f, 0.06f), new(0.65f, 2.1f, 0.06f), new(-0.65f, 2.1f, 0.06f), Vector3.UnitZ,
                Palette.Glass);
            foreach (var side in new[] { -1, 1 })
                bench.Quad(
                    new(side * 0.86f, 1.4f, -1.5f), new(side * 0.86f, 1.4f, -0.3f), new(side * 0.86f, 2.1f, -0.3f), new(side * 0.86f, 2.1f, -1.5f),
                    new(side, 0, 0), Palette.Glass);
        }
        bench.Box(new(0, 0.5f, 1.2f), new(0.14f, 3.6f, 0.14f), Palette.Wood);
        bench.Beam(new(0, 1.4f, 1.2f), new(0, 3.2f, 2.9f), 0.1f, 0.1f, Palette.Wood);
        foreach (var (x, z) in new[] { (-0.5f, 0.9f), (0.45f, 1.7f) })
            bench.Box(new(x, 0.5f, z), new(0.6f, 0.45f, 0.5f), Palette.Planks);
    }

    /// <summary>Carries people around the coast: a white ship with two decks and a funnel.</summary>
    public static void Ferry(Workbench bench)
    {
        // Hull has fixed heights, so a greater length alone would leave the sides 0.78 m high. The
        // scale raises them to 1.33 m and makes the ship 16 m long and just under 6 m wide.
        using (bench.Place(0, 0, 0, 0, 1.7f))
            Hull(bench, 9.4f, 1.75f);
        bench.Box(new(0, 1.1f, -0.8f), new(4.3f, 1.9f, 8.6f), Palette.Chalk, 0.15f);
        bench.Box(new(0, 2.95f, -0.8f), new(4.8f, 0.25f, 9.4f), Palette.Trim, 0.08f);
        bench.Box(new(0, 3.2f, 1.2f), new(3.2f, 1.8f, 3), Palette.Chalk, 0.15f);
        bench.Box(new(0, 4.95f, 1.2f), new(3.7f, 0.25f, 3.5f), Palette.Slate, 0.08f);
        using (bench.Place(0, 3.1f, -2.2f))
        {
            bench.Turned(10, bench.Paint.Accent, new(0.7f, 0), new(0.65f, 1.9f));
            bench.Turned(10, Palette.Dark, new(0.66f, 1.9f), new(0.64f, 2.4f), new(0.4f, 2.3f));
        }
        using (bench.MadeOf(Surface.Glass, 0.3f, 0.6f))
        {
            bench.Quad(new(-1.3f, 4, 2.72f), new(1.3f, 4, 2.72f), new(1.3f, 4.7f, 2.72f), new(-1.3f, 4.7f, 2.72f), Vector3.UnitZ, Palette.Glass);
            foreach (var side in new[] { -1, 1 })
                for (var i = 0; i < 5; i++)
                {
                    // Five panes of 1 m with 0.6 m between them, from z = -4.4 to 3, on a wall
                    // that runs from -5.1 to 3.5.
                    float x = side * 2.17f, z = -4.4f + i * 1.6f;
                    bench.Quad(new(x, 1.7f, z), new(x, 1.7f, z + 1), new(x, 2.5f, z + 1), new(x, 2.5f, z), new(side, 0, 0), Palette.Glass);
                }
        }
        bench.Railing(new(-2.3f, 3.2f, -5.3f), new(2.3f, 3.2f, -5.3f));
        // The side railings stop just short of the upper cabin, whose back wall is at z = -0.3.
        foreach (var side in new[] { -2.3f, 2.3f })
            bench.Railing(new(side, 3.2f, -5.3f), new(side, 3.2f, -0.4f));
    }

    /// <summary>Planks on posts, 8 m from the origin along z; the origin lies on the bank.</summary>
    public static void Pier(Workbench bench)
    {
        const float Length = 8, PlankDistance = 0.55f;
        // Rounds 14.5 down to 14, so the last plank is centred at 13 * 0.55 = 7.15 m.
        var planks = (int)(Length / PlankDistance);
        for (var i = 0; i < planks; i++)
            bench.Box(new(0, 0.1f, i * PlankDistance), new(2.1f, 0.14f, 0.46f), Palette.Planks * bench.Random.Between(0.92f, 1.06f));
        // A pair of posts at planks 0, 5 and 10. They reach from 2.5 m below the origin to 0.6 m
        // above it, higher than the deck at 0.24 m.
        for (var i = 0; i <= planks; i += 5)
            for (var side = -1; side <= 1; side += 2)
                bench.Box(new(side, -2.5f, i * PlankDistance), new(0.26f, 3.1f, 0.26f), Palette.Planks * 0.8f);
    }

    // Round at the stern, pointed at the bow, which faces +z.
    private static void Hull(Workbench bench, float length, float halfWidth)
    {
        const int Frames = 8;
        const float Rail = 0.62f, Top = 0.78f, Floor = 0.45f;
        var inside = Palette.Wood * 0.9f;
        for (var i = 0; i < Frames; i++)
        {
            // The end of one frame equals the start of the next, so the panels join without
            // cracks.
            float from = (float)i / Frames, to = (i + 1f) / Frames;
            for (var side = -1; side <= 1; side += 2)
            {
                bench.Quad(At(from, side, 0), At(to, side, 0), At(to, side, Rail), At(from, side, Rail),
                    Vector3.Normalize(new(side, -0.2f, 0)), bench.Paint.Accent);
                bench.Quad(At(from, side, Rail), At(to, side, Rail), At(to, side, Top), At(from, side, Top), new(side, 0, 0), Palette.Chalk);
                bench.Quad(
                    Inside(from, side, Floor), Inside(to, side, Floor), Inside(to, side, Top), Inside(from, side, Top), new(-side, 0, 0), inside);
                bench.Quad(At(from, side, Top), At(to, side, Top), Inside(to, side, Top), Inside(from, side, Top), Vector3.UnitY, Palette.Chalk);
            }
            bench.Quad(Inside(from, -1, Floor), Inside(to, -1, Floor), Inside(to, 1, Floor), Inside(from, 1, Floor), Vector3.UnitY, inside);
        }
        // Closes the stern, where the outline still has 0.55 of its full width. The bow needs no
        // panel, as both sides meet there at x = 0.
        bench.Quad(At(0, -1, 0), At(0, 1, 0), At(0, 1, Top), At(0, -1, Top), -Vector3.UnitZ, bench.Paint.Accent);

        // The planks need a thickness, or their two sides would z-fight.
        Vector3 Inside(float share, int side, float y) => At(share, side, y) * new Vector3(0.88f, 1, 0.97f);

        // Gives a point of the outline, where share runs from 0 at the stern to 1 at the bow and
        // side is -1 or 1. The hull is widest at share 0.43, where the sine reaches 1.
        Vector3 At(float share, int side, float y)
        {
            // At the bow the angle is pi, whose sine can round to just below zero. Max prevents
            // that, since Pow returns NaN for a negative base with a fractional exponent.
            var width = halfWidth * MathF.Pow(MathF.Max(0, MathF.Sin(MathF.PI * (0.12f + share * 0.88f))), 0.6f);
            // Points up to 0.3 m high are drawn in to 0.55 of the width. Of the heights in use
            // that affects only 0, so the sides flare from the bottom up to Rail and are upright
            // above it.
            return new(side * width * (y > 0.3f ? 1 : 0.55f), y, (share - 0.5f) * length);
        }
    }
}
