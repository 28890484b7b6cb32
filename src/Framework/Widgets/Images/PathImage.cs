/*
 * Turns a list of nodes into a textured band. BuildMesh first has GetPositionsAndNormals refill
 * the shared sample list from the node sections, then hands that list to a PathRenderer, which
 * makes the triangles. Sample lengths add up from the left frame, so frames, fill and borders are
 * all measured along the band. The static helpers use the same curve to split a section or to
 * judge how finely to sample it.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Draws its sprite as a band along a Bézier path, for curved lines and curved progress bars.</summary>
public sealed class PathImage : CornerColoredImage
{
    /// <summary>Negative flips the texture across the band.</summary>
    [Authored] private float _width = 4;

    /// <summary>Where the path runs across the band: 0 at its bottom edge, 1 at its top edge.</summary>
    [Authored] private float _center = 0.5f;

    /// <summary>
    /// The number of samples between two nodes: 23 give 24 steps per section. Negative values count
    /// as 0.
    /// </summary>
    [Authored] private int _subSegments = 23;
    [Authored] private bool _isLooped;
    [Authored] private bool _fill;
    [Authored] private ColorGradientType _colorFillType;
    /// <summary>
    /// The left and right frames lengthen the band, or shorten it when negative. A looped path has
    /// no ends and ignores both.
    /// </summary>
    [Authored] private float _leftFrame;
    [Authored] private float _rightFrame;
    [Authored] private float _topFrame;
    [Authored] private float _bottomFrame;

    [Authored]
    private List<PathNode2D> _positions =
        [new(Vector2.Zero, new Vector2(40), Vector2.Zero), new(Vector2.Zero, new Vector2(40), Vector2.One)];

    private readonly List<PathSample> _samples = [];

    public ColorGradientType ColorFillMode
    {
        get => _colorFillType;
        set
        {
            if (Change(ref _colorFillType, value)) MarkAllDirty();
        }
    }

    public bool HasFill => _fill;

    public bool IsLooped => _isLooped;

    /// <summary>
    /// This is the live list, so editing it does not by itself mark the mesh dirty.
    /// </summary>
    public List<PathNode2D> Positions => _positions;

    public static Vector2 GetPositionInRect(Rect rect, Vector2 normalized) => rect.Min + rect.Size * normalized;

    /// <summary>The node that splits a section at <paramref name="t"/>.</summary>
    public static PathNode2D MixTwoBezier(PathNode2D begin, PathNode2D end, Rect rect, float t)
    {
        var (point, tangent) = Evaluate(begin, end, rect, t);
        // Anchor and handle length are mixed from both nodes, while the curve gives the position
        // and the handle's direction. Handle lengths 40 and 80 give 60 at t = 0.5.
        var anchor = Vector2.Lerp(begin.Anchor, end.Anchor, t);
        var strength = Floats.Lerp(begin.Direction.Length(), end.Direction.Length(), t);
        return new PathNode2D(point - GetPositionInRect(rect, anchor), Vectors.Normalize(tangent) * strength, anchor);
    }

    /// <summary>How many samples a section needs to turn by at most so many degrees between two.</summary>
    public static int GetSectionElements(Rect rect, PathNode2D start, PathNode2D end, float anglePerSegment)
    {
        var chord = end.GetPositionAndDirection(rect).Position - start.GetPositionAndDirection(rect).Position;
        // Adds the turn from the start handle to the chord and from there to the end handle. With
        // 30 and 45 degrees and 10 per segment, 7.5 rounds up to 8 steps, so 9 samples. The angle
        // per segment must be above zero.
        return (int)MathF.Ceiling((Vectors.Angle(start.Direction, chord) + Vectors.Angle(chord, end.Direction)) / anglePerSegment) + 1;
    }

    public override bool IsRaycastLocationValid(Vector2 screenPoint, Camera? camera) => false;

    protected override void BuildMesh(UiMesh mesh)
    {
        // Two nodes also ensure that there is a last sample to read below.
        if (_positions.Count < 2) return;
        GetPositionsAndNormals(_subSegments, _isLooped);
        // The frames move the edges but not the path: width 4, centre 0.5 and a bottom frame of 2
        // give a width of 6 and a centre of (2 + 2) / 6. The sum is a divisor below, so zero has
        // to return first.
        var width = _width + _topFrame + _bottomFrame;
        if (width == 0) return;

        var totalLength = _samples[^1].Length + (_isLooped ? 0 : _rightFrame);
        new PathRenderer
        {
            Width = width,
            Center = (_width * _center + _bottomFrame) / width,
            TotalLength = totalLength,
            FillLength = _fill ? FillAmount * totalLength : totalLength,
            Border = _isLooped ? Border with { X = 0, Z = 0 } : Border,
            OuterUv = OuterUv,
            InnerUv = InnerUv,
            Colors = GetCornerColors(_colorFillType),
            FillCenter = FillCenter,
        }.Render(_samples, mesh);
    }

    /// <summary>De Casteljau's construction on the section between two nodes.</summary>
    private static (Vector2 Point, Vector2 Tangent) Evaluate(PathNode2D begin, PathNode2D end, Rect rect, float t)
    {
        var from = begin.GetPositionAndDirection(rect).Position;
        var to = end.GetPositionAndDirection(rect).Position;
        // The end handle is subtracted because it points onwards along the path. One direction per
        // node thus serves the sections on both sides and keeps the joint smooth.
        var middle = Vector2.Lerp(from + begin.Direction, to - end.Direction, t);
        var first = Vector2.Lerp(Vector2.Lerp(from, from + begin.Direction, t), middle, t);
        var second = Vector2.Lerp(middle, Vector2.Lerp(to - end.Direction, to, t), t);
        return (Vector2.Lerp(first, second, t), second - first);
    }

    private void GetPositionsAndNormals(int subSegments, bool isLooped)
    {
        var rect = Rectangle.Rect;
        _samples.Clear();
        var perSection = Math.Max(0, subSegments) + 1;
        // A loop has one more section, from the last node back to the first.
        var sections = isLooped ? _positions.Count : _positions.Count - 1;
        for (var section = 0; section < sections; section++)
            for (var i = 0; i < perSection; i++)
                AddSample(Evaluate(_positions[section], _positions[(section + 1) % _positions.Count], rect, (float)i / perSection));
        // The sections stop short of t = 1, which is the next one's t = 0, so the final node is
        // added here. For a loop the remainder is 0, which closes it at the first node.
        AddSample(_positions[sections % _positions.Count].GetPositionAndDirection(rect));
    }

    private void AddSample((Vector2 Point, Vector2 Tangent) at)
    {
        var startLength = _isLooped ? 0 : _leftFrame;
        // Lengths are sums of straight distances between samples, not exact arc lengths. A
        // negative left frame puts the first samples below 0.
        var length = _samples.Count == 0 ? startLength : _samples[^1].Length + Vector2.Distance(_samples[^1].Position, at.Point);
        _samples.Add(new PathSample(at.Point, Vectors.Normalize(new Vector2(-at.Tangent.Y, at.Tangent.X)), length));
    }
}
