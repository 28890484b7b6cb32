using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.ConfigRefs;
using Korvex.Vantor.Global.Filtering.Data;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.ScenarioEditor.Filtering;

/// <summary>Published on the application bus when a tool's filtered list was rebuilt.</summary>
public readonly record struct FilteredItemsUpdatedNotification(BuildToolType Type) : INotification;

/// <summary>Published on the application bus when every name filter was cleared.</summary>
public readonly record struct TextFiltersResetNotification : INotification;

/// <summary>Reads the editor's filters and their results. It is cached under <see cref="FilteringDataReader"/>.</summary>
public sealed class ScenarioEditorFilteringDataReader(ScenarioEditorFilteringModel model) : FilteringDataReader(model)
{
    public static ScenarioEditorFilteringDataReader FromCache() => (ScenarioEditorFilteringDataReader)DataReaders.Cache.Require<FilteringDataReader>();

    public IReadOnlyList<ResourceRef<RoadResource>> GetFilteredRoads() => model.FilteredRoads;

    public IReadOnlyList<ResourceRef<BrushResource>> GetFilteredBrushes() => model.FilteredBrushes;

    public IReadOnlyList<ConfigRef> GetFilteredBulldoze() => model.FilteredBulldoze;

    public IReadOnlyList<ConfigRef> GetFilteredNatureProps() => model.FilteredNatureProps;

    public string GetNameFilter(BuildToolType type) => model.NameFilters[type];

    public bool AreFiltersActive(BuildToolType type) => (type == BuildToolType.Structures && GetCurrentFilterCount() > 0) || GetNameFilter(type).Length > 0;
}

/// <summary>Changes the editor's filters; only the service holds it.</summary>
public sealed class ScenarioEditorFilteringDataWriter : FilteringDataWriter
{
    private readonly ScenarioEditorFilteringModel _model;

    public ScenarioEditorFilteringDataWriter(ScenarioEditorFilteringModel model)
        : base(model)
    {
        _model = model;
        ClearTextFilters();
    }

    public void SetFilteredRoads(List<ResourceRef<RoadResource>> roads) => _model.FilteredRoads = roads;

    public void SetFilteredBrushes(List<ResourceRef<BrushResource>> brushes) => _model.FilteredBrushes = brushes;

    public void SetFilteredBulldoze(List<ConfigRef> bulldozers) => _model.FilteredBulldoze = bulldozers;

    public void SetFilteredNatureProps(List<ConfigRef> props) => _model.FilteredNatureProps = props;

    public void SetNameFilter(BuildToolType type, string filter) => _model.NameFilters[type] = filter;

    public void ClearTextFilters()
    {
        foreach (var type in Enum.GetValues<BuildToolType>()) _model.NameFilters[type] = "";
    }
}
