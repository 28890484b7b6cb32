/*
 * Passes the toggled bulldozer to the bulldozing service, directly from the toggle handler.
 * Switching an entry off sends ConfigRef.Empty, so the service does not keep a bulldozer whose
 * entry is off. The class adds no filter or order of its own.
 */
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Korvex.Vantor.Core.BuildInventory.ListManagers.BaseListManagers;
using Korvex.Vantor.Core.BuildInventory.ReferenceGetters;
using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.ConfigRefs;

namespace Korvex.Vantor.Core.BuildInventory.ListManagers;

/// <summary>The list of bulldozers. The entry that is on decides what the bulldozing tool removes.</summary>
public sealed class OptimizedBulldozingInventoryListManager(IBulldozingService bulldozingService)
    : OptimizedToggleableInventoryListManager<BulldozingResourceBuildEntryConfig, BulldozingReferenceGetter, ConfigRef>
{
    protected override string TemplateKey => "bulldozing";

    protected override void OnListItemToggled(bool selected, int index, ConfigRef resource) =>
        bulldozingService.SetActiveBulldozer(selected ? resource : ConfigRef.Empty);
}
