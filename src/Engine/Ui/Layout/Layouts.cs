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

    /// <summary>Schedules a layout of the rectangle before this frame is drawn.</summary>
    public static void MarkDirty(RectTransform rectangle) => LayoutQueue.Mark(rectangle);
}
