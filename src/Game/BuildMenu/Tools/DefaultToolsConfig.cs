using Korvex.Engine.Assets;
using Korvex.Vantor.Core.ConfigRefs;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.BuildTools.Data;

/// <summary>The tile that each tool starts with in the scenario editor. The game's tools start without one.</summary>
public sealed class DefaultToolsConfig : DataAsset
{
    [Authored] private AssetReference _defaultBulldozerAssetReference = new();
    [Authored] private string _defaultBrushBalancingGuid = "";
    [Authored] private string _defaultRoadBalancingGuid = "";

    public ConfigRef DefaultBulldoze => new(_defaultBulldozerAssetReference.AssetGuid);

    public ResourceRef<BrushResource> DefaultBrush => ResourceRef<BrushResource>.Of(_defaultBrushBalancingGuid);

    public ResourceRef<RoadResource> DefaultRoad => ResourceRef<RoadResource>.Of(_defaultRoadBalancingGuid);
}
