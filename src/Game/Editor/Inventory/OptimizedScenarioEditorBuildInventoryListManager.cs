using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Core.BuildInventory.ListManagers.BaseListManagers;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Shared.ReferenceGetters;
using Korvex.Vantor.ScenarioEditor.Filtering;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.ListManagers;

/// <summary>Fills the editor's inventory for one tool, and forgets the selection when the tool is reset.</summary>
public interface IScenarioEditorListManager : IOptimizedResourceListManager
{
    /// <summary>Makes the tool's default entry, if it has one, the remembered selection.</summary>
    void ResetSavedSelection();
}

/// <summary>
/// A list in which every entry is free and choosing one arms the tool. Refilling it disarms the tool, but still shows the last
/// choice as selected.
/// </summary>
public abstract class OptimizedScenarioEditorBuildInventoryListManager<TConfig, TReferenceGetter, TResource>(BuildToolType tool)
    : OptimizedToggleableInventoryListManager<TConfig, TReferenceGetter, TResource>, IScenarioEditorListManager
    where TConfig : ToggleableResourceBuildEntryConfig<TResource>, new()
    where TReferenceGetter : IReferenceGetter<TResource>, new()
    where TResource : struct
{
    private TResource _activeToolSave;

    protected ScenarioEditorFilteringDataReader Filters { get; } = ScenarioEditorFilteringDataReader.FromCache();

    protected BuildToolsDataReader BuildTools { get; } = DataReaders.Cache.Require<BuildToolsDataReader>();

    /// <summary>The filter's result; read only while the tool has an active filter.</summary>
    protected abstract IReadOnlyList<TResource> FilterResult { get; }

    protected virtual TResource DefaultSelection => default;

    public override void HandlePopulate(IOptimizedBuildInventoryListDisplay listDisplay)
    {
        SetActiveTool(default);
        base.HandlePopulate(listDisplay);
    }

    public void ResetSavedSelection() => _activeToolSave = DefaultSelection;

    /// <summary>An empty reference deactivates the tool.</summary>
    protected abstract void SetActiveTool(TResource reference);

    protected override IReadOnlyList<TResource> GetFilteredResources() => Filters.AreFiltersActive(tool) ? FilterResult : ResourceRefs;

    protected override void PreprocessEntry(TConfig entry)
    {
        base.PreprocessEntry(entry);
        entry.Toggled = entry.IsLastChoice = entry.Resource.Equals(_activeToolSave);
    }

    protected override void OnListItemToggled(bool selected, int index, TResource resource)
    {
        _activeToolSave = selected ? resource : default;
        SetActiveTool(_activeToolSave);
    }
}
