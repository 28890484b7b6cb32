namespace Korvex.Vantor.Utilities;

/// <summary>Rectangles with one value changed. Not used by the game.</summary>
public static class RectUtils
{
    public static Rect WithHeight(this Rect rect, float height) => rect with { Height = height };
}
