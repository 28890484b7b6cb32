/*
 * Computes the object's size from its parent's size during the height pass, then centres it there.
 */
using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>Keeps an aspect ratio while fitting its object inside its parent or covering it.</summary>
public sealed class AspectKeeper : LayoutPart, ISelfLayout
{
    [Authored] private float _ratio = 1;
    [Authored] private bool _coversParent;

    /// <summary>Width divided by height.</summary>
    public float Ratio
    {
        get => _ratio;
        set => Set(ref _ratio, value);
    }

    bool ISelfLayout.FollowsContent => false;

    void ISelfLayout.SizeItself(int axis)
    {
        // Both parent dimensions are needed, so nothing happens in the width pass, which runs
        // first.
        if (axis == 0 || _ratio <= 0 || Owner.Parent?.Transform is not RectTransform parent) return;
        var available = parent.Size;
        // With a 200 by 100 parent and ratio 1, fitting follows the height and gives 100 by 100;
        // covering follows the width and gives 200 by 200.
        var byHeight = available.X / MathF.Max(0.001f, available.Y) > _ratio != _coversParent;
        var rect = (RectTransform)Transform;
        rect.AnchorMin = rect.AnchorMax = new Vector2(0.5f, 0.5f);
        rect.SetSize(byHeight ? new Vector2(available.Y * _ratio, available.Y) : new Vector2(available.X, available.X / _ratio));
        // Offsets the pivot so that the rectangle stays centred whatever its pivot.
        rect.AnchoredPosition = (rect.Pivot - new Vector2(0.5f, 0.5f)) * rect.Size;
    }
}
