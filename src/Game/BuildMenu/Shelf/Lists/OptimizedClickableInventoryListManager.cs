/*
 * Connects the entries of a clickable list to its manager by storing the three abstract handlers
 * in each new entry during population.
 */
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Core.Shared.ReferenceGetters;

namespace Korvex.Vantor.Core.BuildInventory.ListManagers.BaseListManagers;

/// <summary>Manages a list whose entries are pressed and clicked.</summary>
public abstract class OptimizedClickableInventoryListManager<TConfig, TReferenceGetter, TResource>
    : OptimizedResourceListManager<TConfig, TReferenceGetter, TResource>
    where TConfig : ClickableResourceBuildEntryConfig<TResource>, new()
    where TReferenceGetter : IReferenceGetter<TResource>, new()
{
    protected abstract void OnListItemClicked(int index, TResource resource);

    protected abstract void OnListItemMouseDown(int index, TResource resource);

    protected abstract void OnListItemMouseUp(int index, TResource resource);

    /// <summary>
    /// Runs before the entry reaches the display, so the handlers are in place when a view first
    /// shows it. An override has to call this method, or its entries lose their press and click
    /// handlers.
    /// </summary>
    protected override void PreprocessEntry(TConfig entry)
    {
        entry.OnClicked = OnListItemClicked;
        entry.OnMouseDown = OnListItemMouseDown;
        entry.OnMouseUp = OnListItemMouseUp;
    }
}
