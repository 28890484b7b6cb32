/*
 * Builds the street side of a shop in wall coordinates, where -z points out of the wall. The parts
 * are independent of each other, and the caller chooses heights so that they fit: a display window
 * of default height ends at 0.5 + 2.35 = 2.85, and an awning's y belongs just above that.
 * HangingSign differs in that it returns an open scope, which the caller fills and then disposes.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>Shop fronts: display window, awning and sign.</summary>
public static class Shopfronts
{
    /// <summary>Two large panes in a painted frame.</summary>
    public static void DisplayWindow(this Workbench bench, float x, float width, float height = 2.35f)
    {
        const float DimByDay = 0.35f;
        bench.Box(new(x, 0.5f, -0.06f), new(width, height, 0.3f), bench.Paint.Accent);
        using (bench.MadeOf(Surface.Glass, DimByDay, 0.5f))
            for (var pane = 0; pane < 2; pane++)
            {
                // At width 2.9 the panes run from -1.29 to -0.10 and from 0.11 to 1.30 about x.
                // The painted box behind them shows as the border and the middle bar.
                var left = x - width / 2 + 0.16f + pane * (width / 2 - 0.05f);
                var right = left + width / 2 - 0.26f;
                bench.Quad(
                    new(left, 0.95f, -0.23f), new(right, 0.95f, -0.23f), new(right, height + 0.25f, -0.23f), new(left, height + 0.25f, -0.23f),
                    -Vector3.UnitZ, Palette.Glass);
            }
    }

    /// <summary>A striped awning with a pointed valance; y is the height of its lower edge.</summary>
    public static void Awning(this Workbench bench, float x, float y, float width, float reach = 1.5f, Color? color = null)
    {
        // The cloth meets the wall at y + 0.83. Valance and points hang 0.34 + 0.24 = 0.58 below
        // y, which must clear the heads of doors and passers-by.
        const float StripeWidth = 0.62f, Rise = 0.83f, Valance = 0.34f, Point = 0.24f;
        var cloth = color ?? bench.Paint.Accent;
        // Setting the lowest bit makes the count odd, so both outer stripes have the cloth's
        // colour, and at least 1, so the division below is possible. Width 3.2 gives 5 stripes of
        // 0.64; width 4 gives 6, raised to 7.
        var stripes = (int)(width / StripeWidth) | 1;
        var stripe = width / stripes;
        var drop = new Vector3(0, -Valance, 0);
        var slope = Vector3.Normalize(new Vector3(0, reach, -Rise));
        for (var i = 0; i < stripes; i++)
        {
            var left = x - width / 2 + i * stripe;
            var paint = i % 2 == 0 ? cloth : Palette.Trim;
            Vector3 wallLeft = new(left, y + Rise, -0.1f), wallRight = new(left + stripe, y + Rise, -0.1f);
            Vector3 edgeLeft = new(left, y, -reach), edgeRight = new(left + stripe, y, -reach);
            bench.Quad(wallLeft, wallRight, edgeRight, edgeLeft, slope, paint);
            // The same face again with the opposite normal, as the darker underside.
            bench.Quad(wallLeft, wallRight, edgeRight, edgeLeft, -slope, paint * 0.8f);
            bench.Quad(edgeLeft, edgeRight, edgeRight + drop, edgeLeft + drop, -Vector3.UnitZ, paint * 0.96f);
            bench.Triangle(
                edgeLeft + drop, edgeRight + drop, edgeLeft + drop + new Vector3(stripe / 2, -Point, 0), -Vector3.UnitZ, paint * 0.96f);
        }
    }

    /// <summary>A board along the wall, above the shop.</summary>
    public static void SignBoard(this Workbench bench, float x, float y, float width, Color? color = null)
    {
        bench.Box(new(x, y, -0.1f), new(width, 0.7f, 0.22f), Palette.Trim);
        bench.Box(new(x, y + 0.1f, -0.18f), new(width - 0.24f, 0.5f, 0.14f), color ?? bench.Paint.Accent);
    }

    /// <summary>A wall bracket with a round plate below; the caller adds the shop's emblem.</summary>
    public static BuilderScope HangingSign(this Workbench bench, float x, float y)
    {
        bench.Beam(new(x, y, 0), new(x, y, -1.25f), 0.1f, 0.1f, Palette.Iron);
        bench.Beam(new(x, y - 0.5f, 0), new(x, y, -0.6f), 0.08f, 0.08f, Palette.Iron);
        // The scope's origin lies 0.65 below the arm and 0.8 out from the wall. Until it is
        // disposed, whatever the caller builds is placed relative to that point.
        return bench.Place(x, y - 0.65f, -0.8f);
    }
}
