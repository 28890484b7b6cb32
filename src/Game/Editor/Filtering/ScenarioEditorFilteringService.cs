using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.BuildInventory.ReferenceGetters;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Bulldozing.Config;
using Korvex.Vantor.Core.ConfigRefs;
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.ScenarioEditor.UI.BuildTools.ListManagers;
using Korvex.Vantor.ScenarioEditor.UI.BuildTools.ReferenceGetters;
using Korvex.Vantor.System.AssetLoading;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.ScenarioEditor.Filtering;

/// <summary>The game's tag filter plus a name filter and a filtered list for each build tool.</summary>
public sealed class ScenarioEditorFilteringService(ScenarioEditorFilteringDataWriter writer) : FilteringService(writer)
{
    private static readonly ILogger _logger = LoggerProvider.Get<ScenarioEditorFilteringService>();

    private readonly ScenarioEditorFilteringDataReader _reader = ScenarioEditorFilteringDataReader.FromCache();
    private readonly Action<FilteredItemsUpdatedNotification> _publishUpdated = NotificationBuses.Application.GetPublishDataAction<FilteredItemsUpdatedNotification>();
    private readonly Action _publishReset = NotificationBuses.Application.GetPublishAction<TextFiltersResetNotification>();

    public static bool DoesNameMatchTextFilter(string? name, string filter) => (name ?? "").Contains(filter, StringComparison.OrdinalIgnoreCase);

    public void SetNameFilter(BuildToolType buildToolType, string filter)
    {
        writer.SetNameFilter(buildToolType, filter);
        UpdateFilteredItems(buildToolType);
    }

    public void ResetTextFilters()
    {
        writer.ClearTextFilters();
        _publishReset();
    }

    public void UpdateFilteredItems(BuildToolType type)
    {
        switch (type)
        {
            case BuildToolType.None: break;
            case BuildToolType.RoadNetwork: UpdateFilteredRoads(); break;
            case BuildToolType.Structures: UpdateFilteredStructures(); break;
            case BuildToolType.Brushes: UpdateFilteredBrushes(); break;
            case BuildToolType.Bulldozing: UpdateFilteredBulldoze(); break;
            case BuildToolType.SinglePropPlacement: UpdateFilteredNatureProps(); break;
            default: throw new ArgumentOutOfRangeException(nameof(type), type, null);
        }
    }

    public void UpdateFilteredRoads()
    {
        const BuildToolType tool = BuildToolType.RoadNetwork;
        writer.SetFilteredRoads([.. Balancing.GetAllRefs<RoadResource>().Where(road => Matches(tool, road.Get().LocaId))]);
        _publishUpdated(new(tool));
    }

    public void UpdateFilteredBrushes()
    {
        const BuildToolType tool = BuildToolType.Brushes;
        writer.SetFilteredBrushes([.. Balancing.GetAllRefs<BrushResource>().Where(brush => Matches(tool, brush.Get().LocaId))]);
        _publishUpdated(new(tool));
    }

    public void UpdateFilteredBulldoze()
    {
        const BuildToolType tool = BuildToolType.Bulldozing;
        writer.SetFilteredBulldoze([.. new BulldozingReferenceGetter().GetAllRefs().Where(
            bulldozer => Matches(tool, Request<BulldozerConfig>(tool, bulldozer, "Could not load BulldozerConfig '{0}'")?.LocaId))]);
        _publishUpdated(new(tool));
    }

    public void UpdateFilteredNatureProps()
    {
        const BuildToolType tool = BuildToolType.SinglePropPlacement;
        writer.SetFilteredNatureProps([.. new ScenarioEditorSinglePropReferenceGetter().GetAllRefs().Where(prop => Matches(tool, NameOf(prop)))]);
        _publishUpdated(new(tool));

        string NameOf(ConfigRef prop) => Request<NaturePropConfig>(tool, prop, "Could not load NaturePropConfig {0}") is { } config
            ? OptimizedScenarioEditorSinglePropInventoryListManager.GetPropName(config)
            : "";
    }

    protected override void UpdateFilteredStructures(StructureFilterDefinition filterDefinition)
    {
        const BuildToolType tool = BuildToolType.Structures;
        writer.SetFilteredStructures([.. Balancing.GetAllRefs<StructureResource>().Where(structure =>
            filterDefinition.Matches(structure) && Matches(tool, OptimizedScenarioEditorStructureInventoryListManager.GetStructureName(structure)))]);
        _publishUpdated(new(tool));
    }

    private bool Matches(BuildToolType tool, string? name) => DoesNameMatchTextFilter(name, _reader.GetNameFilter(tool));

    /// <summary>Null while the config is loading; the tool's list is filtered again when it arrives.</summary>
    private T? Request<T>(BuildToolType tool, ConfigRef reference, string errorText)
        where T : class
    {
        var key = reference.AssetId ?? "";
        var config = Assets.GetFromCache<T>(key);
        if (config is not null) return config;

        var isLate = false;
        Assets.LoadAsset<T>(key, loaded =>
        {
            config = loaded;
            if (loaded is null) _logger.Error(errorText, key);
            else if (isLate) UpdateFilteredItems(tool);
        });
        isLate = true;
        return config;
    }
}
