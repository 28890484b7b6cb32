namespace Korvex.Engine;

/// <summary>The trees that must be laid out before the frame is drawn.</summary>
internal static class LayoutQueue
{
    public static void Mark(RectTransform changed)
    {
    }
}
