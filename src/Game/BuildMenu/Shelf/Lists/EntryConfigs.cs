using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Core.ConfigRefs;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.BuildInventory.EntryConfigs;

/// <summary>Tells an <see cref="OptimizedRoadInventoryListItem"/> which road type it shows, and reports its toggle.</summary>
public sealed class RoadResourceBuildEntryConfig : ToggleableResourceBuildEntryConfig<ResourceRef<RoadResource>>;

/// <summary>Tells an <see cref="OptimizedBrushInventoryListItem"/> which brush it shows, and reports its toggle.</summary>
public sealed class BrushResourceBuildEntryConfig : ToggleableResourceBuildEntryConfig<ResourceRef<BrushResource>>;

/// <summary>Tells an <see cref="OptimizedBulldozingInventoryListItem"/> which bulldozer it shows, and reports its toggle.</summary>
public sealed class BulldozingResourceBuildEntryConfig : ToggleableResourceBuildEntryConfig<ConfigRef>;

/// <summary>
/// Tells an <see cref="OptimizedStructureInventoryListItem"/> which building it shows, and reports presses and purchases.
/// </summary>
public sealed class StructureResourceBuildEntryConfig : ClickableResourceBuildEntryConfig<ResourceRef<StructureResource>>
{
    /// <summary>True for the highlighted entry.</summary>
    public bool Active { get; set; }

    public bool Purchasing { get; set; }

    public Action<OptimizedStructureInventoryListItem, ResourceRef<StructureResource>>? OnPurchaseClicked { get; set; }

    public Action<OptimizedStructureInventoryListItem>? OnInitialize { get; set; }
}
