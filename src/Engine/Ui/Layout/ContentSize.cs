namespace Korvex.Engine.Ui;

/// <summary>Resizes its object to the preferred size of its text or layout group.</summary>
public sealed class ContentSize : LayoutPart, ISelfLayout
{
    [Authored] private bool _followsWidth;
    [Authored] private bool _followsHeight = true;

    bool ISelfLayout.FollowsContent => true;

    void ISelfLayout.SizeItself(int axis)
    {
        var rect = (RectTransform)Transform;
        if (!(axis == 0 ? _followsWidth : _followsHeight) || LayoutPass.PreferredSize(rect, axis) is not { } preferred) return;
        if (axis == 0) rect.SetWidth(preferred);
        else rect.SetHeight(preferred);
    }
}
