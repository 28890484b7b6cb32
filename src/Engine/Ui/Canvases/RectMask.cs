using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Clips its descendants to its rectangle, intersected with ancestor masks. Hit tests are clipped too, even for graphics that are
/// not maskable.
/// </summary>
public sealed class RectMask : Component
{
    public RectTransform Rectangle => (RectTransform)Transform;

    /// <summary>The nearest ancestor mask.</summary>
    internal RectMask? Outer => Rectangle.ParentRect?.Inherited.Mask;

    /// <summary>The intersection of this mask and all ancestor masks, in world units (pixels on screen canvases).</summary>
    public Rect WorldRect
    {
        get
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            Rectangle.GetWorldCorners(corners);
            var (a, b) = (corners[0], corners[2]);
            var min = new Vector2(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y));
            var max = new Vector2(MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
            if (Outer is { } outer)
            {
                var outerRect = outer.WorldRect;
                min = Vector2.Max(min, outerRect.Min);
                max = Vector2.Max(min, Vector2.Min(max, outerRect.Max));
            }

            return Rect.FromMinMax(min, max);
        }
    }

    internal override void Attach(SceneObject owner)
    {
        base.Attach(owner);
        InheritedUi.Invalidate();
    }

    internal override void FlagChanged() => InheritedUi.Invalidate();

    protected override void OnEnabled() => NotifyChanged();

    protected override void OnDisabled() => NotifyChanged();

    protected override void OnTransformChanged() => Rectangle.Canvas?.MarkRedraw();

    protected override void OnRectChanged() => Rectangle.Canvas?.MarkRedraw();

    private void NotifyChanged()
    {
        InheritedUi.Invalidate();
        Rectangle.Canvas?.MarkRedraw();
    }
}
