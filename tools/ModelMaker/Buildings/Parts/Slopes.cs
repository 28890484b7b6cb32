/*
 * Lays overlapping tiles on a plane given by two eave and two ridge corners. RoofSlope finds the
 * plane's normal and the number of rows, has LayRow build each row from the eaves up, then closes
 * the underside and both side edges. HipCap covers the line where two such planes meet, at the
 * height of their tiles. RoofSlope sets the roof surface itself, whereas callers of HipCap must
 * have set it.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>The tiled planes that roofs are built from. Points are at rafter level; the tiles go on top.</summary>
public static class Slopes
{
    private const float TileWidth = 1.5f, TileHeight = 1.25f, Thickness = 0.28f, Overlap = 0.1f, CapThickness = 0.3f;

    /// <summary>One tiled slope between its eaves and its ridge; both ridge corners may be the same point.</summary>
    public static void RoofSlope(
        this Workbench bench, Vector3 eaveLeft, Vector3 eaveRight, Vector3 ridgeRight, Vector3 ridgeLeft, Color color)
    {
        // The middle of the ridge is used so that a triangular slope works too. The two eave
        // corners must differ, or the normal cannot be normalised.
        var up = Upward(Vector3.Cross(eaveRight - eaveLeft, (ridgeLeft + ridgeRight) / 2 - eaveLeft));
        var length = (Vector3.Distance(ridgeLeft, eaveLeft) + Vector3.Distance(ridgeRight, eaveRight)) / 2;
        // A slope 6.95 long gets 5.56, rounded to 6 rows, which are then stretched to fill it
        // exactly. Short slopes still get two.
        var rows = Math.Max(2, (int)MathF.Round(length / TileHeight));
        using (bench.MadeOf(Surface.Roof))
        {
            for (var row = 0; row < rows; row++)
                LayRow(bench, row, rows, eaveLeft, eaveRight, ridgeRight, ridgeLeft, up, color);

            bench.Quad(eaveLeft, eaveRight, ridgeRight, ridgeLeft, -up, color * 0.55f);
            var along = Vector3.Normalize(eaveRight - eaveLeft);
            Vector3 low = up * (Thickness + Overlap), high = up * (Thickness + Overlap / 2);
            bench.Quad(eaveLeft, eaveLeft + low, ridgeLeft + high, ridgeLeft, -along, color * 0.9f);
            bench.Quad(eaveRight, eaveRight + low, ridgeRight + high, ridgeRight, along, color * 0.9f);
        }
    }

    /// <summary>The tiles over the edge where two slopes meet.</summary>
    public static void HipCap(this Workbench bench, Vector3 corner, Vector3 top, Color roof)
    {
        var run = top - corner;
        // The normals of both slopes follow from the hip line alone, because the eaves are taken
        // to run along x and z. The run must therefore have a part in both directions; with none
        // in one of them, that normal would have no length.
        var frontSlope = Vector3.Normalize(new(0, MathF.Abs(run.Z), -run.Y * MathF.Sign(run.Z)));
        var sideSlope = Vector3.Normalize(new(-run.Y * MathF.Sign(run.X), MathF.Abs(run.X), 0));
        var outward = Vector3.Normalize(frontSlope + sideSlope);
        // Lengthened so that the lift measured along either slope's normal is exactly the tiles'
        // thickness. For normals at right angles to each other that is 0.28 / 0.707 = 0.40.
        var lift = outward * (Thickness / Vector3.Dot(outward, frontSlope));
        bench.Beam(corner + lift, top + lift, CapThickness + 0.04f, CapThickness, RidgeColor(roof), CapThickness / 4);
    }

    /// <summary>
    /// Shared by ridge boxes and hip caps, so that they match on one roof.
    /// </summary>
    public static Color RidgeColor(Color roof) => roof * 0.9f;

    private static void LayRow(
        Workbench bench, int row, int rows, Vector3 eaveLeft, Vector3 eaveRight, Vector3 ridgeRight, Vector3 ridgeLeft,
        Vector3 up, Color color)
    {
        float from = (float)row / rows, to = (row + 1f) / rows;
        Vector3 lowLeft = Vector3.Lerp(eaveLeft, ridgeLeft, from), lowRight = Vector3.Lerp(eaveRight, ridgeRight, from);
        Vector3 highLeft = Vector3.Lerp(eaveLeft, ridgeLeft, to), highRight = Vector3.Lerp(eaveRight, ridgeRight, to);
        // A tile's lower edge lies at 0.38 and its upper edge at 0.30, so each row stands 0.08
        // proud of the one below. Its front face goes down to 0.28, under that row's surface,
        // which leaves no gap; in the first row it goes down to the rafters and closes the eaves.
        Vector3 lip = up * (Thickness + Overlap), tucked = up * (Thickness + 0.02f), foot = row == 0 ? Vector3.Zero : up * Thickness;
        var normal = Upward(Vector3.Cross(lowRight - lowLeft, highLeft + tucked - lowLeft - lip));
        var downhill = Vector3.Normalize(lowLeft - highLeft);
        var rowColor = color * bench.Random.Between(0.965f, 1.03f);

        var tiles = Math.Max(1, (int)MathF.Round(Vector3.Distance(lowLeft, lowRight) / TileWidth));
        // Odd rows move left by half a tile so that the joints alternate. The ends are held at 0
        // and 1: with 7 tiles the first is half as wide and the last one and a half times, and the
        // row stays fully covered.
        var shift = row % 2 * 0.5f / tiles;
        for (var i = 0; i < tiles; i++)
        {
            var left = MathF.Max(0, (float)i / tiles - shift);
            var right = i == tiles - 1 ? 1 : (i + 1f) / tiles - shift;
            Vector3 a = Vector3.Lerp(lowLeft, lowRight, left), b = Vector3.Lerp(lowLeft, lowRight, right);
            Vector3 c = Vector3.Lerp(highLeft, highRight, right), d = Vector3.Lerp(highLeft, highRight, left);
            var tile = bench.Random.Vary(rowColor, 0.05f);
            bench.Quad(a + lip, b + lip, c + tucked, d + tucked, normal, tile * 1.04f, tile * 0.84f);
            bench.Quad(a + foot, b + foot, b + lip, a + lip, downhill, tile * 1.04f);
        }
    }

    /// <summary>
    /// Makes the result independent of the order in which the corners were given.
    /// </summary>
    private static Vector3 Upward(Vector3 normal) => Vector3.Normalize(normal.Y < 0 ? -normal : normal);
}
