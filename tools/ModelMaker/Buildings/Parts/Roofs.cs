/*
 * Puts roofs on a Body that is centred on x = z = 0 and whose walls end at its Height. The tiled
 * roofs work out eave and ridge points at rafter level and pass them to RoofSlope, which lays the
 * tiles, while HipCap covers the edges between slopes on hip and mansard roofs. GableRoof and
 * HipRoof build with the ridge along x; for the other direction the bench is turned by 90 degrees
 * and body.Turned is passed. Thatched, flat and round roofs lay no tiled slopes and are made of
 * beams, boxes or a turned profile.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>Roofs with individually coloured tiles.</summary>
public static class Roofs
{
    private static readonly float[] _signs = [-1, 1];

    /// <summary>Two slopes; the ridge runs along x.</summary>
    public static void GableRoof(
        this Workbench bench, Body body, float rise, float overhang = 0.6f, float eaves = 0.7f, bool boards = true,
        Color? roof = null, Color? wall = null)
    {
        var tiles = roof ?? bench.Paint.Roof;
        var (x, z) = (body.Width / 2 + overhang, body.Depth / 2 + eaves);
        // Continues the pitch past the wall, so that the slope still passes through the wall's top
        // edge. With depth 8.4, height 6.9, rise 4.4 and eaves 0.6 the eaves hang at 6.9 - 0.6 *
        // 4.4 / 4.2 = 6.27. The depth must not be zero.
        var low = body.Height - eaves * rise / (body.Depth / 2);
        var high = body.Height + rise;

        // Negating x and z together turns the front slope half round to make the back one, which
        // keeps its left and right eave corners in the same order.
        foreach (var side in _signs)
            bench.RoofSlope(new(-x * side, low, -z * side), new(x * side, low, -z * side), new(x * side, high, 0), new(-x * side, high, 0), tiles);
        GableWalls(bench, body, rise, wall ?? bench.Paint.Wall);
        using (bench.MadeOf(Surface.Roof))
            bench.Box(new(0, high + 0.12f, 0), new(body.Width + overhang * 2 + 0.1f, 0.42f, 0.62f), Slopes.RidgeColor(tiles), 0.16f);
        // What follows is only the trim along the sloping edges: four beams, one for each end of
        // each slope.
        if (!boards) return;
        foreach (var side in _signs)
            foreach (var slope in _signs)
            {
                var edge = side * (x - 0.06f);
                bench.Beam(new(edge, low - 0.02f, slope * z), new(edge, high - 0.02f, 0), 0.2f, 0.5f, Palette.Trim, 0.05f);
            }
    }

    /// <summary>A gable roof whose gables face the front and the back.</summary>
    public static void FrontGableRoof(
        this Workbench bench, Body body, float rise, float overhang = 0.6f, float eaves = 0.7f, bool boards = true,
        Color? roof = null, Color? wall = null)
    {
        // The turn and body.Turned belong together; with one alone the roof would lie across the
        // walls.
        using (bench.Place(0, 0, 0, yaw: 90))
            bench.GableRoof(body.Turned, rise, overhang, eaves, boards, roof, wall);
    }

    /// <summary>Four slopes; over a square body it is a pyramid, over a deep one the ridge runs along z.</summary>
    public static void HipRoof(this Workbench bench, Body body, float rise, float eaves = 0.8f, Color? roof = null)
    {
        // The code below needs the longer side along x. The comparison is strict, so a square body
        // goes straight on instead of being turned.
        if (body.Depth > body.Width)
        {
            using (bench.Place(0, 0, 0, yaw: 90))
                bench.HipRoof(body.Turned, rise, eaves, roof);
            return;
        }
        var tiles = roof ?? bench.Paint.Roof;
        var low = body.Height - eaves * rise / (body.Depth / 2);
        var (x, z) = (body.Width / 2 + eaves, body.Depth / 2 + eaves);
        // Half the ridge's length. It makes each hip run equally far in x and z, so all four
        // slopes have the same pitch: for 10 by 6 with eaves of 0.8 the ridge ends at 2, and 5.8 -
        // 2 = 3.8 equals the depth of the slope. The minimum gives a square body a ridge 0.5 long.
        var ridge = MathF.Max(0.25f, (body.Width - body.Depth) / 2);
        Vector3 ridgeLeft = new(-ridge, body.Height + rise, 0), ridgeRight = new(ridge, body.Height + rise, 0);
        Vector3[] corners = [new(-x, low, -z), new(x, low, -z), new(x, low, z), new(-x, low, z)];

        bench.RoofSlope(corners[0], corners[1], ridgeRight, ridgeLeft, tiles);
        bench.RoofSlope(corners[2], corners[3], ridgeLeft, ridgeRight, tiles);
        // The end slopes are triangles, so the same ridge point serves as both upper corners.
        bench.RoofSlope(corners[1], corners[2], ridgeRight, ridgeRight, tiles);
        bench.RoofSlope(corners[3], corners[0], ridgeLeft, ridgeLeft, tiles);
        using (bench.MadeOf(Surface.Roof))
        {
            bench.Box(
                new(0, body.Height + rise + 0.17f, 0), new(ridge * 2 + 0.5f, 0.36f, 0.5f), Slopes.RidgeColor(tiles), 0.15f);
            foreach (var corner in corners)
                bench.HipCap(corner, corner.X < 0 ? ridgeLeft : ridgeRight, tiles);
        }
        // A board under the eaves. It stops a quarter of the eaves' width short of the edge on
        // each side, and its top reaches 0.02 above the eave points.
        bench.Box(new(0, low - 0.28f, 0), new(body.Width + eaves * 1.5f, 0.3f, body.Depth + eaves * 1.5f), Palette.Trim, 0.08f);
    }

    /// <summary>Straw in three thick layers, with a roll along the ridge.</summary>
    public static void ThatchRoof(this Workbench bench, Body body, float rise, float overhang = 0.7f, float eaves = 0.9f)
    {
        const int Layers = 3;
        const float Straw = 0.62f;
        var straw = bench.Paint.Roof;
        var width = body.Width + overhang * 2;
        GableWalls(bench, body, rise, bench.Paint.Wall);
        // The wood surface's horizontal grain passes for layers of straw.
        using (bench.MadeOf(Surface.Wood))
        {
            foreach (var side in _signs)
            {
                // Down leads from the ridge to the wall's top edge, so a factor of 1 is the wall
                // and length is the tip of the eaves: 1.3 for depth 6 and eaves 0.9.
                Vector3 ridge = new(0, body.Height + rise, 0), down = new(0, -rise, side * body.Depth / 2);
                var length = 1 + eaves / (body.Depth / 2);
                // At right angles to the slope, pointing outward.
                var lift = Vector3.Normalize(new(0, body.Depth / 2, side * rise)) * 0.3f;
                // From the ridge downwards. Each layer after the first starts at 80 percent of
                // where the one above ends, and lies 0.06 lower, so the upper layer overlaps it
                // like a step. The lowest is also the widest and lightest.
                for (var i = 0; i < Layers; i++)
                    bench.Beam(
                        ridge + down * (length * (i + 1) / Layers) + lift * (1 - i * 0.2f),
                        ridge + down * (length * i / Layers * 0.8f) + lift * (1 - i * 0.2f),
                        width - (Layers - 1 - i) * 0.14f, Straw, straw * (0.92f + 0.05f * i), 0.2f);
            }
            bench.Box(new(0, body.Height + rise + 0.2f, 0), new(width - 0.1f, 0.62f, 0.95f), straw * 0.86f, 0.26f);
        }
    }

    /// <summary>A mansard roof: steep on all sides, nearly flat on top.</summary>
    public static void MansardRoof(this Workbench bench, Body body, float rise, float inset = 1f)
    {
        const float Eaves = 0.25f;
        var (x, z) = (body.Width / 2 + Eaves, body.Depth / 2 + Eaves);
        // The inset must stay below half of both width and depth, or the upper edge would shrink
        // to nothing or turn inside out.
        var (innerX, innerZ) = (body.Width / 2 - inset, body.Depth / 2 - inset);
        var (low, high) = (body.Height, body.Height + rise);
        foreach (var side in _signs)
        {
            bench.RoofSlope(
                new(-x * side, low, -z * side), new(x * side, low, -z * side),
                new(innerX * side, high, -innerZ * side), new(-innerX * side, high, -innerZ * side), bench.Paint.Roof);
            bench.RoofSlope(
                new(x * side, low, -z * side), new(x * side, low, z * side),
                new(innerX * side, high, innerZ * side), new(innerX * side, high, -innerZ * side), bench.Paint.Roof);
            using (bench.MadeOf(Surface.Roof))
                foreach (var end in _signs)
                    bench.HipCap(new(x * side, low, z * end), new(innerX * side, high, innerZ * end), bench.Paint.Roof);
        }
        bench.Band(body, low - 0.3f, 0.36f, 0.35f);
        // The top is a low hip roof over the inner rectangle. Raising it by 0.3 makes up for the
        // drop of its own eaves, which is 0.3 * 1.2 divided by half its shorter side.
        bench.HipRoof(new Body(innerX * 2, innerZ * 2, high + 0.3f), 1.2f, 0.3f);
    }

    /// <summary>A walkable roof behind a low wall.</summary>
    public static void FlatRoof(this Workbench bench, Body body, float parapet = 0.7f, Color? color = null)
    {
        const float Wall = 0.35f;
        var wall = color ?? bench.Paint.Wall;
        foreach (var side in _signs)
        {
            // Half the wall's thickness is taken off the distance, so the outer face is flush with
            // the body. It starts 0.1 below the top, so a parapet of 0.7 stands 0.6 above the
            // body's height.
            bench.Box(new(0, body.Height - 0.1f, side * (body.Depth - Wall) / 2), new(body.Width, parapet, Wall), wall);
            bench.Box(new(side * (body.Width - Wall) / 2, body.Height - 0.1f, 0), new(Wall, parapet, body.Depth), wall);
            bench.Box(new(0, body.Height + parapet - 0.15f, side * (body.Depth - Wall) / 2), new(body.Width + 0.3f, 0.2f, Wall + 0.3f), Palette.Trim);
            // Shorter by one wall thickness, so that its ends stop inside the front and back
            // copings.
            bench.Box(new(side * (body.Width - Wall) / 2, body.Height + parapet - 0.15f, 0), new(Wall + 0.3f, 0.2f, body.Depth - Wall), Palette.Trim);
        }
        // The floor reaches to the middle of the parapets, which hide its edges.
        using (bench.MadeOf(Surface.Matte))
            bench.Box(new(0, body.Height - 0.1f, 0), new(body.Width - Wall, 0.16f, body.Depth - Wall), "#C9BBA6", 0.1f);
    }

    /// <summary>A round roof over a tower, from its profile of (radius, height).</summary>
    public static void RoundRoof(this Workbench bench, int sides, params ReadOnlySpan<Vector2> profile)
    {
        var tiles = bench.Paint.Roof;
        using (bench.MadeOf(Surface.Roof))
            bench.TurnedInTwoTones(sides, tiles, tiles * 1.08f, profile);
    }

    // The triangles between the eaves' height and the ridge.
    private static void GableWalls(Workbench bench, Body body, float rise, Color wall)
    {
        foreach (var side in _signs)
        {
            var x = side * body.Width / 2;
            bench.Triangle(
                new(x, body.Height, -body.Depth / 2), new(x, body.Height, body.Depth / 2), new(x, body.Height + rise, 0), new(side, 0, 0), wall);
        }
    }
}
