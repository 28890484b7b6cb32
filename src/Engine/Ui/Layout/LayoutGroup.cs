using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Places the children of its object. Dirty marks come from sizes, texts, order, adding, removing and switching on or off;
/// a dirty tree is laid out once a frame, after all updates.
/// </summary>
public abstract class LayoutGroup : LayoutPart, ILayoutSource
{
    [Authored] private Vector4 _padding;
    [Authored("_childAlignment")] private LayoutAlignment _alignment;
    private Vector2 _wanted;

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding
    {
        get => _padding;
        set => Set(ref _padding, value);
    }

    public LayoutAlignment Alignment
    {
        get => _alignment;
        set => Set(ref _alignment, value);
    }

    public float PreferredWidth => _wanted.X;

    public float PreferredHeight => _wanted.Y;

    public int LayoutPriority => 0;

    protected RectTransform Rectangle => (RectTransform)Transform;

    /// <summary>Children that take part, in order. Valid during a layout.</summary>
    protected List<RectTransform> Placed { get; } = [];

    internal void Measure(int axis)
    {
        Placed.Clear();
        var children = Owner.Children;
        for (var i = 0; i < children.Count; i++)
            if (LayoutPass.IsPlaced(children[i])) Placed.Add((RectTransform)children[i].Transform);
        var size = WantedSize(axis) + PaddingAlong(axis);
        _wanted = axis == 0 ? new Vector2(size, _wanted.Y) : new Vector2(_wanted.X, size);
    }

    internal void Arrange(int axis) => Place(axis);

    /// <summary>What the children need along an axis, without the padding.</summary>
    protected abstract float WantedSize(int axis);

    protected abstract void Place(int axis);

    protected float PaddingAlong(int axis) => axis == 0 ? _padding.X + _padding.Z : _padding.Y + _padding.W;

    protected float RoomAlong(int axis) => Along(Rectangle.Size, axis) - PaddingAlong(axis);

    /// <summary>0 at the left or top, 1 at the right or bottom.</summary>
    protected float AlignmentAlong(int axis) => (axis == 0 ? (int)_alignment % 3 : (int)_alignment / 3) * 0.5f;

    protected static float Along(Vector2 value, int axis) => axis == 0 ? value.X : value.Y;

    /// <summary>Puts a child at a distance from the left or top edge of the room inside the padding.</summary>
    protected void PlaceChild(RectTransform child, int axis, float start, float? size)
    {
        if (size is { } wanted && Along(child.Size, axis) != wanted)
        {
            if (axis == 0) child.SetWidth(wanted);
            else child.SetHeight(wanted);
        }

        var own = child.Size;
        var scale = child.LocalScale;
        var frame = Rectangle.Rect;
        var at = child.LocalPosition;
        if (axis == 0) at.X = frame.XMin + _padding.X + start + child.Pivot.X * own.X * scale.X;
        else at.Y = frame.YMax - _padding.W - start - (1 - child.Pivot.Y) * own.Y * scale.Y;
        if (child.LocalPosition != at) child.LocalPosition = at;
    }
}
