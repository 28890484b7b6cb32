namespace Korvex.Engine.Ui;

/// <summary>Manual layout control. Normally layout runs automatically once per frame.</summary>
public static class Layouts
{
    /// <summary>Immediately lays out a rectangle and all other dirty trees.</summary>
    public static void RebuildNow(RectTransform rectangle)
    {
        LayoutQueue.Mark(rectangle);
        LayoutQueue.Run();
    }
}
