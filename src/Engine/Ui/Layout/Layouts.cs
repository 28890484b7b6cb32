namespace Korvex.Engine.Ui;

/// <summary>Layout on demand; usually the frame takes care of it.</summary>
public static class Layouts
{
    /// <summary>Lays out a rectangle, and whatever else is marked, within the call.</summary>
    public static void RebuildNow(RectTransform rectangle)
    {
        LayoutQueue.Mark(rectangle);
        LayoutQueue.Run();
    }

    /// <summary>Lays the rectangle out again before this frame is drawn.</summary>
    public static void MarkDirty(RectTransform rectangle) => LayoutQueue.Mark(rectangle);
}
