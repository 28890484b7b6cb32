/*
 * Keeps the on/off state of a toggle list in its entries, so that it also holds for entries
 * without a visible view. PreprocessEntry hooks two callbacks into an entry: OnListItemToggled
 * carries the subclass's reaction to a choice, and OnToggleReaction brings the flags of the
 * entries into line. PutBackChoice undoes a choice from code: it tells the subclass, clears the
 * flag and repopulates the display from the entries.
 */
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Core.Shared.ReferenceGetters;

namespace Korvex.Vantor.Core.BuildInventory.ListManagers.BaseListManagers;

/// <summary>Manages a list in which at most one entry is on.</summary>
public abstract class OptimizedToggleableInventoryListManager<TConfig, TReferenceGetter, TResource>
    : OptimizedResourceListManager<TConfig, TReferenceGetter, TResource>
    where TConfig : ToggleableResourceBuildEntryConfig<TResource>, new()
    where TReferenceGetter : IReferenceGetter<TResource>, new()
{
    public override bool PutBackChoice()
    {
        if (Entries.Find(static entry => entry.Toggled) is not { } chosen) return false;
        OnListItemToggled(false, chosen.Index, chosen.Resource);
        chosen.Toggled = false;
        OptimizedBuildInventoryListDisplay!.Populate(Entries);
        return true;
    }

    protected abstract void OnListItemToggled(bool selected, int index, TResource resource);

    protected override void PreprocessEntry(TConfig entry)
    {
        entry.Toggled = false;
        entry.OnToggle = OnListItemToggled;
        entry.OnToggleGroupUpdate = OnToggleReaction;
    }

    /// <summary>The toggle group only reaches visible views; entries that are scrolled out of view have to be switched off here.</summary>
    private void OnToggleReaction(bool selected, int index, TResource resource)
    {
        foreach (var entry in Entries)
        {
            var isMatch = EqualityComparer<TResource>.Default.Equals(entry.Resource, resource);
            if (selected)
            {
                // With entries A, B and C, choosing B sets their flags to false, true and false.
                entry.Toggled = isMatch;
                entry.IsLastChoice = false;
            }
            else if (isMatch)
            {
                entry.Toggled = false;
                // Switching off changes one flag, so the search ends at the match.
                return;
            }
        }
    }
}
