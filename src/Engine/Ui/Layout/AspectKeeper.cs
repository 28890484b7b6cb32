using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>Keeps the ratio of width to height while its object fits into its parent or covers it.</summary>
public sealed class AspectKeeper : LayoutPart, ISelfLayout
{
    [Authored] private float _ratio = 1;
    [Authored] private bool _coversParent;

    /// <summary>Width by height.</summary>
    public float Ratio
    {
        get => _ratio;
        set => Set(ref _ratio, value);
    }

    /// <summary>Off: it lies inside the parent.</summary>
    public bool CoversParent
    {
        get => _coversParent;
        set => Set(ref _coversParent, value);
    }

    bool ISelfLayout.FollowsContent => false;

    void ISelfLayout.SizeItself(int axis)
    {
        if (axis == 0 || _ratio <= 0 || Owner.Parent?.Transform is not RectTransform parent) return;
        var room = parent.Size;
        var byHeight = room.X / MathF.Max(0.001f, room.Y) > _ratio != _coversParent;
        var rect = (RectTransform)Transform;
        rect.AnchorMin = rect.AnchorMax = new Vector2(0.5f, 0.5f);
        rect.SetSize(byHeight ? new Vector2(room.Y * _ratio, room.Y) : new Vector2(room.X, room.X / _ratio));
        rect.AnchoredPosition = (rect.Pivot - new Vector2(0.5f, 0.5f)) * rect.Size;
    }
}
