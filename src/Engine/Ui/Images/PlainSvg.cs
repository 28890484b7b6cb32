/*
 * Turns an SVG element tree into a recorded Skia picture, or gives up with null as soon as it
 * meets something it can't reproduce. Read sets up the viewBox mapping, then Draw walks the tree
 * recursively, passing an inherited Style by value and sharing one Definitions for the whole
 * document. Filters, clips and gradients are registered as the walk reaches them, so they must
 * precede the elements that refer to them. Unsupported input at any depth throws a private
 * exception, which Read catches.
 */
using System.Globalization;
using System.Xml;
using SkiaSharp;

namespace Korvex.Engine.Ui;

/// <summary>
/// A fast parser for the SVG subset that the game's icons and cards use: shapes, groups, blurs, linear gradients and rectangular
/// clips. About a hundred times faster than the full SVG library, whose first use alone costs half a second.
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
            // A missing viewBox parses to an empty array and ends here; the size check also
            // prevents division by zero below.
            if (box.Length != 4 || box[2] <= 0 || box[3] <= 0) return null;
            using var recorder = new SKPictureRecorder();
            var canvas = recorder.BeginRecording(new SKRect(0, 0, width, height));
            // Skia applies the last call to points first: the viewBox origin moves to zero, then
            // scales. With viewBox "10 10 24 24" and width 48, x = 22 becomes 12, then 24.
            canvas.Scale(width / box[2], height / box[3]);
            canvas.Translate(-box[0], -box[1]);
            Draw(svg, new Style(), canvas, new Definitions());
            return recorder.EndRecording();
        }
        catch (UnsupportedSvgException)
        {
            // The partial recording is dropped, so the caller gets a whole picture or none.
            return null;
        }
    }

    private static void Draw(XmlElement at, Style style, SKCanvas canvas, Definitions definitions)
    {
        var (transform, blur) = (SKMatrix.Identity, 0f);
        SKRoundRect? clip = null;
        // Transform, clip and blur are only collected here and applied after the loop, so their
        // attribute order doesn't matter. Style changes stay in this call's copy and reach
        // children but not siblings.
        foreach (XmlAttribute attribute in at.Attributes)
        {
            if (attribute.Name == "transform") transform = Transform(attribute.Value);
            else if (attribute.Name == "filter") blur = Find(definitions.Blurs, attribute.Value);
            else if (attribute.Name == "clip-path") clip = Find(definitions.Clips, attribute.Value);
            else if (attribute.Name == "fill" && attribute.Value.StartsWith("url(", StringComparison.Ordinal))
                style = style with { Fill = null, Gradient = Find(definitions.Gradients, attribute.Value) };
            else style = style.With(attribute, at);
        }

        // Save and Restore confine the transform and clip to this element and its children.
        canvas.Save();
        canvas.Concat(transform);
        // Clipping after Concat places the clip in the element's own transformed coordinates.
        if (clip is not null) canvas.ClipRoundRect(clip, antialias: true);
        switch (at.LocalName)
        {
            // Blur is painted per shape, so a blurred group falls through to the default case and
            // is rejected.
            case "svg" or "g" when blur == 0:
                // Add registers a definition and returns true, which keeps it from being drawn.
                // Text and comment nodes are skipped.
                foreach (var child in at.ChildNodes)
                    if (child is XmlElement element && !definitions.Add(element)) Draw(element, style, canvas, definitions);
                break;
            case "path":
                // Tight bounds exclude curve control points, which would otherwise stretch a
                // gradient laid over the path.
                using (var path = SKPath.ParseSvgPathData(at.GetAttribute("d")) ?? throw new UnsupportedSvgException())
                    style.Paint(blur, path.TightBounds, paint => canvas.DrawPath(path, paint));
                break;
            case "circle":
                var circle = Oval(at, Number(at, "r"), Number(at, "r"));
                style.Paint(blur, circle, paint => canvas.DrawOval(circle, paint));
                break;
            case "ellipse":
                var ellipse = Oval(at, Number(at, "rx"), Number(at, "ry"));
                style.Paint(blur, ellipse, paint => canvas.DrawOval(ellipse, paint));
                break;
            case "rect":
                using (var rect = Rect(at)) style.Paint(blur, rect.Rect, paint => canvas.DrawRoundRect(rect, paint));
                break;
            default: throw new UnsupportedSvgException();
        }

        canvas.Restore();
    }

    private static SKRect Oval(XmlElement at, float rx, float ry)
    {
        var (x, y) = (Number(at, "cx"), Number(at, "cy"));
        return new SKRect(x - rx, y - ry, x + rx, y + ry);
    }

    private static SKRoundRect Rect(XmlElement at)
    {
        var rect = SKRect.Create(Number(at, "x"), Number(at, "y"), Number(at, "width"), Number(at, "height"));
        // One radius serves both axes, each capped at half the side: rx 20 on a 30 by 10 rectangle
        // gives 15 and 5. Style.With rejects "ry" on a drawn rectangle.
        return new SKRoundRect(rect, MathF.Min(Number(at, "rx"), rect.Width / 2), MathF.Min(Number(at, "rx"), rect.Height / 2));
    }

    /// <summary>
    /// The reference is the whole attribute text, such as "url(#a)", and must match the key built
    /// in Definitions.Add exactly.
    /// </summary>
    private static T Find<T>(Dictionary<string, T> definitions, string reference) =>
        definitions.TryGetValue(reference, out var known) ? known : throw new UnsupportedSvgException();

    /// <summary>
    /// The filter must have exactly one child node, a Gaussian blur; a single number is its
    /// deviation on both axes.
    /// </summary>
    private static float Blur(XmlElement filter) => filter.ChildNodes is [XmlElement { LocalName: "feGaussianBlur" } blur]
        ? Number(blur, "stdDeviation")
        : throw new UnsupportedSvgException();

    /// <summary>
    /// Null means paint nothing. Named colours and functions such as rgb() are rejected.
    /// </summary>
    private static SKColor? Color(string text) =>
        text == "none" ? null : text.StartsWith('#') && SKColor.TryParse(text, out var color) ? color : throw new UnsupportedSvgException();

    /// <summary>
    /// Each step is pre-concatenated, so the last one listed acts on points first: "translate(10 0)
    /// scale(2)" takes x = 3 to 6, then 16.
    /// </summary>
    private static SKMatrix Transform(string text)
    {
        var all = SKMatrix.Identity;
        foreach (var step in text.Split(')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var n = Numbers(step[(step.IndexOf('(') + 1)..]);
            // Without a bracket IndexOf is -1; Max keeps the range valid, and the empty name
            // reaches the throwing arm.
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

    /// <summary>
    /// An absent or empty attribute counts as 0, while a value with a unit, such as "24px", throws.
    /// </summary>
    private static float Number(XmlElement from, string attribute) =>
        from.GetAttribute(attribute) is { Length: > 0 } text ? Number(text) : 0;

    /// <summary>
    /// The invariant culture keeps the point as decimal separator whatever the system's locale.
    /// </summary>
    private static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw new UnsupportedSvgException();

    /// <summary>What other elements refer to by "url(#id)".</summary>
    private sealed class Definitions
    {
        public Dictionary<string, float> Blurs { get; } = [];

        public Dictionary<string, SKRoundRect> Clips { get; } = [];

        public Dictionary<string, Gradient> Gradients { get; } = [];

        /// <summary>False if the element is not a definition.</summary>
        public bool Add(XmlElement element)
        {
            // A repeated id replaces the earlier entry for the elements that follow.
            var reference = $"url(#{element.GetAttribute("id")})";
            switch (element.LocalName)
            {
                case "filter":
                    Blurs[reference] = Blur(element);
                    return true;
                case "clipPath":
                    Clips[reference] = element.ChildNodes is [XmlElement { LocalName: "rect" } rect] ? Rect(rect) : throw new UnsupportedSvgException();
                    return true;
                case "linearGradient":
                    Gradients[reference] = new Gradient(element);
                    return true;
                default:
                    return false;
            }
        }
    }

    /// <summary>Its ends are fractions of the filled shape's bounds.</summary>
    private sealed class Gradient
    {
        private readonly SKPoint _start;
        private readonly SKPoint _end;
        private readonly SKColor[] _colors;
        private readonly float[] _offsets;

        public Gradient(XmlElement element)
        {
            // Other attributes could change how the gradient looks, so they are rejected rather
            // than ignored.
            foreach (XmlAttribute attribute in element.Attributes)
                if (attribute.Name is not ("id" or "x1" or "y1" or "x2" or "y2")) throw new UnsupportedSvgException();
            _start = new SKPoint(Number(element, "x1"), Number(element, "y1"));
            // Only x2 defaults to 1, so a gradient without coordinates runs from left to right.
            _end = new SKPoint(element.HasAttribute("x2") ? Number(element, "x2") : 1, Number(element, "y2"));
            var stops = element.ChildNodes.OfType<XmlElement>().ToArray();
            // A stop needs a real colour: both a missing one and "none" throw.
            _colors = Array.ConvertAll(stops, static stop => (Color(stop.GetAttribute("stop-color")) ?? throw new UnsupportedSvgException())
                .WithAlpha((byte)MathF.Round(255 * (stop.HasAttribute("stop-opacity") ? Number(stop, "stop-opacity") : 1))));
            _offsets = Array.ConvertAll(stops, static stop => Number(stop, "offset"));
        }

        /// <summary>
        /// The matrix maps the unit square onto the bounds: with left 10 and width 40, x = 0.5
        /// lands at 30.
        /// </summary>
        public SKShader Over(SKRect bounds) => SKShader.CreateLinearGradient(
            _start, _end, _colors, _offsets, SKShaderTileMode.Clamp,
            SKMatrix.CreateScaleTranslation(bounds.Width, bounds.Height, bounds.Left, bounds.Top));
    }

    /// <summary>The presentation attributes that shapes inherit from enclosing groups.</summary>
    private readonly record struct Style()
    {
        /// <summary>
        /// These initial values need new Style(); default(Style) would have no fill and zero
        /// opacities.
        /// </summary>
        public SKColor? Fill { get; init; } = SKColors.Black;

        /// <summary>Replaces the colour.</summary>
        public Gradient? Gradient { get; init; }

        private SKColor? Stroke { get; init; }

        private float FillOpacity { get; init; } = 1;

        private float StrokeOpacity { get; init; } = 1;

        private float StrokeWidth { get; init; } = 1;

        private SKStrokeCap Cap { get; init; }

        private SKStrokeJoin Join { get; init; }

        /// <summary>
        /// A plain fill clears the gradient, so an inner colour overrides an inherited one.
        /// Geometry attributes pass through because Draw reads them from the element; anything
        /// unknown throws.
        /// </summary>
        public Style With(XmlAttribute attribute, XmlElement owner) => (attribute.Name, attribute.Value) switch
        {
            ("fill", var value) => this with { Fill = Color(value), Gradient = null },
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

        /// <param name="bounds">The shape's, without its stroke.</param>
        public void Paint(float blur, SKRect bounds, Action<SKPaint> draw)
        {
            using var paint = new SKPaint { IsAntialias = true, StrokeWidth = StrokeWidth, StrokeCap = Cap, StrokeJoin = Join };
            using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
            paint.MaskFilter = soft;
            if (Fill is { } fill)
            {
                // The opacity replaces the colour's own alpha: 0.5 gives 128.
                paint.Color = fill.WithAlpha((byte)MathF.Round(255 * FillOpacity));
                draw(paint);
            }

            if (Gradient is not null)
            {
                using var shader = Gradient.Over(bounds);
                paint.Shader = shader;
                // With a shader set, only the paint's alpha matters, not its black.
                paint.Color = SKColors.Black.WithAlpha((byte)MathF.Round(255 * FillOpacity));
                draw(paint);
                // The stroke below reuses this paint and must not pick up the gradient.
                paint.Shader = null;
            }

            // Skia would draw a zero-width stroke as a hairline, whereas SVG draws none.
            if (Stroke is not { } stroke || StrokeWidth <= 0) return;
            paint.Style = SKPaintStyle.Stroke;
            paint.Color = stroke.WithAlpha((byte)MathF.Round(255 * StrokeOpacity));
            draw(paint);
        }
    }

    private sealed class UnsupportedSvgException : Exception;
}
