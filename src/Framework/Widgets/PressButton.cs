using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>A button that also reports press and release, for items that are picked up by dragging or holding.</summary>
public sealed class PressButton : AnimatedButton
{
    [Authored] private AuthoredEvent _onPress = new();
    [Authored] private AuthoredEvent _onRelease = new();

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (IsInteractable()) _onPress.Invoke();
    }

    /// <summary>The release is reported after a drag too.</summary>
    public override void OnPointerUp(PointerEvent e)
    {
        base.OnPointerUp(e);
        _onRelease.Invoke();
    }
}
