/*
 * Assembles each prop from boxes, beams, balls and turned outlines on the given workbench, and
 * keeps no state between calls. A box is placed by the middle of its base, a beam by its two ends.
 * CliffStairs is the largest model: it sets two Flights, a landing and a gangway, fences them with
 * Railing and carries the decks on Trestles. Flight calls Railing for its own sides. The other
 * props need none of these helpers and use Place where a part is turned, scaled or repeated.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Street;

/// <summary>Props and birds for quays and beaches.</summary>
public static class HarbourProps
{
    /// <summary>Fish boxes, two barrels and a coil of rope.</summary>
    public static void Cargo(Workbench bench)
    {
        // The third box stands at y 0.7, the height of the two below it, and lies across both.
        foreach (var (x, y, z, turn, color) in new[]
        {
            (-0.6f, 0f, 0f, 8, Palette.Planks), (0.5f, 0f, 0.2f, -6, Palette.Teal), (-0.1f, 0.7f, 0.1f, 20, Palette.Amber),
        })
        {
            using (bench.Place(x, y, z, turn))
            {
                bench.Box(Vector3.Zero, new(1, 0.7f, 0.8f), color, 0.05f);
                // Rises 0.04 above the box and is smaller all round, so the box shows as a rim
                // about the contents.
                bench.Box(new(0, 0.66f, 0), new(0.84f, 0.08f, 0.64f), "#DDEBEE");
            }
        }
        foreach (var (x, z) in new[] { (-1.5f, 0.9f), (-1.9f, 0.1f) })
            using (bench.Place(x, 0, z))
                bench.Turned(9, Palette.Wood, new(0.32f, 0), new(0.42f, 0.45f), new(0.32f, 0.95f), new(0.26f, 0.96f), new(0, 0.9f));
        using (bench.Place(0.6f, 0, -0.9f))
            bench.Turned(10, "#E3CFA2", new(0.5f, 0), new(0.5f, 0.16f), new(0.34f, 0.24f), new(0.22f, 0.05f));
    }

    /// <summary>Two wooden flights up a cliff of 10 m behind them, and a gangway onto its top.</summary>
    public static void CliffStairs(Workbench bench)
    {
        // Two rises make 10.3, and the deck's thickness of 0.3 brings the underside of the gangway
        // to 10, level with the cliff's top. Change Rise and Deck together. Lane sets the flights
        // 2 apart in z, which leaves 0.3 between their steps.
        const float Rise = 5.15f, Run = 7.2f, Width = 1.7f, Deck = 0.3f, Gangway = 7, Lane = Width + 0.3f;
        Flight(bench, new(-Run / 2, 0, -Lane), new(Run / 2, Rise, -Lane), Width);
        Flight(bench, new(Run / 2, Rise, 0), new(-Run / 2, Rise * 2, 0), Width);

        // The landing between the flights, then the gangway.
        var (inner, outer, front, back) = (Run / 2, Run / 2 + Width, -Lane - Width / 2, Width / 2);
        bench.Box(new((inner + outer) / 2, Rise - Deck, (front + back) / 2), new(Width, Deck, back - front), Palette.Planks);
        // Only the front and the outer side get a railing. The inner side must stay open, since
        // both flights meet the landing there.
        Railing(bench, new(inner, Rise, front), new(outer, Rise, front));
        Railing(bench, new(outer, Rise, front), new(outer, Rise, back));
        Trestle(bench, inner, outer, front, Rise - Deck);

        // From here front means the gangway's near end, at z -0.85; the deck runs from there to
        // 6.15.
        front = -Width / 2;
        bench.Box(new(-(inner + outer) / 2, Rise * 2 - Deck, front + Gangway / 2), new(Width, Deck, Gangway), Palette.Planks);
        Railing(bench, new(-outer, Rise * 2, front), new(-inner, Rise * 2, front));
        Railing(bench, new(-outer, Rise * 2, front), new(-outer, Rise * 2, front + Gangway - 1));
        // Starts at back instead of front, because the upper flight arrives through the gap
        // between them. Both long railings stop 1 m before the far end of the deck.
        Railing(bench, new(-inner, Rise * 2, back), new(-inner, Rise * 2, front + Gangway - 1));
        Trestle(bench, -outer, -inner, front, Rise * 2 - Deck);
    }

    /// <summary>Closed steps between two boards, with a railing on both sides.</summary>
    private static void Flight(Workbench bench, Vector3 foot, Vector3 top, float width)
    {
        const int Steps = 9;
        // The first flight gives steps of 0.8 along x and about 0.57 up. The foot must be the
        // lower end, and the flight must run along x, as width is laid along z.
        var step = (top - foot) / Steps;
        // Taking off half a rise sets each box's base at i rises above the foot. The extra 0.1 of
        // height makes a step overlap the next one. X runs backwards in the upper flight, hence
        // the absolute value.
        for (var i = 0; i < Steps; i++)
            bench.Box(foot + step * (i + 0.5f) - Vector3.UnitY * step.Y / 2, new(MathF.Abs(step.X), step.Y + 0.1f, width), Palette.Planks, 0);
        foreach (var side in new[] { -1, 1 })
        {
            var edge = Vector3.UnitZ * (side * width / 2);
            bench.Beam(foot + edge, top + edge, 0.16f, 0.75f, Palette.Trim);
            Railing(bench, foot + edge, top + edge);
        }
    }

    private static void Railing(Workbench bench, Vector3 from, Vector3 to)
    {
        const float Height = 1.25f, Thickness = 0.2f, Distance = 3;
        var rail = Vector3.UnitY * Height;
        bench.Beam(from + rail, to + rail, Thickness, Thickness, Palette.Trim);
        // Counts the gaps, so one post more is built. A flight of about 8.85 m gives 3 gaps and 4
        // posts, the landing's front of 1.7 m gives 1 and 2. The minimum of 1 also prevents a
        // division by zero on short railings.
        var posts = Math.Max(1, (int)MathF.Round(Vector3.Distance(from, to) / Distance));
        for (var i = 0; i <= posts; i++)
            bench.Box(Vector3.Lerp(from, to, i / (float)posts), new(Thickness, Height, Thickness), Palette.Trim);
    }

    /// <summary>Two braced posts that carry a deck.</summary>
    private static void Trestle(Workbench bench, float left, float right, float z, float height)
    {
        const float Depth = 0.6f, Thickness = 0.32f, Field = 3.2f;
        foreach (var x in new[] { left, right })
            bench.Box(new(x, -Depth, z), new(Thickness, height + Depth, Thickness), Palette.Wood, 0);
        // A height of 4.85 gives 2 fields and 10 gives 3; below 1.6 there would be no braces.
        var fields = (int)MathF.Round(height / Field);
        for (var i = 0; i < fields; i++)
        {
            // Each brace keeps a tenth of its field free at both ends, and the next one leans the
            // other way, which makes a zigzag.
            var (low, high) = (height * (i + 0.1f) / fields, height * (i + 0.9f) / fields);
            bench.Beam(new(i % 2 == 0 ? left : right, low, z), new(i % 2 == 0 ? right : left, high, z), 0.18f, 0.2f, Palette.Wood);
        }
    }

    /// <summary>Stands at the edge of a quay and reaches over the water, to +z.</summary>
    public static void Crane(Workbench bench)
    {
        bench.Box(Vector3.Zero, new(3, 0.6f, 3), Palette.Stone, 0.1f);
        bench.Turned(10, Palette.Iron, new(0.9f, 0.6f), new(0.7f, 3));
        bench.Box(new(0, 3, -0.4f), new(2.2f, 2, 2.8f), bench.Paint.Accent, 0.12f);
        bench.Box(new(0, 5, -0.4f), new(2.6f, 0.25f, 3.2f), Palette.Slate, 0.08f);
        // The cab's front is at z 1, so the pane sits 0.02 before it and doesn't share its plane.
        using (bench.MadeOf(Surface.Glass, 0.4f, 0.5f))
            bench.Quad(new(-0.8f, 3.8f, 1.02f), new(0.8f, 3.8f, 1.02f), new(0.8f, 4.7f, 1.02f), new(-0.8f, 4.7f, 1.02f), Vector3.UnitZ, Palette.Glass);
        // The tip's height and reach return as figures in the rope and the load below, so move
        // them together.
        Vector3 foot = new(0, 3.4f, 1), tip = new(0, 10.4f, 6.6f);
        foreach (var side in new[] { -0.6f, 0.6f })
            bench.Beam(foot with { X = side }, tip with { X = side * 0.3f }, 0.22f, 0.3f, bench.Paint.Accent);
        // Five rungs at the inner sixths of the jib. They keep a length of 1 while the two side
        // beams close in from 0.6 to 0.18 off the middle.
        for (var i = 1; i < 6; i++)
        {
            var at = Vector3.Lerp(foot, tip, i / 6f);
            bench.Beam(at - Vector3.UnitX * 0.5f, at + Vector3.UnitX * 0.5f, 0.14f, 0.14f, bench.Paint.Accent);
        }
        bench.Beam(new(0, 5.2f, -1.6f), tip, 0.1f, 0.1f, Palette.Iron);
        // The rope hangs straight down to 4.6, the top of the crate that starts at 3.6 and is 1
        // high.
        bench.Beam(tip, new(0, 4.6f, 6.6f), 0.09f, 0.09f, Palette.Iron);
        bench.Box(new(0, 3.6f, 6.6f), new(1.1f, 1, 1.1f), Palette.Planks, 0.06f);
    }

    /// <summary>A canvas chair on a towel.</summary>
    public static void SunChair(Workbench bench)
    {
        bench.Box(new(0, 0.02f, 0), new(1.1f, 0.05f, 2.2f), Palette.Chalk);
        bench.Box(new(0, 0.02f, 0), new(0.4f, 0.07f, 2.2f), bench.Paint.Accent);
        foreach (var side in new[] { -0.45f, 0.45f })
            bench.Beam(new(side, 0.1f, -0.7f), new(side, 1.1f, 0.7f), 0.09f, 0.09f, Palette.Wood);
        for (var i = 0; i < 4; i++)
            bench.Beam(At(i), At(i + 1), 0.84f, 0.06f, i % 2 == 0 ? bench.Paint.Accent : Palette.Chalk);

        // The seat climbs 0.16 for each strip and the back 0.24, through heights 0.35, 0.51, 0.75,
        // 0.99 and 1.23. Strip i ends where strip i + 1 begins, so the canvas has no gaps.
        static Vector3 At(int i) => new(0, 0.35f + 0.16f * i + (i < 2 ? 0 : 0.08f * (i - 1)), -0.6f + 0.33f * i);
    }

    /// <summary>Floats upright; the origin lies on the water.</summary>
    public static void Buoy(Workbench bench)
    {
        // Each outline begins with the radius and height at which the one before it ends, 0.45 at
        // 0.7 and 0.3 at 1.7, so the colours meet without a step.
        bench.Turned(10, bench.Paint.Accent, new(0.5f, -0.4f), new(0.95f, 0), new(0.95f, 0.4f), new(0.45f, 0.7f));
        bench.Turned(10, Palette.Chalk, new(0.45f, 0.7f), new(0.3f, 1.7f));
        bench.Turned(10, bench.Paint.Accent, new(0.3f, 1.7f), new(0.2f, 2.4f), new(0, 2.41f));
        using (bench.MadeOf(Surface.Glow, 0.4f))
            bench.Ball(new(0, 2.6f, 0), new(0.2f), "#FFE7A0", 0);
    }

    /// <summary>A mother and four young in a line behind her, to -z. The origin lies on the water.</summary>
    public static void Ducks(Workbench bench)
    {
        Duck(0, 0, 1, Palette.Chalk);
        // The young follow at z -1.25, -2, -2.75 and -3.5, each with its own random shift
        // sideways.
        for (var i = 1; i <= 4; i++)
            Duck(bench.Random.Between(-0.15f, 0.15f), -0.5f - i * 0.75f, 0.55f, "#F5D77A");

        void Duck(float x, float z, float scale, Color color)
        {
            // The scale shrinks all measures inside, and the water line stays at y 0 for every
            // size.
            using (bench.Place(x, 0, z, 0, scale))
            {
                bench.Ball(new(0, 0.2f, 0), new(0.34f, 0.28f, 0.56f), color);
                bench.Beam(new(0, 0.3f, 0.34f), new(0, 0.75f, 0.44f), 0.2f, 0.2f, color);
                bench.Ball(new(0, 0.82f, 0.48f), new(0.19f), color, 0);
                bench.Box(new(0, 0.74f, 0.7f), new(0.15f, 0.08f, 0.24f), Palette.Amber);
            }
        }
    }

    /// <summary>Three circling the origin, counter-clockwise as seen from above.</summary>
    public static void Gulls(Workbench bench)
    {
        foreach (var (angle, radius, height) in new[] { (0f, 9f, 0f), (38f, 10.5f, 1.4f), (205f, 8f, 2.6f) })
        {
            // The order matters: the inner shift moves the bird out along x, then the outer turn
            // swings it round the origin. Swapped, each bird would turn on the spot. It heads
            // along z, at right angles to its radius, and so follows the circle.
            using (bench.Place(0, height, 0, angle))
            using (bench.Place(radius, 0, 0))
            {
                bench.Ball(Vector3.Zero, new(0.2f, 0.18f, 0.6f), Palette.Chalk, 0);
                foreach (var side in new[] { -1, 1 })
                {
                    // The wing rises to the elbow, then falls and sweeps back to the tip.
                    Vector3 elbow = new(side * 0.85f, 0.34f, 0.08f), tip = new(side * 1.75f, 0.16f, -0.28f);
                    bench.Beam(new(side * 0.1f, 0.06f, 0), elbow, 0.44f, 0.06f, Palette.Chalk);
                    bench.Beam(elbow, tip, 0.28f, 0.05f, "#AEBAC0");
                }
            }
        }
    }
}
