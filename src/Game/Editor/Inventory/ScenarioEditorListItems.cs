/*
 * Fills the inventory tiles for structures and nature props. Both first clear the icon and then
 * load the real one asynchronously. A structure's name is at hand at once, while a prop's name and
 * icon key are in its config, which has to be loaded before Show can use it.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;
using Korvex.Vantor.Core.ConfigRefs;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.ScenarioEditor.UI.BuildTools.EntryConfigs;
using Korvex.Vantor.ScenarioEditor.UI.BuildTools.ListManagers;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.ListItems;

/// <summary>The tile of a structure, labelled with its name in the balancing data.</summary>
public sealed class OptimizedScenarioEditorStructureInventoryListItem
    : OptimizedToggleableInventoryListItem<ScenarioEditorStructureResourceBuildEntryConfig, ResourceRef<StructureResource>>
{
    protected override void Initialize(ScenarioEditorStructureResourceBuildEntryConfig entryConfig)
    {
        // Uses the list manager's method so that the tile shows the shortened name.
        SetPlainLabel(OptimizedScenarioEditorStructureInventoryListManager.GetStructureName(Resource));
        SetIcon(null);
        // A structure without a config hides its whole tile. One whose config has no valid icon
        // key stays visible with just its label.
        if (DataReaders.Cache.Require<IConfigDataReader>().GetStructureConfig(Resource) is not { } config) Owner.SetActive(false);
        else if (config.StructureIconAssetReference.RuntimeKeyIsValid()) LoadForResource<Sprite>(config.StructureIconAssetReference.RuntimeKey, SetIcon);
    }
}

/// <summary>The tile of a nature prop.</summary>
public sealed class OptimizedScenarioEditorSinglePropInventoryListItem
    : OptimizedToggleableInventoryListItem<ScenarioEditorSinglePropResourceBuildEntryConfig, ConfigRef>
{
    private static readonly ILogger _logger = LoggerProvider.Get<OptimizedScenarioEditorSinglePropInventoryListItem>();

    protected override void Initialize(ScenarioEditorSinglePropResourceBuildEntryConfig entryConfig)
    {
        // Blank until the config arrives; if it cannot be loaded, Show is not called and the tile
        // stays empty.
        SetPlainLabel("");
        SetIcon(null);
        LoadConfig<NaturePropConfig>(Resource.AssetId, Show, _logger, "Could not load NaturePropConfig {0}");
    }

    private void Show(NaturePropConfig config)
    {
        SetPlainLabel(OptimizedScenarioEditorSinglePropInventoryListManager.GetPropName(config));
        LoadForResource<Sprite>(config.NaturePropIconAssetReference.RuntimeKey, SetIcon);
    }
}
