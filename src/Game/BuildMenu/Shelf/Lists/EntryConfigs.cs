using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Core.ConfigRefs;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.BuildInventory.EntryConfigs;

/// <summary>A road type in the build menu.</summary>
public sealed class RoadResourceBuildEntryConfig : ToggleableResourceBuildEntryConfig<ResourceRef<RoadResource>>;

/// <summary>A brush in the build menu.</summary>
public sealed class BrushResourceBuildEntryConfig : ToggleableResourceBuildEntryConfig<ResourceRef<BrushResource>>;

/// <summary>A bulldozer in the build menu.</summary>
public sealed class BulldozingResourceBuildEntryConfig : ToggleableResourceBuildEntryConfig<ConfigRef>;

/// <summary>A structure in the build menu.</summary>
public sealed class StructureResourceBuildEntryConfig : ClickableResourceBuildEntryConfig<ResourceRef<StructureResource>>
{
    /// <summary>True for the highlighted entry.</summary>
    public bool Active { get; set; }

    public bool Purchasing { get; set; }

    public Action<OptimizedStructureInventoryListItem, ResourceRef<StructureResource>>? OnPurchaseClicked { get; set; }

    public Action<OptimizedStructureInventoryListItem>? OnInitialize { get; set; }
}
