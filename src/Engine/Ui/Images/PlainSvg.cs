using System.Globalization;
using System.Xml;
using SkiaSharp;

namespace Korvex.Engine.Ui;

/// <summary>
/// A fast parser for the SVG subset that the game's icons and cards use: shapes, groups and blurs. About a hundred times faster
/// than the full SVG library, whose first use alone costs half a second.
/// </summary>
internal static class PlainSvg
{
    /// <summary>Returns null for unsupported features; the caller then falls back to the library.</summary>
    public static SKPicture? Read(XmlElement svg)
    {
        try
        {
            var box = Numbers(svg.GetAttribute("viewBox"));
            var (width, height) = (Number(svg, "width"), Number(svg, "height"));
            if (box.Length != 4 || box[2] <= 0 || box[3] <= 0) return null;
            using var recorder = new SKPictureRecorder();
            var canvas = recorder.BeginRecording(new SKRect(0, 0, width, height));
            canvas.Scale(width / box[2], height / box[3]);
            canvas.Translate(-box[0], -box[1]);
            Draw(svg, new Style(), canvas, []);
            return recorder.EndRecording();
        }
        catch (UnsupportedSvgException)
        {
            return null;
        }
    }

    private static void Draw(XmlElement at, Style style, SKCanvas canvas, Dictionary<string, float> blurs)
    {
        var (transform, blur) = (SKMatrix.Identity, 0f);
        foreach (XmlAttribute attribute in at.Attributes)
        {
            if (attribute.Name == "transform") transform = Transform(attribute.Value);
            else if (attribute.Name == "filter")
                blur = blurs.TryGetValue(attribute.Value, out var known) ? known : throw new UnsupportedSvgException();
            else style = style.With(attribute, at);
        }

        canvas.Save();
        canvas.Concat(transform);
        switch (at.LocalName)
        {
            case "svg" or "g" when blur == 0:
                foreach (var child in at.ChildNodes)
                    if (child is XmlElement { LocalName: "filter" } filter) blurs[$"url(#{filter.GetAttribute("id")})"] = Blur(filter);
                    else if (child is XmlElement element) Draw(element, style, canvas, blurs);
                break;
            case "path":
                using (var path = SKPath.ParseSvgPathData(at.GetAttribute("d")) ?? throw new UnsupportedSvgException())
                    style.Paint(blur, paint => canvas.DrawPath(path, paint));
                break;
            case "circle":
                style.Paint(blur, paint => canvas.DrawCircle(Number(at, "cx"), Number(at, "cy"), Number(at, "r"), paint));
                break;
            case "ellipse":
                style.Paint(blur, paint => canvas.DrawOval(Number(at, "cx"), Number(at, "cy"), Number(at, "rx"), Number(at, "ry"), paint));
                break;
            case "rect":
                var rect = SKRect.Create(Number(at, "x"), Number(at, "y"), Number(at, "width"), Number(at, "height"));
                var (rx, ry) = (MathF.Min(Number(at, "rx"), rect.Width / 2), MathF.Min(Number(at, "rx"), rect.Height / 2));
                style.Paint(blur, paint => canvas.DrawRoundRect(rect, rx, ry, paint));
                break;
            default: throw new UnsupportedSvgException();
        }

        canvas.Restore();
    }

    private static float Blur(XmlElement filter) => filter.ChildNodes is [XmlElement { LocalName: "feGaussianBlur" } blur]
        ? Number(blur, "stdDeviation")
        : throw new UnsupportedSvgException();

    private static SKMatrix Transform(string text)
    {
        var all = SKMatrix.Identity;
        foreach (var step in text.Split(')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var n = Numbers(step[(step.IndexOf('(') + 1)..]);
            all = all.PreConcat((step[..Math.Max(0, step.IndexOf('('))].Trim(), n.Length) switch
            {
                ("translate", 2) => SKMatrix.CreateTranslation(n[0], n[1]),
                ("scale", 1) => SKMatrix.CreateScale(n[0], n[0]),
                ("scale", 2) => SKMatrix.CreateScale(n[0], n[1]),
                ("rotate", 1) => SKMatrix.CreateRotationDegrees(n[0]),
                ("rotate", 3) => SKMatrix.CreateRotationDegrees(n[0], n[1], n[2]),
                _ => throw new UnsupportedSvgException(),
            });
        }

        return all;
    }

    private static float[] Numbers(string text) =>
        [.. text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(Number)];

    private static float Number(XmlElement from, string attribute) =>
        from.GetAttribute(attribute) is { Length: > 0 } text ? Number(text) : 0;

    private static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw new UnsupportedSvgException();

    /// <summary>The presentation attributes that shapes inherit from enclosing groups.</summary>
    private readonly record struct Style()
    {
        private SKColor? Fill { get; init; } = SKColors.Black;

        private SKColor? Stroke { get; init; }

        private float FillOpacity { get; init; } = 1;

        private float StrokeOpacity { get; init; } = 1;

        private float StrokeWidth { get; init; } = 1;

        private SKStrokeCap Cap { get; init; }

        private SKStrokeJoin Join { get; init; }

        public Style With(XmlAttribute attribute, XmlElement owner) => (attribute.Name, attribute.Value) switch
        {
            ("fill", var value) => this with { Fill = Color(value) },
            ("stroke", var value) => this with { Stroke = Color(value) },
            ("fill-opacity", var value) => this with { FillOpacity = Number(value) },
            ("stroke-opacity", var value) => this with { StrokeOpacity = Number(value) },
            ("stroke-width", var value) => this with { StrokeWidth = Number(value) },
            ("stroke-linecap", "round") => this with { Cap = SKStrokeCap.Round },
            ("stroke-linejoin", "round") => this with { Join = SKStrokeJoin.Round },
            ("x" or "y" or "width" or "height" or "rx" or "cx" or "cy" or "r" or "d" or "viewBox" or "xmlns" or "id", _) => this,
            ("ry", _) when owner.LocalName == "ellipse" => this,
            _ when owner.LocalName == "svg" && attribute.Name.StartsWith("data-", StringComparison.Ordinal) => this,
            _ => throw new UnsupportedSvgException(),
        };

        public void Paint(float blur, Action<SKPaint> draw)
        {
            using var paint = new SKPaint { IsAntialias = true, StrokeWidth = StrokeWidth, StrokeCap = Cap, StrokeJoin = Join };
            using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
            paint.MaskFilter = soft;
            if (Fill is { } fill)
            {
                paint.Color = fill.WithAlpha((byte)MathF.Round(255 * FillOpacity));
                draw(paint);
            }

            if (Stroke is not { } stroke || StrokeWidth <= 0) return;
            paint.Style = SKPaintStyle.Stroke;
            paint.Color = stroke.WithAlpha((byte)MathF.Round(255 * StrokeOpacity));
            draw(paint);
        }

        private static SKColor? Color(string text) =>
            text == "none" ? null : text.StartsWith('#') && SKColor.TryParse(text, out var color) ? color : throw new UnsupportedSvgException();
    }

    private sealed class UnsupportedSvgException : Exception;
}
