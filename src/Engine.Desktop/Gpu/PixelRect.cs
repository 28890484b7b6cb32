using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>A rectangle of a render target, from the bottom left. Right and top are exclusive.</summary>
internal readonly record struct PixelRect(int Left, int Bottom, int Right, int Top)
{
    public int Width => Math.Max(0, Right - Left);

    public int Height => Math.Max(0, Top - Bottom);

    public int Area => Width * Height;

    public bool IsEmpty => Area == 0;

    public static PixelRect OfSize(int width, int height) => new(0, 0, width, height);

    /// <summary>The pixels of a target that a box covers.</summary>
    public static PixelRect Covering(in Bounds box, in Matrix4x4 toClip, PixelRect target)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        for (var i = 0; i < corners.Length; i++) corners[i] = box.Corner(i);
        return Covering(corners, toClip, target);
    }

    /// <summary>The pixels of a target between points.</summary>
    public static PixelRect Covering(ReadOnlySpan<Vector3> points, in Matrix4x4 toClip, PixelRect target)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        var behind = 0;
        foreach (var point in points)
        {
            var clip = Vector4.Transform(point, toClip);
            if (!(clip.W > 1e-3f))
            {
                behind++;
                continue;
            }

            var at = new Vector2(clip.X, clip.Y) / clip.W;
            min = Vector2.Min(min, at);
            max = Vector2.Max(max, at);
        }

        if (behind > 0) return behind == points.Length ? default : target;
        if (min.X > 1 || min.Y > 1 || max.X < -1 || max.Y < -1) return default;
        var half = new Vector2(target.Width, target.Height) / 2;
        min = (Vector2.Max(min, -Vector2.One) + Vector2.One) * half;
        max = (Vector2.Min(max, Vector2.One) + Vector2.One) * half;
        return new PixelRect((int)min.X, (int)min.Y, (int)max.X + 1, (int)max.Y + 1).Intersect(target);
    }

    public PixelRect Union(PixelRect other)
    {
        if (IsEmpty || other.IsEmpty) return IsEmpty ? other : this;
        return new PixelRect(Math.Min(Left, other.Left), Math.Min(Bottom, other.Bottom), Math.Max(Right, other.Right), Math.Max(Top, other.Top));
    }

    public PixelRect Intersect(PixelRect other) =>
        new(Math.Max(Left, other.Left), Math.Max(Bottom, other.Bottom), Math.Min(Right, other.Right), Math.Min(Top, other.Top));

    /// <summary>Grows on all sides, but not beyond the limit. An empty rectangle stays empty.</summary>
    public PixelRect Inflate(int pixels, PixelRect limit) =>
        IsEmpty ? default : new PixelRect(Left - pixels, Bottom - pixels, Right + pixels, Top + pixels).Intersect(limit);

    /// <summary>The same region in a target of another size, rounded outwards.</summary>
    public PixelRect Rescale(PixelRect from, PixelRect to) => IsEmpty ? default : new PixelRect(
        Left * to.Width / from.Width, Bottom * to.Height / from.Height,
        (Right * to.Width + from.Width - 1) / from.Width, (Top * to.Height + from.Height - 1) / from.Height);

    /// <summary>Narrows a view of the whole target to this rectangle, for culling.</summary>
    public Matrix4x4 Crop(in Matrix4x4 viewProjection, PixelRect target)
    {
        var scale = new Vector2(target.Width / (float)Width, target.Height / (float)Height);
        var center = new Vector2((Left + Right) / (float)target.Width - 1, (Bottom + Top) / (float)target.Height - 1);
        return viewProjection * Matrix4x4.CreateTranslation(-center.X, -center.Y, 0) * Matrix4x4.CreateScale(scale.X, scale.Y, 1);
    }
}

/// <summary>A region as a few rectangles. Rectangles are merged where their union is hardly larger than they are.</summary>
/// <param name="isDisjoint">Also merges all that overlap, for passes that must not touch a pixel twice.</param>
/// <param name="maxWaste">In pixels. Another rectangle costs about as much as drawing this many.</param>
internal sealed class PixelRegion(bool isDisjoint = false, int maxWaste = 3000)
{
    private const int MostRects = 24;

    private readonly List<PixelRect> _rects = [];

    public bool IsEmpty => _rects.Count == 0;

    /// <summary>Overlaps count twice.</summary>
    public int Area
    {
        get
        {
            var area = 0;
            foreach (var rect in _rects) area += rect.Area;
            return area;
        }
    }

    public void Clear() => _rects.Clear();

    /// <summary>Removes and returns a band of about the given area; it is empty when nothing is left.</summary>
    public PixelRect Take(int area)
    {
        if (IsEmpty) return default;
        var rect = _rects[^1];
        _rects.RemoveAt(_rects.Count - 1);
        var top = Math.Min(rect.Top, rect.Bottom + area / rect.Width + 1);
        if (top < rect.Top) _rects.Add(rect with { Bottom = top });
        return rect with { Top = top };
    }

    public List<PixelRect>.Enumerator GetEnumerator() => _rects.GetEnumerator();

    public void Add(PixelRect rect)
    {
        if (rect.IsEmpty) return;
        var (nearest, leastWaste) = (-1, int.MaxValue);
        for (var i = 0; i < _rects.Count; i++)
        {
            var waste = _rects[i].Union(rect).Area - _rects[i].Area - rect.Area;
            if (isDisjoint && !_rects[i].Intersect(rect).IsEmpty) waste = 0;
            if (waste < leastWaste) (nearest, leastWaste) = (i, waste);
        }

        if (leastWaste > maxWaste && _rects.Count < MostRects)
        {
            _rects.Add(rect);
            return;
        }

        var merged = _rects[nearest].Union(rect);
        _rects.RemoveAt(nearest);
        Add(merged);
    }
}
