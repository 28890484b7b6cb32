/*
 * Lists the road types that the player can access and gives the toggled one to the road service,
 * directly in the toggle handler. The scroll keeper is used both when a type is switched on and
 * when the entries move to another display.
 */
using Korvex.Vantor.Core.BuildInventory.Controllers;
using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Korvex.Vantor.Core.BuildInventory.ListManagers.BaseListManagers;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Shared.ReferenceGetters;
using Korvex.Vantor.Global.Inventory.Data;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.BuildInventory.ListManagers;

/// <summary>The list of road types. The entry that is on is the type that the road tool draws.</summary>
public sealed class OptimizedRoadInventoryListManager(BuildInventoryController buildInventoryController, IRoadService roadService)
    : OptimizedToggleableInventoryListManager<RoadResourceBuildEntryConfig, RoadResourceReferenceGetter, ResourceRef<RoadResource>>
{
    private readonly IRoutineRunner _routineRunner = QuendelContainer.Get<IRoutineRunner>();
    private readonly IInventoryDataReader _inventoryDataReader = DataReaders.Cache.Require<IInventoryDataReader>();

    private readonly ScrollKeeper<RoadResourceBuildEntryConfig, ResourceRef<RoadResource>> _scrollKeeper =
        new(buildInventoryController, buildInventoryController.RoadInventoryListItemTemplate);

    protected override string TemplateKey => "road";

    public override void TransferItems(IOptimizedBuildInventoryListDisplay fromList, IOptimizedBuildInventoryListDisplay toList)
    {
        base.TransferItems(fromList, toList);
        _scrollKeeper.KeepPosition(fromList, toList);
    }

    /// <summary>
    /// Checked again at each population, so a newly accessible road type appears with the next one.
    /// </summary>
    protected override IReadOnlyList<ResourceRef<RoadResource>> GetFilteredResources() => [.. ResourceRefs.Where(_inventoryDataReader.CanAccess)];

    protected override void OnListItemToggled(bool selected, int index, ResourceRef<RoadResource> resource)
    {
        // Switching off sends the default reference, so the service does not keep a type whose
        // entry is off.
        roadService.SetSelectedRoadResource(selected ? resource : default);
        // The index counts populated entries, not ResourceRefs: of the types A, B and C with B
        // inaccessible, C has index 1.
        if (selected) _routineRunner.StartRoutine(_scrollKeeper.CollapseNextFrame(index));
    }
}
