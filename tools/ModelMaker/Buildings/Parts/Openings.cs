/*
 * Builds windows, doors and gates from boxes, beams and flat faces in the coordinates of one wall:
 * x along it, y up, -z out of it. The caller opens the wall's scope first; FillWithWindows opens
 * one itself for each side through OnWall. A box is placed by the middle of its bottom face, so
 * its y is a lower edge. Parts are layered by z, with trim in the wall and glass, leaves and
 * boards a little further out, so a changed depth can bury one part in another.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>Windows and doors, placed on the wall of the current scope.</summary>
public static class Openings
{
    /// <summary>The height of a ground floor's window sill above the ground.</summary>
    public const float Sill = 1.35f;

    private static readonly float[] _signs = [-1, 1];
    private static readonly Color[] _blossoms = ["#F2786B", "#FFD36B", "#F7A8B8", "#FFFFFF"];

    /// <summary>
    /// x is the middle of the glass and y its lower edge. Frame, sill and decorations reach beyond
    /// width and height, so neighbours need spare room: with shutters the default window extends
    /// 0.75 + 0.46 + 0.28 = 1.49 to each side.
    /// </summary>
    public static void Window(
        this Workbench bench, float x, float y, float width = 1.5f, float height = 1.75f, WindowStyle style = WindowStyle.Plain,
        int columns = 2, int rows = 2)
    {
        // The front of this box is at -0.07 - 0.13 = -0.20 and the panes lie at -0.215, so the
        // trim shows through the gaps between them as glazing bars.
        bench.Box(new(x, y - 0.14f, -0.07f), new(width + 0.34f, height + 0.28f, 0.26f), Palette.Trim);
        bench.Panes(x, y, width, height, columns, rows);
        bench.Box(new(x, y - 0.3f, -0.2f), new(width + 0.6f, 0.18f, 0.5f), Palette.Trim);
        if (style.HasFlag(WindowStyle.Lintel))
            bench.Box(new(x, y + height + 0.1f, -0.12f), new(width + 0.5f, 0.22f, 0.36f), Palette.Trim);
        // A shutter is 0.56 wide, so its inner edge is 0.46 - 0.28 = 0.18 from the glass, just
        // clear of the frame, which ends at 0.17.
        if (style.HasFlag(WindowStyle.Shutters))
            foreach (var side in _signs)
                Shutter(bench, x + side * (width / 2 + 0.46f), y, height);
        if (style.HasFlag(WindowStyle.FlowerBox)) FlowerBox(bench, x, y, width);
    }

    /// <summary>The same window several times, spread evenly about the middle of the wall.</summary>
    public static void Windows(
        this Workbench bench, int count, float distance, float y, float width = 1.5f, float height = 1.75f, WindowStyle style = WindowStyle.Plain)
    {
        // Dividing by 2f keeps the half step that an even count needs: two windows 3 apart stand
        // at -1.5 and 1.5, three at -3, 0 and 3. A count of zero places none.
        for (var i = 0; i < count; i++)
            bench.Window((i - (count - 1) / 2f) * distance, y, width, height, style);
    }

    /// <summary>Rows of windows on these sides, one row per storey; the wall's length determines their number.</summary>
    public static void FillWithWindows(this Workbench bench, Body body, int storeys, float storey, params ReadOnlySpan<Side> sides)
    {
        const float WallForEach = 3.3f;
        // Each side's scope closes before the next opens; otherwise the second wall would be
        // placed relative to the first.
        foreach (var side in sides)
            using (bench.OnWall(side, body))
            {
                // A wall shorter than 3.3 still gets one window. A wall 9.4 long gets (int)2.85 =
                // 2, at a distance of 9.4 / 2 * 0.94 = 4.42, and the factor below 1 draws the row
                // slightly towards the middle.
                var count = Math.Max(1, (int)(body.Length(side) / WallForEach));
                for (var i = 0; i < storeys; i++)
                    bench.Windows(count, body.Length(side) / count * 0.94f, i * storey + Sill, 1.4f, 1.7f);
            }
    }

    /// <summary>Bare glass, divided by whatever shows between the panes.</summary>
    public static void Panes(this Workbench bench, float x, float y, float width, float height, int columns, int rows, float z = -0.215f)
    {
        const float Bar = 0.1f, LitByDay = 0.12f;
        // Drawn once before the loops, so that all panes of a window share the same light.
        var light = bench.Random.Chance(LitByDay) ? 1 : bench.Random.Between(0, 0.49f);
        // The bars' widths come off before the division. A width of 1.5 in two columns gives panes
        // of (1.5 - 0.1) / 2 = 0.7 with a gap of 0.1. Columns and rows must be at least 1.
        var (paneWidth, paneHeight) = ((width - Bar * (columns - 1)) / columns, (height - Bar * (rows - 1)) / rows);
        for (var row = 0; row < rows; row++)
            using (bench.MadeOf(Surface.Glass, light, (float)row / rows))
                for (var column = 0; column < columns; column++)
                {
                    var left = x - width / 2 + column * (paneWidth + Bar);
                    var bottom = y + row * (paneHeight + Bar);
                    bench.Quad(
                        new(left, bottom, z), new(left + paneWidth, bottom, z),
                        new(left + paneWidth, bottom + paneHeight, z), new(left, bottom + paneHeight, z),
                        -Vector3.UnitZ, Palette.Glass * 0.84f, Palette.Glass * 1.1f);
                }
    }

    /// <summary>A tall arched window for churches and halls.</summary>
    public static void ArchedWindow(this Workbench bench, float x, float y, float width, float height)
    {
        // Both arches get the same height, and Arch subtracts the frame from the radius again, so
        // frame and glass curve about the same centre and the trim keeps an even 0.24 all round.
        Arch(bench, x, y, width / 2 + 0.24f, height, 0.24f, -0.06f, Palette.Trim);
        using (bench.MadeOf(Surface.Glass, bench.Random.Between(0, 0.49f), 0.5f))
            Arch(bench, x, y, width / 2, height, 0, -0.1f, Palette.Glass * 0.8f);
        bench.Box(new(x, y, -0.12f), new(0.1f, height - 0.1f, 0.06f), Palette.Trim);
        bench.Box(new(x, y + height * 0.45f, -0.12f), new(width, 0.1f, 0.06f), Palette.Trim);
        bench.Box(new(x, y - 0.36f, -0.12f), new(width + 0.7f, 0.2f, 0.5f), Palette.Trim);
    }

    /// <summary>A round window for gables and towers.</summary>
    public static void RoundWindow(this Workbench bench, float x, float y, float radius)
    {
        // Turned shapes stand upright on y. The rotation comes first and points that axis out of
        // the wall, so heights in the profile below become distances from the wall.
        using (bench.Place(Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateTranslation(x, y, 0)))
        {
            bench.Turned(14, Palette.Trim, new(radius + 0.22f, -0.3f), new(radius + 0.22f, 0.1f), new(radius, 0.14f), new(radius, 0.04f));
            using (bench.MadeOf(Surface.Glass, bench.Random.Between(0, 0.49f), 0.5f))
                bench.Disc(new(0, 0.06f, 0), radius, 14, Palette.Glass);
        }
        // Back in wall coordinates: the glass lies at z = -0.06 and the crossbars span -0.07 to
        // -0.13, just in front of it.
        bench.Box(new(x, y - radius, -0.1f), new(0.1f, radius * 2, 0.06f), Palette.Trim);
        bench.Box(new(x, y - 0.05f, -0.1f), new(radius * 2, 0.1f, 0.06f), Palette.Trim);
    }

    /// <summary>A panelled door above two steps.</summary>
    public static void Door(
        this Workbench bench, float x, float width = 1.45f, float height = 2.5f, bool canopy = true, float threshold = 0.35f)
    {
        var accent = bench.Paint.Accent;
        bench.Box(new(x, 0, -0.7f), new(width + 1.1f, threshold, 1.3f), Palette.Stone, 0.08f);
        // The lower step has half the threshold's height and reaches further out, to -1.75 against
        // -1.35 for the upper one.
        bench.Box(new(x, 0, -1.35f), new(width + 0.7f, threshold / 2, 0.8f), Palette.Stone);
        bench.Box(new(x, threshold, -0.05f), new(width + 0.5f, height + 0.25f, 0.3f), Palette.Trim, 0.07f);
        // From here each part's front lies further out than the one before: trim -0.20, leaf
        // -0.25, panels -0.285, knob -0.37.
        bench.Box(new(x, threshold + 0.02f, -0.16f), new(width, height, 0.18f), accent);
        for (var panel = 0; panel < 2; panel++)
            bench.Box(new(x, threshold + 0.25f + panel * height * 0.46f, -0.26f), new(width * 0.62f, height * 0.32f, 0.05f), accent * 0.88f);
        bench.Box(new(x + width * 0.36f, threshold + height * 0.46f, -0.32f), new(0.13f, 0.13f, 0.1f), Palette.Gold);
        if (!canopy) return;
        // The negative angle lowers the outer edge, so the canopy slopes away from the wall.
        // Tilting before moving keeps the turn about the canopy's own middle.
        using (bench.Place(Matrix4x4.CreateRotationX(-0.28f) * Matrix4x4.CreateTranslation(x, threshold + height + 0.45f, -0.62f)))
            bench.Box(Vector3.Zero, new(width + 1.2f, 0.16f, 1.3f), accent);
    }

    /// <summary>Two wide leaves with crossed boards, for barns, stables and fire engines.</summary>
    public static void Gate(this Workbench bench, float x, float width, float height, Color? leaf = null)
    {
        // The darkening applies to the wall paint alone; a colour that is passed in is used as it
        // is.
        var color = leaf ?? bench.Paint.Wall * 0.85f;
        bench.Box(new(x, 0.1f, -0.05f), new(width + 0.5f, height + 0.3f, 0.25f), Palette.Trim);
        bench.Box(new(x, 0.1f, -0.16f), new(width, height, 0.16f), color);
        bench.Box(new(x, 0.1f, -0.25f), new(0.2f, height, 0.1f), Palette.Trim);
        // One board for each leaf, rising from its outer foot to the top of the middle post.
        foreach (var side in _signs)
            bench.Beam(new(x + side * width / 2, 0.25f, -0.28f), new(x, height, -0.28f), 0.2f, 0.08f, Palette.Trim);
    }

    /// <summary>
    /// A rectangle topped by a half circle. Height is that of the opening without its frame, and
    /// must be at least radius - frame, or the curve would start below y. With y = 0, width 2 and
    /// height 5, the curve starts at 4 and the glass ends at 5.
    /// </summary>
    private static void Arch(Workbench bench, float x, float y, float radius, float height, float frame, float z, Color color)
    {
        const int Steps = 6;
        var spring = y + height - (radius - frame);
        var bottom = y - frame;
        bench.Quad(
            new(x - radius, bottom, z), new(x + radius, bottom, z), new(x + radius, spring, z), new(x - radius, spring, z),
            -Vector3.UnitZ, color);
        for (var i = 0; i < Steps; i++)
            bench.Triangle(new(x, spring, z), OnArch(i), OnArch(i + 1), -Vector3.UnitZ, color);

        // Step 0 is the right end of the curve and step 6 the left, 30 degrees apart each, so the
        // fan meets the rectangle's top corners.
        Vector3 OnArch(int step)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.PI / Steps);
            return new(x + cos * radius, spring + sin * radius, z);
        }
    }

    private static void Shutter(Workbench bench, float x, float y, float height)
    {
        const int Slats = 4;
        var accent = bench.Paint.Accent;
        bench.Box(new(x, y - 0.05f, -0.1f), new(0.56f, height + 0.1f, 0.16f), accent);
        // The extra 0.3 in the divisor leaves room above the last slat: at a height of 1.75 the
        // slats are 0.41 apart and end at 1.46.
        for (var i = 0; i < Slats; i++)
            bench.Box(new(x, y + 0.12f + i * height / (Slats + 0.3f), -0.2f), new(0.4f, 0.12f, 0.06f), accent * 0.86f);
    }

    private static void FlowerBox(Workbench bench, float x, float y, float width)
    {
        const int Plants = 5;
        bench.Box(new(x, y - 0.62f, -0.42f), new(width + 0.2f, 0.4f, 0.5f), Palette.Wood, bevel: 0);
        using (bench.MadeOf(Surface.Blade))
            for (var i = 0; i < Plants; i++)
            {
                // Picked outside the colouring function, so that a plant has a single blossom
                // colour on all but its underside.
                var blossom = bench.Random.Pick(_blossoms);
                bench.Lump(
                    new(x - width / 2 + 0.12f + i * (width - 0.2f) / (Plants - 1), y - 0.1f, -0.45f), new(0.2f, 0.18f, 0.2f),
                    0, 0, 0, (_, normal) => normal.Y > -0.1f ? blossom : Palette.Stalk);
            }
    }
}
