namespace Korvex.Vantor.Meta.Challenges.DisplayElements;

/// <summary>Colours the plate of a countdown during its last minutes, on a challenge's card, in its details and in the scenario.</summary>
public sealed class UrgencyTint : Component
{
    [Authored] private Image _plate = null!;
    [Authored] private Color _urgentColor = default;
    [Authored] private int _urgentMinutes = 0;

    private Color? _usualColor;

    public void Show(TimeSpan left)
    {
        _usualColor ??= _plate.Color;
        _plate.Color = left.TotalMinutes < _urgentMinutes ? _urgentColor : _usualColor.Value;
    }
}
