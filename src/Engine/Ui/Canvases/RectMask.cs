using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Cuts what lies below to its rectangle. Masks above it cut further. Hits are cut too, also for graphics that are not
/// maskable themselves.
/// </summary>
public sealed class RectMask : Component
{
    public RectTransform Rectangle => (RectTransform)Transform;

    /// <summary>The next mask above.</summary>
    internal RectMask? Outer => Rectangle.ParentRect?.Inherited.Mask;

    /// <summary>What this mask and all above it leave open, in the world's units: on screen canvases, pixels.</summary>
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
                var open = outer.WorldRect;
                min = Vector2.Max(min, open.Min);
                max = Vector2.Max(min, Vector2.Min(max, open.Max));
            }

            return Rect.FromMinMax(min, max);
        }
    }

    internal override void Attach(SceneObject owner)
    {
        base.Attach(owner);
        InheritedUi.Change();
    }

    internal override void FlagChanged() => InheritedUi.Change();

    protected override void OnEnabled() => Change();

    protected override void OnDisabled() => Change();

    protected override void OnTransformChanged() => Rectangle.Canvas?.MarkRedraw();

    protected override void OnRectChanged() => Rectangle.Canvas?.MarkRedraw();

    private void Change()
    {
        InheritedUi.Change();
        Rectangle.Canvas?.MarkRedraw();
    }
}
