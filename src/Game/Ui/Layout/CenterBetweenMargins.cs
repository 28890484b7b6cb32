namespace Korvex.Vantor.Global.UI;

/// <summary>Centres a child in this object. On a narrow screen it moves the child out of the margins, and then narrows it.</summary>
public sealed class CenterBetweenMargins : Component
{
    /// <summary>Anchored and pivoted at the horizontal centre.</summary>
    [Authored] private RectTransform _child = null!;

    [Authored] private float _preferredWidth = 1;
    [Authored] private float _leftMargin = 0;
    [Authored] private float _rightMargin = 0;

    protected override void OnEnabled() => Arrange();

    protected override void OnRectChanged() => Arrange();

    private void Arrange()
    {
        var available = ((RectTransform)Transform).Size.X;
        var width = Math.Clamp(available - _leftMargin - _rightMargin, 0, _preferredWidth);
        var slack = (available - width) / 2;
        var offset = MathF.Max(_leftMargin - slack, MathF.Min(0, slack - _rightMargin));
        _child.SetWidth(width);
        _child.AnchoredPosition = _child.AnchoredPosition with { X = offset };
    }
}
