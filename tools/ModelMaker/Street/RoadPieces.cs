/*
 * Each public method first lays the block with Land, then draws its road as bands and sets plants
 * on the lawn. Street and Lane get asphalt, kerbs and pavements from Road; Footpath calls Arc
 * itself. Every band is an Arc around the corner at -x and -z, measured from the middle of the
 * road, whose radius is half of Side. Bands lie at slightly different heights above Lawn, so that
 * those on top of one another don't share a plane.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Nature;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Street;

/// <summary>What the tiles of the road tool show: a block of land with a bend of each road. The widths are those of content/Roads.</summary>
public static class RoadPieces
{
    /// <summary>
    /// A road's half width plus pavement must stay below half of this, 6.25, or the inner radius in
    /// Arc would fall below zero.
    /// </summary>
    private const float Side = 12.5f;
    private const float Lawn = 1.3f;
    private const float KerbWidth = 0.45f;
    private const float KerbHeight = 0.25f;
    private const int Steps = 20;

    private static readonly Color _asphalt = "#77757D", _kerb = "#F3EADB", _pavement = "#DCCAB2", _gravel = "#D2B48C", _edging = "#EBDCC2";

    public static void Street(Workbench bench)
    {
        Land(bench);
        Road(bench, halfWidth: 3.5f, pavement: 1.5f);
        // Each dash fills the middle half of its quarter of the bend, so the line starts and ends
        // with half a gap. It lies 0.02 above the asphalt.
        for (var dash = 0; dash < 4; dash++) Arc(bench, -0.17f, 0.17f, Lawn + 0.06f, Palette.Trim, (dash + 0.25f) / 4, (dash + 0.75f) / 4);
        using (bench.Place(5, Lawn, 5, 0, 0.7f)) LeafTrees.Linden(bench);
    }

    public static void Lane(Workbench bench)
    {
        Land(bench);
        Road(bench, halfWidth: 2.5f, pavement: 1);
        using (bench.Place(4.4f, Lawn, 4.4f, 0, 0.75f)) LeafTrees.Linden(bench);
        using (bench.Place(-5.2f, Lawn, -5.2f)) Bushes.Bush(bench);
    }

    public static void Footpath(Workbench bench)
    {
        Land(bench);
        using (bench.MadeOf(Surface.Soil)) Arc(bench, -1.6f, 1.6f, Lawn + 0.04f, _gravel);
        foreach (var side in (int[])[-1, 1]) Arc(bench, side * 1.6f, side * 1.95f, Lawn + 0.08f, _edging);
        using (bench.Place(3.6f, Lawn, 3.6f, 0, 0.8f)) LeafTrees.Linden(bench);
        using (bench.Place(-4.4f, Lawn, -4.4f, 0, 1.2f)) Bushes.Bush(bench);
        using (bench.Place(5.2f, Lawn, -0.5f, 0, 1.2f)) FlowerClumps.Cushion(bench);
    }

    private static void Land(Workbench bench)
    {
        bench.Box(Vector3.Zero, new(Side, 0.9f, Side), "#A87450", 0.12f);
        // Starts 0.2 below the top of the earth and ends at Lawn, standing out 0.1 on each side.
        bench.Box(new(0, 0.7f, 0), new(Side + 0.2f, Lawn - 0.7f, Side + 0.2f), "#86B05C", 0.12f, "#90BB68");
    }

    private static void Road(Workbench bench, float halfWidth, float pavement)
    {
        using (bench.MadeOf(Surface.Asphalt)) Arc(bench, -halfWidth, halfWidth, Lawn + 0.04f, _asphalt);
        foreach (var side in (int[])[-1, 1])
        {
            Arc(bench, side * halfWidth, side * (halfWidth + KerbWidth), Lawn + KerbHeight, _kerb);
            // The pavement's width includes the kerb: 1.5 leaves 1.05 of paving. It lies 0.03
            // below the kerb.
            using (bench.MadeOf(Surface.Paving)) Arc(bench, side * (halfWidth + KerbWidth), side * (halfWidth + pavement), Lawn + KerbHeight - 0.03f, _pavement);
        }
    }

    /// <summary>
    /// One lane of a quarter bend round the block's corner, between two distances from the middle of the road. Its sides reach down to
    /// the lawn.
    /// </summary>
    private static void Arc(Workbench bench, float from, float to, float height, Color color, float start = 0, float end = 1)
    {
        // On the inner side of the road from is greater than to. Sorting them keeps the wall
        // normals below right: the inner wall faces the corner, the outer one away from it. For a
        // street's asphalt the radii are 2.75 and 9.75.
        var (inner, outer) = (Side / 2 + MathF.Min(from, to), Side / 2 + MathF.Max(from, to));
        for (var step = 0; step < Steps; step++)
        {
            var (a, b) = (Outward(step), Outward(step + 1));
            bench.Quad(Point(a, inner, height), Point(b, inner, height), Point(b, outer, height), Point(a, outer, height), Vector3.UnitY, color);
            bench.Quad(Point(a, inner, Lawn), Point(b, inner, Lawn), Point(b, inner, height), Point(a, inner, height), -a, color);
            bench.Quad(Point(a, outer, Lawn), Point(b, outer, Lawn), Point(b, outer, height), Point(a, outer, height), a, color);
        }

        // Closes both ends; a whole bend is cut at the block's -z side and at its -x side.
        foreach (var (cut, outwards) in (ReadOnlySpan<(Vector3, Vector3)>)[(Outward(0), -Vector3.UnitZ), (Outward(Steps), -Vector3.UnitX)])
            bench.Quad(Point(cut, inner, Lawn), Point(cut, outer, Lawn), Point(cut, outer, height), Point(cut, inner, height), outwards, color);

        Vector3 Outward(int step)
        {
            // start and end are fractions of the quarter turn: 0 points along +x, 1 along +z.
            var (sin, cos) = MathF.SinCos((start + (end - start) * step / Steps) * MathF.PI / 2);
            return new Vector3(cos, 0, sin);
        }

        static Vector3 Point(Vector3 outward, float radius, float height) => outward * radius + new Vector3(-Side / 2, height, -Side / 2);
    }
}
