namespace Korvex.Engine.Ui;

/// <summary>Places children one behind the other. Unless told to size them it leaves their sizes alone.</summary>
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

    /// <summary>Gives each child the width that it wants.</summary>
    public bool SizesWidths
    {
        get => _sizesWidths;
        set => Set(ref _sizesWidths, value);
    }

    /// <summary>Gives each child the height that it wants.</summary>
    public bool SizesHeights
    {
        get => _sizesHeights;
        set => Set(ref _sizesHeights, value);
    }

    /// <summary>Room to spare goes to the children's widths.</summary>
    public bool FillsWidth
    {
        get => _fillsWidth;
        set => Set(ref _fillsWidth, value);
    }

    /// <summary>Room to spare goes to the children's heights.</summary>
    public bool FillsHeight
    {
        get => _fillsHeight;
        set => Set(ref _fillsHeight, value);
    }

    protected override float WantedSize(int axis)
    {
        var size = 0f;
        foreach (var child in Placed)
        {
            var wanted = WantedBy(child, axis) * Along(child.LocalScale, axis);
            size = axis == mainAxis ? size + wanted : MathF.Max(size, wanted);
        }

        return axis == mainAxis ? size + _spacing * Math.Max(0, Placed.Count - 1) : size;
    }

    protected override void Place(int axis)
    {
        var (room, fills, sizes) = (RoomAlong(axis), Fills(axis), Sizes(axis));
        if (axis != mainAxis)
        {
            foreach (var child in Placed)
            {
                var size = fills ? room : WantedBy(child, axis);
                PlaceChild(child, axis, (room - size * Along(child.LocalScale, axis)) * AlignmentAlong(axis), fills || sizes ? size : null);
            }

            return;
        }

        var spare = room - WantedSize(axis);
        var extra = fills && spare > 0 && Placed.Count > 0 ? spare / Placed.Count : 0;
        var at = fills && spare > 0 ? 0 : spare * AlignmentAlong(axis);
        foreach (var child in Placed)
        {
            var size = WantedBy(child, axis) + extra;
            PlaceChild(child, axis, at, fills || sizes ? size : null);
            at += size * Along(child.LocalScale, axis) + _spacing;
        }
    }

    private bool Sizes(int axis) => axis == 0 ? _sizesWidths : _sizesHeights;

    private bool Fills(int axis) => axis == 0 ? _fillsWidth : _fillsHeight;

    /// <summary>A child that is to fill room has no size of its own to start from.</summary>
    private float WantedBy(RectTransform child, int axis) =>
        Fills(axis) ? LayoutPass.Wanted(child, axis) ?? 0
        : Sizes(axis) && LayoutPass.Wanted(child, axis) is { } wanted ? wanted
        : Along(child.Size, axis);

    private static float Along(global::System.Numerics.Vector3 value, int axis) => axis == 0 ? value.X : value.Y;
}
