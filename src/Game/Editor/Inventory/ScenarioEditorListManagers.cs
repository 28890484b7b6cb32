/*
 * Supplies the list manager of each build tool. The base class does the listing, the filtering and
 * the memory of the last choice; the classes here name the template, the filter result and the
 * default, and pass the chosen reference to their service in SetActiveTool. That method also runs
 * with an empty reference at the start of every refill, so it must be able to disarm the tool.
 * Brushes and single props additionally load a brush config, which may arrive after the choice has
 * changed.
 */
using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.Shared;
using Korvex.Vantor.Core.Brushing.Shared.Config;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Korvex.Vantor.Core.BuildInventory.ReferenceGetters;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.ConfigRefs;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Shared.ReferenceGetters;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.ScenarioEditor.UI.BuildTools.EntryConfigs;
using Korvex.Vantor.ScenarioEditor.UI.BuildTools.ReferenceGetters;
using Korvex.Vantor.System.AssetLoading;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.ListManagers;

/// <summary>Every road type, including those that the game hides.</summary>
public sealed class OptimizedScenarioEditorRoadInventoryListManager(IRoadService roadService)
    : OptimizedScenarioEditorBuildInventoryListManager<RoadResourceBuildEntryConfig, BalancingReferenceGetter<RoadResource>, ResourceRef<RoadResource>>(
        BuildToolType.RoadNetwork)
{
    protected override string TemplateKey => "road";

    protected override IReadOnlyList<ResourceRef<RoadResource>> FilterResult => Filters.GetFilteredRoads();

    /// <summary>
    /// Becomes the remembered choice when ResetSavedSelection is called, and is then shown as
    /// selected at the next refill.
    /// </summary>
    protected override ResourceRef<RoadResource> DefaultSelection => BuildTools.GetDefaultRoad();

    protected override void SetActiveTool(ResourceRef<RoadResource> reference) => roadService.SetSelectedRoadResource(reference);
}

/// <summary>Every structure of the balancing data.</summary>
public sealed class OptimizedScenarioEditorStructureInventoryListManager(IStructureService structureService)
    : OptimizedScenarioEditorBuildInventoryListManager<
        ScenarioEditorStructureResourceBuildEntryConfig, BalancingReferenceGetter<StructureResource>, ResourceRef<StructureResource>>(BuildToolType.Structures)
{
    protected override string TemplateKey => "structure";

    protected override IReadOnlyList<ResourceRef<StructureResource>> FilterResult => Filters.GetFilteredStructures();

    /// <summary>The name that is shown and searched. The prefix that all names share would fill the tile and match most searches.</summary>
    public static string GetStructureName(ResourceRef<StructureResource> structure) =>
        structure.Get().Name?.Replace("Structure_", "", StringComparison.Ordinal) ?? "";

    protected override void SetActiveTool(ResourceRef<StructureResource> reference)
    {
        // Cancelled before the selection changes, so that no structure of the previous kind is
        // still being carried when the new one is set.
        structureService.CancelCurrentStructurePlacement();
        structureService.SetSelectedStructureResourceRef(reference, immediately: false);
    }
}

/// <summary>The configured bulldozers.</summary>
public sealed class OptimizedScenarioEditorBulldozingInventoryListManager(IBulldozingService bulldozingService)
    : OptimizedScenarioEditorBuildInventoryListManager<BulldozingResourceBuildEntryConfig, BulldozingReferenceGetter, ConfigRef>(BuildToolType.Bulldozing)
{
    protected override string TemplateKey => "bulldozing";

    protected override IReadOnlyList<ConfigRef> FilterResult => Filters.GetFilteredBulldoze();

    protected override ConfigRef DefaultSelection => BuildTools.GetDefaultBulldoze();

    protected override void SetActiveTool(ConfigRef reference) => bulldozingService.SetActiveBulldozer(reference);
}

/// <summary>Every brush but the one that places single props.</summary>
public sealed class OptimizedScenarioEditorBrushInventoryListManager(IStructureBrushService structureBrushService, INatureBrushService natureBrushService)
    : OptimizedScenarioEditorBuildInventoryListManager<BrushResourceBuildEntryConfig, BalancingReferenceGetter<BrushResource>, ResourceRef<BrushResource>>(
        BuildToolType.Brushes)
{
    /// <summary>The brush whose config is awaited. Any other that arrives belongs to an outdated choice.</summary>
    private ResourceRef<BrushResource> _choice;

    protected override string TemplateKey => "brush";

    protected override IReadOnlyList<ResourceRef<BrushResource>> FilterResult => Filters.GetFilteredBrushes();

    protected override ResourceRef<BrushResource> DefaultSelection => BuildTools.GetDefaultBrush();

    /// <summary>
    /// Removes the brush from whatever the base returns, so it is missing from the full list and
    /// from a filtered one alike.
    /// </summary>
    protected override IReadOnlyList<ResourceRef<BrushResource>> GetFilteredResources() =>
        [.. base.GetFilteredResources().Where(static brush => brush != BalancingConstants.DefaultBrushBalancingRef)];

    protected override void SetActiveTool(ResourceRef<BrushResource> reference)
    {
        // Stored before the check for an empty reference, so that deselecting also outdates a
        // config that is still loading.
        _choice = reference;
        // Both services are cleared at once, because the kind of the new brush is known only from
        // its config. Until that arrives, no brush is selected.
        BrushSelection.Clear(natureBrushService, structureBrushService);
        if (!reference.IsValid()) return;

        Assets.LoadAsset<BrushConfigBase>(reference.Get().ConfigFile?.AssetId ?? "", config =>
        {
            // If brush A is chosen and then B before A has loaded, _choice is B, so A's callback
            // does nothing and B's selects. The second condition covers a change of tool during
            // the load, when _choice may still match.
            if (reference == _choice && BuildTools.ActiveTool == BuildToolType.Brushes)
                BrushSelection.Select(reference, config, natureBrushService, structureBrushService);
        });
    }
}

/// <summary>Every nature prop. The chosen one becomes the only prop of a brush that exists for this purpose.</summary>
public sealed class OptimizedScenarioEditorSinglePropInventoryListManager(INatureBrushService natureBrushService)
    : OptimizedScenarioEditorBuildInventoryListManager<ScenarioEditorSinglePropResourceBuildEntryConfig, ScenarioEditorSinglePropReferenceGetter, ConfigRef>(
        BuildToolType.SinglePropPlacement)
{
    protected override string TemplateKey => "singleProp";

    protected override IReadOnlyList<ConfigRef> FilterResult => Filters.GetFilteredNatureProps();

    /// <summary>
    /// The suffix has to go before the underscores do, or it would no longer be found:
    /// "Oak_Tree_Config" becomes "Oak_Tree" and then "Oak Tree".
    /// </summary>
    public static string GetPropName(NaturePropConfig config) => config.Name.Replace("_Config", "", StringComparison.Ordinal).Replace('_', ' ');

    protected override void SetActiveTool(ConfigRef reference)
    {
        // The same brush serves every prop, and only the prop list in its config changes. This is
        // the brush that the brush inventory leaves out.
        var brush = BalancingConstants.DefaultBrushBalancingRef;
        if (reference.IsValid) Assets.LoadAsset<BrushConfigBase>(brush.Get().ConfigFile?.AssetId ?? "", config => Override(config, reference));
        // An empty prop reference selects the default value instead of the brush, and skips the
        // load, so the config is left untouched.
        natureBrushService.SetSelectedBrushResource(reference.IsValid ? brush : default);
    }

    private static void Override(BrushConfigBase? config, ConfigRef prop)
    {
        var chance = new PropChance();
        // The asset id may be taken as present, because SetActiveTool starts the load only for a
        // valid reference.
        chance.ScenarioEditorOverrideAssetAddress(new AssetReference(prop.AssetId!));
        // The one-element list leaves the brush no other prop to pick. If no config was loaded,
        // nothing is overridden.
        config?.ScenarioEditorOverrideNaturePropChances([chance]);
    }
}
