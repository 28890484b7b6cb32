/*
 * Fills a road tile from three sources in turn: the road resource gives the label, its
 * configuration gives a sprite key, and the sprite load gives the icon.
 */
using Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Korvex.Vantor.Core.Roads.Config;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements;

/// <summary>Shows a road type in the build menu. Switching it on makes the road tool draw that type.</summary>
public sealed class OptimizedRoadInventoryListItem : OptimizedToggleableInventoryListItem<RoadResourceBuildEntryConfig, ResourceRef<RoadResource>>
{
    private static readonly ILogger _logger = LoggerProvider.Get<OptimizedRoadInventoryListItem>();

    protected override void Initialize(RoadResourceBuildEntryConfig entryConfig)
    {
        try
        {
            // Goes first because cached assets are delivered within the load call, and clearing
            // afterwards would remove the new icon.
            SetIcon(null);
            var road = Resource.Get();
            SetLabel(road.LocaId);
            LoadConfig<RoadConfig>(road.ConfigFile?.AssetId, Show, _logger, "There was no road config for the asset id: {0}");
        }
        catch (Exception exception)
        {
            _logger.Error(exception, "Failed to initialize road inventory list item");
        }
    }

    /// <summary>
    /// A sprite that arrives after the tile was rebound to another road is dropped, even though the
    /// configuration arrived in time.
    /// </summary>
    private void Show(RoadConfig config) => LoadForResource<Sprite>(config.RoadIcon.RuntimeKey, SetIcon);
}
