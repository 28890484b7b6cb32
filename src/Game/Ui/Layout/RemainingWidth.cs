namespace Korvex.Vantor.Global.UI;

/// <summary>Limits a shrinking child to this object's width minus the room that other controls take.</summary>
public sealed class RemainingWidth : Component
{
    [Authored] private ShrinkToWidth _child = null!;
    [Authored] private float _reservedWidth = 0;

    protected override void OnEnabled() => OnRectChanged();

    protected override void OnRectChanged() => _child.SetAvailableWidth(((RectTransform)Transform).Size.X - _reservedWidth);
}
