/*
 * Measures and positions a group's children in a row or column; mainAxis is 0 for X and 1 for Y.
 * PreferredContentSize adds up what the children need on an axis, and Place starts from that same
 * figure to find the spare room along the main axis. Both take lengths from PreferredSizeOf and
 * scale them by the child's local scale, so measurement and placement agree.
 */
namespace Korvex.Engine.Ui;

/// <summary>Arranges children along one axis. By default it does not resize them.</summary>
public abstract class LinearLayout(int mainAxis) : LayoutGroup
{
    [Authored] private float _spacing;
    [Authored("_childControlWidth")] private bool _sizesWidths;
    [Authored("_childControlHeight")] private bool _sizesHeights;
    [Authored("_childForceExpandWidth")] private bool _fillsWidth;
    [Authored("_childForceExpandHeight")] private bool _fillsHeight;

    public float Spacing
    {
        get => _spacing;
        set => Set(ref _spacing, value);
    }

    /// <summary>Sets each child to its preferred height.</summary>
    public bool SizesHeights
    {
        get => _sizesHeights;
        set => Set(ref _sizesHeights, value);
    }

    /// <summary>Expands the children to fill spare width.</summary>
    public bool FillsWidth
    {
        get => _fillsWidth;
        set => Set(ref _fillsWidth, value);
    }

    protected override float PreferredContentSize(int axis)
    {
        var size = 0f;
        foreach (var child in Placed)
        {
            var preferred = PreferredSizeOf(child, axis) * Along(child.LocalScale, axis);
            size = axis == mainAxis ? size + preferred : MathF.Max(size, preferred);
        }

        // Spacing lies only between children, so three children add two gaps; the Max keeps an
        // empty group from subtracting one.
        return axis == mainAxis ? size + _spacing * Math.Max(0, Placed.Count - 1) : size;
    }

    protected override void Place(int axis)
    {
        var (available, fills, sizes) = (AvailableSize(axis), Fills(axis), Sizes(axis));
        if (axis != mainAxis)
        {
            // Across the main axis children don't compete for room, so each is aligned alone: 40
            // in 100 at alignment 0.5 starts at 30.
            foreach (var child in Placed)
            {
                var size = fills ? available : PreferredSizeOf(child, axis);
                PlaceChild(child, axis, (available - size * Along(child.LocalScale, axis)) * AlignmentAlong(axis), fills || sizes ? size : null);
            }

            return;
        }

        var spare = available - PreferredContentSize(axis);
        // With 260 available, three children of 60 and spacing 10 leave 60 spare, so each grows by
        // 20 and they start at 0, 90 and 180.
        var extra = fills && spare > 0 && Placed.Count > 0 ? spare / Placed.Count : 0;
        // Negative spare also takes the alignment branch, so overflowing children aren't shrunk
        // and alignment decides which side they stick out on.
        var at = fills && spare > 0 ? 0 : spare * AlignmentAlong(axis);
        foreach (var child in Placed)
        {
            var size = PreferredSizeOf(child, axis) + extra;
            PlaceChild(child, axis, at, fills || sizes ? size : null);
            at += size * Along(child.LocalScale, axis) + _spacing;
        }
    }

    private bool Sizes(int axis) => axis == 0 ? _sizesWidths : _sizesHeights;

    private bool Fills(int axis) => axis == 0 ? _fillsWidth : _fillsHeight;

    /// <summary>An expanding child starts from its preferred size or zero, never from its current size.</summary>
    private float PreferredSizeOf(RectTransform child, int axis) =>
        Fills(axis) ? LayoutPass.PreferredSize(child, axis) ?? 0
        : Sizes(axis) && LayoutPass.PreferredSize(child, axis) is { } preferred ? preferred
        : Along(child.Size, axis);

    private static float Along(global::System.Numerics.Vector3 value, int axis) => axis == 0 ? value.X : value.Y;
}
