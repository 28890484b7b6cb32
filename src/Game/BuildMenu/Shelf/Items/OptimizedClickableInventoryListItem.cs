/*
 * Connects a tile to its entry by copying the entry's handlers into the view's own events on each
 * bind; the pointer methods then raise them with the current index and resource.
 */
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;

/// <summary>An item view that passes press, release and click on to its entry. The template binds them to the pointer methods.</summary>
public abstract class OptimizedClickableInventoryListItem<TEntryConfig, TResource> : OptimizedResourceListItem<TEntryConfig, TResource>
    where TEntryConfig : ClickableResourceBuildEntryConfig<TResource>
{
    protected event Action<int, TResource>? OnClicked;

    protected event Action<int, TResource>? OnMouseDown;

    protected event Action<int, TResource>? OnMouseUp;

    public override void OnUiUpdate(BuildEntryConfig item)
    {
        base.OnUiUpdate(item);
        var entry = (TEntryConfig)item;
        // The base call has already run Reset, so these handlers join empty events; adding them
        // before it would lose them.
        OnClicked += entry.OnClicked;
        OnMouseDown += entry.OnMouseDown;
        OnMouseUp += entry.OnMouseUp;
    }

    /// <summary>
    /// Overrides have to call this, or a rebound tile would also notify its former entry.
    /// </summary>
    public override void Reset() => OnClicked = OnMouseDown = OnMouseUp = null;

    public virtual void OnPointerDown() => OnMouseDown?.Invoke(Index, Resource);

    public virtual void OnPointerUp() => OnMouseUp?.Invoke(Index, Resource);

    public virtual void OnPointerClick() => OnClicked?.Invoke(Index, Resource);
}
