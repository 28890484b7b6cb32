namespace Korvex.Engine.Ui;

/// <summary>Its object takes the size that its text or its layout wants.</summary>
public sealed class ContentSize : LayoutPart, ISelfLayout
{
    [Authored] private bool _followsWidth;
    [Authored] private bool _followsHeight = true;

    public bool FollowsWidth
    {
        get => _followsWidth;
        set => Set(ref _followsWidth, value);
    }

    public bool FollowsHeight
    {
        get => _followsHeight;
        set => Set(ref _followsHeight, value);
    }

    bool ISelfLayout.FollowsContent => true;

    void ISelfLayout.SizeItself(int axis)
    {
        var rect = (RectTransform)Transform;
        if (!(axis == 0 ? _followsWidth : _followsHeight) || LayoutPass.Wanted(rect, axis) is not { } wanted) return;
        if (axis == 0) rect.SetWidth(wanted);
        else rect.SetHeight(wanted);
    }
}
