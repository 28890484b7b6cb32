/*
 * Fills a brush tile in two stages: the label is set at once from the brush resource, while the
 * icon waits for the brush configuration, whose late arrival is dropped if the tile has been
 * rebound to another brush.
 */
using Korvex.Vantor.Core.Brushing.Shared.Config;
using Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements;

/// <summary>The tile of a nature brush or a structure brush.</summary>
public sealed class OptimizedBrushInventoryListItem : OptimizedToggleableInventoryListItem<BrushResourceBuildEntryConfig, ResourceRef<BrushResource>>
{
    private static readonly ILogger _logger = LoggerProvider.Get<OptimizedBrushInventoryListItem>();

    protected override void Initialize(BrushResourceBuildEntryConfig entryConfig)
    {
        try
        {
            // Clearing must come before the load: a cached configuration is shown immediately, and
            // a slow or failed one would leave the previous brush's icon.
            SetIcon(null);
            var brush = Resource.Get();
            SetLabel(brush.LocaId);
            LoadConfig<BrushConfigBase>(brush.ConfigFile?.AssetId, Show, _logger, "There was no nature brush config file for the AssetId: {0}");
        }
        catch (Exception exception)
        {
            _logger.Error(exception, "Failed to initialize brush inventory list item");
        }
    }

    private void Show(BrushConfigBase config) => SetIcon(config.Icon);
}
