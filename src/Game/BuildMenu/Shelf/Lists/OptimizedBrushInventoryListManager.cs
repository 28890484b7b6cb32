/*
 * Lists the brushes that the player can access and hands the toggled one to a brush service. A
 * toggle first clears the selection in both services, then loads the configuration of the new
 * brush; Select accepts the result only if that brush is still the awaited one and the brush tool
 * is still active. Populating and disposing reset the awaited brush, so a load that ends
 * afterwards has no effect.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.Shared;
using Korvex.Vantor.Core.Brushing.Shared.Config;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.BuildInventory.Controllers;
using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Korvex.Vantor.Core.BuildInventory.ListManagers.BaseListManagers;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Shared.ReferenceGetters;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.System.AssetLoading;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.BuildInventory.ListManagers;

/// <summary>The list of brushes. The kind of a brush's configuration decides which of the two brush services gets it.</summary>
public sealed class OptimizedBrushInventoryListManager(
    BuildInventoryController buildInventoryController, IStructureBrushService structureBrushService, INatureBrushService natureBrushService)
    : OptimizedToggleableInventoryListManager<BrushResourceBuildEntryConfig, BalancingReferenceGetter<BrushResource>, ResourceRef<BrushResource>>
{
    private readonly IRoutineRunner _routineRunner = QuendelContainer.Get<IRoutineRunner>();
    private readonly IInventoryDataReader _inventoryDataReader = DataReaders.Cache.Require<IInventoryDataReader>();
    private readonly BuildToolsDataReader _buildToolsDataReader = DataReaders.Cache.Require<BuildToolsDataReader>();

    private readonly ScrollKeeper<BrushResourceBuildEntryConfig, ResourceRef<BrushResource>> _scrollKeeper =
        new(buildInventoryController, buildInventoryController.BrushInventoryListItemTemplate);

    /// <summary>The brush whose configuration is awaited. Any other that arrives belongs to an outdated choice.</summary>
    private ResourceRef<BrushResource> _choice;

    protected override string TemplateKey => "brush";

    public override void HandlePopulate(IOptimizedBuildInventoryListDisplay listDisplay)
    {
        // The entries are about to be replaced, so a load started from an old one must no longer
        // pass the check in Select.
        _choice = default;
        base.HandlePopulate(listDisplay);
    }

    public override void TransferItems(IOptimizedBuildInventoryListDisplay fromList, IOptimizedBuildInventoryListDisplay toList)
    {
        base.TransferItems(fromList, toList);
        _scrollKeeper.KeepPosition(fromList, toList);
    }

    public override void Dispose()
    {
        _choice = default;
        base.Dispose();
    }

    /// <summary>
    /// The access check runs at each population, although ResourceRefs is read once; a newly
    /// accessible brush appears with the next population.
    /// </summary>
    protected override IReadOnlyList<ResourceRef<BrushResource>> GetFilteredResources() => [.. ResourceRefs.Where(_inventoryDataReader.CanAccess)];

    protected override void OnListItemToggled(bool selected, int index, ResourceRef<BrushResource> resource)
    {
        // Both services are cleared because the kind of the new configuration, and with it the
        // service, is known only after loading.
        BrushSelection.Clear(natureBrushService, structureBrushService);
        _choice = selected ? resource : default;
        if (!selected) return;

        Assets.LoadAsset<BrushConfigBase>(resource.Get().ConfigFile?.AssetId ?? "", config => Select(resource, config));
        // Does not wait for the configuration; the list reacts to the choice even while the asset
        // is loading.
        _routineRunner.StartRoutine(_scrollKeeper.CollapseNextFrame(index));
    }

    private void Select(ResourceRef<BrushResource> resource, BrushConfigBase? config)
    {
        // If brush A is toggled and then B, A's configuration may arrive while _choice is B, and
        // is dropped. B's own passes unless the player has changed tools meanwhile.
        if (resource != _choice || _buildToolsDataReader.ActiveTool != BuildToolType.Brushes) return;
        BrushSelection.Select(resource, config, natureBrushService, structureBrushService);
    }
}
