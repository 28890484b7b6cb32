namespace Korvex.Engine.Ui;

/// <summary>The authored settings of a recycling list. Derive from it to add more.</summary>
public class ListViewParams
{
    /// <summary>Holds the item views. It keeps the viewport's size; the views move inside it.</summary>
    public RectTransform? Content { get; set; }

    /// <summary>The visible area; defaults to the list's own rectangle.</summary>
    public RectTransform? Viewport { get; set; }

    /// <summary>If false, the list scrolls vertically.</summary>
    public bool Horizontal { get; set; }

    public float Spacing { get; set; }

    public float DefaultItemSize { get; set; } = 60;

    /// <summary>Drawn over the list's start while it is scrolled; fades out over the first items.</summary>
    public Graphic? Start { get; set; }

    /// <summary>Drawn over the list's end while there is more to scroll to; fades out over the last items.</summary>
    public Graphic? End { get; set; }

    public ScrollMovement Movement { get; set; }

    /// <summary>Called during the list's initialization, before any view is created.</summary>
    public virtual void InitIfNeeded(Component list)
    {
    }
}
