using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>Roofs of hand-painted tiles; in winter they lie under snow.</summary>
public static class Roofs
{
    private const float TileWidth = 1.5f, TileHeight = 1.25f, Thickness = 0.28f, Overlap = 0.1f, SnowDepth = 0.26f;

    private static Colour RidgeColour(Workbench bench, Colour roof) => bench.Snowy ? Palette.Snow : roof * 0.9f;

    /// <summary>Two slopes; the ridge runs along x.</summary>
    public static void GableRoof(
        this Workbench bench, Body body, float rise, float overhang = 0.6f, float eaves = 0.7f, bool boards = true,
        Colour? roof = null, Colour? wall = null)
    {
        var tiles = roof ?? bench.Paint.Roof;
        var (x, z) = (body.Width / 2 + overhang, body.Depth / 2 + eaves);
        var low = body.Height - eaves * rise / (body.Depth / 2);
        var high = body.Height + rise;

        foreach (var side in _signs)
            bench.RoofSlope(new(-x * side, low, -z * side), new(x * side, low, -z * side), new(x * side, high, 0), new(-x * side, high, 0), tiles);
        GableWalls(bench, body, rise, wall ?? bench.Paint.Wall);
        using (bench.MadeOf(Surface.Roof))
            bench.Box(new(0, high + 0.12f, 0), new(body.Width + overhang * 2 + 0.1f, 0.42f, 0.62f), RidgeColour(bench, tiles), 0.16f);
        if (!boards)
            return;
        foreach (var side in _signs)
            foreach (var slope in _signs)
            {
                var edge = side * (x - 0.06f);
                bench.Beam(new(edge, low - 0.02f, slope * z), new(edge, high - 0.02f, 0), 0.2f, 0.5f, Palette.Trim, 0.05f);
            }
    }

    /// <summary>A gable roof whose gables look to the front and the back.</summary>
    public static void FrontGableRoof(
        this Workbench bench, Body body, float rise, float overhang = 0.6f, float eaves = 0.7f, bool boards = true,
        Colour? roof = null, Colour? wall = null)
    {
        using (bench.Place(0, 0, 0, yaw: 90))
            bench.GableRoof(body.Turned, rise, overhang, eaves, boards, roof, wall);
    }

    /// <summary>Four slopes; over a square body it is a pyramid, over a deep one the ridge runs along z.</summary>
    public static void HipRoof(this Workbench bench, Body body, float rise, float eaves = 0.8f, Colour? roof = null)
    {
        if (body.Depth > body.Width)
        {
            using (bench.Place(0, 0, 0, yaw: 90))
                bench.HipRoof(body.Turned, rise, eaves, roof);
            return;
        }
        var tiles = roof ?? bench.Paint.Roof;
        var low = body.Height - eaves * rise / (body.Depth / 2);
        var (x, z) = (body.Width / 2 + eaves, body.Depth / 2 + eaves);
        var ridge = MathF.Max(0.25f, (body.Width - body.Depth) / 2);
        Vector3 ridgeLeft = new(-ridge, body.Height + rise, 0), ridgeRight = new(ridge, body.Height + rise, 0);
        Vector3[] corners = [new(-x, low, -z), new(x, low, -z), new(x, low, z), new(-x, low, z)];

        bench.RoofSlope(corners[0], corners[1], ridgeRight, ridgeLeft, tiles);
        bench.RoofSlope(corners[2], corners[3], ridgeLeft, ridgeRight, tiles);
        bench.RoofSlope(corners[1], corners[2], ridgeRight, ridgeRight, tiles);
        bench.RoofSlope(corners[3], corners[0], ridgeLeft, ridgeLeft, tiles);
        using (bench.MadeOf(Surface.Roof))
        {
            bench.Box(
                new(0, body.Height + rise + 0.17f, 0), new(ridge * 2 + 0.5f, bench.Snowy ? 0.6f : 0.36f, 0.5f), RidgeColour(bench, tiles), 0.15f);
            foreach (var corner in corners)
                HipCap(bench, corner, corner.X < 0 ? ridgeLeft : ridgeRight, tiles);
        }
        bench.Box(new(0, low - 0.28f, 0), new(body.Width + eaves * 1.5f, 0.3f, body.Depth + eaves * 1.5f), Palette.Trim, 0.08f);
    }

    /// <summary>Straw in three thick layers, with a roll along the ridge.</summary>
    public static void ThatchRoof(this Workbench bench, Body body, float rise, float overhang = 0.7f, float eaves = 0.9f)
    {
        const int Layers = 3;
        const float Straw = 0.62f;
        var straw = bench.Snowy ? Palette.Snow : bench.Paint.Roof;
        var width = body.Width + overhang * 2;
        GableWalls(bench, body, rise, bench.Paint.Wall);
        // Wood's grain runs level over a slope and passes for layers of straw.
        using (bench.MadeOf(bench.Snowy ? Surface.Snow : Surface.Wood))
        {
            foreach (var side in _signs)
            {
                Vector3 ridge = new(0, body.Height + rise, 0), down = new(0, -rise, side * body.Depth / 2);
                var length = 1 + eaves / (body.Depth / 2);
                var lift = Vector3.Normalize(new(0, body.Depth / 2, side * rise)) * 0.3f;
                for (var i = 0; i < Layers; i++)
                    bench.Beam(
                        ridge + down * (length * (i + 1) / Layers) + lift * (1 - i * 0.2f), ridge + down * (length * i / Layers * 0.8f) + lift * (1 - i * 0.2f),
                        width - (Layers - 1 - i) * 0.14f, Straw, straw * (0.92f + 0.05f * i), 0.2f);
            }
            bench.Box(new(0, body.Height + rise + 0.2f, 0), new(width - 0.1f, 0.62f, 0.95f), straw * 0.86f, 0.26f);
        }
    }

    /// <summary>Steep slopes all round, nearly flat above: room for a storey under the roof.</summary>
    public static void MansardRoof(this Workbench bench, Body body, float rise, float inset = 1f)
    {
        const float Eaves = 0.25f;
        var (x, z) = (body.Width / 2 + Eaves, body.Depth / 2 + Eaves);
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
                    HipCap(bench, new(x * side, low, z * end), new(innerX * side, high, innerZ * end), bench.Paint.Roof);
        }
        bench.Band(body, low - 0.3f, 0.36f, 0.35f);
        bench.HipRoof(new Body(innerX * 2, innerZ * 2, high + 0.3f), 1.2f, 0.3f);
    }

    /// <summary>A walkable roof behind a low wall.</summary>
    public static void FlatRoof(this Workbench bench, Body body, float parapet = 0.7f, Colour? colour = null)
    {
        const float Wall = 0.35f;
        var wall = colour ?? bench.Paint.Wall;
        foreach (var side in _signs)
        {
            bench.Box(new(0, body.Height - 0.1f, side * (body.Depth - Wall) / 2), new(body.Width, parapet, Wall), wall);
            bench.Box(new(side * (body.Width - Wall) / 2, body.Height - 0.1f, 0), new(Wall, parapet, body.Depth), wall);
            bench.Box(new(0, body.Height + parapet - 0.15f, side * (body.Depth - Wall) / 2), new(body.Width + 0.3f, 0.2f, Wall + 0.3f), Palette.Trim);
            bench.Box(new(side * (body.Width - Wall) / 2, body.Height + parapet - 0.15f, 0), new(Wall + 0.3f, 0.2f, body.Depth - Wall), Palette.Trim);
        }
        using (bench.MadeOf(bench.Snowy ? Surface.Snow : Surface.Matte))
            bench.Box(
                new(0, body.Height - 0.1f, 0), new(body.Width - Wall, bench.Snowy ? 0.4f : 0.16f, body.Depth - Wall),
                bench.Snowy ? Palette.Snow : "#C9BBA6", 0.1f);
    }

    /// <summary>A round roof over a tower, from its profile of (radius, height).</summary>
    public static void RoundRoof(this Workbench bench, int sides, params ReadOnlySpan<Vector2> profile)
    {
        var tiles = bench.Snowy ? Palette.Snow : bench.Paint.Roof;
        using (bench.MadeOf(bench.Snowy ? Surface.Snow : Surface.Roof))
            bench.TurnedInTwoTones(sides, tiles, tiles * 1.08f, profile);
    }

    /// <summary>One tiled slope between its eaves and its ridge; both ridge corners may be the same point.</summary>
    public static void RoofSlope(
        this Workbench bench, Vector3 eaveLeft, Vector3 eaveRight, Vector3 ridgeRight, Vector3 ridgeLeft, Colour colour)
    {
        var up = Upward(Vector3.Cross(eaveRight - eaveLeft, (ridgeLeft + ridgeRight) / 2 - eaveLeft));
        var length = (Vector3.Distance(ridgeLeft, eaveLeft) + Vector3.Distance(ridgeRight, eaveRight)) / 2;
        var rows = Math.Max(2, (int)MathF.Round(length / TileHeight));
        using (bench.MadeOf(Surface.Roof))
        {
            // Snow hides all but the lowest tiles: those alone are laid.
            for (var row = 0; row < (bench.Snowy ? 1 : rows); row++)
                LayRow(bench, row, rows, eaveLeft, eaveRight, ridgeRight, ridgeLeft, up, colour);

            bench.Quad(eaveLeft, eaveRight, ridgeRight, ridgeLeft, -up, colour * 0.55f);
            var along = Vector3.Normalize(eaveRight - eaveLeft);
            Vector3 low = up * (Thickness + Overlap), high = up * (Thickness + Overlap / 2);
            bench.Quad(eaveLeft, eaveLeft + low, ridgeLeft + high, ridgeLeft, -along, colour * 0.9f);
            bench.Quad(eaveRight, eaveRight + low, ridgeRight + high, ridgeRight, along, colour * 0.9f);
        }
        if (bench.Snowy)
            SnowOn(bench, 0.8f / rows, eaveLeft, eaveRight, ridgeRight, ridgeLeft, up);
    }

    // Tiles over the edge where two slopes meet, as thick as these above the plane of the rafters.
    private static void HipCap(Workbench bench, Vector3 corner, Vector3 top, Colour roof)
    {
        var run = top - corner;
        var frontSlope = Vector3.Normalize(new(0, MathF.Abs(run.Z), -run.Y * MathF.Sign(run.Z)));
        var sideSlope = Vector3.Normalize(new(-run.Y * MathF.Sign(run.X), MathF.Abs(run.X), 0));
        var outward = Vector3.Normalize(frontSlope + sideSlope);
        var thickness = bench.Snowy ? 0.3f + SnowDepth : 0.3f;
        var lift = outward * ((Thickness + (thickness - 0.3f) / 2) / Vector3.Dot(outward, frontSlope));
        bench.Beam(corner + lift, top + lift, thickness + 0.04f, thickness, RidgeColour(bench, roof), thickness / 4);
    }

    // The triangles between the eaves' height and the ridge.
    private static void GableWalls(Workbench bench, Body body, float rise, Colour wall)
    {
        foreach (var side in _signs)
        {
            var x = side * body.Width / 2;
            bench.Triangle(
                new(x, body.Height, -body.Depth / 2), new(x, body.Height, body.Depth / 2), new(x, body.Height + rise, 0), new(side, 0, 0), wall);
        }
    }

    private static void LayRow(
        Workbench bench, int row, int rows, Vector3 eaveLeft, Vector3 eaveRight, Vector3 ridgeRight, Vector3 ridgeLeft,
        Vector3 up, Colour colour)
    {
        float from = (float)row / rows, to = (row + 1f) / rows;
        Vector3 lowLeft = Vector3.Lerp(eaveLeft, ridgeLeft, from), lowRight = Vector3.Lerp(eaveRight, ridgeRight, from);
        Vector3 highLeft = Vector3.Lerp(eaveLeft, ridgeLeft, to), highRight = Vector3.Lerp(eaveRight, ridgeRight, to);
        Vector3 lip = up * (Thickness + Overlap), tucked = up * (Thickness + 0.02f), foot = row == 0 ? Vector3.Zero : up * Thickness;
        var normal = Upward(Vector3.Cross(lowRight - lowLeft, highLeft + tucked - lowLeft - lip));
        var downhill = Vector3.Normalize(lowLeft - highLeft);
        var rowColour = colour * bench.Dice.Between(0.965f, 1.03f);

        var tiles = Math.Max(1, (int)MathF.Round(Vector3.Distance(lowLeft, lowRight) / TileWidth));
        var shift = row % 2 * 0.5f / tiles;
        for (var i = 0; i < tiles; i++)
        {
            var left = MathF.Max(0, (float)i / tiles - shift);
            var right = i == tiles - 1 ? 1 : (i + 1f) / tiles - shift;
            Vector3 a = Vector3.Lerp(lowLeft, lowRight, left), b = Vector3.Lerp(lowLeft, lowRight, right);
            Vector3 c = Vector3.Lerp(highLeft, highRight, right), d = Vector3.Lerp(highLeft, highRight, left);
            var tile = bench.Dice.Vary(rowColour, 0.05f);
            bench.Quad(a + lip, b + lip, c + tucked, d + tucked, normal, tile * 1.04f, tile * 0.84f);
            bench.Quad(a + foot, b + foot, b + lip, a + lip, downhill, tile * 1.04f);
        }
    }

    // A thick blanket with a wavy lower edge.
    private static void SnowOn(
        Workbench bench, float bareShare, Vector3 eaveLeft, Vector3 eaveRight, Vector3 ridgeRight, Vector3 ridgeLeft, Vector3 up)
    {
        const float WaveWidth = 1.1f;
        var downhill = Vector3.Normalize((eaveLeft + eaveRight - ridgeLeft - ridgeRight) / 2);
        var round = Vector3.Normalize(up + downhill);
        var waves = Math.Max(3, (int)(Vector3.Distance(eaveLeft, eaveRight) / WaveWidth));
        Vector3 bottom = up * (Thickness + 0.04f), top = up * (Thickness + Overlap + SnowDepth);
        using (bench.MadeOf(Surface.Snow))
        {
            var (eave, ridge) = (Vector3.Zero, Vector3.Zero);
            for (var i = 0; i <= waves; i++)
            {
                var across = (float)i / waves;
                var nextRidge = Vector3.Lerp(ridgeLeft, ridgeRight, across);
                var nextEave = Vector3.Lerp(Vector3.Lerp(eaveLeft, eaveRight, across), nextRidge, bareShare * bench.Dice.Between(0.2f, 1.1f));
                if (i > 0)
                {
                    var (lipLeft, lipRight) = (eave + top - downhill * 0.2f, nextEave + top - downhill * 0.2f);
                    bench.Quad(
                        bench.Corner(eave + bottom, downhill, Palette.Snow), bench.Corner(nextEave + bottom, downhill, Palette.Snow),
                        bench.Corner(lipRight, round, Palette.Snow), bench.Corner(lipLeft, round, Palette.Snow));
                    bench.Quad(
                        bench.Corner(lipLeft, round, Palette.Snow), bench.Corner(lipRight, round, Palette.Snow),
                        bench.Corner(nextRidge + top, up, Palette.Snow), bench.Corner(ridge + top, up, Palette.Snow));
                }
                (eave, ridge) = (nextEave, nextRidge);
            }
            var along = Vector3.Normalize(eaveRight - eaveLeft);
            bench.Quad(eaveLeft + bottom, ridgeLeft + bottom, ridgeLeft + top, Vector3.Lerp(eaveLeft, ridgeLeft, bareShare) + top, -along, Palette.Snow);
            bench.Quad(eaveRight + bottom, ridgeRight + bottom, ridgeRight + top, Vector3.Lerp(eaveRight, ridgeRight, bareShare) + top, along, Palette.Snow);
        }
    }

    private static Vector3 Upward(Vector3 normal) => Vector3.Normalize(normal.Y < 0 ? -normal : normal);

    private static readonly float[] _signs = [-1, 1];
}
