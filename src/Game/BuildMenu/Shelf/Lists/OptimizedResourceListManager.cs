using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Core.Shared.ReferenceGetters;

namespace Korvex.Vantor.Core.BuildInventory.ListManagers.BaseListManagers;

/// <summary>Runs the list of one build tool.</summary>
public interface IOptimizedResourceListManager : IDisposable
{
    /// <summary>Moves the entries to the other display, keeping their state.</summary>
    void TransferItems(IOptimizedBuildInventoryListDisplay fromList, IOptimizedBuildInventoryListDisplay toList);

    /// <summary>Fills the display with new entries.</summary>
    void HandlePopulate(IOptimizedBuildInventoryListDisplay listDisplay);

    /// <summary>Switches the chosen entry off. False if the player has none in hand.</summary>
    bool PutBackChoice();
}

/// <summary>Turns a set of resources, read once at construction, into the entries of a display.</summary>
public abstract class OptimizedResourceListManager<TConfig, TReferenceGetter, TResource> : IOptimizedResourceListManager
    where TConfig : ResourceBuildEntryConfig<TResource>, new()
    where TReferenceGetter : IReferenceGetter<TResource>, new()
{
    private readonly List<TResource> _sortedResources = [];

    protected IReadOnlyList<TResource> ResourceRefs { get; } = new TReferenceGetter().GetAllRefs();

    /// <summary>Null keeps the getter's order.</summary>
    protected virtual IComparer<TResource>? Comparer => null;

    protected abstract string TemplateKey { get; }

    /// <summary>The display that was filled last; null before the first population.</summary>
    protected IOptimizedBuildInventoryListDisplay? OptimizedBuildInventoryListDisplay { get; private set; }

    protected List<TConfig> Entries { get; } = [];

    public virtual void TransferItems(IOptimizedBuildInventoryListDisplay fromList, IOptimizedBuildInventoryListDisplay toList)
    {
        OptimizedBuildInventoryListDisplay = toList;
        toList.TransferItemsFrom(fromList);
    }

    public virtual void HandlePopulate(IOptimizedBuildInventoryListDisplay listDisplay)
    {
        Entries.Clear();
        OptimizedBuildInventoryListDisplay = listDisplay;
        foreach (var resource in GetResources())
        {
            var entry = new TConfig { Index = Entries.Count, TemplateKey = TemplateKey, Resource = resource };
            PreprocessEntry(entry);
            Entries.Add(entry);
        }

        listDisplay.Populate(Entries);
    }

    public virtual bool PutBackChoice() => false;

    public virtual void Dispose() => GC.SuppressFinalize(this);

    protected virtual void PreprocessEntry(TConfig entry)
    {
    }

    protected virtual IReadOnlyList<TResource> GetFilteredResources() => ResourceRefs;

    /// <summary>Filtered and sorted; the list is reused by the next call.</summary>
    protected List<TResource> GetResources()
    {
        _sortedResources.Clear();
        _sortedResources.AddRange(GetFilteredResources());
        if (Comparer is { } comparer) _sortedResources.Sort(comparer);
        return _sortedResources;
    }
}
