namespace Korvex.Engine.Ui;

/// <summary>The authored settings of a recycling list. Lists with more settings derive their own.</summary>
public class ListViewParams
{
    /// <summary>Holds the item views. It keeps the viewport's size; the views move inside it.</summary>
    public RectTransform? Content { get; set; }

    /// <summary>What is seen of the list; its own rectangle when none is named.</summary>
    public RectTransform? Viewport { get; set; }

    /// <summary>Off: it scrolls vertically.</summary>
    public bool Horizontal { get; set; }

    public float Spacing { get; set; }

    public float DefaultItemSize { get; set; } = 60;

    public ScrollMovement Movement { get; set; }

    /// <summary>Called by the list while it sets itself up, before any view is made.</summary>
    public virtual void InitIfNeeded(Component list)
    {
    }
}
