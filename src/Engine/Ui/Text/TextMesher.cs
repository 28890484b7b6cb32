/*
 * Turns an arranged text layout into textured quads. Build adds highlight bars first, so that they
 * lie beneath the glyphs, then walks each line with a pen that advances exactly as the layout
 * measured, and finally adds underlines and strikethroughs. Positions are computed in label units,
 * converted to pixels for rounding and divided back before they reach the mesh. The layout must
 * already be shaped and arranged, and the placement must refer to that same layout.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>Builds one quad per glyph from a text layout, pixel-snapped relative to the label's pivot.</summary>
internal static class TextMesher
{
    private const float SuperscriptOffset = 0.34f;
    private const float SubscriptOffset = -0.14f;
    private static readonly Color _highlight = Color.Parse("#FFC24A66");

    public static void Build(TextLayout layout, in TextPlacement placement, Color color, float pixelsPerUnit, UiMesh mesh)
    {
        AddBars(layout, placement, FontStyles.Highlight, color, pixelsPerUnit, mesh);
        var capitals = layout.Settings.Font.CapHeight * layout.Size;
        for (var i = 0; i < layout.Lines.Count; i++)
        {
            var line = layout.Lines[i];
            // The pen stands on the baseline, half a capital's height below the line's middle. It
            // uses the line's largest scale, so runs of different sizes share one baseline.
            var pen = new Vector2(placement.Left(i), placement.Middle(i) - capitals * line.Scale / 2);
            for (var g = line.First; g < line.End; g++)
            {
                var glyph = layout.Glyphs[g];
                AddGlyph(layout, glyph, pen, color, pixelsPerUnit, mesh);
                pen.X += layout.Advance(glyph);
            }

            if (!line.HasEllipsis) continue;
            // The dots take the style of the line's first glyph, as the layout did when it
            // reserved their width. That glyph exists, because the layout gives no ellipsis to an
            // empty line.
            var dots = layout.Settings.Font.Ellipsis with { Run = layout.Glyphs[line.First].Run };
            AddGlyph(layout, dots, pen, color, pixelsPerUnit, mesh);
        }

        AddBars(layout, placement, FontStyles.Underline, color, pixelsPerUnit, mesh);
        AddBars(layout, placement, FontStyles.Strikethrough, color, pixelsPerUnit, mesh);
    }

    private static void AddGlyph(TextLayout layout, in ShapedGlyph glyph, Vector2 pen, Color color, float pixelsPerUnit, UiMesh mesh)
    {
        if (glyph.Kind is GlyphKind.Space or GlyphKind.NewLine) return;
        var run = layout.Text.Runs[glyph.Run];
        var size = layout.Size * run.Style.Scale;
        if (glyph.Kind == GlyphKind.Sprite && run.Sprite is { } sprite)
        {
            AddSprite(layout, sprite, run.Style, pen, color, pixelsPerUnit, mesh);
            return;
        }

        // The shift depends on the label's size, not on the run's reduced one. At size 20, a
        // superscript of scale 0.62 is drawn at 12.4 and raised by 6.8.
        if ((run.Style.Flags & FontStyles.Superscript) != 0) pen.Y += layout.Size * SuperscriptOffset;
        else if ((run.Style.Flags & FontStyles.Subscript) != 0) pen.Y += layout.Size * SubscriptOffset;
        pen = (pen + glyph.Offset * size) * pixelsPerUnit;
        var rasterized = GlyphCache.Current.Get(TextShaper.FaceOf(layout.Settings.Font, run.Style), glyph.Glyph, size * pixelsPerUnit,
            (run.Style.Flags & FontStyles.Italic) != 0, pen.X, out var wholePen);
        // A glyph without pixels needs no quad; the caller still advances the pen.
        if (rasterized.Place.Width == 0) return;
        var corner = new Vector2(wholePen + rasterized.Left, MathF.Round(pen.Y) + rasterized.Bottom) / pixelsPerUnit;
        mesh.AddQuad(new Rect(corner.X, corner.Y, rasterized.Place.Width / pixelsPerUnit, rasterized.Place.Height / pixelsPerUnit),
            ColorOf(run.Style, color), UiAtlas.Current.Uv(rasterized.Place));
    }

    /// <summary>Centres the sprite vertically on the capitals.</summary>
    private static void AddSprite(TextLayout layout, SvgSprite sprite, in TextRunStyle style, Vector2 pen, Color color, float pixelsPerUnit,
        UiMesh mesh)
    {
        // The height is fixed in ems and the width follows the sprite's proportions, matching the
        // advance that the shaper reserved.
        var size = layout.Size * style.Scale * TextShaper.SpriteHeight * new Vector2(sprite.Size.X / sprite.Size.Y, 1);
        var uv = sprite.UvFor(size, pixelsPerUnit);
        // Recovers the pixel size from the atlas coordinates, so the quad matches the rasterized
        // sprite exactly. Using the width for both axes relies on a square atlas.
        var pixels = new Vector2(uv.Z - uv.X, uv.W - uv.Y) * UiAtlas.Current.Texture.Width;
        var letters = layout.Size * style.Scale;
        var middle = pen + new Vector2(size.X / 2 + TextShaper.SpriteGap * letters, layout.Settings.Font.CapHeight * letters / 2);
        var corner = middle * pixelsPerUnit - pixels / 2;
        corner = new Vector2(MathF.Round(corner.X), MathF.Round(corner.Y)) / pixelsPerUnit;
        pixels /= pixelsPerUnit;
        // A sprite that keeps its own colours is tinted white and takes only the label's opacity.
        var tint = sprite.TakesColor ? ColorOf(style, color) : Color.White.WithAlpha(color.A);
        mesh.AddQuad(new Rect(corner.X, corner.Y, pixels.X, pixels.Y), tint, uv);
    }

    /// <summary>Adds one underline, strikethrough or highlight bar per span of one colour, even if its font sizes vary.</summary>
    private static void AddBars(TextLayout layout, in TextPlacement placement, FontStyles flag, Color color, float pixelsPerUnit, UiMesh mesh)
    {
        var isUsed = false;
        foreach (var run in layout.Text.Runs) isUsed |= (run.Style.Flags & flag) != 0;
        if (!isUsed) return;
        for (var i = 0; i < layout.Lines.Count; i++)
        {
            var line = layout.Lines[i];
            var baseLine = placement.Middle(i) - layout.Settings.Font.CapHeight * layout.Size * line.Scale / 2;
            var (x, start, scale, tint) = (placement.Left(i), 0f, 0f, default(Color));
            // Runs one step past the last glyph, where the default style has no flags, so that a
            // bar reaching the end of the line is closed too.
            for (var g = line.First; g <= line.End; g++)
            {
                var style = g < line.End ? layout.Text.Runs[layout.Glyphs[g].Run].Style : default;
                var isOn = (style.Flags & flag) != 0;
                // A scale above zero means that a bar is open. It ends where the flag or the
                // colour stops, but a size change only raises the scale: glyphs at 1 and 0.8 share
                // one bar drawn for 1.
                if (scale > 0 && (!isOn || ColorOf(style, color) != tint))
                {
                    AddBar(layout, flag, new Vector2(start, baseLine), x - start, scale, tint, pixelsPerUnit, mesh);
                    scale = 0;
                }

                if (isOn && scale == 0) (start, tint) = (x, ColorOf(style, color));
                if (isOn) scale = MathF.Max(scale, style.Scale);
                if (g < line.End) x += layout.Advance(layout.Glyphs[g]);
            }
        }
    }

    private static void AddBar(TextLayout layout, FontStyles flag, Vector2 start, float length, float scale, Color tint, float pixelsPerUnit,
        UiMesh mesh)
    {
        var (font, size) = (layout.Settings.Font, layout.Size * scale);
        // Stays at least one pixel thick: 0.4 pixels would round to 0 and vanish.
        var thickness = MathF.Max(1, MathF.Round(font.LineThickness * size * pixelsPerUnit));
        var middle = start.Y + font.CapHeight * size / 2;
        // The offset is measured down from the baseline to the bar's top edge, so a thicker bar
        // grows downwards. Strikethrough keeps the middle of the capitals computed above.
        if (flag == FontStyles.Underline) middle = start.Y - font.UnderlineOffset * size - thickness / pixelsPerUnit / 2;
        else if (flag == FontStyles.Highlight)
        {
            thickness = MathF.Round(font.LineHeight * size * pixelsPerUnit);
            tint = _highlight.WithAlpha(_highlight.A * tint.A);
        }

        var (white, bottom) = (UiAtlas.Current.White, MathF.Round(middle * pixelsPerUnit - thickness / 2));
        // Both texture corners are the same point, so the whole bar samples one spot of the atlas
        // and shows a plain tint.
        mesh.AddQuad(new Rect(start.X, bottom / pixelsPerUnit, length, thickness / pixelsPerUnit), tint, new Vector4(white, white.X, white.Y));
    }

    /// <summary>
    /// A run's own colour is still multiplied by the label's opacity, so fading the label fades all
    /// its text: 0.5 in a run and 0.5 on the label give 0.25.
    /// </summary>
    private static Color ColorOf(in TextRunStyle style, Color color) =>
        style.Color is { } own ? own.WithAlpha(own.A * color.A) : color;
}
