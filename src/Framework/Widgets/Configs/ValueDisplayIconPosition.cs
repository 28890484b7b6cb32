namespace Korvex.Quendel.UI.Widgets.ValueDisplay;

/// <summary>On which side of a number its icon appears.</summary>
public enum ValueDisplayIconPosition
{
    Left = 0,
    Right = 1,
}
