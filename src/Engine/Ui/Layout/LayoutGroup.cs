using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Base class of layouts that position their children. Changes to size, text, order, membership or active state mark it dirty;
/// dirty trees are laid out once per frame, after all updates.
/// </summary>
public abstract class LayoutGroup : LayoutPart, ILayoutSource
{
    [Authored] private Vector4 _padding;
    [Authored("_childAlignment")] private LayoutAlignment _alignment;
    private Vector2 _preferred;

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

    public float PreferredWidth => _preferred.X;

    public float PreferredHeight => _preferred.Y;

    public int LayoutPriority => 0;

    protected RectTransform Rectangle => (RectTransform)Transform;

    /// <summary>The children being laid out, in order. Valid during a layout pass.</summary>
    protected List<RectTransform> Placed { get; } = [];

    internal void Measure(int axis)
    {
        Placed.Clear();
        var children = Owner.Children;
        for (var i = 0; i < children.Count; i++)
            if (LayoutPass.IsPlaced(children[i])) Placed.Add((RectTransform)children[i].Transform);
        var size = PreferredContentSize(axis) + PaddingAlong(axis);
        _preferred = axis == 0 ? new Vector2(size, _preferred.Y) : new Vector2(_preferred.X, size);
    }

    internal void Arrange(int axis) => Place(axis);

    /// <summary>The children's preferred size along an axis, excluding padding.</summary>
    protected abstract float PreferredContentSize(int axis);

    protected abstract void Place(int axis);

    protected float PaddingAlong(int axis) => axis == 0 ? _padding.X + _padding.Z : _padding.Y + _padding.W;

    protected float AvailableSize(int axis) => Along(Rectangle.Size, axis) - PaddingAlong(axis);

    /// <summary>0 at the left or top, 1 at the right or bottom.</summary>
    protected float AlignmentAlong(int axis) => (axis == 0 ? (int)_alignment % 3 : (int)_alignment / 3) * 0.5f;

    protected static float Along(Vector2 value, int axis) => axis == 0 ? value.X : value.Y;

    /// <summary>Positions a child at an offset from the left or top edge of the padded area.</summary>
    protected void PlaceChild(RectTransform child, int axis, float start, float? size)
    {
        if (size is { } preferred && Along(child.Size, axis) != preferred)
        {
            if (axis == 0) child.SetWidth(preferred);
            else child.SetHeight(preferred);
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
