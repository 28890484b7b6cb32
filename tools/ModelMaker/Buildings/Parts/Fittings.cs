/*
 * Adds ready-made parts to whatever frame is open on the bench. Chimney, Dormer and Skylights
 * expect the house's frame, with x and z from its centre, and Skylights opens the back wall
 * itself. Balcony, Porch and Clock expect a wall's frame, where z = 0 is the wall and negative z
 * points outwards. Parts overlap a little where they meet, so that no gaps show.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>Attachments for roofs and walls: chimneys, dormers, porches, balconies, clocks.</summary>
public static class Fittings
{
    /// <summary>
    /// y is the foot of the shaft and belongs below the tiles, since nothing here closes the joint
    /// with the roof.
    /// </summary>
    public static void Chimney(this Workbench bench, float x, float y, float z, float height, Color? bricks = null)
    {
        var color = bricks ?? Palette.Brick;
        bench.Box(new(x, y, z), new(1.05f, height, 1.05f), color, 0.08f);
        bench.Box(new(x, y + height - 0.1f, z), new(1.35f, 0.28f, 1.35f), color * 0.88f, 0.08f);
        // The pot's profile turns inwards at the rim and drops to 0.5 in the middle, which closes
        // it with a hollow top.
        using (bench.Place(x, y + height, z))
            bench.Turned(8, "#C8694C", new(0.26f, 0.1f), new(0.32f, 0.65f), new(0.2f, 0.66f), new(0, 0.5f));
    }

    /// <summary>A gabled dormer facing the front; y is its base.</summary>
    public static void Dormer(this Workbench bench, float x, float y, float z, float width = 2.3f, float height = 1.7f)
    {
        const float Length = 2.8f;
        // The origin is the middle of the front wall's foot. The body runs 2.8 back from there
        // into the roof, and the window needs no OnWall because the front already lies at z = 0.
        using (bench.Place(x, y, z))
        {
            bench.Box(new(0, 0, Length / 2), new(width, height, Length), bench.Paint.Wall, 0.05f);
            bench.Window(0, 0.4f, width * 0.5f, height * 0.62f);
            // The roof is 3.2 deep around 1.3, so it starts 0.3 in front of the wall.
            using (bench.Place(0, 0, 1.3f))
                bench.FrontGableRoof(new Body(width, 3.2f, height), width * 0.42f, 0.3f, 0.35f);
        }
    }

    /// <summary>Windows in the back slope of a roof whose ridge runs along x.</summary>
    public static void Skylights(this Workbench bench, Body body, float rise, params ReadOnlySpan<float> positions)
    {
        const float UpTheSlope = 0.25f, AboveTiles = 0.3f;
        // The angle between the slope and the vertical, so rise must be the one given to the roof.
        // A depth of 8.4 and a rise of 5 give atan2(4.2, 5), about 40°.
        var lean = MathF.Atan2(body.Depth / 2, rise);
        // Seen from the back wall x is mirrored, hence -x below for positions given in the house's
        // frame. The rotation comes before the move, so the window tilts around its lower edge, a
        // quarter of the way up the slope.
        using (bench.OnWall(Side.Back, body))
        using (bench.Place(Matrix4x4.CreateRotationX(lean) * Matrix4x4.CreateTranslation(0, body.Height + rise * UpTheSlope, body.Depth / 2 * UpTheSlope)))
            foreach (var x in positions)
            {
                bench.Box(new(-x, 0, -AboveTiles / 2), new(1.5f, 1.7f, AboveTiles * 2), Palette.Trim, bevel: 0);
                bench.Panes(-x, 0.16f, 1.18f, 1.38f, 2, 1, -AboveTiles * 1.5f - 0.03f);
            }
    }

    /// <summary>A slab with a white railing in front of the wall; y is its underside.</summary>
    public static void Balcony(this Workbench bench, float x, float y, float width, float reach = 1.4f)
    {
        bench.Box(new(x, y, -reach / 2), new(width, 0.24f, reach), Palette.Trim, 0.08f);
        bench.Railing(new(x - width / 2 + 0.1f, y + 0.24f, -reach + 0.1f), new(x + width / 2 - 0.1f, y + 0.24f, -reach + 0.1f));
        // The sides get a handrail only. Its height, 0.24 + 0.93 = 1.17, meets the rail that
        // Railing puts along the front.
        foreach (var side in new[] { -1, 1 })
            bench.Beam(
                new(x + side * (width / 2 - 0.1f), y + 1.17f, 0), new(x + side * (width / 2 - 0.1f), y + 1.17f, -reach + 0.1f),
                0.12f, 0.12f, Palette.Trim);
    }

    /// <summary>Bars under a handrail, 1 m high.</summary>
    public static void Railing(this Workbench bench, Vector3 from, Vector3 to, Color? color = null)
    {
        const float Height = 1, BarDistance = 0.5f;
        var paint = color ?? Palette.Trim;
        var rail = new Vector3(0, Height - 0.07f, 0);
        bench.Beam(from + rail, to + rail, 0.14f, 0.14f, paint);
        // Counts the gaps, rounded down: 3.6 gives 7 gaps and 8 bars, about 0.51 apart. The
        // minimum of 1 keeps the division below valid and gives a short railing a bar at both
        // ends.
        var bars = Math.Max(1, (int)(Vector3.Distance(from, to) / BarDistance));
        for (var i = 0; i <= bars; i++)
            bench.Box(Vector3.Lerp(from, to, (float)i / bars), new(0.1f, Height - 0.1f, 0.1f), paint);
    }

    /// <summary>A lean-to roof on posts along the wall; y is the height at which it meets the wall.</summary>
    public static void Porch(this Workbench bench, float x, float y, float width, float reach, int posts, Color? post = null)
    {
        var color = post ?? Palette.Trim;
        // The roof drops 0.4 for each unit of reach: y = 3.95 and a reach of 2.2 put the outer
        // edge at 3.07.
        var low = y - reach * 0.4f;
        bench.Box(new(x, 0, -reach / 2), new(width, 0.35f, reach), Palette.Stone, 0.08f);
        bench.RoofSlope(
            new(x - width / 2 - 0.2f, low, -reach - 0.3f), new(x + width / 2 + 0.2f, low, -reach - 0.3f),
            new(x + width / 2 + 0.2f, y, 0), new(x - width / 2 - 0.2f, y, 0), bench.Paint.Roof);
        bench.Box(new(x, low - 0.05f, -reach + 0.15f), new(width, 0.26f, 0.26f), color);
        // Needs at least two posts, as the spacing divides by posts - 1. A width of 8.4 with 4
        // posts puts them at -4.05, -1.35, 1.35 and 4.05 from x.
        for (var i = 0; i < posts; i++)
            bench.Box(new(x + ((float)i / (posts - 1) - 0.5f) * (width - 0.3f), 0.3f, -reach + 0.15f), new(0.24f, low - 0.3f, 0.24f), color);
    }

    /// <summary>A round column with base and capital.</summary>
    public static void Column(this Workbench bench, float x, float z, float foot, float height, float radius = 0.32f)
    {
        // Height covers base and capital; the tapering shaft runs from 0.2 to height - 0.25 and
        // ends inside both.
        using (bench.Place(x, foot, z))
        {
            bench.Box(Vector3.Zero, new(radius * 2.8f, 0.25f, radius * 2.8f), Palette.Trim);
            bench.Turned(10, Palette.Trim, new(radius * 1.1f, 0.2f), new(radius, height * 0.3f), new(radius * 0.85f, height - 0.25f));
            bench.Box(new(0, height - 0.28f, 0), new(radius * 2.8f, 0.28f, radius * 2.8f), Palette.Trim);
        }
    }

    /// <summary>A clock face on the wall, at five minutes past four.</summary>
    public static void Clock(this Workbench bench, float x, float y, float radius = 1.25f)
    {
        // Turns the y axis to point out of the wall, so heights inside this block are distances in
        // front of it. The pale face ends up at z = -0.25.
        using (bench.Place(Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateTranslation(x, y, -0.1f)))
        {
            // Two whole discs: simplified for a distant view, a narrow ring would lose its colour.
            bench.Turned(20, "#E9B94F", new(radius, -0.3f), new(radius, 0.08f));
            bench.Disc(new(0, 0.085f, 0), radius, 20, "#E9B94F");
            bench.Disc(new(0, 0.15f, 0), radius * 0.77f, 20, "#FFF8EA");
        }
        // The hands are drawn in the wall's frame again, at -0.3, in front of the face. They are
        // 0.62 and about 0.45 of the radius long.
        bench.Beam(new(x, y, -0.3f), new(x, y + radius * 0.62f, -0.3f), 0.13f, 0.06f, Palette.Dark);
        bench.Beam(new(x, y, -0.3f), new(x + radius * 0.4f, y - radius * 0.2f, -0.3f), 0.13f, 0.06f, Palette.Dark);
    }

    /// <summary>A flag on a pole, blown to the right.</summary>
    public static void Flag(this Workbench bench, float x, float y, float z, float height, Color color)
    {
        using (bench.Place(x, y, z))
        {
            bench.Turned(6, Palette.Trim, new(0.08f, 0), new(0.05f, height));
            bench.Ball(new(0, height, 0), new(0.14f), Palette.Gold, 0);
            // Three strips of two triangles each. Neighbours share their edge because Wave depends
            // only on step and height.
            using (bench.MadeOf(Surface.Blade))
                for (var i = 0; i < 3; i++)
                {
                    Vector3 low = Wave(i, height - 1.15f), high = Wave(i, height - 0.1f);
                    Vector3 nextLow = Wave(i + 1, height - 1.15f), nextHigh = Wave(i + 1, height - 0.1f);
                    bench.Sheet(low, high, nextHigh, -Vector3.UnitZ, color, color);
                    bench.Sheet(low, nextHigh, nextLow, -Vector3.UnitZ, color, color);
                }
        }

        // Step 0 lies on the pole. Each further step goes 0.6 out and 0.05 down, and the sine
        // sways the cloth by 0, 0.16, -0.07 and -0.12.
        static Vector3 Wave(int step, float y) => new(step * 0.6f, y - step * 0.05f, MathF.Sin(step * 1.8f) * 0.16f);
    }
}
